/*
 * Signs in to the admin pages and checks what an operator can see, press and save there. Layout is
 * judged by the boxes of elements and by what lies under a point, since a button can exist and
 * still be covered or out of sight. Each test enters through `openAsOperator`; the quota test also
 * looks at the requests and at the value after a reload.
 */
import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import { bothBrowsersTest, browserTest } from './fixture';

async function openAsOperator(page: Page, address: string) {
  await page.goto('/admin/login');
  await page.getByRole('textbox').first().fill('admin');
  await page.locator('[type=password]').fill('kovalo2027');
  await page.keyboard.press('Enter');
  // The sign-in has to be complete before the next `goto`, which would otherwise break it off.
  await page.getByRole('button', { name: '退出' }).waitFor();
  await page.goto(address);
}

browserTest('full')('who writes in a long form sees it above the bar with its buttons', async ({ app }) => {
  const { page } = app;
  await openAsOperator(page, '/admin/skills/2');
  await page.getByRole('button', { name: '编辑技能' }).click();

  const bar = page.getByRole('region', { name: '编辑技能' });
  const gapBelow = async (label: string) => {
    const [field, buttons] = await Promise.all([page.getByLabel(label).boundingBox(), bar.boundingBox()]);
    // Positive when the field ends above the bar: a field from 500 to 540 and a bar at 600 give
    // 60. A missing field gives minus infinity and fails the check.
    return (buttons?.y ?? 0) - (field ? field.y + field.height : Infinity);
  };
  await page.getByLabel('技能标题').focus();
  // Walks with Tab as a person would, so the browser does the scrolling that is under test;
  // focusing the field directly would skip the way there.
  while (!(await page.getByLabel('失败条件').evaluate((field) => field === document.activeElement)))
    await page.keyboard.press('Tab');
  expect(await gapBelow('失败条件')).toBeGreaterThan(0);
});

browserTest('shipped')(
  'the buttons of a wide table are in sight, and decisions move no row',
  async ({ app }) => {
    const { page } = app;
    await page.setViewportSize({ width: 820, height: 1180 });
    await openAsOperator(page, '/admin/moderation');
    const row = page.getByRole('row').nth(2);
    const button = row.getByRole('button', { name: '误报' });
    const before = await row.boundingBox();
    const { x = 0, width = 0 } = (await button.boundingBox()) ?? {};
    expect(x + width).toBeLessThan(820);
    await button.click();
    await page.getByText('已标记为误报').waitFor();
    // The row is measured again only after its button has gone, when the decision has changed the
    // table.
    await button.waitFor({ state: 'detached' });
    expect((await row.boundingBox())?.y).toBe(before?.y);

    // Here they would leave no room for the columns between.
    await page.goto('/admin/pac-occupations');
    const edit = await page.getByRole('button', { name: '查看/编辑' }).first().boundingBox();
    // The left edge lies beyond the 820 pixels of the window, so the button appears only after
    // scrolling sideways.
    expect(edit?.x).toBeGreaterThan(820);
  },
);

/** What a press hits in the places of two buttons, as soon as the second one has gone and a little later. */
const hitsOn = (buttons: Locator) =>
  buttons.evaluateAll(async ([above, pressed]) => {
    // Measured once, before the press. The points stay fixed while the rows move beneath them.
    const places = [above, pressed].map((button) => button?.getBoundingClientRect());
    const hit = () =>
      places.map((place) => place && document.elementFromPoint(place.x + 9, place.y + 9)?.tagName);
    // Looks once per frame, so that the first hit is taken right after the button has left the
    // document.
    while (pressed?.isConnected) await new Promise(requestAnimationFrame);
    const atOnce = hit();
    await new Promise((resolve) => setTimeout(resolve, 600));
    return [atOnce, hit()];
  });

browserTest('shipped')('nobody presses a row that has just come to the place of another', async ({ app }) => {
  const { page } = app;
  await openAsOperator(page, '/admin/moderation');
  await page.getByRole('combobox').first().selectOption('pending');
  const buttons = page.getByRole('button', { name: '误报' });
  // Matches rows without the button. Once the filter for pending entries has taken effect, the
  // heading row alone is left.
  const decided = page.getByRole('row').filter({ hasNot: buttons });
  // The headings are left.
  await expect.poll(() => decided.count()).toBe(1);
  // Not awaited here: it ends only after the second button has gone, and the click below is what
  // removes it.
  const hits = hitsOn(buttons);
  await buttons.nth(1).click();
  // In each pair the upper button comes first. It can be pressed throughout, while the place of
  // the removed one gives the bare table at first and a button again after 600 ms.
  expect(await hits).toEqual([
    ['BUTTON', 'TABLE'],
    ['BUTTON', 'BUTTON'],
  ]);
});

browserTest('full')('nor a report that has moved up in the list of the forum', async ({ app }) => {
  const { page } = app;
  // Playwright dismisses dialogs when nobody listens, and the approval would then be called off.
  page.on('dialog', (dialog) => dialog.accept());
  await openAsOperator(page, '/admin/community/reports');
  const buttons = page.getByRole('button', { name: '批准' });
  // A third report has to exist, or none could move up into the place of the second.
  await buttons.nth(2).waitFor();
  const hits = hitsOn(buttons);
  await buttons.nth(1).click();
  expect(await hits).toEqual([
    ['BUTTON', 'LI'],
    ['BUTTON', 'BUTTON'],
  ]);
});

bothBrowsersTest('full')('a quota is saved as the number that was typed, or not at all', async ({ app }) => {
  const { page, requests } = app;
  await openAsOperator(page, '/admin/pac-capabilities');
  const month = page.getByLabel('每月（万 token）').first();
  const save = page.getByRole('button', { name: '保存', exact: true });
  async function type(text: string) {
    await month.press('ControlOrMeta+A');
    await page.keyboard.insertText(text);
  }
  await type('30d');
  await page.getByText('请输入数字').waitFor();
  // Registered before the click, because an open dialog blocks the page and the click with it.
  page.once('dialog', (dialog) => dialog.accept());
  await save.click();
  // The comma is the full-width one of Chinese input methods; the value must still be saved as
  // 2000.
  await type('2，000');
  await save.click();
  await save.waitFor({ state: 'detached' });
  // Save was pressed twice, but `30d` must not have led to a request.
  expect(requests.filter((request) => request.startsWith('PUT'))).toHaveLength(1);
  await page.reload();
  await month.waitFor();
  expect(await month.inputValue()).toBe('2000');
});
