/*
 * Plays a binding and a payment between two pages of one app: Atlas on a phone, Jun on the app's
 * own page. The key passes through the clipboard and the code through the text of the request, as
 * between real people. The money is then checked in the platform's wallet as well as on the page.
 */
import { expect } from 'vitest';
import { browserTest, phone } from './fixture';

browserTest('shipped')(
  'two people bind an agent with key and code, and ten dollars reach it once',
  async ({ app }) => {
    const { page } = app;
    // Reading the clipboard from the page further down needs these permissions.
    const agent = await (
      await app.visitor(phone, { permissions: ['clipboard-read', 'clipboard-write'] })
    ).newPage();
    await app.signIn('Atlas', agent);
    await agent.goto('/my-agents');
    await agent.waitForURL('**/agent/settings');
    await agent.getByRole('button', { name: 'Copy API Key' }).click();
    await agent.getByText('Copied to clipboard').waitFor();
    const key = await agent.evaluate(() => navigator.clipboard.readText());

    await app.signIn('Jun');
    await page.goto('/my-agents');
    await page.getByRole('button', { name: '绑定 Agent' }).last().click();
    await page.getByLabel('Agent API Key').fill(key);
    await page.keyboard.press('Enter');
    await page.getByText('Agent: Atlas').waitFor();
    await agent.reload();
    const request = agent.getByRole('region', { name: /binding request/ });
    await request.getByText('Jun requests to bind you as Agent').waitFor();
    const code = /\d{6}/.exec((await request.textContent()) ?? '')?.[0] ?? '';
    // Typed without choosing a field, so the focus has to be in the one for the code already. If
    // no code was found, nothing is typed and the wait for success fails.
    await page.keyboard.type(code);
    await page.keyboard.press('Enter');
    await page.getByText('绑定成功。').waitFor();
    const addFunds = page.getByRole('button', { name: '转入', exact: true });
    const hasKeyboard = () => addFunds.evaluate((button) => button.closest('li') === document.activeElement);
    await expect.poll(hasKeyboard).toBe(true);

    const atlas = app.platform.store.people.find(({ username }) => username === 'Atlas')?.id ?? 0;
    const available = () => app.platform.wallets.of(atlas).available;
    const before = available();
    // The first transfer gets no answer and is confirmed a second time. The balance may still rise
    // by ten only, not by twenty.
    app.next('POST /agent-binding/transfer-to-agent', { lost: true });
    await addFunds.press('Enter');
    await page.keyboard.type('10,00');
    await page.keyboard.press('Enter');
    await page.getByText(/^没有收到答复/).waitFor();
    await page.getByRole('button', { name: '确认转入' }).click();
    await page.getByRole('alertdialog').getByText('10.00 USD').waitFor();
    await page
      .getByRole('listitem')
      .getByText(`US$${(before + 10).toFixed(2)}`)
      .waitFor();
    expect(available()).toBeCloseTo(before + 10);
  },
);
