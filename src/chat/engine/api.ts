import type { Client } from '../../core/api/client';

/** What the engine needs of the way to the server. */
export type Api = Pick<Client, 'get' | 'act' | 'put' | 'delete' | 'bytes'>;
