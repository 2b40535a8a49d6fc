import { isNativeApp } from '../../config';
import { detectClientPlatform } from '../native/clientPlatform';
import { apiSettings, userSession } from './authClient';
import { createPostingClient } from './postingClient';

/** Tells the server which shell is asking. */
export const platformHeader: Record<string, string> = isNativeApp
  ? { 'X-Kovalo-Platform': detectClientPlatform() }
  : {};

/** The way to the server: every new request takes it, for a file with the time-out 0. */
export const apiClient = createPostingClient(apiSettings);

const named = { ...userSession, headers: () => platformHeader };

/** For requests that have always named the shell that asks, and sent no cookies: above all those of the chat. */
export const shellClient = createPostingClient({ ...named, timeout: 30_000 });

/** The same for files, and for other work of the server that takes as long as it takes. */
export const fileClient = createPostingClient({ ...named, timeout: 0 });
