import { isRecord, type Raw } from '../records';
import type { Text } from '../session/texts';

/** A request that did not do what it was sent for. It carries what the server said, never the request. */
export class ApiError extends Error {
  override name = 'ApiError';
  /** The answer's status; 0 when no answer came. */
  readonly status: number;
  readonly code: string | undefined;
  /** The answer had a good status but said `success: false`. */
  readonly declined: boolean;
  /** The answer's whole body, for screens that read more of it. */
  readonly body: Record<string, unknown>;
  /** Why no answer came. */
  readonly lost: 'network' | 'timeout' | 'cancelled' | undefined;
  /** The request only read something, and there is nothing that it may have done. */
  hasOnlyRead = false;
  /** The server has refused the request's token, and only then an answer got lost: that to the renewal. */
  wasNotDone = false;

  constructor(answer: { status?: number; body?: unknown; lost?: ApiError['lost'] }) {
    const body = (typeof answer.body === 'object' && answer.body !== null ? answer.body : {}) as Record<
      string,
      unknown
    >;
    super(typeof body.message === 'string' ? body.message : '');
    this.status = answer.status ?? 0;
    this.code = typeof body.code === 'string' ? body.code : undefined;
    this.declined = this.status >= 200 && this.status < 300;
    this.body = body;
    this.lost = answer.lost;
  }
}

/** An answer that lacks the record it was asked for says that there is none. */
export function expectRecord(record: unknown): asserts record is Raw {
  if (!isRecord(record)) throw new ApiError({ status: 200, body: { success: false } });
}

/** A failure that says itself what people have to know: no screen has a better text for it. */
export class ExplainedError extends ApiError {
  constructor(message: string, cause?: unknown) {
    const { status, lost, body } = cause instanceof ApiError ? cause : {};
    super({ status, lost, body: { ...body, message } });
  }
}

/** What to tell the user: the server's own words where it has some, else the screen's. */
export const reason = (error: unknown, fallback: string) =>
  (error instanceof ApiError && error.message) || fallback;

const lostTexts = { network: 'network error', timeout: 'timeout', cancelled: 'cancelled' };

/** What is known of a failure, for texts that end with it: the server's words, else its code, else the status. */
export function detailOf(error: unknown): string {
  if (!(error instanceof ApiError)) return (error instanceof Error && error.message) || 'unknown';
  const outcome = error.declined ? 'unknown' : `HTTP ${error.status}`;
  return error.message || error.code || (error.lost ? lostTexts[error.lost] : outcome);
}

export const codeOf = (error: unknown) => (error instanceof ApiError ? error.code : undefined);

export const statusOf = (error: unknown) => (error instanceof ApiError ? error.status : 0);

/** Nobody knows whether it was done: no answer came, or the server broke down, before or after the deed. */
export const isAnswerLost = (error: unknown) =>
  !(error instanceof ApiError) ||
  (!error.wasNotDone && (error.status >= 500 || (error.status === 0 && error.lost !== undefined)));

/** Somebody has taken the request back before it was done. */
export const isCalledOff = (error: unknown) => error instanceof ApiError && error.lost === 'cancelled';

/** For `useAction`: the server's words, else these. */
export const explain = (text: string) => (error: unknown) => reason(error, text);

/** The server has no such record, or none for this user, unlike one that merely can't be loaded now. */
export const isNotFound = (error: unknown) =>
  error instanceof ApiError && (error.status === 404 || error.declined);

/** The answer came with a good status and says `success: false`, unlike an HTTP error. */
export const wasDeclined = (error: unknown): error is ApiError => error instanceof ApiError && error.declined;

/** What is known of a failure, for people who have just read that it failed; `otherwise` if that is nothing. */
export function causeOf(error: unknown, t: Text, otherwise = ''): string {
  if (error instanceof ApiError && error.lost) return t('No answer.', '没有响应。');
  return wasDeclined(error) ? reason(error, otherwise) : detailOf(error);
}

/** The platform itself has spoken, and no page of some server on the way: a text may rest on its words. */
export const isFromPlatform = (error: unknown): error is ApiError =>
  error instanceof ApiError &&
  (typeof error.body.success === 'boolean' || (error.status >= 400 && error.status < 500));

const statusTexts: Record<number, string> = {
  401: '登录已过期，请重新登录',
  403: '权限不足',
  404: '资源未找到',
  429: '请求过于频繁，请稍后再试',
  500: '服务器内部错误',
};

/** One line for the console about a failed request; nothing for what is no fault. */
export function failureLine(error: ApiError): string | undefined {
  if (error.lost === 'cancelled' || error.code === 'KOVALO_FEATURE_DISABLED') return undefined;
  if (error.lost === 'timeout') return '请求超时，请检查网络连接';
  if (error.lost) return '网络连接失败，请检查网络设置';
  return error.message || statusTexts[error.status] || `请求失败 (${error.status})`;
}
