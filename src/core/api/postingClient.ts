import type { QueryKey } from '@tanstack/react-query';
import { isRecord } from '../records';
import { pageText } from '../session/texts';
import { expectButton } from '../ui/focus/expectButton';
import { type ClientSettings, createClient, type Envelope, type RequestOptions } from './client';
import { ApiError, ExplainedError, isAnswerLost } from './errors';
import { lookAgain, wasReadSince } from './queries';
import { sendOnce, type Wish } from './sendOnce';

/** The body with the fields that name the request. */
function named(body: unknown, key: Wish['idempotencyKey'] = {}) {
  if (!(body instanceof FormData)) return { ...(body as object), ...key };
  for (const [name, value] of Object.entries(key)) body.set(name, String(value));
  return body;
}

/** A client that also sends what must not be done twice. */
export function createPostingClient(settings: ClientSettings) {
  const client = createClient(settings);
  /** When the answer to a switch got lost. */
  const lostAt = new Map<string, number>();

  function post<T, More = unknown>(
    path: string,
    body: unknown,
    wish: Wish,
    options: RequestOptions = {},
  ): Promise<Envelope<T | undefined, Partial<More>>> {
    return sendOnce(
      () => settings.user?.(),
      settings.base + path,
      body,
      wish,
      async (key) => {
        const answer = await client.act<T, More>(path, named(body, key), options);
        const isDone = !wish.isPayment || answer?.success || Object.values(answer ?? {}).some(isRecord);
        if (!isDone) throw new ApiError({ lost: 'network' });
        return answer;
      },
    ) as Promise<Envelope<T | undefined, Partial<More>>>;
  }

  return {
    ...client,

    /**
     * Adds something. After a lost answer it goes out again with the id of the wish, or once the person has seen how things
     * stand.
     */
    post,

    /** Moves money, which is done only where the server says so, or sends the new record. */
    async pay<T, More = unknown>(path: string, body: unknown, wish: Wish, options?: RequestOptions) {
      expectButton();
      return post<T, More>(path, body, { ...wish, isPayment: true }, options);
    },

    /**
     * Turns something over, so that a second arrival would undo the first: a like, a star. After a lost answer it goes out
     * again only when the record that tells has been read.
     */
    async toggle<T, More = unknown>(
      path: string,
      record: QueryKey,
      body?: unknown,
    ): Promise<Envelope<T, More>> {
      const place = JSON.stringify([settings.user?.(), path, body]);
      const lost = lostAt.get(place);
      if (lost && !wasReadSince(record, lost)) {
        await lookAgain([record]);
        throw new ExplainedError(
          wasReadSince(record, lost)
            ? pageText(
                'This is up to date now. Press again if it is still to be done.',
                '已更新到最新状态。如仍需要，请再按一次。',
              )
            : pageText(
                'How things stand could not be loaded, so nothing was sent. Please try again.',
                '无法加载最新情况，本次没有提交。请重试。',
              ),
        );
      }
      lostAt.delete(place);
      try {
        return await client.act<T, More>(path, body);
      } catch (error) {
        if (isAnswerLost(error)) lostAt.set(place, Date.now());
        throw error;
      }
    },
  };
}
