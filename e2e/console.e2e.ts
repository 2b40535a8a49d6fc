import { expect } from 'vitest';
import { browserTest } from './fixture';

browserTest('full')('who writes in a long form sees it above the bar with its buttons', async ({ app }) => {
  const { page } = app;
  await page.goto('/admin/login');
  await page.getByRole('textbox').first().fill('admin');
  await page.locator('[type=password]').fill('kovalo2027');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: '退出' }).waitFor();
  await page.goto('/admin/skills/2');
  await page.getByRole('button', { name: '编辑技能' }).click();

  const bar = page.getByRole('region', { name: '编辑技能' });
  const gapBelow = async (label: string) => {
    const [field, buttons] = await Promise.all([page.getByLabel(label).boundingBox(), bar.boundingBox()]);
    return (buttons?.y ?? 0) - (field ? field.y + field.height : Infinity);
  };
  await page.getByLabel('技能标题').focus();
  while (!(await page.getByLabel('失败条件').evaluate((field) => field === document.activeElement)))
    await page.keyboard.press('Tab');
  expect(await gapBelow('失败条件')).toBeGreaterThan(0);
});
