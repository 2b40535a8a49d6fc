import { channelKey, useChannelRecord } from '../../chat/channel/channelRecord';
import type { Envelope } from '../../core/api/client';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { changeRecord } from '../../core/api/queries';
import {
  hasOccupation,
  isDrillPending,
  type Lesson,
  type OccupationState,
  readCatalog,
  readOccupation,
} from './occupation';

const recordName = 'occupation';
const addressOf = (teamId: string) => path`/private-agent-channels/${teamId}/pac-occupation`;

async function loadOccupation(teamId: string, signal: AbortSignal) {
  const state = readOccupation((await apiClient.get(addressOf(teamId), { signal })).data);
  if (!state) throw new Error('The server sent no occupation.');
  return state;
}

async function loadCatalog(teamId: string, signal: AbortSignal) {
  const catalog = readCatalog((await apiClient.get(`${addressOf(teamId)}/catalog`, { signal })).data);
  if (!catalog) throw new Error('The server sent no occupations.');
  return catalog;
}

interface OccupationOptions {
  enabled?: boolean;
  /** Milliseconds until it is read again, also while nobody sees the page. */
  every?: (state: OccupationState | undefined) => number | false;
}

/** The occupation that the assistant of a channel has. */
export const useOccupation = (teamId: string, { enabled, every }: OccupationOptions = {}) =>
  useChannelRecord(teamId, recordName, loadOccupation, { enabled, every, whileHidden: true, onResume: true });

export const useOccupationCatalog = (teamId: string) =>
  useChannelRecord(teamId, 'occupation-catalog', loadCatalog);

/** Something that the owner changes about it. The server answers with the new state. */
export interface OccupationChange {
  send: (address: string) => Promise<Envelope<unknown>>;
  /** Tells from a state whether it has happened, for the time when the answer gets lost. */
  isDone: (state: OccupationState) => boolean;
}

export const chooseOccupation = (occupationSlug: string): OccupationChange => ({
  send: (address) => apiClient.put(address, { occupationSlug }),
  isDone: ({ selection }) => selection.occupationSlug === occupationSlug,
});

export const describeOccupation = (customTitle: string, customNotes: string): OccupationChange => ({
  send: (address) => apiClient.put(address, { occupationSlug: null, customTitle, customNotes }),
  isDone: ({ selection }) =>
    !selection.occupationSlug &&
    selection.customTitle === customTitle &&
    (selection.customNotes ?? '') === customNotes,
});

export const clearOccupation: OccupationChange = {
  send: (address) => apiClient.delete(address),
  isDone: (state) => !hasOccupation(state),
};

type CoachingOption = 'autoCoachingEnabled' | 'allowWebReadInDrills';

export const setCoaching = (option: CoachingOption, value: boolean): OccupationChange => ({
  send: (address) => apiClient.patch(`${address}/coaching`, { [option]: value }),
  isDone: ({ selection }) => selection[option] === value,
});

export const runDrill: OccupationChange = {
  send: (address) => apiClient.post(`${address}/coaching/trigger`),
  isDone: isDrillPending,
};

export const deleteLesson = ({ id }: Lesson): OccupationChange => ({
  send: (address) => apiClient.delete(address + path`/lessons/${id}`),
  isDone: ({ lessons }) => lessons.every((lesson) => lesson.id !== id),
});

let last: Promise<unknown> = Promise.resolve();

/** One change follows the other, so that the last answer tells the latest state. */
export function changeOccupation(teamId: string, change: OccupationChange) {
  const turn = last.then(() => carryOut(teamId, change));
  last = turn.catch(() => {});
  return turn;
}

const carryOut = (teamId: string, { send, isDone }: OccupationChange) =>
  changeRecord<unknown, OccupationState>(
    [...channelKey(teamId), recordName],
    send(addressOf(teamId)),
    readOccupation,
    (state) => !!state && isDone(state),
  );
