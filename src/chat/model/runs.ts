import { isRecord, type Raw } from '../../core/records';
import { changeLast, mapIfChanged } from './lists';
import { hasRun, mergeProgressItems } from './progress';
import type { PrivateEvent, TeamMessage } from './records';

const ACTIVE_RUN_STATUSES: readonly string[] = [
  'pulled',
  'agent_running',
  'still_working',
  'cancel_requested',
];
const FAILED_RUN_STATUSES: readonly string[] = ['failed', 'timed_out', 'cancelled'];
const TERMINAL_RUN_STATUSES: readonly string[] = ['replied', ...FAILED_RUN_STATUSES];

type Run = PrivateEvent;
type RunMessage = TeamMessage & { privateEvent: PrivateEvent };

const statusIn = (statuses: readonly string[], run: Run) => statuses.includes(run.agentRunStatus ?? '');

export const isTerminal = (run: Run) => statusIn(TERMINAL_RUN_STATUSES, run);
/** The run ended without a reply. */
export const hasFailed = (run: Run) => statusIn(FAILED_RUN_STATUSES, run);
/** The assistant is at work on the run, so it may ask and answer. */
export const isRunWorking = ({ agentRunStatus }: Run) =>
  agentRunStatus === 'agent_running' || agentRunStatus === 'still_working';
/** Nothing more is expected of the run: only another end may still replace its status. */
export const isRunClosed = (run: Run) => isTerminal(run) || !!run.ackedAt || !!run.finishedAt;
/** The end of the run can be shown: its reply is here, or there will be none. */
export const isRunSettled = (run: Run) =>
  hasFailed(run) || (run.agentRunStatus === 'replied' && !!run.hasAgentReply);

/** A run without a status is active until something says otherwise; one that is written "pending" is not. */
export function isRunActive(run: Run): boolean {
  if (run.agentRunStatus) return statusIn(ACTIVE_RUN_STATUSES, run);
  return !run.ackedAt && !run.finishedAt && !run.hasAgentReply;
}

/** `itemCount`: the run's progress lines and questions. */
export function isRunCardHidden(run: Run | undefined, itemCount: number): boolean {
  if (!run) return true;
  if (itemCount > 0) return false;
  if (run.hasAgentReply) return true;
  return isRunClosed(run) && !hasFailed(run);
}

const STATUS_FIELDS = [
  'agentRunStatus',
  'statusText',
  'statusUpdatedAt',
  'startedAt',
  'error',
  'hasAgentReply',
  'ackedAt',
  'finishedAt',
] as const satisfies readonly (keyof Run)[];

const isOlder = (update: Run, previous: Run) =>
  Date.parse(update.statusUpdatedAt ?? '') < Date.parse(previous.statusUpdatedAt ?? '');

/** A run never goes back: an older update, or an active status after the end, leaves the status alone. */
export function mergePrivateEvent(previous: Run | undefined, update: Run): Run {
  if (previous?.eventId !== update.eventId) return update;
  const merged: Run = { ...previous, ...update };
  const progressMessages = mergeProgressItems(previous.progressMessages, update.progressMessages);
  if (progressMessages.length) merged.progressMessages = progressMessages;
  if (!isOlder(update, previous) && (!isRunClosed(previous) || isTerminal(update))) return merged;
  for (const field of STATUS_FIELDS) delete merged[field];
  const kept = Object.fromEntries(STATUS_FIELDS.flatMap((f) => (f in previous ? [[f, previous[f]]] : [])));
  return Object.assign(merged, kept);
}

const sameIn = (fields: readonly (keyof Run)[], a: Run, b: Run) =>
  fields.every((field) => (a[field] || null) === (b[field] || null));

/** The message with its run updated; the same message when none of the `watched` fields changed. */
function withRun(message: TeamMessage, update: Run, watched: readonly (keyof Run)[]): TeamMessage {
  const run = message.privateEvent;
  const merged = mergePrivateEvent(run, update);
  return run && sameIn(watched, run, merged) ? message : { ...message, privateEvent: merged };
}

const EVENT_FIELDS = [
  'agentRunStatus',
  'statusText',
  'statusUpdatedAt',
  'startedAt',
  'finishedAt',
  'error',
] as const;
const SNAPSHOT_FIELDS = [
  'eventId',
  'agentRunStatus',
  'statusText',
  'statusUpdatedAt',
  'ackedAt',
  'finishedAt',
  'hasQuestions',
  'hasAgentReply',
  'progressMessages',
] as const;

const shortText = (value: unknown, limit: number) =>
  typeof value === 'string' && value.length <= limit ? value : undefined;

