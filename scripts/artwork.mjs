// Renders the pictures in public/ that cannot stay SVG. Run it after a change in artwork/:
//   node scripts/artwork.mjs
// It needs a Chromium: the one named by CHROMIUM_PATH, else `chromium` on the PATH.
import { execFileSync } from 'node:child_process';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

const root = fileURLToPath(new URL('../', import.meta.url));
const executablePath =
  process.env.CHROMIUM_PATH || execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim();
const browser = await chromium.launch({ executablePath, args: ['--no-sandbox'] });
const page = await browser.newPage();

/** Draws an SVG, or the part of it that the view shows, as a square picture. */
async function render(svg, { size, type = 'image/png', view }) {
  const url = await page.evaluate(
    async ({ svg, size, type, view }) => {
      const drawing = new DOMParser().parseFromString(svg, 'image/svg+xml').documentElement;
      if (view) drawing.setAttribute('viewBox', view);
      drawing.setAttribute('width', size);
      drawing.setAttribute('height', size);
      const image = new Image();
      image.src = `data:image/svg+xml,${encodeURIComponent(drawing.outerHTML)}`;
      await image.decode();
      const canvas = new OffscreenCanvas(size, size);
      const context = canvas.getContext('2d');
      context.drawImage(image, 0, 0);
      const blob = await canvas.convertToBlob({ type, quality: 0.92 });
      return new Promise((resolve) => {
        const reader = new FileReader();
        reader.onload = () => resolve(reader.result);
        reader.readAsDataURL(blob);
      });
    },
    { svg, size, type, view },
  );
  return Buffer.from(url.slice(url.indexOf(',') + 1), 'base64');
}

/** An icon file: a header, one entry of 16 bytes for each picture, then the PNG files themselves. */
function icon(pictures) {
  const head = Buffer.alloc(6 + 16 * pictures.length);
  head.writeUInt16LE(1, 2);
  head.writeUInt16LE(pictures.length, 4);
  let offset = head.length;
  for (const [index, { size, png }] of pictures.entries()) {
    const entry = 6 + 16 * index;
    head.writeUInt8(size, entry);
    head.writeUInt8(size, entry + 1);
    head.writeUInt16LE(1, entry + 4);
    head.writeUInt16LE(32, entry + 6);
    head.writeUInt32LE(png.length, entry + 8);
    head.writeUInt32LE(offset, entry + 12);
    offset += png.length;
  }
  return Buffer.concat([head, ...pictures.map(({ png }) => png)]);
}

const source = (name) => readFile(`${root}artwork/${name}`, 'utf8');
async function save(name, data) {
  await mkdir(dirname(`${root}public/${name}`), { recursive: true });
  await writeFile(`${root}public/${name}`, data);
  console.log(`${name}  ${(data.length / 1024).toFixed(1)} KiB`);
}

const weni = await source('weni.svg');
for (const [, mood, view] of weni.matchAll(/<view id="(\w+)" viewBox="([\d ]+)"/g)) {
  await save(`kovalo/ezu/ezu-${mood}.webp`, await render(weni, { size: 480, type: 'image/webp', view }));
}

// The whole figure stands inside a circle, for round frames, and inside the middle four fifths, for tall ones.
const portrait = { size: 320, view: '478 241 244 244' };
await save('kovalo/weni-default-portrait.png', await render(weni, portrait));

const appIcon = await source('app-icon.svg');
await save('kovalo/pwa-icon-192.png', await render(appIcon, { size: 192 }));
await save('kovalo/pwa-icon-512.png', await render(appIcon, { size: 512 }));

const tabIcon = await source('tab-icon.svg');
await save('kovalo/logo-icon.png', await render(tabIcon, { size: 192 }));
const sizes = [16, 32, 48];
const pictures = await Promise.all(
  sizes.map(async (size) => ({ size, png: await render(tabIcon, { size }) })),
);
await save('favicon.ico', icon(pictures));

await browser.close();
