/*
 * Takes two people through the withdrawal pages: one whose request is accepted and then found in
 * the list, and one who is sent to the profile to be verified first. Both work on the form as a
 * person would and read the result from the page.
 */
import { expect } from 'vitest';
import { browserTest, phone } from './fixture';

browserTest('shipped')(
  'a withdrawal takes whole dollars and is found in the transactions',
  async ({ app }) => {
    const { page } = app;
    await page.setViewportSize(phone);
    await app.signIn('Mira');
    await page.goto('/wallet');
    await page.getByRole('button', { name: 'Withdraw' }).click();
    const amount = page.getByLabel(/^Amount/);
    const submitted = page.getByText('Withdrawal request submitted');
    // 150.5 is not whole and 9000 is refused for its size; 150 passes below.
    for (const refused of ['150.5', '9000']) {
      await amount.fill(refused);
      await amount.press('Enter');
      expect(await amount.evaluate((field: HTMLInputElement) => field.validationMessage)).not.toBe('');
      expect(await submitted.isVisible()).toBe(false);
    }
    await amount.fill('150');
    await amount.press('Enter');
    await submitted.waitFor();
    await expect.poll(() => submitted.evaluate((text) => document.activeElement?.contains(text))).toBe(true);
    // Pressed by key: the focus must land in the amount field, ready for the next one.
    await page.getByRole('button', { name: 'New withdrawal' }).press('Enter');
    expect(await amount.evaluate((field) => field === document.activeElement)).toBe(true);

    await page.goto('/transactions');
    const row = page.getByRole('row').filter({ hasText: 'Withdrawal to mira@kovalo.test' });
    await row.getByText('Pending').waitFor();
    await row.getByRole('button', { name: 'Details' }).click();
    await page.getByRole('dialog').getByText('Processing').waitFor();
  },
);

browserTest('shipped')('who has not proved their identity is sent to do so', async ({ app }) => {
  const { page } = app;
  await app.signIn('Theo');
  await page.goto('/withdraw');
  await page.getByRole('button', { name: 'Add account' }).click();
  await page.getByLabel('Account holder name').fill('Theo');
  await page.getByLabel(/^Account number/).fill('12345');
  // Awaited before the click, since the dialog holds the page up until it is accepted.
  const told = page.waitForEvent('dialog');
  await page.getByRole('button', { name: 'Save' }).click({ noWaitAfter: true });
  const dialog = await told;
  expect(dialog.message()).toMatch(/^Please complete identity verification/);
  await dialog.accept();
  await page.waitForURL('**/profile#identity');
});
