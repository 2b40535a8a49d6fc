import type { AxiosProgressEvent, AxiosRequestConfig } from 'axios';
import { ApiError, failureLine, statusOf } from './errors';

/** The body of every answer of the platform; `More` names what stands beside `data`. */
export type Envelope<T, More = unknown> = {
  success?: boolean;
  data: T;
  message?: string;
  code?: string;
} & More;

export interface RequestOptions {
  params?: object;
  /** The JSON body of a DELETE. */
  body?: unknown;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  /** Milliseconds; 0 waits for as long as it takes. */
  timeout?: number;
  /** Hears which part of the body has been sent, 0 to 1. */
  onProgress?: (part: number) => void;
  /** Sends no token and renews none: for what a visitor may ask. */
  anonymous?: boolean;
  /** Leaves a refused token as it is. */
  renew?: boolean;
}

export interface ClientSettings {
  base: string;
  timeout: number;
  /** Sends cookies to the server, also when it is on another origin. */
  credentials?: boolean;
  headers?: () => Record<string, string>;
  /** The token that every request carries. It may throw where nobody can ask without one. */
  token: () => string | null;
  /** Whom the token stands for: a request is repeated for the user who sent it, and for nobody else. */
  user?: () => string | null;
  /** Gets a new token for the refused one; its failure is that of the request: a 401 when the session is over. */
  renew?: (refused: string) => Promise<unknown>;
  /** Finds out what is wrong when the new token was refused, too. */
  checkSession?: () => Promise<unknown>;
}

/** What sends the requests. It comes after the first paint, which asks for nothing, or with the first request. */
export const loadTransport = () =>
  import('./transport').catch(() => {
    throw new ApiError({ lost: 'network' });
  });

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

let asked = 0;
/** Whether an answer is on its way. */
export const isAsking = () => asked > 0;

/**
 * A way to the server. Requests resolve with the answer's body and throw an `ApiError` for everything that did not
 * succeed. A request whose token was refused is repeated once with a new one.
 */
export function createClient(settings: ClientSettings) {
  async function attempt(config: AxiosRequestConfig, options: RequestOptions) {
    const token = options.anonymous ? null : settings.token();
    const headers = {
      ...settings.headers?.(),
      ...(token ? { Authorization: `Bearer ${token}` } : {}),
      ...options.headers,
    };
    const { request } = await loadTransport();
    return request({ ...config, headers });
  }

  async function attemptAndRenew(config: AxiosRequestConfig, options: RequestOptions) {
    const token = options.anonymous ? null : settings.token();
    const user = settings.user?.();
    try {
      return await attempt(config, options);
    } catch (error) {
      const { renew } = settings;
      if (statusOf(error) !== 401 || !token || !renew || options.renew === false) throw error;
      await renew(token).catch((failure) => {
        if (failure instanceof ApiError) failure.wasNotDone = true;
        throw failure;
      });
      if (settings.user?.() !== user) throw error;
    }
    try {
      return await attempt(config, options);
    } catch (error) {
      if (statusOf(error) === 401) await settings.checkSession?.();
      throw error;
    }
  }

  async function send(method: Method, path: string, body: unknown, options: RequestOptions, bytes = false) {
    const config: AxiosRequestConfig = {
      method,
      url: settings.base + path,
      data: body,
      params: options.params,
      signal: options.signal,
      timeout: options.timeout ?? settings.timeout,
      withCredentials: settings.credentials,
      responseType: bytes ? 'blob' : 'json',
      onUploadProgress:
        options.onProgress &&
        (({ loaded, total }: AxiosProgressEvent) => {
          options.onProgress?.(loaded / (total || 1));
        }),
    };
    asked += 1;
    try {
      return await attemptAndRenew(config, options);
    } catch (error) {
      if (!(error instanceof ApiError)) throw error;
      error.hasOnlyRead = method === 'GET' || bytes;
      const line = failureLine(error);
      if (line) console.warn(`[api] ${method} ${path}: ${line}`);
      throw error;
    } finally {
      asked -= 1;
    }
  }

  return {
    get: <T, More = unknown>(path: string, options: RequestOptions = {}): Promise<Envelope<T, More>> =>
      send('GET', path, undefined, options),
    /** A POST that may arrive twice: it sets a state, decides about one record, or the server refuses a second one. */
    act: <T, More = unknown>(
      path: string,
      body?: unknown,
      options: RequestOptions = {},
    ): Promise<Envelope<T, More>> => send('POST', path, body, options),
    put: <T, More = unknown>(
      path: string,
      body?: unknown,
      options: RequestOptions = {},
    ): Promise<Envelope<T, More>> => send('PUT', path, body, options),
    patch: <T, More = unknown>(
      path: string,
      body?: unknown,
      options: RequestOptions = {},
    ): Promise<Envelope<T, More>> => send('PATCH', path, body, options),
    /** What the platform doesn't find is gone. */
    delete: <T, More = unknown>(path: string, options: RequestOptions = {}): Promise<Envelope<T, More>> =>
      send('DELETE', path, options.body, options).catch((error) => {
        if (statusOf(error) === 404 && error.body.success === false) return { success: true };
        throw error;
      }),
    /** Reads a file. It has the name that the server gave it, or an empty one. */
    bytes: (path: string, options: RequestOptions = {}): Promise<File> =>
      send('GET', path, undefined, options, true),
    /** Has a file made. */
    postForBytes: (path: string, body: unknown, options: RequestOptions = {}): Promise<File> =>
      send('POST', path, body, options, true),
  };
}

export type Client = ReturnType<typeof createClient>;
