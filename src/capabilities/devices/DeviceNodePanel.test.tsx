/*
 * Drives the device panel through its buttons and fields, first inside a fake desktop shell and at
 * the end without one. The fake keeps folders, label and agents in variables, so a change made
 * through the panel shows in later answers. A spy on the window event counts how often a change is
 * announced.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DesktopBridge, LocalAgentsState } from '../../core/native/bridges';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { DeviceNodePanel } from './DeviceNodePanel';

/**
 * `Required` forces the fake to have each method that is optional in the bridge, so a new one
 * fails the type check until it is added. The two calendar methods are exempt.
 */
type DeviceNode = Omit<
  Required<NonNullable<DesktopBridge['deviceNode']>>,
  'enableLocalCalendar' | 'disableLocalCalendar'
>;

const registers = vi.fn();

beforeEach(() => {
  signInAs('Mira');
  window.addEventListener('kovalo:device-node-updated', registers);
});

// The shell is removed so that the last test finds none, and the spy is cleared so that each test
// counts from zero.
afterEach(() => {
  window.removeEventListener('kovalo:device-node-updated', registers);
  window.kovaloDesktop = undefined;
  registers.mockClear();
});

/** A desktop shell that remembers what it is told, with some members as the test wants them. */
function openInShell(more: Partial<DeviceNode> = {}) {
  // These variables live in the call, so every test starts with the same folder, label and agents.
  let roots = [{ id: 'r1', path: '/home/mira/Sketches', label: 'Sketches' }];
  let deviceLabel = 'Studio PC';
  // Three cases: Codex is allowed and running, Claude is installed but not allowed, and Gemini is
  // not marked as installed.
  let state: LocalAgentsState = {
    enabled: true,
    allowedAgents: ['codex'],
    activeRun: { runId: 'run-1', agentId: 'codex', cwd: '/home/mira/Sketches', status: 'running' },
    agents: [
      { id: 'codex', label: 'Codex', installed: true, version: '1.2' },
      { id: 'claude', label: 'Claude', installed: true, path: '/bin/claude' },
      { id: 'gemini', label: 'Gemini' },
    ],
  };
  // `allowed` is worked out for every answer instead of being stored, so changing `allowedAgents`
  // is enough: ['codex'] gives true for Codex and false for the others.
  const agents = async (): Promise<LocalAgentsState> => ({
    ...state,
    ok: true,
    agents: state.agents?.map((agent) => ({ ...agent, allowed: state.allowedAgents?.includes(agent.id) })),
  });
  // Reads the variables at the time of the call, so an answer after a rename has the new label.
  const identity = async () => ({ ok: true, deviceId: 'd1', deviceLabel, roots });
  // `more` is spread last, so a member given by a test replaces the default one.
  const deviceNode: DeviceNode = {
    getIdentity: identity,
    execJob: async () => ({ ok: true }),
    onTaskEvent: () => () => {},
    setLabel: async (label) => {
      deviceLabel = label;
      return identity();
    },
    pickAndAddFolder: async () => {
      roots = [...roots, { id: 'r2', path: '/home/mira/Letters', label: 'Letters' }];
      return { ok: true, folders: roots };
    },
    removeFolder: async (id) => {
      roots = roots.filter((folder) => folder.id !== id);
      return { ok: true, folders: roots };
    },
    getLocalAgents: agents,
    updateLocalAgents: async (change) => {
      state = { ...state, ...change };
      return agents();
    },
    // Answers with nothing, unlike an update: that the run is gone shows only in the next
    // `getLocalAgents`.
    cancelLocalAgent: async () => {
      state = { ...state, activeRun: null };
      return undefined;
    },
    ...more,
  };
  // Has to be in place before the panel is rendered, which would otherwise find no shell.
  window.kovaloDesktop = { deviceNode };
  return show(<DeviceNodePanel />);
}

/**
 * Waits for the button to appear, and fails if several match.
 */
const press = (name: string | RegExp) => screen.findByRole('button', { name });

