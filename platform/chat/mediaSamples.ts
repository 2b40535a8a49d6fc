/*
 * Builds sample files from code, so that none has to lie on disk: drawings as SVG text, a table,
 * and speech as computed sound. An id leads to its file in one of two ways, through the table of
 * samples or through the number of seconds written in the id itself. Messages that are read aloud
 * use the second way, and therefore nothing about their sound has to be stored.
 */
import type { ChatMessage } from './chatMessages.ts';

export interface MediaSample {
  name: string;
  kind: string;
  type: string;
  bytes: Uint8Array<ArrayBuffer>;
  transcript?: string;
  textContent?: string;
}

const asBytes = (text: string) => new TextEncoder().encode(text);

/** A drawing of a lamp in its room. */
const lamp = (name: string, wall: string, shade: string, width = 900, height = 600): MediaSample => ({
  name,
  kind: 'image',
  type: 'image/svg+xml',
  textContent: name.replace(/\.\w+$/, ''),
  bytes:
    asBytes(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 900 600" preserveAspectRatio="xMidYMid slice">
  <rect width="900" height="600" fill="${wall}"/>
  <ellipse cx="450" cy="330" rx="330" ry="190" fill="#fff" opacity=".28"/>
  <path d="M450 0v170" stroke="#071126" stroke-width="6"/>
  <path d="M360 170h180l70 150H290z" fill="${shade}"/>
  <circle cx="450" cy="330" r="34" fill="#fff7d6"/>
  <path d="M0 520h900v80H0z" fill="#071126" opacity=".12"/>
  <path d="M250 470h400v18H250zM280 488h16v80h-16zM604 488h16v80h-16z" fill="#071126" opacity=".7"/>
</svg>`),
});

/** Hills before sunrise. */
const wallpaper = `<svg xmlns="http://www.w3.org/2000/svg" width="1920" height="1200" viewBox="0 0 1920 1200">
  <linearGradient id="sky" x2="0" y2="1"><stop stop-color="#dfe7f6"/><stop offset="1" stop-color="#f8e6d8"/></linearGradient>
  <rect width="1920" height="1200" fill="url(#sky)"/>
  <circle cx="1340" cy="640" r="90" fill="#fff7ea"/>
  <path d="M0 820Q480 600 960 780T1920 700V1200H0z" fill="#c3cfe6"/>
  <path d="M0 960Q560 760 1100 940T1920 860V1200H0z" fill="#93a5cc"/>
  <path d="M0 1080Q640 940 1240 1060T1920 1020V1200H0z" fill="#5c6d99"/>
</svg>`;

/**
 * With one byte for each sample, this is also the number of bytes in a second.
 */
const SAMPLE_RATE = 8000;

/** A murmur of this length, as a WAV file. */
export function speech(seconds: number): Uint8Array<ArrayBuffer> {
  const length = Math.round(seconds * SAMPLE_RATE);
  // The header takes 44 bytes, so two seconds make 16,044 bytes.
  const file = new Uint8Array(44 + length);
  const head = new DataView(file.buffer);
  file.set(asBytes('RIFF'));
  // The size leaves out the first eight bytes of the file: 44 - 8 = 36. WAV numbers are
  // little-endian, hence `true` in each call.
  head.setUint32(4, 36 + length, true);
  file.set(asBytes('WAVEfmt '), 8);
  head.setUint32(16, 16, true);
  head.setUint16(20, 1, true);
  head.setUint16(22, 1, true);
  head.setUint32(24, SAMPLE_RATE, true);
  head.setUint32(28, SAMPLE_RATE, true);
  head.setUint16(32, 1, true);
  head.setUint16(34, 8, true);
  file.set(asBytes('data'), 36);
  head.setUint32(40, length, true);
  for (let index = 0; index < length; index += 1) {
    const time = index / SAMPLE_RATE;
    // Two slow waves multiplied give a loudness between 0 and 1 that swells and fades like
    // syllables.
    const syllable = Math.abs(Math.sin(time * 9)) * Math.abs(Math.sin(time * 1.7));
    const pitch = 150 + 30 * Math.sin(time * 2.3);
    // Eight-bit WAV sound is unsigned with silence at 128. The swing of at most 50 keeps values
    // between 78 and 178, so none wraps around in the byte.
    file[44 + index] = 128 + Math.round(50 * syllable * Math.sin(2 * Math.PI * pitch * time));
  }
  return file;
}

/** Files that messages of the sample spaces can carry, by the id of the attachment. */
const samples: Record<string, () => MediaSample> = {
  'sample-arc-lamp': () => lamp('Arc lamp in linen.svg', '#dfe7f6', '#5b4bf0'),
  'sample-wall-light': () => lamp('Wall light sketch.svg', '#f3e5d4', '#b63849', 600, 800),
  'sample-desk-lamp': () => lamp('Desk lamp, smoked glass.svg', '#d9efe2', '#17663a'),
  'sample-wallpaper': () => ({
    name: 'Hills before sunrise.svg',
    kind: 'image',
    type: 'image/svg+xml',
    bytes: asBytes(wallpaper),
  }),
  'sample-orders': () => ({
    name: 'Orders March.csv',
    kind: 'document',
    type: 'text/csv',
    bytes: asBytes('Lamp,Shade,Pieces,Price\nArc,Linen,4,240\nArc,Smoked glass,2,290\n'),
  }),
};

const WORDS_PER_SECOND = 2.5;

/** What a message has that reads its text aloud. */
export function spoken(
  id: number | string,
  text: string,
): Pick<ChatMessage, 'ttsState' | 'voiceReply' | 'mediaAttachments'> {
  // Five words take two seconds. Splitting yields at least one entry, so the length is never 0,
  // which `sampleMedia` would not take for speech.
  const seconds = Math.ceil(text.split(/\s+/).length / WORDS_PER_SECOND);
  const attachmentId = `speech-${seconds}-${id}`;
  return {
    ttsState: 'ready',
    voiceReply: { mode: true, state: 'ready', audioAttachmentId: attachmentId, canShowText: true },
    mediaAttachments: [{ attachmentId, kind: 'audio' }],
  };
}

/** A sample by its id. `speech-12` is twelve seconds of speech, and so is every id that begins with `speech-12-`. */
export function sampleMedia(id: string): MediaSample | undefined {
  // An id of another form gives NaN, and "speech-0" gives 0; both go on to the table.
  const seconds = Number(/^speech-(\d+)(-|$)/.exec(id)?.[1]);
  // `hasOwn` keeps an id such as "toString" from reaching what every object inherits.
  if (!seconds) return Object.hasOwn(samples, id) ? samples[id]?.() : undefined;
  // The cap holds a file to 960,044 bytes, whatever number the id names.
  return { name: `${id}.wav`, kind: 'audio', type: 'audio/wav', bytes: speech(Math.min(seconds, 120)) };
}
