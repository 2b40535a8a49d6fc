/*
 * Renders the three standing pages against a mocked server and reads them by role, label and text.
 * Mira is signed in before each test. A test that needs particular data overrides single
 * addresses, and the other requests keep their usual answers.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test } from 'vitest';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Achievements } from './Achievements';
import { CreditScore } from './CreditScore';
import { UserLevel } from './UserLevel';

// The void discards what signInAs returns, since Vitest would run a function returned from
// beforeEach as a cleanup.
beforeEach(() => void signInAs('Mira'));

/**
 * Answers one address with the data in the success envelope. The leading * matches whatever comes
 * before /api.
 */
const answers = (address: string, data: unknown) =>
  http.get(`*/api${address}`, () => HttpResponse.json({ success: true, data }));
/**
 * Reads the value that directly follows a dt in the markup. It throws if no dt or more than one
 * has the label.
 */
const figure = (label: string) => screen.getByText(label, { selector: 'dt' }).nextSibling?.textContent;
/**
 * Narrows queries to the section around a heading, because several cards on a page can hold lists.
 * The heading has to stand inside a section element.
 */
const card = (title: string) =>
  within(screen.getByRole('heading', { name: title }).closest('section') as HTMLElement);

test('a score that could not be loaded does not pass for the first one, and its history stays', async () => {
  server.use(fails('/credit-score/score', 500));
  const { user } = show(<CreditScore />, { at: '/credit-score' });
  await screen.findByText(/^Unable to load all your records/);
  // 500 is what creditOf makes of a missing score, so the alert awaited above is what tells this
  // state from a real 500.
  screen.getByRole('img', { name: 'Credit score 500 of 850' });
  expect(figure('Rank')).toBe('#-');
  expect(card('Score history').getAllByRole('listitem').length).toBeGreaterThan(10);

  // The override has to go before the click, or Retry would meet the same failure again.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  // Called here for its return value, the user whose score the page should now show.
  const score = platform.standings.scoreOf(signInAs('Mira'));
  await screen.findByRole('img', { name: `Credit score ${score} of 850` });
  expect(screen.queryByRole('alert')).toBeNull();
});

test('the band is the one that the server names, and only a gain has a sign', async () => {
  server.use(
    answers('/credit-score/score', { creditScore: 800, creditLevel: 'poor', rank: 0, rating: null }),
    answers('/scoring/credit-logs', [
      { id: 1, scoreChange: 10, reason: 'Gain' },
      null,
      { id: 2, scoreChange: 0, reason: 'Nothing' },
      { id: 3, scoreChange: -15, reason: 'Loss' },
    ]),
  );
  show(<CreditScore />, { at: '/credit-score' });
  await screen.findByRole('img', { name: 'Credit score 800 of 850' });
  // By its number alone, 800 would belong to the band that starts at 750, so only the key from the
  // server can make "Poor" the current one.
  expect(card('Rating bands').getByText('Poor').closest('li')?.getAttribute('aria-current')).toBe('true');
  expect([figure('Rank'), figure('Rating')]).toEqual(['#-', '0']);
  const rows = card('Score history').getAllByRole('listitem');
  expect(rows.map(({ textContent }) => textContent)).toEqual(['Gain+10', 'Nothing0', 'Loss-15']);
});

test.each([
  [
    {
      currentLevel: { level: 2, currentExp: 142, progress: 42.6 },
      nextLevel: { name: 'Three', requiredExp: 300 },
    },
    ['158 EXP to the next level', '43%', 'Next level: Three (300 EXP)'],
  ],
  [{ currentLevel: { level: 7 }, isMaxLevel: true }, ['Max level reached']],
  [{ currentLevel: { name: 'Lost' } }, ['Lv.–']],
])('the level %j', async (level, texts) => {
  server.use(answers('/user-level/my-level', level));
  show(<UserLevel />, { at: '/user-level' });
  // The first case expects 300 - 142 = 158 EXP still to earn, and 42.6 per cent rounded to 43.
  for (const text of texts) await screen.findByText(text);
  expect(screen.queryAllByRole('progressbar')).toHaveLength('nextLevel' in level ? 1 : 0);
  // The last case has a name but no level number, so no box may carry the check mark.
  expect(screen.queryAllByRole('img', { name: 'Current level' })).toHaveLength(
    'level' in level.currentLevel ? 1 : 0,
  );
  screen.getByRole('link', { name: /8\/12$/ });
});

test('achievements are counted by category, and each tells about itself', async () => {
  const { user } = show(<Achievements />, { at: '/achievements' });
  expect((await screen.findByRole('button', { name: 'All (12)' })).ariaPressed).toBe('true');
  expect([figure('Earned'), figure('Completion')]).toEqual(['8 / 12', '67%']);

  await user.click(screen.getByRole('button', { name: 'Transactions (1/3)' }));
  // The cards open a dialog and say so through aria-haspopup, which separates them from the filter
  // buttons.
  const cards = () => screen.getAllByRole('button').filter((button) => button.ariaHasPopup);
  expect(cards()).toHaveLength(3);
  expect(screen.getAllByRole('progressbar', { name: 'Progress' })).toHaveLength(2);

  await user.click(screen.getByRole('button', { name: /^Locked ?Rising star/ }));
  const dialog = screen.getByRole('dialog', { name: 'Rising star' });
  await user.keyboard('{Escape}');
  within(dialog).getByText('+100 EXP');
  // This looks through the whole screen and not just the dialog found before, so it also proves
  // that Escape left the dialog in the document. The date is empty because the achievement is
  // still locked.
  expect(figure('Earned on')).toBe('');
  await user.click(within(dialog).getByRole('button', { name: 'Close' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());

  await user.click(screen.getByRole('button', { name: 'All (12)' }));
  await user.click(screen.getByRole('button', { name: /^Founding year/ }));
  expect(figure('Category')).toBe('Other');
  expect(figure('Reward')).toBe('+0 EXP');
});
