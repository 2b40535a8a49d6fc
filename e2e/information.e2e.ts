/*
 * Follows a visitor who isn't signed in through the terms, the contact form and the feedback form.
 * No mail program is needed: a DevTools session collects the addresses that the page asks to open,
 * and the tests compare these.
 */
import { expect } from 'vitest';
import { browserTest } from './fixture';

browserTest('shipped')('a visitor is led to a section and gets a mail draft to support', async ({ app }) => {
  const { page, context } = app;
  await page.goto('/terms#section-2');
  const section = page.locator('#section-2');
  // A section that isn't there counts as 0, so the poll goes on until the scrolling ends at 28.
  await expect.poll(async () => Math.round((await section.boundingBox())?.y ?? 0)).toBe(28);
  await page.getByRole('link', { name: 'Using Kovalo' }).press('Enter');
  await page.keyboard.press('Tab');
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe('Open my account');

  const drafts: string[] = [];
  const browser = await context.newCDPSession(page);
  // The navigation events below are sent only after this domain has been enabled.
  await browser.send('Page.enable');
  browser.on('Page.frameRequestedNavigation', ({ url }) => drafts.push(url));

  await page.getByRole('link', { name: 'Contact Kovalo' }).click();
  await page.getByRole('button', { name: 'Open email app' }).click();
  // An incomplete form must not open a draft.
  expect(drafts).toEqual([]);
  await page.getByLabel('Topic').selectOption('Usage & payments');
  await page.getByLabel('What happened?').fill('50% & more\n#7');
  await page.getByRole('button', { name: 'Open email app' }).click();
  await page.getByText('Email draft requested.').waitFor();
  const draft = 'mailto:support@kovalo.example?subject=Kovalo%20%C2%B7%20';
  // A raw `&` would begin another field and a raw `#` would cut the body off, so they appear as
  // `%26` and `%23`.
  expect(drafts).toEqual([`${draft}Usage%20%26%20payments&body=50%25%20%26%20more%0A%237`]);

  const thanks = page.waitForEvent('dialog');
  await page.goto('/feedback');
  await page.getByRole('button', { name: 'Improvement' }).click();
  await page.getByLabel('Title').fill('Lamp');
  await page.getByLabel('Description').fill('Brighter');
  await page.getByLabel('Email (optional)').fill('ann@kovalo.test');
  // Not awaited yet: the dialog holds up the click until it is accepted on the next line.
  const sent = page.getByRole('button', { name: 'Submit Feedback' }).click();
  await (await thanks).accept();
  await sent;
  expect(drafts.at(-1)).toBe(`${draft}Improvement%3A%20Lamp&body=Brighter%0A%0Aann%40kovalo.test`);
  expect(await page.getByLabel('Title').inputValue()).toBe('');
  expect(await page.getByRole('button', { name: 'Bug Report' }).getAttribute('aria-pressed')).toBe('true');
});
