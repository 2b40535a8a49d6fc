import { serverTime } from '../../core/api/serverClock';
import { isRecord, listOf } from '../../core/records';

/** What is listed: what the assistant can do, or what it has learnt to do. */
export type CatalogKind = 'tools' | 'skills';

export const UNAVAILABILITY_REASONS = [
  'disabled',
  'policy_blocked',
  'platform_incompatible',
  'requirements_missing',
  'unavailable',
  'availability_unknown',
  'not_user_invocable',
  'session_denied',
  'not_effective',
] as const;

export type UnavailabilityReason = (typeof UNAVAILABILITY_REASONS)[number];

export interface RuntimeCatalogItem {
  id: string;
  /** What stands behind "/skill " or "/tool ". */
  commandName: string;
  name: string;
  description: string;
  /** Where it comes from. */
  source: string;
  /** Null: nobody knows. */
  available: boolean | null;
  /** The user can pick it now. */
  candidate: boolean;
  /** Why it can't be used. */
  reason: UnavailabilityReason | null;
  /** The plug-in that brings a tool. */
  pluginId?: string;
}

/** The tools or the skills of an assistant, as its runtime reported them last. */
export interface RuntimeCatalogSnapshot {
  items: readonly RuntimeCatalogItem[];
  revision: string | null;
  observedAt: string | null;
  /** The server knows the report to be outdated. */
  stale: boolean;
}

const COMMAND_NAME_PATTERN = /^[A-Za-z0-9][A-Za-z0-9_.:-]{0,255}$/;
const UNICODE_COMMAND_NAME_PATTERN = /^[\p{L}\p{N}][\p{L}\p{N}\p{M}_.:-]{0,255}$/u;
const REVISION = /^[0-9a-f]{64}$/;

const MAX_ITEMS = 4096;
const MAX_TEXT = 8192;

export const isCommandName = (value: unknown) =>
  typeof value === 'string' && COMMAND_NAME_PATTERN.test(value);

const isOneOf = (values: readonly unknown[]) => (value: unknown) => values.includes(value);
const isText = (value: unknown) => typeof value === 'string' && value.length <= MAX_TEXT;
const isFlag = isOneOf([true, false]);

const itemRules: Record<keyof RuntimeCatalogItem, (value: unknown) => boolean> = {
  id: isCommandName,
  commandName: (value) => typeof value === 'string' && UNICODE_COMMAND_NAME_PATTERN.test(value),
  name: isText,
  description: isText,
  source: isText,
  available: isOneOf([true, false, null]),
  candidate: isFlag,
  reason: isOneOf([null, ...UNAVAILABILITY_REASONS]),
  pluginId: (value) => value === undefined || isCommandName(value),
};

const snapshotRules: Record<keyof RuntimeCatalogSnapshot, (value: unknown) => boolean> = {
  items: (value) => Array.isArray(value) && value.length <= MAX_ITEMS,
  revision: (value) => value === null || (typeof value === 'string' && REVISION.test(value)),
  observedAt: (value) => value === null || (typeof value === 'string' && !Number.isNaN(Date.parse(value))),
  stale: isFlag,
};

/** The fields that there are rules for, and no others. One broken rule is enough to refuse the record. */
function pick<T extends object>(rules: Record<keyof T, (value: unknown) => boolean>, value: unknown): T {
  const record = isRecord(value) ? value : {};
  const names = Object.keys(rules) as (keyof T & string)[];
  if (!names.every((name) => rules[name](record[name]))) throw new Error('catalog_schema_invalid');
  return Object.fromEntries(
    names.flatMap((name) => (record[name] === undefined ? [] : [[name, record[name]]])),
  ) as T;
}

/** The data of an answer; whatever doesn't say that it succeeded has none. */
export function assertCatalogResponse({ success, data }: { success?: unknown; data?: unknown }) {
  if (success !== true || !isRecord(data)) throw new Error('catalog_response_invalid');
  return data;
}

/** A report is taken as a whole or not at all: half a list would tell the user that the rest is gone. */
export function validateCatalogSnapshot(data: unknown): RuntimeCatalogSnapshot {
  const snapshot = pick<RuntimeCatalogSnapshot>(snapshotRules, data);
  const items = listOf(snapshot.items).map((item) => pick<RuntimeCatalogItem>(itemRules, item));
  const isSound =
    new Set(items.map(({ id }) => id)).size === items.length &&
    items.every(({ candidate, available }) => !candidate || available);
  if (!isSound) throw new Error('catalog_schema_invalid');
  return { ...snapshot, items };
}

const OLDEST_MS = 15 * 60_000;
const AHEAD_MS = 5 * 60_000;

/** What it says can be relied on: whatever is offered works. */
export function isCatalogSnapshotFresh(snapshot: RuntimeCatalogSnapshot | undefined, now = serverTime()) {
  if (!snapshot?.revision || snapshot.stale || !snapshot.observedAt) return false;
  const age = now - Date.parse(snapshot.observedAt);
  return age <= OLDEST_MS && age >= -AHEAD_MS;
}

/** Works something out once for each list: they are long, and asked for with every letter that is typed. */
export function oncePerList<Item, Result>(work: (items: readonly Item[]) => Result) {
  const known = new WeakMap<readonly Item[], Result>();
  return (items: readonly Item[]) => {
    const result = known.get(items) ?? work(items);
    known.set(items, result);
    return result;
  };
}

const searchTexts = oncePerList((items: readonly RuntimeCatalogItem[]) =>
  items.map(({ commandName, name, description, source }) =>
    [commandName, name, description, source].join('\n').toLowerCase(),
  ),
);

interface FilterOptions {
  /** Only what the user can pick now. */
  candidatesOnly?: boolean;
  now?: number;
}

export function filterCatalogItems(
  snapshot: RuntimeCatalogSnapshot | undefined,
  query = '',
  { candidatesOnly = false, now }: FilterOptions = {},
): readonly RuntimeCatalogItem[] {
  if (!snapshot || (candidatesOnly && !isCatalogSnapshotFresh(snapshot, now))) return [];
  const texts = searchTexts(snapshot.items);
  const wanted = query.trim().toLowerCase();
  return snapshot.items.filter(
    ({ candidate, available }, index) =>
      (!candidatesOnly || (candidate && available)) && texts[index]?.includes(wanted),
  );
}

const PAGE_SIZE = 20;

/** A page of a long list, from 0; the nearest one where there is no such page. */
export function paginateCatalog<Item>(items: readonly Item[], wanted = 0) {
  const count = Math.max(1, Math.ceil(items.length / PAGE_SIZE));
  const page = Math.min(Math.max(wanted, 0), count - 1);
  return { items: items.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE), page, count };
}
