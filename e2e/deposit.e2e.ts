/*
 * Takes one top-up through a script that fails to load, a return from the bank's page, a
 * cancellation and tokens that expire, until it succeeds. The balance is read from the platform
 * itself, so it shows what was really booked.
 */
import { expect } from 'vitest';
import { browserTest } from './fixture';

browserTest('shipped')('a top-up survives a blocked script and the page of the bank', async ({ app }) => {
  const { page, platform } = app;
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const balance = () => platform.wallets.of(1).available;
  const before = balance();
  await app.signIn('Mira');
  await page.goto('/wallet/deposit');
  await press('US$100');
  await press('Next');

  // Fails the script once; the second press of the same button has to load it again.
  app.next('GET /payments/elements.js', { status: 502 });
  await press('Continue to payment');
  await page.getByText('LoadPaymentComponentFailed').waitFor();
  await press('Choose another payment method');
  await press('Continue to payment');

  // People who go back from the bank's page can pay on.
  const pay = page.getByRole('button', { name: 'Pay US$100.00' });
  await pay.waitFor();
  await page.getByLabel('Card number').fill('4111 1111 1111 3333');
  await pay.click();
  await page.getByRole('heading', { name: 'Confirm your payment' }).waitFor();
  // Nobody pays again in another tab before this has ended.
  const tab = await app.context.newPage();
  await tab.goto('/wallet/deposit');
  const notice = tab.getByText(/^Your last payment has no answer yet/);
  await notice.waitFor();
  // Waits for the commit only, since a page revived from the browser's back/forward cache fires no
  // new `load` event.
  await page.goBack({ waitUntil: 'commit' });
  await pay.click();
  await press('Cancel');
  await notice.waitFor({ state: 'detached' });
  await page.getByLabel('Amount in USD').fill('100');
  // Neither the abandoned nor the cancelled attempt may have cost or added anything.
  expect(balance()).toBe(before);

  await page.keyboard.press('Enter');
  await page.getByText('Payment incomplete, please retry').waitFor();
  await press('Continue to payment');
  await pay.waitFor();
  await page.getByLabel('Card number').fill('4111 1111 1111 3333');
  await pay.click();
  app.expireTokens();
  await press('Confirm');
  await page.getByText('Top-up successful').waitFor();
  // The address must keep no parameters from the way back.
  expect(new URL(page.url()).search).toBe('');
  expect(balance()).toBeCloseTo(before + 100);
});
