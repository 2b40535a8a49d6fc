import { apiBase, isNativeApp } from '../../config';
import { detectClientPlatform } from '../native/clientPlatform';
import { readStored } from '../session/storage';
import { createClient } from './client';
import { checkSession, renewSession } from './renewal';

const session = {
  token: () => readStored('accessToken'),
  user: () => readStored('userId'),
  renew: renewSession,
  checkSession,
};

/** Tells the server which shell is asking. */
export const platformHeader: Record<string, string> = isNativeApp
  ? { 'X-Kovalo-Platform': detectClientPlatform() }
  : {};

/** The way to the server for nearly everything. */
export const apiClient = createClient({ ...session, base: apiBase, timeout: 30_000, credentials: true });

/** For what the session itself asks: signing in, registering, the own record. */
export const authClient = createClient({ ...session, base: apiBase, timeout: 10_000 });

const named = { ...session, base: apiBase, headers: () => platformHeader };

/** For what the server answers by the client that asks: above all the chat. */
export const http = createClient({ ...named, timeout: 30_000 });

/** For files and other work of the server that takes as long as it takes. */
export const fileClient = createClient({ ...named, timeout: 0 });
