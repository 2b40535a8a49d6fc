/*
 * Tests the occupation panel against a simulated platform, from choosing and clearing to drills,
 * lessons and custom descriptions. Most tests open the panel with an occupation already set,
 * replace a server handler where an answer should fail, vanish or come late, and then check what
 * the person sees. Time is faked, so the repeated reading of the state can be followed without
 * waiting.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { fails, losesAnswer, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { showInChat } from '../../testing/showInChat';
import { OccupationPanel } from './OccupationPanel';
import { changeOccupation } from './useOccupation';

// The fake clock also moves on with real time. Without that, the waiting done by the find
// functions and by simulated typing could stall.
beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));

afterEach(() => {
  // Real timers and the original functions come back after each test, as some replace
  // window.confirm, document.hidden or scrollIntoView for the whole environment.
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const address = '/private-agent-channels/11/pac-occupation';
/**
 * Throws unless exactly one button has the name, so a bare call also serves as a check that the
 * button is there.
 */
const press = (name: string) => screen.getByRole('button', { name });
/**
 * Jumps ahead inside act, so that state changes caused by timers and their requests are drawn
 * before the next check.
 */
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));

/**
 * Waits for the occupation's heading, because before the first answer there is nothing to press.
 */
async function open() {
  const view = showInChat(<OccupationPanel />);
  await screen.findByRole('heading', { name: 'Online Brand Manager' });
  return view;
}

test('an occupation is chosen, and its skills are followed until they are there', async () => {
  const { user } = await open();
  await user.click(press('Switch occupation'));
  await user.type(await screen.findByPlaceholderText(/^Search role/), 'sql');
  screen.getByText('Smart suggestions (1 matches)');
  await user.click(screen.getByRole('button', { name: /^Data Analyst/ }));
  await user.click(press('Set as my occupation'));
  await screen.findByText(/^Occupation updated to "Data Analyst"/);
  // The first progress is shown at once. It then moves to 1 of 3 after 15 seconds by reading the
  // state again, without a press.
  screen.getByText('0%');
  await pass(15);
  screen.getByText(/^Configuring role skills in background \(1\/3\)/);

  // From here the page claims to be hidden. Progress has to reach 3 of 3 all the same, so
  // following the skills must not depend on the page being visible.
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  await pass(20);
  screen.getByText('All 3 official role skills are ready.');
  // Counts reads from now on. With all skills ready nothing is left to follow, so 20 further
  // seconds must bring none.
  const reads = vi.fn();
  server.use(http.get(`*/api${address}`, reads));
  await pass(20);
  expect(reads).not.toHaveBeenCalled();
});

test('an occupation that the server has not taken over is not told as chosen', async () => {
  const { user } = await open();
  // The answer claims success but carries no state. That has to end in an alert and not in the
  // message of success.
  server.use(http.put(`*/api${address}`, () => HttpResponse.json({ success: true, data: null })));
  await user.click(press('Switch occupation'));
  await user.click(await screen.findByRole('button', { name: /^Data Analyst/ }));
  await user.click(press('Set as my occupation'));
  await screen.findByRole('alert');
  expect(screen.queryByText(/^Occupation updated/)).toBeNull();
});

test('a change does not wait for another assistant, and after a lost answer the state is read again', async () => {
  // A change for another channel that never finishes. If changes waited in one common line, the
  // press on the switch below would hang behind it.
  void changeOccupation('109', () => new Promise(() => {}));
  const { user } = await open();
  server.use(
    http.patch(`*/api${address}/coaching`, () => HttpResponse.error()),
    // Off is what the server leaves out.
    http.get(`*/api${address}`, () =>
      HttpResponse.json({ success: true, data: { selection: { customTitle: 'Diver' } } }),
    ),
  );
  // The switch starts on. Its request breaks off, yet the state read afterwards says off, so the
  // panel shows that and still reports the error.
  await user.click(screen.getByRole('switch'));
  await screen.findByText('Off (default)');
  await screen.findByRole('alert');
});

