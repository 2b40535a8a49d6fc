import { ApiError } from '../../core/api/errors';

/**
 * The text of a failure on pages that repeat the server's words only from an answer with a good status; every other
 * failure has the page's fixed text.
 */
export const refusal = (error: unknown, refused: string, failed: string) =>
  error instanceof ApiError && error.declined ? error.message || refused : failed;
