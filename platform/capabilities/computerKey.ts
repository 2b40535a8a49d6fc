import {
  createDecipheriv,
  createPublicKey,
  diffieHellman,
  generateKeyPairSync,
  hkdfSync,
  randomBytes,
} from 'node:crypto';

/** What a secret was sealed for. */
interface Purpose {
  teamId: number;
  capability: string;
  provider: string;
}

/** The key pair of an AI computer, which alone can read what people seal for it. */
export function createComputerKey() {
  const pair = generateKeyPairSync('x25519');
  const ownKey = Buffer.from(pair.publicKey.export({ format: 'jwk' }).x ?? '', 'base64url');

  return {
    publicKey: ownKey.toString('base64'),
    fingerprint: `sk-${randomBytes(6).toString('hex')}`,
    /** The secret in an envelope; nothing when it doesn't open for this purpose. */
    open(envelope: string, { teamId, capability, provider }: Purpose): string | undefined {
      const bytes = Buffer.from(envelope, 'base64');
      const [sender, vector] = [bytes.subarray(0, 32), bytes.subarray(32, 44)];
      const [sealed, tag] = [bytes.subarray(44, -16), bytes.subarray(-16)];
      try {
        const senderKey = { kty: 'OKP', crv: 'X25519', x: sender.toString('base64url') };
        const shared = diffieHellman({
          privateKey: pair.privateKey,
          publicKey: createPublicKey({ key: senderKey, format: 'jwk' }),
        });
        const salt = Buffer.concat([sender, ownKey]);
        const key = Buffer.from(hkdfSync('sha256', shared, salt, 'kovalo-custom-model-key-v1', 32));
        const decipher = createDecipheriv('aes-256-gcm', key, vector);
        decipher.setAAD(Buffer.from(`kovalo:${teamId}:${capability}:${provider}`));
        decipher.setAuthTag(tag);
        return Buffer.concat([decipher.update(sealed), decipher.final()]).toString();
      } catch {
        return undefined;
      }
    },
  };
}

export type ComputerKey = ReturnType<typeof createComputerKey>;