test('folders and the name of this computer change, and the server hears of it', async () => {
  const { user } = openInShell();
  const alias = await screen.findByLabelText<HTMLInputElement>('Computer alias:');
  await user.clear(alias);
  await user.type(alias, '  ');
  expect(await press('Save name')).toHaveProperty('disabled', true);
  // The two spaces are still in the field, so this makes '  Office PC ' before Enter submits it.
  // The value expected below has lost the spaces at both ends.
  await user.type(alias, 'Office PC {Enter}');
  await press('Saved');
  expect(alias.value).toBe('Office PC');
  await user.click(await press('Authorize folder'));
  await screen.findByText('Letters');
  // Two folders are listed by now, and the first button belongs to Sketches.
  await user.click((await screen.findAllByRole('button', { name: 'Remove' }))[0] as HTMLElement);
  await waitFor(() => expect(screen.queryByText('Sketches')).toBeNull());
  // One event each for the rename, the added folder and the removed one.
  expect(registers).toHaveBeenCalledTimes(3);
});

test('a picker that is closed changes nothing; a system folder is refused', async () => {
  // The first press gets a closed picker, and every later one a refusal.
  const pickAndAddFolder = vi
    .fn<DeviceNode['pickAndAddFolder']>()
    .mockResolvedValueOnce({ ok: true, canceled: true })
    .mockResolvedValue({ ok: false, error: 'FOLDER_FORBIDDEN_SYSTEM_PATH' });
  const { user } = openInShell({ pickAndAddFolder });
  await screen.findByText('Sketches');
  await user.click(await press('Authorize folder'));
  // A closed picker answers `ok` with `canceled`, which must not be shown as an error.
  expect(screen.queryByRole('alert')).toBeNull();
  await user.click(await press('Authorize folder'));
  await screen.findByText('System folders and root drives cannot be authorized for safety.');
  screen.getByText('Sketches');
  expect(registers).not.toHaveBeenCalled();
});

test('agents are allowed one by one, if they are installed, and a run can be stopped', async () => {
  const { user } = openInShell();
  await user.click(await press(/^Developer/));
  // Looks the checkbox up anew at each use, by the start of its name, so more text after the label
  // does no harm.
  const agent = (name: string) => screen.getByRole('checkbox', { name: new RegExp(`^${name}`) });
  expect(agent('Gemini')).toHaveProperty('disabled', true);
  within(agent('Gemini').closest('li') as HTMLElement).getByText('Not installed on PATH');
  await user.click(agent('Claude'));
  await waitFor(() => expect(agent('Claude')).toHaveProperty('checked', true));
  await user.click(agent('Codex'));
  await waitFor(() => expect(agent('Codex')).toHaveProperty('checked', false));
  await user.click(await press('Stop'));
  await waitFor(() => expect(screen.queryByText('Running codex…')).toBeNull());
});

test.each([
  ['Remove', 'Unable to remove this folder.'],
  ['Stop', 'Unable to stop the run.'],
  ['Open Local Browser', 'No display.'],
])('"%s" that fails says so', async (name, text) => {
  // Three ways to fail: an answer without a reason, a rejected call, and an answer with its own
  // text. The first two get the panel's wording, and the last shows 'No display.' as it came.
  const { user } = openInShell({
    removeFolder: async () => ({ ok: false }),
    cancelLocalAgent: () => Promise.reject(new Error('IPC closed')),
    execJob: async () => ({ ok: false, error: 'No display.' }),
  });
  // Opened for all three cases, though the folder's button is not among the developer tools that
  // the fake agents fill.
  await user.click(await press(/^Developer/));
  await user.click(await press(name));
  await screen.findByText(text);
});

test('elsewhere the devices that are online are listed, and a failed load does not pass for none', async () => {
  // No shell is opened here, so the list has to come from the server, which is made to fail first.
  server.use(fails('/device-nodes', 500));
  const { user } = show(<DeviceNodePanel />);
  await screen.findByText('Could not load your online devices.');
  // Drops the failing handler, so the retry reaches the default one. 'Studio PC' is the server's
  // entry this time, not the label of the fake shell.
  server.resetHandlers();
  await user.click(await press('Retry'));
  await screen.findByText('Studio PC');
});
