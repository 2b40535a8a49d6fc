const files = new Map<string, Blob>();

/**
 * Gives a file an address, to be shown or played until `releaseUrl`. Whoever opens that address in a tab of its own gets
 * a page of this origin, in some browsers without its policy: whatever somebody has sent, nothing in it runs there.
 */
export async function fileUrl(file: Blob): Promise<string> {
  const url = URL.createObjectURL(await harmless(file));
  files.set(url, file);
  return url;
}

/** The file behind an address, as it came. */
export const fileAt = (url: string) => files.get(url);

export function releaseUrl(url: string) {
  URL.revokeObjectURL(url);
  files.delete(url);
}

async function harmless(file: Blob) {
  if (file.type.startsWith(DRAWING)) return framed(file);
  // Every other type with a plus is a document, too. Of a file without a type, browsers find out what they can show.
  const isMedia = /^(image|audio|video)\/[^+]+$/.test(file.type);
  return isMedia ? file : new Blob([file], { type: 'application/octet-stream' });
}

const DRAWING = 'image/svg+xml';

/**
 * A drawing that holds another one as a picture: in a picture no script runs. It has the other's size and look, but
 * browsers don't play what moves in it.
 */
async function framed(file: Blob) {
  const { src } = await readPicture(new Blob([file], { type: DRAWING }));
  const [root = ''] = /<([\w-]+:)?svg\s[^>]*>/.exec(await file.text()) ?? [];
  const read = (name: string, otherwise = '') =>
    new RegExp(`\\s${name}\\s*=\\s*["']([\\w\\s.,%+-]+)["']`).exec(root)?.[1] ?? otherwise;
  const size = `width="${read('width', '100%')}" height="${read('height', '100%')}"`;
  const [, , ...box] = read('viewBox')
    .trim()
    .split(/[\s,]+/);
  // Where a side is missing, the shape comes from the box.
  const shape = size.includes('%') && box.length ? `viewBox="0 0 ${box.join(' ')}"` : '';
  const fit = read('preserveAspectRatio', 'xMidYMid');
  const picture = `<image width="100%" height="100%" preserveAspectRatio="${fit}" href="${src}"/>`;
  const frame = `<svg xmlns="http://www.w3.org/2000/svg" ${size} ${shape}>${picture}</svg>`;
  return new Blob([frame], { type: DRAWING });
}

/** Reads a file as a picture; fails when it holds none. */
export async function readPicture(file: Blob): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = await new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
  await image.decode();
  return image;
}
