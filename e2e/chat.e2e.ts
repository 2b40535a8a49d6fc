import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { browserTest, phone } from './fixture';

const test = browserTest('shipped');

const bubbles = (page: Page) => page.locator('[data-kovalo-message]').allTextContents();
const times = async (page: Page, text: string) =>
  (await bubbles(page)).filter((bubble) => bubble.includes(text)).length;
const write = async (page: Page, text: string) => {
  await page.getByRole('textbox').fill(text);
  await page.getByRole('textbox').press('Enter');
};
async function openSpace(page: Page, from: string, to: string) {
  await page.getByRole('button', { name: from, exact: true }).click();
  await page.getByRole('option', { name: to }).click();
}

test('a run is followed to its reply, also when the connection is cut in the middle', async ({ app }) => {
  await app.signIn('Mira');
  await write(app.page, 'Please plan a quiet day');
  await app.page.getByText('Looking at your calendar').last().waitFor();
  app.platform.live.drop();
  await app.page.getByText('Shall I confirm it?').waitFor();
  await app.page.getByRole('button', { name: 'Send', exact: true }).waitFor();
  expect(await times(app.page, 'Please plan a quiet day')).toBe(2);
  expect(await times(app.page, 'Shall I confirm it?')).toBe(1);
});

test('what is written while the assistant works waits, or stops it', async ({ app }) => {
  await app.signIn('Mira');
  await write(app.page, 'Research the history of lamps');
  await app.page.getByRole('button', { name: 'Stop', exact: true }).waitFor();
  await write(app.page, 'Then write a haiku');
  await write(app.page, 'And a limerick');
  await app.page.getByRole('button', { name: 'Send now' }).last().click();
  await app.page.getByText('Reply delivery stopped').waitFor();
  await app.page.getByText('About “And a limerick”').waitFor();
  await app.page.getByText('About “Then write a haiku”').waitFor();
});

test('two people talk in a group, and see what they missed elsewhere', async ({ app }) => {
  await app.signIn('Mira');
  const jun = await (await app.visitor(phone)).newPage();
  await app.signIn('Jun', jun);
  await jun.goto('/team-chat?teamId=12');
  await jun.getByRole('textbox').fill('The glass is here, @Mira');
  await jun.getByRole('button', { name: 'Send', exact: true }).click();
  await app.page.getByRole('button', { name: 'Weni', exact: true }).click();
  await app.page.getByRole('option', { name: /Lamp studio.*1/ }).click();
  await app.page.getByText('The glass is here, @Mira').waitFor();
  await write(app.page, 'On my way!');
  await jun.getByText('On my way!').waitFor();
  expect(await times(jun, 'The glass is here')).toBe(1);
});

test('what is on its way when the space changes lands in its own space', async ({ app }) => {
  await app.signIn('Mira');
  await app.page.getByRole('textbox').waitFor();
  app.next('POST /team-chat/11/messages', { delay: 1500, status: 500 });
  await write(app.page, 'Only for Weni');
  await openSpace(app.page, 'Weni', 'Lamp studio');
  await app.page.getByText('Called. They ship on Thursday.').waitFor();
  await app.page.waitForTimeout(1800);
  expect(await times(app.page, 'Only for Weni')).toBe(0);
  expect(await app.page.getByRole('textbox').inputValue()).toBe('');
  await openSpace(app.page, 'Lamp studio', 'Weni');
  await expect.poll(() => app.page.getByRole('textbox').inputValue()).toBe('Only for Weni');
});

test('the reader keeps the place while older messages come above', async ({ app }) => {
  await app.signIn('Mira');
  const { page } = app;
  await page.getByText('That works beautifully').waitFor();
  await page.mouse.move(800, 300);
  const top = () =>
    page.evaluate(() => {
      const seen = [...document.querySelectorAll('[data-kovalo-message]')].find(
        (bubble) => bubble.getBoundingClientRect().top > 120,
      );
      return { text: seen?.textContent, top: seen?.getBoundingClientRect().top };
    });
  app.next('GET /team-chat/11/messages', { delay: 700 });
  while (!(await page.getByText('Loading earlier messages…').isVisible())) await page.mouse.wheel(0, -300);
  await page.waitForTimeout(200);
  const before = await top();
  await page.getByText('Loading earlier messages…').waitFor({ state: 'hidden' });
  await page.waitForTimeout(300);
  const after = await top();
  expect(after.text).toBe(before.text);
  expect(Math.abs((after.top ?? 0) - (before.top ?? 0))).toBeLessThan(4);
});
