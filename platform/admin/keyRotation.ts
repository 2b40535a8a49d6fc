/*
 * Simulates a rotation of signing keys as a timed run whose state is worked out from the clock at
 * each request, with no timer. The POST route starts a run and hands out a receipt, and the
 * operation route trades id and receipt for the state. A middleware registered ahead of the routes
 * answers 502 in the restart phase and closes a run that has reached its end, so new keys appear
 * with the first request after that moment.
 */
import { randomBytes, randomUUID } from 'node:crypto';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';

const second = 1000;

/** The way of a rotation, with the time at which each state begins. */
const states: [from: number, state: string][] = [
  [0, 'accepted'],
  [1.5 * second, 'applying'],
  [3 * second, 'restarting'],
  [7 * second, 'verifying'],
];
const duration = 9 * second;

interface Operation {
  id: string;
  receipt: string;
  startedAt: number;
  end: 'succeeded' | 'rolled_back';
  /** The end has been told: the receipt is good for nothing more. */
  isTold: boolean;
}

const fingerprint = () => randomBytes(4).toString('hex');

/**
 * Replaces the keys that sign all sessions. Nothing answers while the service restarts; then everybody has to sign in
 * again. Every second rotation is rolled back.
 */
export const keyRotation: Feature = (api, platform) => {
  const { tokens, now } = platform;
  let keys = { access: fingerprint(), refresh: fingerprint() };
  const operations: Operation[] = [];
  // Undefined while no rotation is under way. Finished ones stay in operations, so their outcome
  // can still be fetched by receipt.
  let running: Operation | undefined;

  const stateOf = (operation: Operation) => {
    const elapsed = now() - operation.startedAt;
    if (elapsed >= duration) return operation.end;
    // Needs the states in ascending order of time: 2000 ms after the start, the last entry not
    // later than that is 'applying'. From 9000 ms on, the line above has already returned the end.
    return states.findLast(([from]) => from <= elapsed)?.[1];
  };

  // Stands before everything else, since a restart takes everything with it.
  api.use(async (c, next) => {
    const state = running && stateOf(running);
    if (state === 'restarting') return c.text('Bad Gateway', 502);
    // The end is noticed here, before the route runs, so a status request already sees the new
    // keys and a new rotation isn't refused because of an old one.
    if (running && state === running.end) finish(running);
    return next();
  });

  function finish({ end }: Operation) {
    // After a rollback the keys and sessions stay as they were; only running is cleared.
    if (end === 'succeeded') {
      keys = { access: fingerprint(), refresh: fingerprint() };
      for (const kind of ['access', 'refresh', 'operator', 'operator-refresh'] as const)
        tokens.withdraw(kind);
    }
    running = undefined;
  }

  api.get('/admin/jwt-key/status', (c) => {
    platform.operator(c, 'admin.settings.write');
    return done(c, {
      configured: true,
      accessAndRefreshDistinct: true,
      keyFingerprints: keys,
      rotationMode: 'direct_rotation',
      previousSupported: false,
      kidSupported: false,
      authority: { file: '/srv/kovalo/config/signing-keys.json' },
      authorityMigrationComplete: true,
      authorityMigrationRequired: false,
      productionExecutionEnabled: true,
    });
  });

  api.post('/admin/jwt-key/rotate', async (c) => {
    const operator = platform.operator(c, 'admin.settings.write');
    const refuseWith = (status: 400 | 403 | 409, errorCode: string) =>
      refuse(status, '操作被拒绝', undefined, { errorCode });
    const id = c.req.header('X-Operation-ID');
    const { confirmation } = await bodyOf(c);
    if (!id || confirmation !== platform.keyRotationPhrase)
      return refuseWith(400, 'JWT_CONFIRMATION_REQUIRED');
    if (c.req.header('X-Admin-Password') !== operator.password)
      refuseWith(403, 'JWT_REAUTHENTICATION_FAILED');
    if (running && running.id !== id) refuseWith(409, 'JWT_ROTATION_IN_PROGRESS');
    // Repeating the request with the id of the current run skips this block and gets the same
    // receipt, so a retry doesn't start a second rotation.
    if (!running) {
      // The length is read before the push: 0 gives 'succeeded' for the first, 1 gives
      // 'rolled_back' for the second.
      const end = operations.length % 2 === 0 ? 'succeeded' : 'rolled_back';
      running = { id, receipt: randomUUID(), startedAt: now(), end, isTold: false };
      operations.push(running);
      platform.logAndTell(operator, 'jwt_key.rotate', ['settings', 1], { operationId: id });
    }
    return done(c, { receipt: running.receipt, state: stateOf(running) });
  });

  api.get('/admin/jwt-key/operations/:id', (c) => {
    const receipt = c.req.header('X-Operation-Receipt');
    const operation = operations.find((one) => one.id === c.req.param('id') && one.receipt === receipt);
    if (!operation) refuse(401, '凭证无效');
    if (operation.isTold) refuse(410, '凭证已使用');
    const state = stateOf(operation);
    // Only the answer that carries the end uses up the receipt; polling during earlier states
    // leaves it valid.
    operation.isTold = state === operation.end;
    return done(c, { state, errorCode: state === 'rolled_back' ? 'JWT_HEALTH_CHECK_FAILED' : undefined });
  });
};
