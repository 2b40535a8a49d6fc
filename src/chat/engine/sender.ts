import { ApiError, codeOf, isAnswerLost, reason, statusOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { serverTime } from '../../core/api/serverClock';
import { isRecord, partOf, type Raw } from '../../core/records';
import { type ComposerAttachment, mediaErrorText } from '../model/media';
import { type Outgoing, wentOut } from '../model/outgoing';
import { readAttachments, readMessage } from '../model/readRecords';
import type { ChatUser, MediaAttachment, TeamMessage } from '../model/records';
import type { ConversationHost, Engine } from './engine';
import { readBatch } from './reads';
import { followNewRun } from './runFollower';

/** As many messages as are searched for one that went out before the history was known. */
const NEWEST = 200;

/** Those from which messages are going out. */
const busy = new WeakSet<Engine['composer']>();

/** Messages have joined those on their way. They stand in the list at once, and go as soon as it is their turn. */
export function depart(engine: Engine, messages: readonly Outgoing[], isWritten: boolean) {
  showSending(engine, messages, isWritten);
  if (!busy.has(engine.composer)) void sendAll(engine);
}

export function showSending(engine: Engine, messages: readonly Outgoing[], isWritten = false) {
  for (const message of messages)
    engine.dispatch({ type: 'send-started', message: ownCopy(engine, message), isWritten });
}

/** Sends one message after the other, until none is left. */
async function sendAll(engine: Engine) {
  const { composer } = engine;
  const next = () => composer.store.getState().sending[0];
  busy.add(composer);
  for (let message = next(); message; message = next()) await send(engine, message);
  busy.delete(composer);
}

/**
 * Sends a message, also after the user has left the space: what comes of it lands in the conversation that the space has
 * by then. When it fails, those behind it come back as well, in their order.
 */
async function send(engine: Engine, message: Outgoing) {
  const { spaceId, host, composer } = engine;
  try {
    const stored = await deliver(engine, message);
    const here = host.engineOf(spaceId);
    here?.dispatch({ type: 'send-answered', message: stored });
    if (here?.isPrivate && stored?.privateEvent) followNewRun(here, stored.id);
    composer.settle([message.id]);
  } catch (error) {
    console.error('Send failed', error instanceof ApiError ? (error.code ?? error.status) : error);
    await composer.wordEnd();
    const messageIds = composer.store.getState().sending.map(({ id }) => id);
    host.engineOf(spaceId)?.dispatch({ type: 'send-failed', messageIds });
    composer.takeBack(explain(host, error));
  }
}

/** The copy that is shown until the server's arrives. */
function ownCopy({ spaceId, user }: Engine, { id, text, files }: Outgoing): TeamMessage {
  return {
    id,
    optimistic: true,
    clientMessageId: id,
    teamId: spaceId,
    content: text,
    ...authorOf(user),
    createdAt: new Date(serverTime()).toISOString(),
    ...(files.length && { mediaAttachments: files.map(mediaOf) }),
  };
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

/** Gives a message to the server, unless it is known to have it. One that comes twice, it stores once. */
async function deliver(engine: Engine, message: Outgoing): Promise<TeamMessage | undefined> {
  const known = wentOut(message) && (await findArrived(engine, message));
  if (known) return known;
  const newestId = engine.host.engineOf(engine.spaceId)?.store.getState().newestId ?? 0;
  const sent = { sentAfter: newestId, ...message };
  engine.composer.markSent(sent);
  try {
    return await post(engine, message);
  } catch (error) {
    // The answer got lost, but perhaps the message did not.
    const arrived = isAnswerLost(error) && (await findArrived(engine, sent));
    if (arrived) return arrived;
    throw error;
  }
}

async function post(engine: Engine, message: Outgoing): Promise<TeamMessage | undefined> {
  const { clientMessageId, content, mediaAttachments, sender } = ownCopy(engine, message);
  const answer: Raw | null = await engine.api.act(path`/team-chat/${engine.spaceId}/messages`, {
    content,
    attachmentUrl: null,
    attachmentName: null,
    attachmentType: null,
    clientMessageId,
    ...(mediaAttachments && { mediaAttachments }),
  });
  const { success, data, ...beside } = partOf(answer);
  const privateEvent = beside.privateEvent ?? partOf(data).privateEvent;
  const stored = readMessage(isRecord(data) && { ...data, privateEvent });
  if (stored?.id) {
    const files = [stored.mediaAttachments, readAttachments(beside.mediaAttachments), mediaAttachments];
    return { sender, ...stored, clientMessageId, mediaAttachments: files.find((list) => list?.length) };
  }
  // An empty answer is none, unless the platform says itself that the message is there.
  if (success !== true) throw new ApiError({ lost: 'network' });
  return undefined;
}

/** The server's copy of a message that went out before, as far as anybody can tell. */
async function findArrived({ api, spaceId, host }: Engine, { id, sentAfter }: Outgoing) {
  const listed = findStored(host.engineOf(spaceId)?.store.getState().messages ?? [], id);
  if (listed) return listed;
  const params = sentAfter ? { after: sentAfter } : { limit: NEWEST };
  return findStored(await readBatch({ api, spaceId }, params, 8000).catch(() => []), id);
}

const findStored = (messages: readonly TeamMessage[], id: string) =>
  messages.findLast((message) => message.clientMessageId === id && !message.optimistic);

/** Lets go of messages that turn up in the list after all, wherever they wait. */
export function settleArrived({ composer, store }: Engine): () => void {
  const settle = () => {
    const { queue, returned, isComposing } = composer.store.getState();
    const waiting = [...queue, ...returned].filter(wentOut);
    if (!waiting.length || isComposing) return;
    const { messages } = store.getState();
    const arrived = waiting.filter(({ id }) => findStored(messages, id)).map(({ id }) => id);
    if (arrived.length) composer.settle(arrived);
  };
  const stops = [store.subscribe(settle), composer.store.subscribe(settle)];
  return () => {
    for (const stop of stops) stop();
  };
}

/** Tells the user why the platform has refused a message, and the caller whether it has. */
function explain(host: ConversationHost, error: unknown) {
  const code = codeOf(error) ?? '';
  if (code === 'CONTENT_POLICY_BLOCKED' || code === 'ACCOUNT_SUSPENDED') {
    if (error instanceof ApiError) host.moderate(error.body, code === 'ACCOUNT_SUSPENDED');
    return true;
  }
  // The user has been removed from the space, or it takes no messages any more.
  const isClosed = [403, 404].includes(statusOf(error)) || code === 'PAC_SUSPENDED' || code === 'PAC_DELETED';
  const text = mediaErrorText(code, host.texts()) ?? (isClosed && reason(error, ''));
  if (text) host.tell(text);
  return !!text;
}
