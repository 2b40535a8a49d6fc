/*
 * Checks the rules of a key rotation without a server or a page: what forbids it, when it may
 * start, and how the reducer moves on after answers, failures and polls. The tables share one
 * filled-in rotation and small builders of events, whose operation id and receipt match it unless
 * a case says otherwise. That match matters, since the reducer ignores events with another id or
 * receipt.
 */
import { expect, test } from 'vitest';
import { keyRotationPhrase } from '../../config';
import { ApiError } from '../../core/api/errors';
import {
  type JwtKeyStatus,
  mayRotate,
  newRotation,
  type Rotation,
  type RotationEvent,
  rotationBlockers,
  rotationReducer,
} from './keyRotation';

/**
 * Holds just the fields that the blockers look at, hence the cast. `accessAndRefreshDistinct` is
 * null on purpose: not knowing blocks nothing, while false does.
 */
const sound = {
  configured: true,
  accessAndRefreshDistinct: null,
  authorityMigrationRequired: false,
  productionExecutionEnabled: true,
} as JwtKeyStatus;

// The last case leaves out `configured` and `productionExecutionEnabled`; undefined counts as not
// set. The order of the texts is compared, too.
test.each<[JwtKeyStatus | null, string[]]>([
  [null, ['状态尚未读取，禁止轮换']],
  [sound, []],
  [{ ...sound, accessAndRefreshDistinct: false }, ['access 与 refresh key 相同']],
  [
    { authorityMigrationRequired: true } as JwtKeyStatus,
    ['JWT 尚未正确配置', 'PM2 authority migration 尚未完成', '生产执行开关未启用'],
  ],
])('what forbids a rotation: %o', (status, blockers) => {
  expect(rotationBlockers(status)).toEqual(blockers);
});

const typed: Rotation = { ...newRotation(), phrase: keyRotationPhrase, password: 'secret' };
const { operationId } = typed;

// Spaces around the phrase are trimmed, but its case counts. "draining" is a state that the busy
// list doesn't know, so it doesn't hold a rotation back.
test.each<[Partial<Rotation>, string[], boolean]>([
  [{ phrase: ` ${keyRotationPhrase} ` }, [], true],
  [{ phrase: keyRotationPhrase.toLowerCase() }, [], false],
  [{ password: '' }, [], false],
  [{}, ['JWT 尚未正确配置'], false],
  [{ phase: 'rolled_back' }, [], true],
  [{ phase: 'draining' }, [], true],
  [{ phase: 'restarting' }, [], false],
  [{ phase: 'unknown' }, [], false],
])('with %o and the blockers %o a rotation is possible: %s', (change, blockers, possible) => {
  expect(mayRotate({ ...typed, ...change }, blockers)).toBe(possible);
});

const failure = (status: number, errorCode?: string) => new ApiError({ status, body: { errorCode } });
const followed: Partial<Rotation> = { phase: 'applying', receipt: 'r1', password: '' };
const answered = (answer: object | null): RotationEvent => ({ type: 'answered', operationId, answer });
const failed = (error: unknown): RotationEvent => ({ type: 'failed', operationId, error });
const polled = (answer: object | null, receipt = 'r1'): RotationEvent => ({
  type: 'polled',
  receipt,
  answer,
});
const pollFailed = (status: number): RotationEvent => ({
  type: 'poll failed',
  receipt: 'r1',
  error: failure(status),
});

// A clear refusal goes back to "idle", where another try is possible; a 502 or a timeout leaves
// the outcome open and gives "unknown", from which `mayRotate` refuses. A status of 200 with
// `success: false` counts as a missing receipt.
test.each<[RotationEvent, phase: string, error: string]>([
  [answered({ receipt: 'r1' }), 'accepted', ''],
  [answered({ receipt: 'r1', state: 'applying' }), 'applying', ''],
  [answered({ state: 'accepted' }), 'idle', 'JWT_RECEIPT_MISSING'],
  [failed(failure(403, 'WRONG_PASSWORD')), 'idle', 'WRONG_PASSWORD'],
  [failed(new ApiError({ status: 200, body: { success: false } })), 'idle', 'JWT_RECEIPT_MISSING'],
  [failed(failure(401)), 'idle', 'JWT_ROTATION_REJECTED'],
  [failed(failure(502)), 'unknown', 'JWT_ROTATION_OUTCOME_UNKNOWN'],
  [failed(new ApiError({ lost: 'timeout' })), 'unknown', 'JWT_ROTATION_OUTCOME_UNKNOWN'],
])('a rotation that was sent, after %o: %s %s', (event, phase, error) => {
  const next = rotationReducer(rotationReducer(typed, { type: 'sent' }), event);
  // The password is gone after every outcome here, while the phrase and the operation id stay, so
  // a second try names the same operation.
  expect(next).toMatchObject({ phase, error, password: '', phrase: keyRotationPhrase, operationId });
});

// An empty answer, a 502 or a 0 keeps the phase and the receipt, so the polling goes on. An
// `errorCode` that isn't text falls back to the general code.
test.each<[RotationEvent, phase: string, error: string, isFollowed: boolean]>([
  [polled({ state: 'verifying' }), 'verifying', '', true],
  [polled(null), 'applying', '', true],
  [pollFailed(502), 'applying', '', true],
  [pollFailed(0), 'applying', '', true],
  [pollFailed(410), 'unknown', 'JWT_RECEIPT_CONSUMED_OR_EXPIRED', false],
  [pollFailed(404), 'unknown', 'JWT_RECEIPT_INVALID', false],
  [polled({ state: 'succeeded' }), 'succeeded', '', false],
  [polled({ state: 'rolled_back', errorCode: 'UNHEALTHY' }), 'rolled_back', 'UNHEALTHY', false],
  [polled({ state: 'failed' }), 'failed', 'JWT_ROTATION_FAILED', false],
  [polled({ state: 'failed', errorCode: { a: 1 } }), 'failed', 'JWT_ROTATION_FAILED', false],
])('a rotation on its way, after %o: %s %s', (event, phase, error, isFollowed) => {
  const next = rotationReducer({ ...typed, ...followed }, event);
  // The receipt is what keeps an operation followed, so its absence is turned into a boolean that
  // the table can state.
  expect({ ...next, isFollowed: next.receipt !== undefined }).toMatchObject({ phase, error, isFollowed });
});

test('nothing that comes late changes a page that was reset', () => {
  const fresh = rotationReducer({ ...typed, ...followed }, { type: 'reset', rotation: newRotation() });
  expect(fresh).toMatchObject({ phase: 'idle', phrase: '', password: '' });
  for (const late of [answered({ receipt: 'r1' }), failed(failure(502)), polled({ state: 'succeeded' })]) {
    // `toBe` demands the very same object. The answer and the failure are dropped for their old
    // operation id, the poll because the fresh rotation has no receipt.
    expect(rotationReducer(fresh, late)).toBe(fresh);
  }
});
