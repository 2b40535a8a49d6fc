import { delay, HttpResponse, http } from 'msw';
import { platform, server } from './platform';

type Sent = Record<string, unknown>;

/** Follows what is sent to an address; the first requests fail as told, the rest reach the platform. */
export function follow(
  address: string,
  ...failures: ('lost' | { success: false; [field: string]: unknown })[]
) {
  const sent: Sent[] = [];
  const hear = async ({ request }: { request: Request }) => {
    const body = await request.clone().text();
    sent.push(body ? JSON.parse(body) : {});
    const failure = failures.shift();
    if (!failure) return undefined;
    if (failure !== 'lost') return HttpResponse.json(failure, { status: 409 });
    // The platform does its part also when nobody hears of it. Until that is clear, people have pressed twice.
    await platform.fetch(request);
    await delay(50);
    return HttpResponse.error();
  };
  server.use(...[http.post, http.put, http.patch].map((method) => method(`*/api${address}`, hear)));
  return sent;
}