test('an occupation that was cleared elsewhere leaves the focus in the panel', async () => {
  const { user } = await open();
  const none = { success: true, data: { selection: {} } };
  // Whatever is asked, the answer now is that no occupation is set. Pressing the switch therefore
  // removes the view that holds the switch and its focus.
  server.use(http.all(`*/api${address}*`, () => HttpResponse.json(none)));
  await user.click(screen.getByRole('switch'));
  const introduction = await screen.findByText('Give your Personal AI a professional role');
  // Tab moves on from wherever the focus went. Had it been lost with the switch, it could land
  // outside the section.
  await user.tab();
  expect(introduction.closest('section')?.contains(document.activeElement)).toBe(true);
});

test('only a press brings a preview into view, not a search that shows it again', async () => {
  const { user } = await open();
  await user.click(press('Switch occupation'));
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView');
  await user.click(await screen.findByRole('button', { name: /^Data Analyst/ }));
  expect(scroll).toHaveBeenCalledTimes(1);
  // The search takes the open card off the list and clearing brings it back, mounted anew with its
  // preview open.
  await user.type(screen.getByPlaceholderText(/^Search role/), 'amazon');
  await user.click(press('Clear search'));
  press('Set as my occupation');
  // Still the one scroll from the press, although the preview was drawn a second time.
  expect(scroll).toHaveBeenCalledTimes(1);
});

test('an answer from before a change does not bring the old occupation back', async () => {
  // Clearing asks for confirmation through window.confirm, which has to be answered here.
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user } = await open();
  // A queued drill makes the panel read the state again by itself, which this test needs for a
  // read that is under way during the change.
  await user.click(press('Run 1 drill now'));
  await screen.findByText('Queued…');
  // Fetched straight from the simulated platform before the clearing, so it still contains the
  // occupation.
  const old = await platform.fetch(new Request(`http://localhost/api${address}`, { headers: headers() }));
  let answer = () => {};
  server.use(
    http.get(
      `*/api${address}`,
      async () => {
        // Holds the answer back until the test calls answer. Only one read is caught this way;
        // later ones get the usual handler.
        await new Promise<void>((resolve) => {
          answer = resolve;
        });
        return old;
      },
      { once: true },
    ),
  );
  // Long enough for the next read to start and get stuck, so that it is older than the clearing
  // that follows.
  await pass(6);
  await user.click(press('Clear'));
  await screen.findByText('Occupation cleared. Installed skills were kept.');
  // The outdated answer arrives after the change. It must be dropped, or the cleared occupation
  // would reappear.
  answer();
  await pass(1);
  screen.getByText('Give your Personal AI a professional role');
});

/**
 * A function, so the token is read when a request is built and not when the module loads, before
 * anyone has signed in.
 */
const headers = () => ({ Authorization: `Bearer ${localStorage.getItem('accessToken')}` });

test('a drill that was asked for leaves a lesson, which can be deleted', async () => {
  const { user } = await open();
  await user.click(press('Run 1 drill now'));
  // Covers both the drill and the read that brings its lesson into the list.
  await pass(20);
  // Narrowed to the card of this lesson, because each card has a delete button with the same name.
  const lesson = within(screen.getByText('Name the source of every figure').closest('li') as HTMLElement);
  screen.getByText(/^Onboarding: 2\/3 · Today 4,010/);
  await user.click(lesson.getByRole('button', { name: 'Delete lesson' }));
  await waitFor(() => expect(screen.queryByText('Name the source of every figure')).toBeNull());
});

