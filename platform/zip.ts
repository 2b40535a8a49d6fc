import { createCipheriv, createHmac, pbkdf2Sync, randomBytes } from 'node:crypto';
import { crc32 } from 'node:zlib';

/** Numbers of a fixed width in bytes, the lowest byte first. */
const numbers = (...fields: [value: number, width: number][]) =>
  Buffer.concat(
    fields.map(([value, width]) => {
      const field = Buffer.alloc(width);
      if (value) field.writeUIntLE(value, 0, width);
      return field;
    }),
  );

const ENCRYPTED = 99;
/** Tells that the bytes are encrypted with AES-256 and not compressed. */
const encryption = Buffer.concat([
  numbers([0x9901, 2], [7, 2], [2, 2]),
  Buffer.from('AE'),
  numbers([3, 1], [0, 2]),
]);

function encrypt(bytes: Buffer, password: string) {
  const salt = randomBytes(16);
  const keys = pbkdf2Sync(password, salt, 1000, 66, 'sha1');
  const counters = Array.from({ length: Math.ceil(bytes.length / 16) }, (_, block) =>
    numbers([block + 1, 6], [0, 10]),
  );
  const stream = createCipheriv('aes-256-ecb', keys.subarray(0, 32), null).update(Buffer.concat(counters));
  const hidden = bytes.map((byte, index) => byte ^ (stream[index] ?? 0));
  const proof = createHmac('sha1', keys.subarray(32, 64)).update(hidden).digest().subarray(0, 10);
  return Buffer.concat([salt, keys.subarray(64), hidden, proof]);
}

/** A ZIP archive of texts by their paths; with a password it opens with that alone. */
export function zipOf(texts: Record<string, string>, password = '') {
  const files: Buffer[] = [];
  const directory: Buffer[] = [];
  let offset = 0;
  for (const [path, text] of Object.entries(texts)) {
    const name = Buffer.from(path);
    const plain = Buffer.from(text);
    const bytes = password ? encrypt(plain, password) : plain;
    const extra = password ? encryption : Buffer.alloc(0);
    const common = numbers(
      [password ? 51 : 20, 2], // the version that can read it
      [0x800 + (password ? 1 : 0), 2], // names in UTF-8, encrypted or not
      [password ? ENCRYPTED : 0, 2],
      [0, 2],
      [33, 2], // midnight, 1 January 1980
      [password ? 0 : crc32(plain), 4],
      [bytes.length, 4],
      [plain.length, 4],
      [name.length, 2],
      [extra.length, 2],
    );
    const file = Buffer.concat([Buffer.from('PK\x03\x04'), common, name, extra, bytes]);
    directory.push(
      Buffer.from('PK\x01\x02'),
      numbers([51, 2]),
      common,
      numbers([0, 2], [0, 2], [0, 2], [0, 4], [offset, 4]),
      name,
      extra,
    );
    files.push(file);
    offset += file.length;
  }
  const index = Buffer.concat(directory);
  const count = files.length;
  const end = numbers([0, 2], [0, 2], [count, 2], [count, 2], [index.length, 4], [offset, 4], [0, 2]);
  return Buffer.concat([...files, index, Buffer.from('PK\x05\x06'), end]);
}

const END = Buffer.from('PK\x05\x06');
const ENTRY = 0x02014b50;

/** What lies in a ZIP archive, as its directory at the end tells; nothing for bytes that are none. */
export function entriesOf(archive: Buffer) {
  const end = archive.lastIndexOf(END);
  if (end < 0 || end + 22 > archive.length) return undefined;
  const entries: { path: string; type: 'directory' | 'file'; size: number }[] = [];
  let at = archive.readUInt32LE(end + 16);
  for (let left = archive.readUInt16LE(end + 10); left > 0; left -= 1) {
    if (at + 46 > end || archive.readUInt32LE(at) !== ENTRY) return undefined;
    const [nameLength = 0, extraLength = 0, noteLength = 0] = [28, 30, 32].map((place) =>
      archive.readUInt16LE(at + place),
    );
    const path = archive.toString('utf8', at + 46, at + 46 + nameLength);
    const type = path.endsWith('/') ? 'directory' : 'file';
    entries.push({ path, type, size: archive.readUInt32LE(at + 24) });
    at += 46 + nameLength + extraLength + noteLength;
  }
  return entries;
}
