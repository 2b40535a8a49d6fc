import { channelRecord } from '../../chat/channel/channelRecord';
import type { Envelope } from '../../core/api/client';
import { apiClient } from '../../core/api/clients';
import { isAnswerLost } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { applyAnswer } from '../../core/api/queries';
import { type Lesson, type OccupationState, readCatalog, readOccupation } from './occupation';

const addressOf = (teamId: string) => path`/private-agent-channels/${teamId}/pac-occupation`;

/** Waits for an answer with the occupation. One without it tells no more than a lost one. */
async function occupationIn(request: Promise<Envelope<unknown>>) {
  const data = readOccupation((await request).data);
  if (!data) throw new Error('The server sent no occupation.');
  return { data };
}

const loadOccupation = async (teamId: string, signal: AbortSignal) =>
  (await occupationIn(apiClient.get(addressOf(teamId), { signal }))).data;

const loadCatalog = async (teamId: string, signal: AbortSignal) =>
  readCatalog((await apiClient.get(`${addressOf(teamId)}/catalog`, { signal })).data);

/** The occupation that the assistant of a channel has. */
export const [useOccupation, occupationKey] = channelRecord('occupation', loadOccupation, {
  whileHidden: true,
  onResume: true,
});

export const [useOccupationCatalog] = channelRecord('occupation-catalog', loadCatalog);

/** Sends something that the owner changes about it. The server answers with the new state. */
export type OccupationChange = (address: string) => Promise<Envelope<unknown>>;

export const chooseOccupation =
  (occupationSlug: string): OccupationChange =>
  (address) =>
    apiClient.put(address, { occupationSlug });

export const describeOccupation =
  (customTitle: string, customNotes: string): OccupationChange =>
  (address) =>
    apiClient.put(address, { occupationSlug: null, customTitle, customNotes }).catch(async (error) => {
      // Where only the answer got lost, the assistant has it.
      const stored = isAnswerLost(error) ? await apiClient.get(address).catch(() => undefined) : undefined;
      const { selection } = readOccupation(stored?.data) ?? {};
      const isThere = selection?.customTitle === customTitle && (selection.customNotes ?? '') === customNotes;
      if (!stored || !isThere) throw error;
      return stored;
    });

export const clearOccupation: OccupationChange = (address) => apiClient.delete(address);

type CoachingOption = 'autoCoachingEnabled' | 'allowWebReadInDrills';

export const setCoaching =
  (option: CoachingOption, value: boolean): OccupationChange =>
  (address) =>
    apiClient.patch(`${address}/coaching`, { [option]: value });

export const runDrill: OccupationChange = (address) => apiClient.act(`${address}/coaching/trigger`);

export const deleteLesson =
  ({ id }: Lesson): OccupationChange =>
  (address) =>
    apiClient.delete(address + path`/lessons/${id}`);

/** The end of the latest change in each space. */
const ends = new Map<string, Promise<unknown>>();

/** In a space one change follows the other, so that the last answer tells the latest state. */
export function changeOccupation(teamId: string, change: OccupationChange) {
  const turn = (ends.get(teamId) ?? Promise.resolve()).then(() => carryOut(teamId, change));
  ends.set(
    teamId,
    turn.catch(() => {}),
  );
  return turn;
}

const carryOut = (teamId: string, send: OccupationChange) =>
  applyAnswer<OccupationState, OccupationState>(
    occupationKey(teamId),
    occupationIn(send(addressOf(teamId))),
    (state) => state,
  );