test('an occupation of their own begins with what people looked for, and a refused one stays in its form', async () => {
  const { user } = await open();
  await user.click(press('Switch occupation'));
  // The spaces around the words are deliberate: the title must begin as "wine importer", trimmed.
  await user.type(await screen.findByPlaceholderText(/^Search role/), ' wine importer ');
  await user.click(press('+ Enter custom occupation'));
  server.use(fails(address, 409, { code: 'BUSY' }));
  await user.click(press('Save custom occupation'));
  await screen.findByText('BUSY');
  // Removes the refusal, so the second press on the same form meets a server that accepts it.
  server.resetHandlers();
  expect(screen.getByPlaceholderText(/Boutique Wine/)).toHaveProperty('value', 'wine importer');
  await user.click(press('Save custom occupation'));
  await screen.findByRole('heading', { name: 'wine importer' });
  // A custom occupation has no catalogue entry, so no drill is offered for it.
  expect(screen.queryByRole('button', { name: 'Run 1 drill now' })).toBeNull();
});

test('an occupation that is being described waits, and holds nobody back', async () => {
  signInAs('Mira');
  // The whole chat is shown instead of the panel alone, because the settings have to be closed and
  // opened again around the form.
  const { user } = show(<TeamChat />, { at: '/team-chat?teamId=11', route: '/team-chat' });
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(press('Occupation'));
  await user.click(await screen.findByRole('button', { name: 'Switch occupation' }));
  await user.click(await screen.findByPlaceholderText(/^Search role/));
  // Pasted as 240 characters, trimmed to 239 for the suggestion, and cut to 160 in the title.
  await user.paste('diver '.repeat(40));
  await user.click(press('+ Enter custom occupation'));
  expect(screen.getByPlaceholderText(/Boutique Wine/)).toHaveProperty('value.length', 160);
  // Typed notes make the form count as changed. On the next opening the search is empty, and only
  // this keeps the title from being replaced by an empty suggestion.
  await user.type(screen.getByPlaceholderText(/^Optional: key tasks/), 'Wrecks only');
  await user.click(press('Close settings'));
  await user.click(press('Private channel settings'));
  await user.click(press('Occupation'));
  await user.click(await screen.findByRole('button', { name: 'Switch occupation' }));
  await user.click(await screen.findByRole('button', { name: '+ Enter custom occupation' }));
  expect(screen.getByPlaceholderText(/Boutique Wine/)).toHaveProperty('value.length', 160);
  await user.click(press('Cancel'));
  // The notes are there for the next one.
  await user.click(press('+ Enter custom occupation'));
  expect(screen.getByPlaceholderText(/^Optional: key tasks/)).toHaveProperty('value', 'Wrecks only');
});

test('an occupation whose answer got lost is there, and its form closes', async () => {
  const { user } = await open();
  await user.click(press('Switch occupation'));
  await user.click(await screen.findByRole('button', { name: '+ Enter custom occupation' }));
  await user.type(screen.getByPlaceholderText(/Boutique Wine/), 'Diver');
  // The server takes the change over but its answer does not arrive. The state read afterwards
  // shows the new occupation, so the attempt has to count as a success.
  server.use(losesAnswer(address));
  await user.click(press('Save custom occupation'));
  await screen.findByRole('heading', { name: 'Diver' });
  await user.click(press('Switch occupation'));
  await user.click(press('+ Enter custom occupation'));
  // An empty title shows that the form was really ended and its text forgotten, not merely hidden.
  expect(screen.getByPlaceholderText(/Boutique Wine/)).toHaveProperty('value', '');
});

test('an occupation that can not be read is not taken for none', async () => {
  server.use(fails(address, 500));
  const { user } = showInChat(<OccupationPanel />);
  await screen.findByText('Could not load occupations: HTTP 500');
  // The introduction for people without an occupation would be a wrong claim here, since the state
  // is unknown.
  expect(screen.queryByText('Give your Personal AI a professional role')).toBeNull();
  // Brings the working handlers back, so that Retry can succeed.
  server.resetHandlers();
  await user.click(press('Retry'));
  await screen.findByRole('heading', { name: 'Online Brand Manager' });
});
