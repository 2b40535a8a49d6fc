/*
 * Leads one newcomer through the whole start on a phone-sized page: registration, first assistant,
 * payment, mail verification, a space, the chat and the birth date. The steps build on each other:
 * registration yields `me`, the price read in the dialog decides both balance checks, and the card
 * "Juno" made early is opened near the end. The page is driven as a user would drive it, while
 * `platform` is changed and read directly. Through `app`, answers get lost, sessions expire and
 * time passes at chosen points, so the order of the lines matters.
 */
import { expect, vi } from 'vitest';
import { bothBrowsersTest, phone } from './fixture';

bothBrowsersTest('shipped')('a newcomer gets a computer and a space and pays once', async ({ app }) => {
  const { page, platform } = app;
  // Without `exact`, "Create" would match "Create AI space" too, and Playwright refuses to click
  // when a name fits several buttons.
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const priceNote = page.getByText(/will be charged from your wallet/);
  await page.setViewportSize(phone);

  await page.goto('/register');
  await page.getByLabel('Username').fill('Marlow');
  await page.getByLabel('Email').fill('marlow@kovalo.test');
  await page.getByLabel('Password', { exact: true }).fill('kovalo2027');
  await page.getByLabel('Confirm password').fill('kovalo2027');
  await page.getByRole('checkbox').check();
  await press('Create account');
  await press('View my Weni');
  const me = platform.store.people.at(-1)?.id ?? 0;
  // A function, because the amount has to be read anew at each check.
  const balance = () => platform.wallets.of(me).available;

  // The wallet is empty, and while it is filled the price changes.
  await page.getByRole('heading', { name: 'Create your first Weni' }).waitFor();
  await page.getByRole('button', { name: 'Create Weni', exact: true }).last().click();
  await page.getByRole('dialog').getByText('Max', { exact: true }).click();
  await page.getByLabel('AI name').fill('Juno');
  const firstPrice = await priceNote.textContent();
  await press('Confirm and pay');
  await page.getByText('Your wallet balance is not enough.').waitFor();
  platform.wallets.of(me).available = 300;
  // The open dialog still shows the old price, so the next confirmation is answered with a
  // question instead of a charge.
  platform.fleet.prices.max = 99.9;
  await press('Confirm and pay');
  await page.getByText('The price changed. Please check it and confirm again.').waitFor();
  // From a text with "US$99.9 will be" the group takes "99.9". Without a match the result is NaN,
  // and the balance checks below fail.
  const price = Number(/US\$([\d.]+)/.exec((await priceNote.textContent()) ?? '')?.[1]);
  // The space after the number matters: "US$99.9" would also be found in "US$99.95".
  expect(firstPrice).not.toContain(`US$${price} `);

  // The session has expired, and the answer gets lost: what is sent again is the same order.
  app.expireTokens();
  app.next('POST /personal-ai', { lost: true });
  await press('Confirm and pay');
  await page.getByText('Could not create it right now. Please retry shortly.').waitFor();
  await press('Confirm and pay');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  const computer = page.getByRole('article', { name: 'Juno' });
  await computer.getByText('Provisioning').waitFor();
  // With a price of 99.9 one payment leaves 200.1 and a second would leave 100.2. The comparison
  // is approximate because fractions are not exact in floating point.
  expect(balance()).toBeCloseTo(300 - price);

  // A space needs a verified address.
  const mail = vi.spyOn(console, 'info').mockClear();
  await press('Plugin 0');
  await press('Create AI space');
  await page.getByRole('alertdialog').waitFor();
  await page.waitForTimeout(500);
  await press('OK');
  await press('Send verification code');
  const code = page.getByLabel('Enter the 6-digit code');
  await code.waitFor();
  // `join` turns all logged arguments into one string, and the first "code is" followed by digits
  // gives the code. Without one the field stays empty and the verification cannot go on.
  await code.fill(/code is (\d+)/.exec(mail.mock.calls.join())?.[1] ?? '');
  // A second press comes later than that of a double click.
  await page.waitForTimeout(500);
  await press('Verify');
  await page.waitForURL('**/team-chat');

  await page.goto('/my-weni?mode=plugin');
  await press('Create AI space');
  await page.getByText('First month free: US$0.00').waitFor();
  await page.getByLabel('AI name').fill('Kit');
  // This time the dialog is cancelled after the lost answer, so the unfinished order has to
  // survive its closing and be offered again as "Retry".
  app.next('POST /private-agent-channels', { lost: true });
  await press('Create');
  await page.getByText('Creation was not confirmed.').waitFor();
  await press('Cancel');
  await press('Create AI space');
  await press('Retry');
  await page.waitForURL(/team-chat\?teamId=/);

  // Two minutes pass for the platform, which takes the computer from "Provisioning" to
  // "Available". The locator `computer` still works after the page load, since it searches again
  // at each use.
  app.pass(2 * 60_000);
  await page.goto('/my-weni');
  await computer.getByText('Available', { exact: true }).waitFor();
  await page.getByRole('button', { name: 'Plugin 1' }).waitFor();
  expect(balance()).toBeCloseTo(300 - price);
  // A retry that made a space of its own would give three here.
  expect(platform.store.spaces.filter(({ ownerId }) => ownerId === me)).toHaveLength(2);

  // The assistant greets its owner. The greeting stays in sight when a keyboard takes half of the screen.
  await computer.getByRole('link', { name: 'Open chat' }).click();
  const greeting = page.getByRole('heading', { name: 'Hi, I’m Juno' });
  await greeting.waitFor();
  await page.setViewportSize({ ...phone, height: 500 });
  await page.waitForTimeout(200);
  expect((await greeting.boundingBox())?.y).toBeGreaterThan(0);

  // Whoever corrects the year of a date keeps its day and month.
  await page.goto('/profile');
  await press('Verify now');
  const birth = page.getByLabel('Date of birth');
  await birth.focus();
  // The field takes month, day and year in turn: 01, 31, 1990. The keyboard is then still in the
  // year, so Backspace and 1985 change that part alone and the value becomes 1985-01-31.
  await page.keyboard.type('01311990');
  await page.keyboard.press('Backspace');
  await page.keyboard.type('1985');
  expect(await birth.inputValue()).toBe('1985-01-31');
});
