/*
 * Keeps the rows of the space list in the page's store: the spaces, their unread counts, and in a
 * separate `live` map their newest messages and online marks. `load` fills the list, joins the
 * spaces on the connection and reads the counts. From then on a message event raises a count at
 * once, while a ticker compares the counts with the server's. `ownCount` keeps those slower
 * answers from overwriting what was counted here. `stop` ends the listener, the ticker and the
 * timers.
 */
import type { StoreApi } from 'zustand/vanilla';
import { path } from '../../core/api/path';
import { isRecord, type Raw } from '../../core/records';
import { readMessage, readSpaces } from '../model/readRecords';
import type { ChatUser, TeamGroup } from '../model/records';
import type { Api } from './api';
import type { Connection } from './connection';
import type { ChatPageState } from './pageState';
import { listIn } from './reads';
import { startTicker } from './ticker';

const UNREAD_PERIOD_MS = 20_000;
const MENTION_MS = 30_000;
const REFRESH_DELAY_MS = 1500;

type SpaceListOptions = { api: Api; connection: Connection; user: ChatUser; store: StoreApi<ChatPageState> };

/** The user's spaces, with their unread counts and last messages. */
export function createSpaceList({ api, connection, user, store }: SpaceListOptions) {
  /** Spaces whose count the server doesn't know better: those seen here, and for a while those with a mention. */
  const ownCount = new Set<string>();
  /** Spaces of which nobody knows whether the last press has pinned them: the next one looks first. */
  const unclearPins = new Set<string>();
  const timers = new Set<ReturnType<typeof setTimeout>>();
  const openId = () => store.getState().conversation?.spaceId;

  const readList = async () => readSpaces(listIn(await api.get<unknown>('/team-groups/my')));

  // Changes a copy, so that the store gets a new Map and subscribers can tell it from the former
  // one. `isListOlder` is false right after the list was read, which spares a second reading.
  function setUnread(change: (unread: Map<string, number>) => void, isListOlder = true) {
    const unread = new Map(store.getState().unread);
    change(unread);
    store.setState({ unread });
    if (isListOlder) scheduleRefresh();
  }

  /** Tells whether it succeeded. */
  async function load() {
    const spaces = await readList().catch(() => undefined);
    // After a failure the spaces already in the store stay; only the phase changes.
    store.setState(spaces ? { spaces, phase: 'ready' } : { phase: 'failed' });
    if (!spaces) return false;
    connection.join(spaces.map((space) => space.id));
    readCounts(false).catch(() => {});
    return true;
  }

  /** Soon after something happened, the rows get their newest message and online mark. */
  let refreshTimer: ReturnType<typeof setTimeout> | undefined;
  // Each call starts the delay anew: calls at 0, 1 and 2 seconds lead to one reading at 3.5
  // seconds.
  function scheduleRefresh() {
    clearTimeout(refreshTimer);
    if (!store.getState().spaces.length) return;
    refreshTimer = setTimeout(async () => {
      const spaces = await readList().catch(() => undefined);
      if (!spaces) return;
      // Only `live` is replaced, so a pin that `change` has set meanwhile survives this answer.
      const live = spaces.map(
        ({ id, lastMessage, agentOnline }) => [id, { lastMessage, agentOnline }] as const,
      );
      store.setState({ live: new Map(live) });
    }, REFRESH_DELAY_MS);
  }

  const stopCounting = connection.on('team:message', undefined, (payload) => {
    const message = readMessage(payload);
    const isOwn = message?.senderType === 'human' && message.senderId === user.userId;
    if (!message?.teamId || message.teamId === openId() || isOwn) return;
    const { teamId, mentions = [] } = message;
    if (mentions.includes(user.userId) || (user.agentId && mentions.includes(user.agentId))) {
      ownCount.add(teamId);
      const timer = setTimeout(() => {
        ownCount.delete(teamId);
        timers.delete(timer);
      }, MENTION_MS);
      timers.add(timer);
    }
    setUnread((unread) => unread.set(teamId, (unread.get(teamId) ?? 0) + 1));
  });

  async function readCounts(isListOlder = true) {
    const { data } = await api.get<unknown>('/team-groups/unread-counts');
    const { unread } = store.getState();
    // Keeps only counts that differ from the store's: with 2 here, a 2 from the server is dropped
    // and a 5 is taken. What isn't a number counts as 0.
    const counts = Object.entries(isRecord(data) ? data : {}).flatMap(([id, value]) => {
      const count = Number(value) || 0;
      const isKnown = ownCount.has(id) || id === openId() || (unread.get(id) ?? 0) === count;
      return isKnown ? [] : [[id, count] as const];
    });
    if (counts.length) setUnread((all) => counts.forEach((count) => void all.set(...count)), isListOlder);
  }

  // A period of 0 lets each tick try `load` again after a failure.
  const period = () => (store.getState().phase === 'failed' ? 0 : UNREAD_PERIOD_MS);
  const stopTicker = startTicker(connection, period, () => {
    if (store.getState().phase === 'failed') void load();
    else readCounts().catch(() => {});
  });

  /** Another part of the page knows better what a space is like now. */
  const change = (spaceId: string, changes: Partial<TeamGroup>) =>
    store.setState(({ spaces }) => ({
      spaces: spaces.map((space) => (space.id === spaceId ? { ...space, ...changes } : space)),
    }));

  return {
    load,
    change,
    scheduleRefresh,

    markRead(spaceId: string) {
      // Stands before the request: an old count that is already on its way then can't bring the
      // number back.
      ownCount.add(spaceId);
      if (store.getState().unread.has(spaceId)) setUnread((unread) => unread.delete(spaceId));
      api.put(path`/team-groups/${spaceId}/mark-read`, {}).catch(() => {});
    },

    /** The server turns the pin over, so a second request would undo the first. */
    async togglePin(spaceId: string) {
      const address = path`/team-members/${spaceId}/pin`;
      const pinIn = (spaces: readonly TeamGroup[]) => spaces.find(({ id }) => id === spaceId)?.isPinned;
      const readPin = async () => pinIn(await readList().catch(() => []));
      const shown = pinIn(store.getState().spaces);
      // After an unclear press the server's pin is read first. If the row shows unpinned but the
      // server says pinned, no request goes out and the row is only corrected.
      const isAsShown = !unclearPins.delete(spaceId) || (await readPin()) === shown;
      const answer = isAsShown && (await api.put<unknown, Raw>(address, {}).catch(() => undefined));
      const told = answer && typeof answer.isPinned === 'boolean' ? answer.isPinned : undefined;
      // Without a clear answer the list decides; if that can't be read either, the space becomes
      // unclear.
      const isPinned = told ?? (await readPin());
      if (isPinned === undefined) unclearPins.add(spaceId);
      else change(spaceId, { isPinned });
    },

    stop() {
      stopCounting();
      stopTicker();
      clearTimeout(refreshTimer);
      for (const timer of timers) clearTimeout(timer);
    },
  };
}
