/*
 * Goes through sign-in, chat and a top-up in WebKit, against a build served from this same
 * process. Each step is handed to the page as source text and repeated until it returns something
 * true, so it can use nothing from around it but its arguments, and must bear being run more than
 * once.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { expect, onTestFinished, test } from 'vitest';
import { findProgram } from './browsers';
import { builds } from './globalSetup';
import { serveBuild } from './serve';
import { openWebKit } from './webkit';

test.skipIf(!findProgram('webkit') || !findProgram('screen'))(
  'in WebKit people sign in, find the newest message and top up',
  { timeout: 120_000 },
  async () => {
    const server = await serveBuild(builds.shipped);
    onTestFinished(server.close);
    const { goto, until } = await openWebKit(`http://localhost:${server.port}`);
    const see = (text: string) => until((wanted) => document.body.textContent.includes(wanted), text);
    const press = (name: string) =>
      until((wanted) => {
        const button = [...document.querySelectorAll('button')].find(
          (one) => one.textContent.trim() === wanted,
        );
        button?.click();
        // No button gives undefined, which counts as not done, so the step is tried again until
        // the button is there.
        return button;
      }, name);
    const write = (name: string, text: string) =>
      until(
        (wanted, typed) => {
          const named = (field: HTMLInputElement) =>
            [field, ...(field.labels ?? [])].some((one) =>
              (one.ariaLabel ?? one.textContent).startsWith(wanted),
            );
          [...document.querySelectorAll('input')].find(named)?.focus();
          // Inserts as typing would, so the page gets its input events, and says whether that
          // worked.
          return document.execCommand('insertText', false, typed);
        },
        name,
        text,
      );

    await goto('/login');
    await write('Email', 'mira@kovalo.test');
    await write('Password', 'kovalo2027');
    await press('Sign in');
    await see('That works beautifully');
    // The code in the last messages gets its colours late, which must not move the reader. It did in most visits.
    for (const visit of [1, 2, 3]) {
      await goto(`/team-chat?teamId=11&visit=${visit}`);
      await until(() => document.querySelector('code span'));
      // The colours are there; a late jump gets a second to happen before the position is checked.
      await wait(1000);
      await until(() => {
        const newest = [...document.querySelectorAll('[data-kovalo-message]')].at(-1);
        return newest && newest.getBoundingClientRect().bottom < window.innerHeight;
      });
    }

    // Read from the platform itself, so the page cannot merely claim success.
    const balance = () => server.platform.wallets.of(1).available;
    const before = balance();
    await goto('/wallet/deposit');
    await press('US$100');
    await press('Next');
    await press('Continue to payment');
    await write('Card number', '4111 1111 1111 1111');
    await press('Pay US$100.00');
    await see('Top-up successful');
    expect(balance()).toBeCloseTo(before + 100);
  },
);
