import { act, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fails, platform, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { OccupationPanel } from './OccupationPanel';

beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const address = '/private-agent-channels/11/pac-occupation';
const press = (name: string) => screen.getByRole('button', { name });
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));

async function open() {
  const view = showInChat(<OccupationPanel />);
  await screen.findByRole('heading', { name: 'Online Brand Manager' });
  return view;
}

test('an occupation is chosen though the answer got lost, and its skills are followed until they are there', async () => {
  server.use(
    http.put(`*/api${address}`, async ({ request }) => {
      await platform.fetch(request);
      return HttpResponse.error();
    }),
  );
  const { user } = await open();
  await user.click(press('Switch occupation'));
  await user.type(await screen.findByPlaceholderText(/^Search role/), 'sql');
  screen.getByText('Smart suggestions (1 matches)');
  await user.click(screen.getByRole('button', { name: /^Data Analyst/ }));
  await user.click(press('Set as my occupation'));
  await screen.findByText(/^Occupation updated to "Data Analyst"/);
  screen.getByText('0%');
  await pass(15);
  screen.getByText(/^Configuring role skills in background \(1\/3\)/);

  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  await pass(20);
  screen.getByText('All 3 official role skills are ready.');
  const reads = vi.fn();
  server.use(http.get(`*/api${address}`, reads));
  await pass(20);
  expect(reads).not.toHaveBeenCalled();
});

test('an answer from before a change does not bring the old occupation back', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user } = await open();
  await user.click(press('Run 1 drill now'));
  await screen.findByText('Queued…');
  const old = await platform.fetch(new Request(`http://localhost/api${address}`, { headers: headers() }));
  let answer = () => {};
  server.use(
    http.get(`*/api${address}`, async () => {
      await new Promise<void>((resolve) => {
        answer = resolve;
      });
      return old;
    }),
  );
  await pass(6);
  await user.click(press('Clear'));
  await screen.findByText('Occupation cleared. Installed skills were kept.');
  answer();
  await pass(1);
  screen.getByText('Give your Personal AI a professional role');
});

const headers = () => ({ Authorization: `Bearer ${localStorage.getItem('accessToken')}` });

test('a drill that was asked for leaves a lesson, which can be deleted', async () => {
  const { user } = await open();
  await user.click(press('Run 1 drill now'));
  await pass(20);
  const lesson = within(screen.getByText('Name the source of every figure').closest('li') as HTMLElement);
  screen.getByText(/^Onboarding: 2\/3 · Today 4,010/);
  await user.click(lesson.getByRole('button', { name: 'Delete lesson' }));
  await waitFor(() => expect(screen.queryByText('Name the source of every figure')).toBeNull());
});

test('an occupation of their own begins with what people looked for, and a refused one stays in its form', async () => {
  const { user } = await open();
  await user.click(press('Switch occupation'));
  await user.type(await screen.findByPlaceholderText(/^Search role/), ' wine importer ');
  await user.click(press('+ Enter custom occupation'));
  server.use(fails(address, 409, { code: 'BUSY' }));
  await user.click(press('Save custom occupation'));
  await screen.findByText('BUSY');
  server.resetHandlers();
  expect(screen.getByPlaceholderText(/Boutique Wine/)).toHaveProperty('value', 'wine importer');
  await user.click(press('Save custom occupation'));
  await screen.findByRole('heading', { name: 'wine importer' });
  expect(screen.queryByRole('button', { name: 'Run 1 drill now' })).toBeNull();
});

test('an occupation that can not be read is not taken for none', async () => {
  server.use(fails(address, 500));
  const { user } = showInChat(<OccupationPanel />);
  await screen.findByText('Could not load occupations: HTTP 500');
  expect(screen.queryByText('Give your Personal AI a professional role')).toBeNull();
  server.resetHandlers();
  await user.click(press('Retry'));
  await screen.findByRole('heading', { name: 'Online Brand Manager' });
});
