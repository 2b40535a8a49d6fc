import type { Context } from 'hono';
import { HTTPException } from 'hono/http-exception';
import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** The envelope of a success; `more` stands beside `data`. */
export const done = (c: Context, data: unknown = null, more: Record<string, unknown> = {}) =>
  c.json({ success: true, data, ...more });

/** Ends the request with the envelope of a failure, from wherever the reason is found. */
export function refuse(status: ContentfulStatusCode, message: string, code?: string, more = {}): never {
  const body = { success: false, message, code, ...more };
  throw new HTTPException(status, { res: Response.json(body, { status }) });
}

/** A JSON body; a missing or broken one counts as empty. */
export async function bodyOf<T = Record<string, unknown>>(c: Context): Promise<Partial<T>> {
  const body: unknown = await c.req.json().catch(() => null);
  return typeof body === 'object' && body !== null ? (body as Partial<T>) : {};
}