/** The update that a status event of the socket carries; none when it breaks a rule. */
export function readRunStatus(payload: Raw): Run | undefined {
  const { eventId, privateEvent } = payload;
  if (typeof eventId !== 'string' || !eventId || !isRecord(privateEvent) || privateEvent.eventId !== eventId)
    return;
  const { agentRunStatus } = privateEvent;
  if (typeof agentRunStatus !== 'string') return;
  if (![...ACTIVE_RUN_STATUSES, ...TERMINAL_RUN_STATUSES].includes(agentRunStatus)) return;
  const update: Run = { eventId, agentRunStatus };
  const statusText = shortText(privateEvent.statusText, 500);
  const error = shortText(privateEvent.error, 1000);
  if (statusText !== undefined) update.statusText = statusText;
  if (error !== undefined) update.error = error;
  for (const field of ['statusUpdatedAt', 'startedAt', 'finishedAt'] as const) {
    const time = privateEvent[field];
    if (typeof time === 'string' || time === null) update[field] = time;
  }
  return update;
}

export function mergePrivateEventStatus(
  messages: readonly TeamMessage[],
  update: Run,
): readonly TeamMessage[] {
  return changeLast(
    messages,
    (message) => hasRun(message) && message.privateEvent.eventId === update.eventId,
    (message) => withRun(message, update, EVENT_FIELDS),
  );
}

/** Applies a run that was read from the server. */
export function applyPrivateEventSnapshot(
  messages: readonly TeamMessage[],
  messageId: string,
  snapshot: Run,
): readonly TeamMessage[] {
  return changeLast(
    messages,
    ({ id, privateEvent }) => id === messageId && privateEvent?.eventId === snapshot.eventId,
    (message) => withRun(message, snapshot, SNAPSHOT_FIELDS),
  );
}

/** Brings the runs of listed messages up to date with copies that were read again. */
export function refreshRuns(
  messages: readonly TeamMessage[],
  copies: readonly TeamMessage[],
): readonly TeamMessage[] {
  const runs = new Map(copies.flatMap(({ id, privateEvent }) => (privateEvent ? [[id, privateEvent]] : [])));
  if (!runs.size) return messages;
  return mapIfChanged(messages, (message) => {
    const run = runs.get(message.id);
    return run ? withRun(message, run, SNAPSHOT_FIELDS) : message;
  });
}

/** A connector id is "ck_", the first letters and digits of the run's event id, "_" and a suffix. */
const connectorKey = ({ connectorMessageId = '' }: TeamMessage) =>
  /^ck_(.+)_[^_]*$/s.exec(connectorMessageId)?.[1];

const runKeyOf = (eventId: string) => eventId.replace(/[^A-Za-z0-9]/g, '').slice(0, 24);

/** The id of the run, among those given, that an agent's message answers by its connector id. */
export function answeredRun(reply: TeamMessage, eventIds: Iterable<string>): string | undefined {
  const key = connectorKey(reply);
  if (key) for (const eventId of eventIds) if (runKeyOf(eventId) === key) return eventId;
  return undefined;
}

/** The arrival of the final reply ends its run. */
export function markRepliedByConnector(
  messages: readonly TeamMessage[],
  reply: TeamMessage,
): readonly TeamMessage[] {
  const key = connectorKey(reply);
  if (reply.senderType !== 'agent' || reply.eventFinalized === false || !key) return messages;
  const isAnswered = (message: TeamMessage) =>
    hasRun(message) && runKeyOf(message.privateEvent.eventId) === key;
  return changeLast(messages, isAnswered, (message) => {
    const run = message.privateEvent;
    if (!run || isRunSettled(run)) return message;
    return { ...message, privateEvent: { ...run, agentRunStatus: 'replied', hasAgentReply: true } };
  });
}

function findLastRun(messages: readonly TeamMessage[], userId: string, fits: (run: Run) => boolean) {
  if (!userId) return undefined;
  return messages.findLast(
    (message): message is RunMessage =>
      hasRun(message) && (message.sender?.id || message.senderId) === userId && fits(message.privateEvent),
  );
}

/** The user's newest message whose run may still change: the one to read again while the socket is down. */
export const latestRunningEvent = (messages: readonly TeamMessage[], userId: string) =>
  findLastRun(messages, userId, isRunActive);

/** The user's newest message that the assistant is working on: while there is one, the composer queues. */
export const findActiveOwnRun = (messages: readonly TeamMessage[], userId: string) =>
  findLastRun(messages, userId, (run) => statusIn(ACTIVE_RUN_STATUSES, run));

/** The run whose status line stands above the composer. */
export function composerRun(messages: readonly TeamMessage[], userId: string): Run | undefined {
  const latest = findLastRun(messages, userId, () => true)?.privateEvent;
  if (!latest || isRunClosed(latest)) return undefined;
  const active = findActiveOwnRun(messages, userId)?.privateEvent;
  return active && !isRunClosed(active) ? active : latest;
}

export const shouldPollLatestRun = (latest: Run | undefined, connected: boolean, cancelPending: boolean) =>
  !!latest && (!connected || cancelPending) && isRunActive(latest);
