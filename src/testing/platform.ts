import { HttpResponse, http } from 'msw';
import { setupServer } from 'msw/node';
import { createPlatform, type Platform } from '../../platform/platform';
import { store } from '../core/session/storage';

/** The platform of the running test; every test has one of its own. */
export let platform: Platform;

/** Changes single answers: `server.use(http.get('*\/api/…', …))`. */
export const server = setupServer();

export function startPlatform() {
  // A test that moves the clock moves the platform's, too.
  platform = createPlatform({ now: () => Date.now() });
  const { fetch } = platform;
  const addresses = ['*/api/*', '*/downloads/*'];
  server.resetHandlers(...addresses.map((address) => http.all(address, ({ request }) => fetch(request))));
}

/** One failing answer of the server, as its address gives it from now on. */
export const fails = (address: string, status: number, body: object = {}) =>
  http.all(`*/api${address}`, () => HttpResponse.json({ success: false, ...body }, { status }));

/** An address that no answer comes from. */
export const breaks = (address: string) => http.all(`*/api${address}`, () => HttpResponse.error());

/** An address that does what it is asked for, though nobody hears of it, and what happens next. Reading it goes on. */
export const losesAnswer = (address: string, next = () => {}) =>
  http.all(`*/api${address}`, async ({ request }) => {
    if (request.method === 'GET') return undefined;
    await platform.fetch(request);
    next();
    return HttpResponse.error();
  });

/** Leaves the browser as a sign-in of this person would. */
export function signInAs(username: string) {
  const person = platform.store.people.find((one) => one.username === username);
  if (!person) throw new Error(`The stand-in knows no ${username}.`);
  const { password, ...user } = person;
  const { accessToken, refreshToken } = platform.tokens.issuePair('access', person.id);
  store('accessToken', accessToken);
  store('refreshToken', refreshToken);
  store('user', JSON.stringify(user));
  store('userId', String(person.id));
  return person;
}

/** Signs an operator in to the console. */
export function signInAsOperator(username: string) {
  const operator = platform.store.operators.find((one) => one.username === username);
  if (!operator) throw new Error(`The stand-in knows no operator ${username}.`);
  const { accessToken, refreshToken } = platform.tokens.issuePair('operator', operator.id);
  store('admin_access_token', accessToken);
  store('admin_refresh_token', refreshToken);
  store('adminUser', JSON.stringify({ id: operator.id }));
  return operator;
}
