/*
 * Reads, adds and deletes the plain memories of a space, and works out how their importance looks.
 * The keys for the cache all grow from `memoriesKey`, so that reloading by this prefix reaches the
 * pages as well as the latest list.
 */
import { channelKey } from '../../chat/channel/channelRecord';
import type { Level } from '../../chat/model/spaces';
import { shellClient } from '../../core/api/clients';
import { newest } from '../../core/api/newest';
import { path } from '../../core/api/path';
import { recordsIn } from '../../core/records';
import { pageText } from '../../core/session/texts';
import type { BadgeTone } from '../../core/ui/controls/Card';
import type { Page } from '../../core/ui/lists/usePages';

/** What a space without memory cards remembers. */
export interface PlainMemory {
  id: number | string;
  content: string;
  /** 1 to 10. */
  importance?: number | null;
  /**
   * 1 for a pinned one.
   */
  isPinned?: number;
  /** For `tagsIn`. */
  memoryTags?: unknown;
  created_at?: string;
}

/** How many days back a plan remembers. */
const lookback: Record<Level, number> = { Basic: 30, Pro: 90, Max: 180 };

/**
 * Sent as the limit and used by the list to count its pages, so both have to take it from here.
 */
export const PAGE_SIZE = 20;

export const memoriesKey = (teamId: string) => [...channelKey(teamId), 'memories'];

type MemoriesAnswer = { memories?: unknown; total?: number };

/** One page of the memories; without a page, the latest fifty. */
export async function loadMemories(
  teamId: string,
  level: Level,
  page: number | undefined,
  signal: AbortSignal,
): Promise<Page<PlainMemory>> {
  // Pages count from 1: a 0 would be taken for no page.
  const part = page ? { limit: PAGE_SIZE, paginated: 'true', page } : { limit: 50 };
  const params = { ...part, days: lookback[level] };
  const answer = await shellClient.get<unknown, MemoriesAnswer>(path`/team-memories/${teamId}`, {
    params,
    signal,
  });
  const rows = recordsIn<PlainMemory>(answer.memories ?? answer.data);
  // Without a total from the server, the rows at hand are all that is counted.
  return { rows, total: answer.total ?? rows.length };
}

const latestMemories = (teamId: string) => ({
  queryKey: [...memoriesKey(teamId), 'latest'],
  // Looks back 180 days whatever the plan, and gives the bare rows without the total.
  queryFn: async ({ signal }: { signal: AbortSignal }) =>
    (await loadMemories(teamId, 'Max', undefined, signal)).rows,
});

export interface MemoryDraft {
  content: string;
  importance: number;
}

/**
 * Besides the request it passes on a name for the memory and a way to look among the latest ones,
 * where a memory is told by its content.
 */
export const addMemory = (teamId: string, { content, importance }: MemoryDraft) =>
  shellClient.post(
    path`/team-memories/${teamId}`,
    { content, memoryType: 'long', importance },
    {
      name: pageText('your memory', '你的记忆'),
      newest: newest(latestMemories(teamId), ({ content }) => [content]),
    },
  );

export const deleteMemory = (teamId: string, { id }: PlainMemory) =>
  shellClient.delete(path`/team-memories/${teamId}/${id}`);

/** Five stars for ten steps, the last ones empty. */
export function starsFor(importance: number) {
  // Halves are rounded up, so 7 gives 3.5 and then four stars. The bounds keep both counts from
  // going below zero, on which `repeat` would throw.
  const filled = Math.min(5, Math.max(0, Math.ceil(importance / 2)));
  return '★'.repeat(filled) + '☆'.repeat(5 - filled);
}

/** What isn't rated counts as average, but doesn't stand out. */
export function importanceOf({ importance }: PlainMemory): { value: number; tone: BadgeTone } {
  // Null, undefined and 0 all count as unrated. The tone goes by this 0 and not by the 5 that is
  // shown, so a memory really rated 5 is "info" and an unrated one "neutral".
  const known = importance || 0;
  return { value: known || 5, tone: known >= 7 ? 'warn' : known >= 5 ? 'info' : 'neutral' };
}
