import type { Envelope } from '../../core/api/client';
import { ApiError } from '../../core/api/errors';

/** The data of a load on pages that judge an answer by its status alone: it counts with `success: false`, too. */
export async function dataAnyhow<T>(load: Promise<Envelope<T>>): Promise<T> {
  try {
    return (await load).data;
  } catch (error) {
    if (error instanceof ApiError && error.declined && 'data' in error.body) return error.body.data as T;
    throw error;
  }
}
