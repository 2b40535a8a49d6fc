import type { Envelope } from '../../core/api/client';
import { ApiError } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { isRecord, listOf, partOf } from '../../core/records';
import { readMessages, readPrivateEvent } from '../model/readRecords';
import type { TeamMessage } from '../model/records';
import type { Engine } from './engine';

/** The list in an answer. Without one, nothing is there only if the platform itself says so. */
export function listIn(answer: Envelope<unknown> | null) {
  const { data, success } = partOf(answer);
  if (!Array.isArray(data) && success !== true) throw new ApiError({ lost: 'network' });
  return listOf(data);
}

/** A batch of messages, by ascending id. */
export async function readBatch(
  { api, spaceId, signal }: Pick<Engine, 'api' | 'spaceId'> & Partial<Pick<Engine, 'signal'>>,
  params: { limit?: number; before?: number; after?: number },
  timeout?: number,
): Promise<TeamMessage[]> {
  const answer = await api.get<unknown>(path`/team-chat/${spaceId}/messages`, { params, signal, timeout });
  return readMessages(listIn(answer));
}

/** Reads the run of a message again and takes it over. */
export async function readRun(
  { api, spaceId, signal, dispatch }: Engine,
  messageId: string,
  timeout?: number,
) {
  const address = path`/team-chat/${spaceId}/messages/${messageId}/private-event`;
  const answer = await api.get<unknown, { privateEvent?: unknown }>(address, { signal, timeout });
  const run = readPrivateEvent(isRecord(answer) ? answer.privateEvent : undefined);
  if (run) dispatch({ type: 'run-read', messageId, run });
  return run;
}
