import { type ClientSettings, createClient, type Envelope, type RequestOptions } from './client';
import { ApiError } from './errors';
import { type Once, sendOnce } from './sendOnce';

/** The body with a field that names the request. */
function named(body: unknown, id: Once['id'] = {}) {
  if (!(body instanceof FormData)) return Object.keys(id).length > 0 ? { ...(body as object), ...id } : body;
  for (const [name, value] of Object.entries(id)) body.set(name, value);
  return body;
}

/** A client that also sends what must not be done twice. */
export function createPostingClient(settings: ClientSettings) {
  const client = createClient(settings);
  return {
    ...client,
    /**
     * Adds something or moves money. After a lost answer the same request is sent again only when the person has seen how
     * things stand, or with the id that it had.
     */
    post: <T, More = unknown>(
      path: string,
      body?: unknown,
      { about = body, trace, id, prepare, ...options }: RequestOptions & Once = {},
    ): Promise<Envelope<T, More>> =>
      sendOnce([settings.user?.(), settings.base + path, about], { trace, id, prepare }, async (id) => {
        const answer = await client.act<T, More>(path, named(body, id), options);
        // Nothing that was paid or added is called done without the server's word.
        if (answer?.success !== true) throw new ApiError({ lost: 'network' });
        return answer;
      }),
  };
}
