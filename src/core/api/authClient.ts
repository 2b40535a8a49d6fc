import { apiBase } from '../../config';
import { readStored } from '../session/storage';
import { createClient } from './client';
import { checkSession, renewSession } from './renewal';

/** How a client speaks for the signed-in user. */
export const userSession = {
  base: apiBase,
  token: () => readStored('accessToken'),
  user: () => readStored('userId'),
  renew: renewSession,
  checkSession,
};

/** For what comes with the start and is asked for first: signing in, registering, the own record, the balance. */
export const authClient = createClient({ ...userSession, timeout: 10_000 });

export const apiSettings = { ...userSession, timeout: 30_000, credentials: true };

/** The same way to the server as `apiClient`, without its `post`: for what comes with the start of the program. */
export const plainClient = createClient(apiSettings);
