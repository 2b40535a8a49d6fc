import axios, { type AxiosRequestConfig } from 'axios';
import { ApiError } from './errors';
import { hearServerTime } from './serverClock';

/** Sends one request. Resolves with the answer's body and throws an `ApiError` for everything that did not succeed. */
export async function request(config: AxiosRequestConfig) {
  const sentAt = Date.now();
  try {
    const { data: body, status, headers } = await axios.request(config);
    // A text in place of JSON is the page of some server on the way, not an answer.
    if (typeof body === 'string' && body) throw new ApiError({ lost: 'network' });
    if (body?.success === false) throw new ApiError({ status, body });
    if (body instanceof Blob)
      return new File([body], nameIn(headers['content-disposition']), { type: body.type });
    hearServerTime(headers, sentAt);
    return body;
  } catch (error) {
    throw await asApiError(error);
  }
}

/** The name that a file comes with: `attachment; filename="memory.zip"`. One in `filename*` may have any letters. */
export function nameIn(disposition: unknown) {
  const header = String(disposition);
  const [, encoded] = /filename\*=(?:UTF-8'[^']*')?([^;]*)/i.exec(header) ?? [];
  if (encoded) return decoded(encoded.trim());
  const [, quoted, bare] = /filename=(?:"([^"]*)|([^;]*))/i.exec(header) ?? [];
  return (quoted ?? bare ?? '').trim();
}

function decoded(name: string) {
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

async function asApiError(error: unknown) {
  if (!axios.isAxiosError(error)) return error;
  if (error.response) {
    const { status, data } = error.response;
    return new ApiError({ status, body: data instanceof Blob ? await jsonOf(data) : data });
  }
  if (axios.isCancel(error)) return new ApiError({ lost: 'cancelled' });
  return new ApiError({
    lost: error.code === 'ECONNABORTED' || error.code === 'ETIMEDOUT' ? 'timeout' : 'network',
  });
}

/** A refused file request explains itself in JSON that arrives as bytes. */
async function jsonOf(bytes: Blob): Promise<unknown> {
  try {
    return JSON.parse(await bytes.text());
  } catch {
    return null;
  }
}
