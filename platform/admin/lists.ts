import type { Context } from 'hono';

/** The query of a console list and the page of rows that it asks for. */
export function pageOf<Row>(c: Context, rows: Row[]) {
  const page = Number(c.req.query('page') ?? 1);
  const limit = Number(c.req.query('limit') ?? 20);
  return {
    rows: rows.slice((page - 1) * limit, page * limit),
    pagination: { page, limit, total: rows.length, totalPages: Math.ceil(rows.length / limit) },
  };
}

const days: Record<string, number> = { today: 1, week: 7, month: 30, year: 365 };

/** Whether a record is from the period that the query names. */
export function inPeriod(c: Context, createdAt: string, now: number) {
  const length = days[c.req.query('period') ?? ''] ?? Number.POSITIVE_INFINITY;
  return now - Date.parse(createdAt) < length * 24 * 3_600_000;
}

/** Whether one of the texts contains the query's search, whatever the letter case; an empty one finds all. */
export function isFound(c: Context, ...texts: (string | undefined)[]) {
  const search = (c.req.query('search') ?? '').trim().toLowerCase();
  return !search || texts.some((text) => text?.toLowerCase().includes(search));
}
