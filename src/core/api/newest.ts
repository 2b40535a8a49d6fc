import type { QueryFunction, QueryKey } from '@tanstack/react-query';
import { pageLanguage } from '../session/texts';
import { formatDateTime } from '../ui/texts/dates';
import { startOf } from '../ui/texts/wording';
import { readNow } from './queries';

/**
 * Reads what tells whether something was done, and gives it in lines, the newest first. Of the person's own orders it says
 * when the latest was made.
 */
export type Trace = () => Promise<string[] & { latest?: number }>;

/**
 * The newest rows of a list, each with its date; long texts are cut. The list is read again wherever it is shown; one that
 * is part of a larger record comes from a function.
 */
export const newest =
  <Row extends object>(
    list: { queryKey: QueryKey; queryFn: QueryFunction<readonly Row[]> } | (() => Promise<readonly Row[]>),
    tell: (row: Row) => unknown[],
    /** Only the person's own orders stand there. Not for a wish with `of`: the latest may be for something else. */
    { isOwn = false } = {},
  ): Trace =>
  async () => {
    const rows = (await (typeof list === 'function' ? list() : readNow(list))).toSorted(
      (a, b) => Date.parse(dateOf(b)) - Date.parse(dateOf(a)) || 0,
    );
    const lines = rows
      .filter((row, place) => place < 5 || !dateOf(row))
      .map((row) =>
        [...tell(row), formatDateTime(dateOf(row), pageLanguage())]
          .filter(Boolean)
          .map((text) => startOf(String(text), 80))
          .join(' · '),
      );
    return isOwn ? Object.assign(lines, { latest: Date.parse(dateOf(rows[0] ?? {})) }) : lines;
  };

const dateNames = ['createdAt', 'created_at', 'publishedAt', 'granted_at', 'valid_from'] as const;

const dateOf = (row: Partial<Record<(typeof dateNames)[number], string>>) =>
  dateNames.map((name) => row[name]).find(Boolean) ?? '';
