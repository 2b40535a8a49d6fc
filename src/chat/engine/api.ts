import type { Client } from '../../core/api/client';
import { ApiError } from '../../core/api/errors';
import { readStored } from '../../core/session/storage';
import { hasSession } from '../../core/session/storedSession';

/** What the engine needs of the way to the server. */
export type Api = Pick<Client, 'get' | 'act' | 'put' | 'delete' | 'bytes'>;

/** The same way for one user alone: what still waited when they signed out goes out in nobody's name. */
export const apiOf = (userId: string, api: Api): Api =>
  new Proxy(api, {
    get(client, name: keyof Api) {
      if (hasSession() && readStored('userId') === userId) return client[name];
      return () => Promise.reject(new ApiError({ status: 401 }));
    },
  });
