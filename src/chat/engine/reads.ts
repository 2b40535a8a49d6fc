import { path } from '../../core/api/path';
import { isRecord } from '../../core/records';
import { readMessages, readPrivateEvent } from '../model/readRecords';
import type { TeamMessage } from '../model/records';
import type { Engine } from './engine';

/** A batch of messages, by ascending id. Only a list is an answer. */
export async function readBatch(
  { api, spaceId, signal }: Pick<Engine, 'api' | 'spaceId' | 'signal'>,
  params: { limit?: number; before?: number; after?: number },
  timeout?: number,
): Promise<TeamMessage[]> {
  const { data } = await api.get<unknown>(path`/team-chat/${spaceId}/messages`, { params, signal, timeout });
  return readMessages(data);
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
