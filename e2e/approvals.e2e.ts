/*
 * Follows requests for approval from the assistant's question to the owner's decision. The first
 * test plays a whole task by keyboard, the second measures what a small screen leaves in reach,
 * and the third puts requests straight into the platform to press buttons the moment they appear.
 */
import type { Locator } from 'playwright-core';
import { expect } from 'vitest';
import { browserTest, phone, touch } from './fixture';

const test = browserTest('shipped');

test('the assistant waits for its owner’s decision, and shows what it does on a device', async ({ app }) => {
  // Without the settings of the channel nobody would be asked: the page asks for them until they are there.
  for (const _ of [1, 2]) app.next('GET /private-agent-channels/11/settings', { lost: true });
  await app.signIn('Mira');
  const { page } = app;
  const box = page.getByRole('textbox');
  await box.fill('Write an email from my laptop');
  await box.press('Enter');
  await page.getByRole('status').getByText('Waiting for your approval').waitFor();
  await page.getByRole('button', { name: 'Approve', exact: true }).press('Enter');
  await page.getByRole('article').getByText('Done, as you allowed').waitFor();
  // The pressed button goes with its request, so the focus has to come back to the text box.
  await expect.poll(() => box.evaluate((field) => field === document.activeElement)).toBe(true);
  await page
    .getByRole('button', { name: /Approval used：Send an email/ })
    .last()
    .waitFor();

  const devices = page.getByRole('button', { name: /Multi-device activity/ });
  await devices.filter({ hasText: 'Running' }).press('Enter');
  await page.getByText('Laptop · ~/Documents/Lamps').waitFor();
  await page.getByRole('button', { name: 'Send', exact: true }).waitFor();
  // Exactly one such button may be left. Its texts run together because textContent puts no space
  // between elements.
  await expect.poll(() => devices.allTextContents()).toEqual([expect.stringContaining('6 stepsDetails')]);
});

test('whoever approves on a phone with its keyboard open sees to whom a mail goes', async ({ app }) => {
  // The low height stands for the room that an open keyboard leaves.
  const page = await (await app.visitor({ ...phone, height: 410 }, touch)).newPage();
  await app.signIn('Mira', page);
  await page.getByRole('textbox').fill('Write an email to the shade maker');
  await page.getByRole('button', { name: 'Send', exact: true }).tap();
  const request = page.getByRole('region', { name: 'Approval requests' });
  for (const part of [request.getByText('To: hello@atelier-sol.test'), request.getByText('Approve')]) {
    // A covered text still counts as visible to a locator. So this asks which element lies on top,
    // 12 pixels inside the corner of the text, and that has to be the text's own.
    const meetsTap = () =>
      part.evaluate((element) => {
        const { left, top } = element.getBoundingClientRect();
        return element.contains(document.elementFromPoint(left + 12, top + 12));
      });
    await expect.poll(meetsTap).toBe(true);
  }
});

test('a press that was on its way decides nothing that has just come to its place', async ({ app }) => {
  const { page, platform } = app;
  await app.signIn('Mira');
  await page.getByRole('textbox').waitFor();
  const wish = { tool: 'kovalo_email_send', action: 'send', summary: 'To: all customers' };
  // Asked only once the chat is there, so the requests come up while the owner is looking at it.
  platform.browsers.askForOwner(11, 'login');
  // The returned requests are kept, as their status tells below what the platform has really
  // decided.
  const requests = [1, 2].map(() => platform.approvals.ask(11, wish));
  const approve = page.getByRole('button', { name: 'Approve', exact: true }).first();
  // Clicks a bare point with the mouse, since a locator's click would first wait for the button to
  // hold still. The pause gives a wrong decision time to show.
  const pressAtOnce = async (button: Locator) => {
    const { x, y } = await button.evaluate((element) => element.getBoundingClientRect());
    await page.mouse.click(x + 12, y + 12);
    await page.waitForTimeout(300);
  };
  const waiting = page.getByText('Your AI asks for approval');
  await pressAtOnce(approve);
  await approve.click();
  await expect.poll(() => waiting.count()).toBe(1);
  // The next request has just moved up to where the last one was. This press has to be ignored, so
  // one of the two is still pending.
  await pressAtOnce(approve);
  expect(requests.filter(({ status }) => status === 'pending')).toHaveLength(1);
  await approve.click();
  await expect.poll(() => waiting.count()).toBe(0);
  await pressAtOnce(page.getByRole('button', { name: 'Open browser' }));
  expect(await page.getByRole('dialog').count()).toBe(0);
});
