import { apiBase, isNativeApp } from '../../config';
import { detectClientPlatform } from '../native/clientPlatform';
import { readStored } from '../session/storage';
import { createClient } from './client';
import { renewSession } from './renewal';

const token = () => readStored('accessToken');
/** Tells the server which shell is asking. */
export const platformHeader: Record<string, string> = isNativeApp
  ? { 'X-Kovalo-Platform': detectClientPlatform() }
  : {};

/** The way to the server for nearly everything. */
export const apiClient = createClient({
  base: apiBase,
  timeout: 30_000,
  credentials: true,
  token,
  renew: renewSession,
});

/** For what the session itself asks: signing in, registering, the own record. */
export const authClient = createClient({ base: apiBase, timeout: 10_000, token, renew: renewSession });

/** For files and other work that takes as long as it takes; it tells the server which client is asking. */
export const http = createClient({
  base: apiBase,
  timeout: 0,
  headers: () => platformHeader,
  token,
  renew: renewSession,
});
