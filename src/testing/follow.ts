import { HttpResponse, http } from 'msw';
import { platform, server } from './platform';

export type Sent = Record<string, unknown>;

/** Follows what is sent to an address; the first requests fail as told, the rest reach the platform. */
export function follow(address: string, ...failures: ('lost' | { success: false; code: string })[]) {
  const sent: Sent[] = [];
  server.use(
    http.post(`*/api${address}`, async ({ request }) => {
      sent.push((await request.clone().json()) as Sent);
      const failure = failures.shift();
      if (!failure) return undefined;
      // The platform does its part also when nobody hears of it.
      if (failure === 'lost') await platform.fetch(request);
      return failure === 'lost' ? HttpResponse.error() : HttpResponse.json(failure, { status: 409 });
    }),
  );
  return sent;
}
