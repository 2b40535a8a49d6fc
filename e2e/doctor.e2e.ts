/*
 * Sends a Doctor command in the chat and follows the same run into the settings.
 */
import { browserTest } from './fixture';

const test = browserTest('shipped');

test('a message calls the Doctor, whose work shows at once in the chat and in the settings', async ({
  app,
}) => {
  const { page } = app;
  await app.signIn('Mira');
  await page.getByRole('textbox').fill('/doctor check');
  await page.getByRole('textbox').press('Enter');
  await page.getByText(/^Doctor is running read-only check/).waitFor();
  await page.getByRole('button', { name: 'Open Doctor' }).click();
  await page.getByText(/^Running Check…/).waitFor();
  // `and` needs both conditions on one element: the button is there but disabled while the check
  // runs.
  await page.getByRole('button', { name: 'Run Check' }).and(page.locator(':disabled')).waitFor();
});
