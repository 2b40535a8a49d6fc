import { refuse } from '../answers.ts';
import type { PlatformContext } from '../context.ts';
import type { Space } from '../store.ts';
import { type ComputerKey, createComputerKey } from './computerKey.ts';

const second = 1000;

/** A secret that somebody saved, as the AI computer finds it. */
interface SealedSecret {
  space: Space;
  capability: string;
  provider: string;
  envelope: string;
  keyFingerprint: string;
  savedAt: number;
}

type PartOfRecord = (space: Space) => object;

/** The words with which a secret asks to be refused. */
const refusals = ['invalid_key', 'insufficient_balance', 'network_error', 'unsupported'];

/**
 * What the parts of the record share: the AI computers with their keys. A new computer has its key after a minute; the
 * one of "Otto" changes it when the first secret arrives.
 */
export function createDesk(platform: PlatformContext) {
  const { now } = platform;
  const opened = now();
  const keys = new Map<number, ComputerKey>();
  const changed = new Set<number>();
  const parts: PartOfRecord[] = [];

  function keyOf(space: Space) {
    if (now() < Date.parse(space.createdAt) + 60 * second) return undefined;
    const key = keys.get(space.id) ?? createComputerKey();
    keys.set(space.id, key);
    return key;
  }

  return {
    platform,
    /** Whether a computer has been in use since before the stand-in was started. */
    isOld: ({ createdAt }: Space) => Date.parse(createdAt) < opened - 24 * 3600 * second,
    enter: platform.enterComputer,
    /** The name of a space's owner, who has accounts everywhere. */
    ownerOf: ({ ownerId }: Space) =>
      platform.store.people.find(({ id }) => id === ownerId)?.username.toLowerCase(),
    /** Takes an envelope unseen, if it was sealed for the key that the computer has now. */
    checkEnvelope(space: Space, envelope: string, fingerprint: string | undefined) {
      if (!keyOf(space)) refuse(409, 'The computer has no key yet.', 'VM_KEY_UNAVAILABLE');
      if (space.name === 'Otto' && !changed.has(space.id)) {
        changed.add(space.id);
        keys.set(space.id, createComputerKey());
      }
      if (fingerprint !== keyOf(space)?.fingerprint) {
        refuse(409, 'The computer has another key.', 'SEALING_KEY_CHANGED');
      }
      if (Buffer.from(envelope, 'base64').length <= 60) {
        refuse(400, 'The secret is missing.', 'INVALID_SEALED_KEY');
      }
    },
    /** How the computer finds a secret, after some seconds of trying it. */
    check({ space, capability, provider, envelope, keyFingerprint, savedAt }: SealedSecret) {
      const key = keyOf(space);
      if (key?.fingerprint !== keyFingerprint) return 'reseal_required';
      if (now() < savedAt + 6 * second) return 'pending';
      const secret = key.open(envelope, { teamId: space.id, capability, provider });
      if (secret === undefined) return 'error';
      return refusals.find((word) => secret.includes(word)) ?? 'ok';
    },
    /** Adds a part of the record. */
    tell: (part: PartOfRecord) => parts.push(part),
    /** All that is known of a space. */
    record(space: Space): object {
      const key = keyOf(space);
      const sealingKey = key && { publicKey: key.publicKey, fingerprint: key.fingerprint };
      return Object.assign({ teamId: space.id, sealingKey }, ...parts.map((part) => part(space)));
    },
  };
}

export type Desk = ReturnType<typeof createDesk>;
