import { ApiError, detailOf } from '../../core/api/errors';

/**
 * What a failure reads on pages that tell its cause: the text for its code, else what the answer has first in `order`,
 * else "HTTP 502".
 */
export function failureText(
  error: unknown,
  texts: Record<string, string> = {},
  order: ('code' | 'message')[] = ['code', 'message'],
): string {
  if (!(error instanceof ApiError)) return (error instanceof Error && error.message) || String(error);
  if (error.lost) return '网络错误，请稍后重试';
  const { code = '', status } = error;
  const told = Object.hasOwn(texts, code) ? texts[code] : undefined;
  return told || order.map((part) => error[part]).find(Boolean) || `HTTP ${status}`;
}

/** The same on pages that name no status: "unknown" where the server says nothing. */
export const failureDetail = (error: unknown) =>
  error instanceof ApiError && error.lost ? failureText(error) : detailOf(error);
