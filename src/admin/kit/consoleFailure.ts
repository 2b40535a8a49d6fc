import { ApiError, detailOf, isNotFound, statusOf } from '../../core/api/errors';
import { textIn } from '../../core/session/texts';

/**
 * What a failure reads on pages that tell its cause: the text for its code, else what the answer has first in `order`,
 * else "HTTP 502".
 */
export function consoleFailure(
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

/** What a failure reads on pages that name no status: "unknown" where the server says nothing. */
export const failureDetail = (error: unknown) =>
  error instanceof ApiError && error.lost ? consoleFailure(error) : detailOf(error);

/** What a load that failed reads, by its kind: only what the server doesn't know is said not to exist. */
export function kindOfFailure(error: unknown, missing?: string, t = textIn('zh')) {
  if (missing && isNotFound(error)) return missing;
  return statusOf(error) === 403 ? t('No permission', '权限不足') : t('Failed to load', '加载失败');
}
