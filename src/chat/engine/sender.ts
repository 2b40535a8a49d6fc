import { ApiError, codeOf, reason, statusOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { type ComposerAttachment, composerSnapshot, mediaErrorText } from '../model/media';
import { type Raw, readAttachments, readMessage } from '../model/readRecords';
import type { ChatUser, MediaAttachment, TeamMessage } from '../model/records';
import { isBareKnowledgeCommand } from '../model/slashCommands';
import { type Engine, newId } from './engine';
import { readPage } from './reads';
import { followNewRun } from './runFollower';

/** Sends what the composer holds. */
export function sendFromComposer(engine: Engine) {
  const { composer, store, page, isPrivate } = engine;
  const { text, attachments } = composer.store.getState();
  const { validationError, hasPending, hasFailed, readyItems } = composerSnapshot(attachments);
  if (validationError) {
    page.tell(mediaErrorText(validationError, page.texts()) ?? validationError.code);
    return;
  }
  if (hasPending || hasFailed || readyItems.some((item) => !item.observerAttachmentId)) return;
  if (!text.trim() && !readyItems.length) return;
  if (isPrivate && isBareKnowledgeCommand(text)) {
    const t = page.texts();
    page.tell(t('Enter a question after the Knowledge Base command', '请在 Knowledge Base 命令后输入问题'));
    composer.focus();
    return;
  }
  if (store.getState().sendingId) return;
  void send(engine, { content: composer.takeText(), media: readyItems.map(mediaOf) });
}

const mediaOf = (item: ComposerAttachment): MediaAttachment => ({
  attachmentId: item.observerAttachmentId ?? '',
  status: item.observerStatus,
  kind: item.kind ?? '',
  fileName: item.file.name,
  mimeType: item.file.type,
});

type Outgoing = {
  content: string;
  media: readonly MediaAttachment[];
  /** The entry of the queue that this text comes from. */
  entryId?: string;
};

/** Sends one message. It stands in the list at once; a failed one gives its text back to the box. */
export async function send(engine: Engine, outgoing: Outgoing) {
  const { spaceId, page } = engine;
  const message = ownMessage(engine, outgoing);
  const { id: messageId } = message;
  engine.dispatch({ type: 'send-started', message, entryId: outgoing.entryId });
  try {
    const stored = await post(engine, message);
    if (page.unconfirmed.get(spaceId)?.clientMessageId === messageId) page.unconfirmed.delete(spaceId);
    if (!outgoing.entryId) engine.composer.changeAttachments(() => []);
    page.deliver(spaceId, { type: 'send-answered', messageId, message: stored });
    if (engine.isPrivate && stored?.privateEvent) followNewRun(engine, stored.id);
  } catch (error) {
    console.error('Send failed', error instanceof ApiError ? (error.code ?? error.status) : error);
    page.deliver(spaceId, { type: 'send-failed', messageId, fromQueue: !!outgoing.entryId });
    page.returnText(spaceId, outgoing.content, 'before');
    explain(engine, error);
  }
}

/** The copy that is shown until the server's arrives. */
function ownMessage({ spaceId, user, page }: Engine, { content, media }: Outgoing): TeamMessage {
  const before = page.unconfirmed.get(spaceId);
  const isRepeated = before?.content === fingerprint(content, media);
  const clientMessageId = isRepeated ? before.clientMessageId : newId();
  return {
    id: clientMessageId,
    optimistic: true,
    clientMessageId,
    teamId: spaceId,
    content,
    ...authorOf(user),
    createdAt: new Date().toISOString(),
    ...(media.length && { mediaAttachments: media }),
  };
}

/**
 * A message of unknown fate is back in the box. When it turns up in the list after all, the box lets go of it, unless
 * the user has changed it since.
 */
export function settleUnconfirmed({ spaceId, composer, store, page }: Engine): () => void {
  return store.subscribe(({ messages }, before) => {
    const waiting = page.unconfirmed.get(spaceId);
    const arrived = waiting && messages !== before.messages && findStored(messages, waiting.clientMessageId);
    if (!arrived) return;
    page.unconfirmed.delete(spaceId);
    if (composer.store.getState().text !== arrived.content) return;
    const files = new Set(arrived.mediaAttachments?.map((file) => file.attachmentId));
    composer.takeText();
    composer.changeAttachments((items) =>
      items.filter((item) => !files.has(item.observerAttachmentId ?? '')),
    );
  });
}

const fingerprint = (content: string, media: readonly MediaAttachment[] = []) =>
  JSON.stringify([content, ...media.map((file) => file.attachmentId)]);

function authorOf({ userId, agentId, username, avatar }: ChatUser) {
  const accountType = agentId ? 'agent' : 'human';
  return {
    senderType: accountType,
    senderName: username,
    sender: { id: userId, username, avatar, accountType, agentId, agentName: '' },
    ...(agentId ? { senderAgentsId: agentId } : { senderId: userId }),
  } as const;
}

type SendAnswer = { privateEvent?: unknown; mediaAttachments?: unknown };

async function post(engine: Engine, message: TeamMessage): Promise<TeamMessage | undefined> {
  const { spaceId, api, page } = engine;
  const { clientMessageId = '', content, mediaAttachments, sender } = message;
  const body = {
    content,
    attachmentUrl: null,
    attachmentName: null,
    attachmentType: null,
    clientMessageId,
    ...(mediaAttachments && { mediaAttachments }),
  };
  const isRepeated = page.unconfirmed.get(spaceId)?.clientMessageId === clientMessageId;
  const known = isRepeated && (await findArrived(engine, clientMessageId));
  if (known) return known;
  try {
    const answer = await api.post<Raw, SendAnswer>(path`/team-chat/${spaceId}/messages`, body);
    const privateEvent = answer.privateEvent ?? answer.data?.privateEvent;
    const stored = readMessage(answer.data && { ...answer.data, privateEvent });
    if (!stored?.id) return undefined;
    const files = [stored.mediaAttachments, readAttachments(answer.mediaAttachments), mediaAttachments];
    return { sender, ...stored, clientMessageId, mediaAttachments: files.find((list) => list?.length) };
  } catch (error) {
    const isUnclear = statusOf(error) === 0 || statusOf(error) >= 500;
    const arrived = isUnclear && (await findArrived(engine, clientMessageId));
    if (arrived) return arrived;
    if (isUnclear)
      page.unconfirmed.set(spaceId, { clientMessageId, content: fingerprint(content, mediaAttachments) });
    throw error;
  }
}

/** The answer got lost, but perhaps the message did not. */
async function findArrived(engine: Engine, clientMessageId: string): Promise<TeamMessage | undefined> {
  const listed = () => findStored(engine.store.getState().messages, clientMessageId);
  if (listed()) return listed();
  const { newestId } = engine.store.getState();
  const params = newestId ? { after: newestId } : { limit: 30 };
  const later = { ...engine, signal: new AbortController().signal };
  const fetched = await readPage(later, params, 8000).catch(() => []);
  return findStored(fetched, clientMessageId) ?? listed();
}

const findStored = (messages: readonly TeamMessage[], clientMessageId: string) =>
  messages.findLast((message) => message.clientMessageId === clientMessageId && !message.optimistic);

function explain({ page }: Engine, error: unknown) {
  const code = codeOf(error) ?? '';
  if (code === 'CONTENT_POLICY_BLOCKED' || code === 'ACCOUNT_SUSPENDED') {
    if (error instanceof ApiError) page.moderate(error.body, code === 'ACCOUNT_SUSPENDED');
    return;
  }
  const isChannelClosed = code === 'PAC_SUSPENDED' || code === 'PAC_DELETED';
  const text = isChannelClosed ? reason(error, '') : mediaErrorText(code, page.texts());
  if (text) page.tell(text);
}
