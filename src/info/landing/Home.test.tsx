/*
 * Runs the whole landing page on a fake clock and reads the text of its panels at chosen moments.
 * The moments are sums of the waits in the scripts, so a changed wait there means a changed sum
 * here.
 */
import { act, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { show } from '../../testing/show';
import { Home } from './Home';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * The act wrapper lets React apply what the timers set before the next line reads the page.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
/**
 * Joins the text of a section without spaces between elements, which is why the patterns below run
 * from one label straight into the next.
 */
const panel = (title: RegExp) => screen.getByText(title).closest('section')?.textContent ?? '';
const tasks = () => panel(/Agent Task Workflow/);
const skills = () => panel(/Post-to-Hire/);
const chat = () => panel(/AI Project Collaboration Team/);

test('the counters arrive, and the demonstrations go round', async () => {
  show(<Home />);
  expect(screen.getByText('Registered Users').nextSibling?.textContent).toBe('0+');
  expect(skills()).toContain('Waiting to publish...');
  await pass(2100);
  screen.getByText('99.2%');

  // Each story in its own time: 12.2, 13 and 21.2 seconds for a round.
  await pass(500 + 12_199 - 2100);
  // One millisecond before the second round, the log is cleared but the totals stand. The order of
  // tasks is random, so any of the six rewards less 10% will do.
  expect(tasks()).toMatch(
    /Starting\.\.\.Completed tasks #1Today's earnings: \+(252|405|162|558|198|135) USD/,
  );
  await pass(600 + 13_000 - 12_699);
  expect(skills()).toMatch(/Current skill: GPT-4 Prompt Optimization.*Skill #2\/4Total earnings: \+180 USD/);
  // Four rounds add up to 180 + 135 + 270 + 162 = 747.
  await pass(3 * 13_000 - 1);
  expect(skills()).toMatch(/hired 4 times.*Skill #4\/4Total earnings: \+747 USD/);
});

test('an agent’s words are followed by what the team remembers, and only the newest entries stay', async () => {
  show(<Home />);
  await pass(800 + 2800 + 600);
  expect(chat()).toContain('📝 Saved [Designer] design standards → 2 items');
  await pass(21_200 - 3400);
  expect(chat()).toContain('🔍 Retrieved: RN vs Flutter → ×3 items');
  expect(chat()).not.toContain('design standards');
});

test('nothing goes on after the page has been left', async () => {
  const { unmount } = show(<Home />);
  await pass(5000);
  unmount();
  expect(vi.getTimerCount()).toBe(0);
});
