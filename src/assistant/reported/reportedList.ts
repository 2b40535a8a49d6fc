import type { ChannelRecord } from '../../chat/channel/channelRecord';
import type { Envelope } from '../../core/api/client';
import { recordsIn } from '../../core/records';
import type { TextPair } from '../../core/session/texts';
import { type DateValue, readDate } from '../../core/ui/texts/dates';

/** An entry of a list that the AI computer reports. What the owner does with it is carried out there, later. */
export interface ReportedEntry {
  id: string;
  /** The action that the computer hasn't carried out yet. */
  pending?: string | null;
  /** The last one, if the computer could not carry it out. */
  failed?: { action?: string } | null;
}

/** The entries of a list as the server sent it. Nothing can be done with one that has no id. */
export const entriesIn = <Entry extends ReportedEntry>(value: unknown) =>
  recordsIn<Entry>(value).filter(({ id }) => !!id);

/** What an action reads. */
interface ActionWords<Entry> {
  /** Until the computer has carried it out. */
  doing: TextPair;
  /** When the computer could not carry it out. */
  failure: TextPair;
  /** Asked first. */
  question?: (entry: Entry) => TextPair;
}

export type ListActions<Entry, Action extends string> = Record<Action, ActionWords<Entry>>;

/** Where such a list comes from, and what its owner can do with an entry. */
export interface ReportedSource<List, Entry extends ReportedEntry, Action extends string> {
  record: ChannelRecord<List>;
  /** The list as the server sends it; nothing when it is none. */
  read: (data: unknown) => List | undefined;
  actions: ListActions<Entry, Action>;
  /** Asks for an action; the answer is the whole new list. */
  send: (teamId: string, id: string, action: Action) => Promise<Envelope<unknown>>;
}

/** What can be done with the entries, one thing at a time. */
export interface ListChanges<Entry, Action extends string> {
  change: (entry: Entry, action: Action) => unknown;
  /** What is on its way to the server. */
  sent: { id: string; action: Action } | null;
}

export const isBlocked = ({ pending }: ReportedEntry, sent: object | null) => !!sent || !!pending;

/** The computer hasn't told of its list for longer than this. */
export const isReportOld = (reportedAt: DateValue, limitMs: number, now: number) =>
  now - (readDate(reportedAt)?.getTime() ?? 0) > limitMs;

/** How soon the settings read a list again. */
export const reportPeriod = (entries: readonly ReportedEntry[]) =>
  entries.some(({ pending }) => pending) ? 5000 : 30_000;
