import { base64ToBytes, bytesToBase64 } from '../core/base64';
import { CapabilityError } from './failures';

/** What a secret is for: it opens for this space, capability and provider alone. */
interface SecretPurpose {
  teamId: string | number;
  /** An own key's kind; "email" for the mailbox, "oauth" for the iCloud calendar. */
  capability: string;
  provider: string;
}

const utf8 = (text: string) => new TextEncoder().encode(text);

const info = utf8('kovalo-custom-model-key-v1');

const sealedSecretAad = ({ teamId, capability, provider }: SecretPurpose) =>
  `kovalo:${teamId}:${capability}:${provider}`;

/** A first test: pages without HTTPS and old browsers have nothing to seal with. */
export const canSealSecrets = () => typeof globalThis.crypto?.subtle?.deriveBits === 'function';

/** Makes the keys for one secret alone. Fails in browsers that don't know X25519. */
export const createKeyPair = async () =>
  (await crypto.subtle.generateKey('X25519', false, ['deriveBits'])) as CryptoKeyPair;

/**
 * Encrypts a secret so that only the AI computer that holds the key can read it: X25519 with a key pair for this secret
 * alone, HKDF-SHA-256 and AES-256-GCM. The server takes the envelope unseen, so a mistake here shows only there.
 */
export async function sealSecretForComputer(secret: string, publicKey: string, purpose: SecretPurpose) {
  if (!canSealSecrets()) throw new CapabilityError('SEALING_UNSUPPORTED');
  const { subtle } = crypto;
  const computerKey = base64ToBytes(publicKey);
  if (computerKey.length !== 32) throw new Error('INVALID_PUBLIC_KEY');

  const { privateKey, publicKey: ownPublicKey } = await createKeyPair().catch(() => {
    throw new CapabilityError('SEALING_UNSUPPORTED');
  });
  const computer = await subtle.importKey('raw', computerKey, 'X25519', false, []);
  const shared = await subtle.deriveBits({ name: 'X25519', public: computer }, privateKey, 256);
  const ownKey = new Uint8Array(await subtle.exportKey('raw', ownPublicKey));

  const material = await subtle.importKey('raw', shared, 'HKDF', false, ['deriveKey']);
  const key = await subtle.deriveKey(
    { name: 'HKDF', hash: 'SHA-256', salt: new Uint8Array([...ownKey, ...computerKey]), info },
    material,
    { name: 'AES-GCM', length: 256 },
    false,
    ['encrypt'],
  );
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const additionalData = utf8(sealedSecretAad(purpose));
  const sealed = await subtle.encrypt({ name: 'AES-GCM', iv, additionalData }, key, utf8(secret));
  return bytesToBase64([...ownKey, ...iv, ...new Uint8Array(sealed)]);
}
