/*
 * Reads the written chat of a team from the server: the days that have messages, and the messages
 * themselves page by page. A date from the first answer can go into the query of the second to
 * narrow it to that day. Both requests take the caller's abort signal, hand failures to
 * logBreakdown, and pass the untyped list of the answer through recordsIn before it is given its
 * row type.
 */
import { shellClient } from '../core/api/clients';
import { isFromPlatform } from '../core/api/errors';
import { logBreakdown } from '../core/api/logFailure';
import { path } from '../core/api/path';
import { recordsIn } from '../core/records';
import type { Page } from '../core/ui/lists/usePages';

export interface ChatLogEntry {
  id: number | string;
  content: string;
  sender_name?: string;
  /** "user", "assistant", "agent", or what else writes here. */
  sender_type: string;
  /** As it is shown. */
  created_at: string;
}

interface ChatDate {
  date: string;
  count: number;
}

/** The days on which something was written. */
export async function loadChatDates(teamId: string, signal: AbortSignal) {
  const address = path`/team-memories/${teamId}/chat-message-dates`;
  const { dates } = await shellClient
    .get<unknown, { dates?: unknown }>(address, { signal })
    .catch(logBreakdown('loadChatDates error:', isFromPlatform));
  return recordsIn<ChatDate>(dates);
}

interface ChatLogQuery {
  page: number;
  page_size: number;
  search: string;
  /** One of the days; empty for all. */
  date: string;
}

type ChatLogAnswer = { items?: unknown; total?: number };

/**
 * Search, date and paging go to the server as they are; nothing is filtered or cut here. A total
 * that is missing from the answer counts as 0, so the page holds a number in any case.
 */
export async function loadChatLog(
  teamId: string,
  params: ChatLogQuery,
  signal: AbortSignal,
): Promise<Page<ChatLogEntry>> {
  const address = path`/team-memories/${teamId}/chat-messages`;
  const { items, total } = await shellClient
    .get<unknown, ChatLogAnswer>(address, { params, signal })
    .catch(logBreakdown('loadChatMessages error:', isFromPlatform));
  return { rows: recordsIn<ChatLogEntry>(items), total: total || 0 };
}
