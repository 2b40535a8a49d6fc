import { keyRotationPhrase } from '../../config';
import { ApiError, isAnswerLost, statusOf, wasDeclined } from '../../core/api/errors';
import { textOf } from '../../core/records';
import { newOperationId } from '../kit/operations';

/** What the server tells of its two signing keys; the keys themselves never leave it. */
export interface JwtKeyStatus {
  configured: boolean;
  /** The two keys differ; null: nobody knows. */
  accessAndRefreshDistinct: boolean | null;
  keyFingerprints?: { access?: string; refresh?: string };
  rotationMode: string;
  /** The server can go on accepting the key before this one. */
  previousSupported: boolean;
  /** Tokens name their key. */
  kidSupported: boolean;
  /** Where the server keeps what counts. */
  authority?: { file?: string };
  authorityMigrationComplete: boolean;
  authorityMigrationRequired: boolean;
  productionExecutionEnabled: boolean;
  serviceHealthy?: boolean;
}

/** A rotation as the server tells of it. The receipt is what its progress is asked with. */
export interface JwtRotationOperation {
  receipt?: string;
  state?: string;
  errorCode?: string;
}

/** Every reason that forbids a rotation. */
export function rotationBlockers(status: JwtKeyStatus | null | undefined): string[] {
  if (!status) return ['状态尚未读取，禁止轮换'];
  const reasons: [stands: boolean, text: string][] = [
    [!status.configured, 'JWT 尚未正确配置'],
    [status.accessAndRefreshDistinct === false, 'access 与 refresh key 相同'],
    [status.authorityMigrationRequired, 'PM2 authority migration 尚未完成'],
    [!status.productionExecutionEnabled, '生产执行开关未启用'],
  ];
  return reasons.flatMap(([stands, text]) => (stands ? [text] : []));
}

export interface Rotation {
  /** Names the operation to the server; a second try after a refusal is the same one. */
  operationId: string;
  phrase: string;
  password: string;
  /** "idle", "submitting", "unknown", or the state that the server gave last. */
  phase: string;
  error: string;
  /** While there is one, the operation is followed. */
  receipt?: string | undefined;
}

export const newRotation = (): Rotation => ({
  operationId: newOperationId(),
  phrase: '',
  password: '',
  phase: 'idle',
  error: '',
});

export type RotationEvent =
  | { type: 'typed'; fields: Partial<Pick<Rotation, 'phrase' | 'password'>> }
  | { type: 'reset'; rotation: Rotation }
  | { type: 'sent' }
  | { type: 'answered'; operationId: string; answer: JwtRotationOperation | null | undefined }
  | { type: 'failed'; operationId: string; error: unknown }
  | { type: 'polled'; receipt: string; answer: JwtRotationOperation | null | undefined }
  | { type: 'poll failed'; receipt: string; error: unknown };

const ends = ['succeeded', 'rolled_back', 'failed', 'rollback_required'];

export const hasEnded = ({ phase }: Pick<Rotation, 'phase'>) => ends.includes(phase);

/** What comes of it. An answer to an operation that the page has given up changes nothing. */
export function rotationReducer(now: Rotation, event: RotationEvent): Rotation {
  if ('operationId' in event && event.operationId !== now.operationId) return now;
  if ('receipt' in event && event.receipt !== now.receipt) return now;

  switch (event.type) {
    case 'typed':
      return { ...now, ...event.fields };
    case 'reset':
      return event.rotation;
    case 'sent':
      return { ...now, phase: 'submitting', error: '' };
    case 'answered': {
      const { receipt, state } = event.answer ?? {};
      const next = { ...now, password: '' };
      if (!receipt) return { ...next, phase: 'idle', error: 'JWT_RECEIPT_MISSING' };
      return { ...next, phase: textOf(state) || 'accepted', receipt };
    }
    case 'failed':
      return { ...now, password: '', ...failedRotation(event.error) };
    case 'polled': {
      const next = { ...now, phase: textOf(event.answer?.state) || now.phase };
      if (!hasEnded(next)) return next;
      const error =
        next.phase === 'succeeded' ? '' : textOf(event.answer?.errorCode) || 'JWT_ROTATION_FAILED';
      return { ...next, error, receipt: undefined };
    }
    case 'poll failed': {
      // The service restarts meanwhile: whatever doesn't speak of the receipt is asked again.
      const error = receiptErrors[statusOf(event.error)];
      return error ? { ...now, phase: 'unknown', error, receipt: undefined } : now;
    }
  }
}

const receiptErrors: Record<number, string> = {
  401: 'JWT_RECEIPT_INVALID',
  404: 'JWT_RECEIPT_INVALID',
  410: 'JWT_RECEIPT_CONSUMED_OR_EXPIRED',
};

function failedRotation(error: unknown): Pick<Rotation, 'phase' | 'error'> {
  if (isAnswerLost(error)) return { phase: 'unknown', error: 'JWT_ROTATION_OUTCOME_UNKNOWN' };
  // Only the status counts, and this one is good: the receipt is what is missing.
  if (wasDeclined(error)) return { phase: 'idle', error: 'JWT_RECEIPT_MISSING' };
  const code = error instanceof ApiError && textOf(error.body.errorCode);
  return { phase: 'idle', error: code || 'JWT_ROTATION_REJECTED' };
}

const busyPhases = ['submitting', 'accepted', 'applying', 'restarting', 'verifying', 'reconnecting'];

export const isBusy = ({ phase }: Rotation) => busyPhases.includes(phase);

export const mayRotate = (rotation: Rotation, blockers: string[]) =>
  rotation.phrase.trim() === keyRotationPhrase &&
  blockers.length === 0 &&
  rotation.password !== '' &&
  rotation.phase !== 'unknown' &&
  !isBusy(rotation);
