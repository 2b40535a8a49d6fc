import { createCipheriv, randomBytes } from 'node:crypto';
import type { PlainSocket } from '../../live.ts';
import type { Picture } from './picture.ts';

interface Screen {
  picture: Picture;
  watch: (watcher: () => void) => () => void;
  press: (x: number, y: number) => void;
  key: (keysym: number) => void;
}

interface SessionOptions {
  password: string;
  screen: Screen;
  /** Whether the viewer may press and type now. */
  hasControl: () => boolean;
}

const u16 = (...values: number[]) => Buffer.from(values.flatMap((value) => [value >> 8, value & 255]));
const u32 = (value: number) => u16(value >>> 16, value & 0xffff);

/** 32 bits for each pixel, of which red comes first. */
const pixelFormat = Buffer.concat([
  Buffer.from([32, 24, 0, 1]),
  u16(255, 255, 255),
  Buffer.from([0, 8, 16, 0, 0, 0]),
]);

/** Serves one viewer with the picture of a screen, as RFC 6143 describes it; fails when the viewer goes. */
export async function serveRfb(socket: PlainSocket, { password, screen, hasControl }: SessionOptions) {
  const read = readerOf(socket);
  const send = (...parts: Buffer[]) => socket.send(Buffer.concat(parts));
  const { picture } = screen;

  send(Buffer.from('RFB 003.008\n'));
  await read(12);
  // One way to sign in: the password.
  send(Buffer.from([1, 2]));
  await read(1);
  const challenge = randomBytes(16);
  send(challenge);
  if (!(await read(16)).equals(encrypt(challenge, password))) {
    const reason = Buffer.from('Wrong password');
    send(u32(1), u32(reason.length), reason);
    socket.close();
    return;
  }
  send(u32(0));
  await read(1);
  const name = Buffer.from('AI browser');
  send(u16(picture.width, picture.height), pixelFormat, u32(name.length), name);

  /** What the viewer has; an empty one has nothing. */
  let seen = Buffer.alloc(0);
  let isWaiting = false;

  function update() {
    const rows = isWaiting && changedRows(seen, picture);
    if (!rows) return;
    isWaiting = false;
    const rowBytes = picture.width * 4;
    const head = Buffer.concat([u16(0, rows.from, picture.width, rows.to - rows.from), u32(0)]);
    const pixels = picture.bytes.subarray(rows.from * rowBytes, rows.to * rowBytes);
    const isFirst = seen.length === 0;
    send(u16(0, isFirst ? 2 : 1), ...(isFirst ? [pointer] : []), head, pixels);
    seen = Buffer.from(picture.bytes);
  }

  const stop = screen.watch(update);
  try {
    let wasDown = false;
    for (;;) {
      const [message] = await read(1);
      if (message === 0) await read(19);
      else if (message === 2) await read((await read(3)).readUInt16BE(1) * 4);
      else if (message === 3) {
        const [isIncremental] = await read(9);
        if (!isIncremental) seen = Buffer.alloc(0);
        isWaiting = true;
        update();
      } else if (message === 4) {
        const key = await read(7);
        if (key[0] && hasControl()) screen.key(key.readUInt32BE(3));
      } else if (message === 5) {
        const place = await read(5);
        const isDown = ((place[0] ?? 0) & 1) === 1;
        if (isDown && !wasDown && hasControl()) screen.press(place.readUInt16BE(1), place.readUInt16BE(3));
        wasDown = isDown;
      } else if (message === 6) await read((await read(7)).readUInt32BE(3));
      else return socket.close();
    }
  } finally {
    stop();
  }
}

/** Reads a socket's messages as one stream of bytes; it fails when the socket closes. */
function readerOf(socket: PlainSocket) {
  let bytes = Buffer.alloc(0);
  let isClosed = false;
  let wake = () => {};
  socket.on('message', (data: Buffer) => {
    bytes = Buffer.concat([bytes, data]);
    wake();
  });
  socket.on('close', () => {
    isClosed = true;
    wake();
  });
  return async function read(count: number) {
    while (bytes.length < count) {
      if (isClosed) throw new Error('The socket is closed.');
      await new Promise<void>((resolve) => {
        wake = resolve;
      });
    }
    const wanted = bytes.subarray(0, count);
    bytes = bytes.subarray(count);
    return wanted;
  };
}

/** The password is the key of a DES cipher, with the bits of each byte turned round. */
function encrypt(challenge: Buffer, password: string) {
  const turned = [...Buffer.from(password.padEnd(8, '\0').slice(0, 8), 'latin1')].map((byte) =>
    Number.parseInt([...byte.toString(2).padStart(8, '0')].reverse().join(''), 2),
  );
  // Three times the same key is the single DES, which Node.js no longer offers by itself.
  const cipher = createCipheriv('des-ede3-ecb', Buffer.from([...turned, ...turned, ...turned]), null);
  return cipher.setAutoPadding(false).update(challenge);
}

/** The rows from the first to the last that differ from what the viewer has. */
function changedRows(seen: Buffer, { width, height, bytes }: Picture) {
  if (seen.length === 0) return { from: 0, to: height };
  const differs = (y: number) => {
    const [start, end] = [y * width * 4, (y + 1) * width * 4];
    return bytes.compare(seen, start, end, start, end) !== 0;
  };
  let from = 0;
  while (from < height && !differs(from)) from += 1;
  if (from === height) return undefined;
  let to = height;
  while (!differs(to - 1)) to -= 1;
  return { from, to };
}

/** The arrow that the viewer draws where the pointer is: its pixels, then which of them count. */
const pointer = (() => {
  const arrow = ['1', '11', '121', '1221', '12221', '122221', '1222221', '12222221', '122221111', '121221'];
  arrow.push('11 1221', '1  1221', '    1221', '    1221', '     11');
  const [width, height] = [16, arrow.length];
  const pixels = Buffer.alloc(width * height * 4);
  const mask = Buffer.alloc((width / 8) * height);
  arrow.forEach((row, y) => {
    [...row].forEach((dot, x) => {
      if (dot === ' ') return;
      pixels.fill(dot === '2' ? 0 : 255, (y * width + x) * 4, (y * width + x + 1) * 4);
      mask[y * 2 + (x >> 3)] = (mask[y * 2 + (x >> 3)] ?? 0) | (128 >> (x & 7));
    });
  });
  return Buffer.concat([u16(0, 0, width, height), u32(-239), pixels, mask]);
})();
