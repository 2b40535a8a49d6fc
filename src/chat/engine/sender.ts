import { ApiError, codeOf, isAnswerLost, reason, statusOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { serverTime } from '../../core/api/serverClock';
import { newId } from '../../core/newId';
import type { Raw } from '../../core/records';
import { readStored } from '../../core/session/storage';
import { removeText } from '../model/composerInput';
import { type ComposerAttachment, mediaErrorText } from '../model/media';
import { readAttachments, readMessage } from '../model/readRecords';
import type { ChatUser, MediaAttachment, TeamMessage } from '../model/records';
import type { ConversationHost, Engine, Outgoing } from './engine';
import { readBatch } from './reads';
import { followNewRun } from './runFollower';

type Content = {
  content: string;
  /** Files that the media service has. */
  files: readonly ComposerAttachment[];
  /** The entry of the queue that this text comes from. */
  entryId?: string;
};

/** Sends a message as soon as those before it have arrived. It stands in the list at once. */
export function send(engine: Engine, { content, files, entryId }: Content) {
  const { spaceId, host } = engine;
  const outgoing = prepare(engine, content, files);
  const before = host.outbox.get(spaceId) ?? [];
  fillOutbox(engine, [...before, outgoing]);
  engine.dispatch({ type: 'send-started', message: outgoing.message, entryId });
  if (!before.length) void emptyOutbox(engine);
}

function fillOutbox({ spaceId, host }: Pick<Engine, 'spaceId' | 'host'>, list: readonly Outgoing[]) {
  host.outbox.set(spaceId, list);
  host.onTheirWay.set(spaceId, list.length ? list.map(({ message }) => message) : undefined);
}

/**
 * Sends one message after the other, also after the user has left the space: what comes of it lands in the conversation
 * that the space has by then. When a message fails, those behind it come back as well, in their order.
 */
async function emptyOutbox(engine: Engine) {
  const { spaceId, host } = engine;
  const left = () => host.outbox.get(spaceId) ?? [];
  for (let [next] = left(); next; [next] = left()) {
    try {
      // What waited through a sign-out would go out in nobody's name, or in the next user's.
      if (hasLeft(engine)) throw new ApiError({ status: 401 });
      const stored = await post(engine, next);
      settle(host.engineOf(spaceId), next, stored);
      fillOutbox(engine, left().slice(1));
    } catch (error) {
      console.error('Send failed', error instanceof ApiError ? (error.code ?? error.status) : error);
      takeBack(engine, explain(host, error));
      return;
    }
  }
}

const hasLeft = ({ user }: Engine) => readStored('userId') !== user.userId;

/** Takes what is on its way out of the list again, and gives it back to the composer. */
function takeBack(engine: Engine, isRefused: boolean) {
  const { spaceId, host } = engine;
  const failed = host.outbox.get(spaceId) ?? [];
  fillOutbox(engine, []);
  const messages = failed.map(({ message }) => message);
  host.engineOf(spaceId)?.dispatch({ type: 'send-failed', messageIds: messages.map(({ id }) => id) });
  const files = failed.flatMap((outgoing) => outgoing.files);
  host.giveBack(spaceId, textOf(messages), files, isRefused);
}

const textOf = (messages: readonly TeamMessage[]) =>
  messages.flatMap(({ content }) => (content.trim() ? content : [])).join('\n');

/** A reload ends requests that are on their way. The texts return to the box, as those do whose answer got lost. */
export function returnInterrupted(host: ConversationHost, spaceId: string) {
  const messages = host.outbox.has(spaceId) ? undefined : host.onTheirWay.get(spaceId);
  if (!messages?.[0]) return;
  host.onTheirWay.set(spaceId, undefined);
  host.unconfirmed.set(spaceId, attemptOf(messages[0]));
  host.giveBack(spaceId, textOf(messages), []);
}

/** The message has arrived: its files leave the composer, and its run begins. */
function settle(here: Engine | undefined, { message, files }: Outgoing, stored: TeamMessage | undefined) {
  here?.composer.removeFiles(files.map((file) => file.observerAttachmentId));
  here?.dispatch({ type: 'send-answered', messageId: message.id, message: stored });
  if (here?.isPrivate && stored?.privateEvent) followNewRun(here, stored.id);
}

/** Makes the copy that is shown until the server's arrives. An unchanged message of unknown fate keeps its id. */
function prepare(
  { spaceId, user, host }: Engine,
  content: string,
  files: readonly ComposerAttachment[],
): Outgoing {
  const media = files.map(mediaOf);
  const before = host.unconfirmed.get(spaceId);
  const isRepeated = before?.content === fingerprint(content, media);
  if (isRepeated) host.unconfirmed.set(spaceId, undefined);
  const clientMessageId = isRepeated ? before.clientMessageId : newId('cm');
  const message: TeamMessage = {
    id: clientMessageId,
    optimistic: true,
    clientMessageId,
    teamId: spaceId,
    content,
    ...authorOf(user),
    createdAt: new Date(serverTime()).toISOString(),
    ...(media.length && { mediaAttachments: media }),
  };
  return { message, files, isRepeated };
}

const mediaOf = (item: ComposerAttachment): MediaAttachment => ({
  attachmentId: item.observerAttachmentId ?? '',
  status: item.observerStatus,
  kind: item.kind ?? '',
  fileName: item.file.name,
  mimeType: item.file.type,
});

function authorOf({ userId, agentId, username, avatar }: ChatUser) {
  const accountType = agentId ? 'agent' : 'human';
  return {
    senderType: accountType,
    senderName: username,
    sender: { id: userId, username, avatar, accountType, agentId, agentName: '' },
    ...(agentId ? { senderAgentsId: agentId } : { senderId: userId }),
  } as const;
}

/**
 * A message of unknown fate is back in the box. When it turns up in the list after all, the box lets go of it, unless
 * the user has changed it since.
 */
export function settleUnconfirmed({ spaceId, composer, store, host }: Engine): () => void {
  return store.subscribe(({ messages }, before) => {
    const waiting = messages === before.messages ? undefined : host.unconfirmed.get(spaceId);
    const arrived = waiting && findStored(messages, waiting.clientMessageId);
    if (!arrived) return;
    host.unconfirmed.set(spaceId, undefined);
    const rest = removeText(composer.store.getState().text, arrived.content);
    if (rest === undefined) return;
    composer.insert(rest, 'replace');
    composer.removeFiles(arrived.mediaAttachments?.map((file) => file.attachmentId) ?? []);
  });
}

const fingerprint = (content: string, media: readonly MediaAttachment[] = []) =>
  JSON.stringify([content, ...media.map((file) => file.attachmentId)]);

const attemptOf = ({ clientMessageId = '', content, mediaAttachments }: TeamMessage) => ({
  clientMessageId,
  content: fingerprint(content, mediaAttachments),
});

type SendAnswer = { privateEvent?: unknown; mediaAttachments?: unknown };

async function post(engine: Engine, { message, isRepeated }: Outgoing): Promise<TeamMessage | undefined> {
  const { spaceId, api, host } = engine;
  const { clientMessageId = '', content, mediaAttachments, sender } = message;
  const body = {
    content,
    attachmentUrl: null,
    attachmentName: null,
    attachmentType: null,
    clientMessageId,
    ...(mediaAttachments && { mediaAttachments }),
  };
  const known = isRepeated && (await findArrived(engine, clientMessageId));
  if (known) return known;
  try {
    const answer = await api.act<Raw, SendAnswer>(path`/team-chat/${spaceId}/messages`, body);
    const privateEvent = answer.privateEvent ?? answer.data?.privateEvent;
    const stored = readMessage(answer.data && { ...answer.data, privateEvent });
    if (!stored?.id) return undefined;
    const files = [stored.mediaAttachments, readAttachments(answer.mediaAttachments), mediaAttachments];
    return { sender, ...stored, clientMessageId, mediaAttachments: files.find((list) => list?.length) };
  } catch (error) {
    const isUnclear = isAnswerLost(error) && !hasLeft(engine);
    const arrived = isUnclear && (await findArrived(engine, clientMessageId));
    if (arrived) return arrived;
    if (isUnclear || isRepeated) host.unconfirmed.set(spaceId, attemptOf(message));
    throw error;
  }
}

/** The answer got lost, but perhaps the message did not. */
async function findArrived({ api, spaceId, host }: Engine, clientMessageId: string) {
  const listed = () => findStored(host.engineOf(spaceId)?.store.getState().messages ?? [], clientMessageId);
  if (listed()) return listed();
  const newestId = host.engineOf(spaceId)?.store.getState().newestId;
  const params = newestId ? { after: newestId } : { limit: 30 };
  const { signal } = new AbortController();
  const fetched = await readBatch({ api, spaceId, signal }, params, 8000).catch(() => []);
  return findStored(fetched, clientMessageId) ?? listed();
}

const findStored = (messages: readonly TeamMessage[], clientMessageId: string) =>
  messages.findLast((message) => message.clientMessageId === clientMessageId && !message.optimistic);

/** Tells the user why the platform has refused a message, and the caller whether it has. */
function explain(host: ConversationHost, error: unknown) {
  const code = codeOf(error) ?? '';
  if (code === 'CONTENT_POLICY_BLOCKED' || code === 'ACCOUNT_SUSPENDED') {
    if (error instanceof ApiError) host.moderate(error.body, code === 'ACCOUNT_SUSPENDED');
    return true;
  }
  const isGone = statusOf(error) === 404;
  if (isGone) host.reloadSpaces();
  const isClosed = isGone || code === 'PAC_SUSPENDED' || code === 'PAC_DELETED';
  const text = mediaErrorText(code, host.texts()) ?? (isClosed && reason(error, ''));
  if (text) host.tell(text);
  return isClosed || !!text;
}
