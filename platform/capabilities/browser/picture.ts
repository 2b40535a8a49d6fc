import { glyphHeight, glyphOf } from './font.ts';

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

export const isInside = ({ x, y, width, height }: Box, left: number, top: number) =>
  left >= x && left < x + width && top >= y && top < y + height;

export type Picture = ReturnType<typeof createPicture>;

/** A picture in memory, four bytes for each pixel: red, green, blue and one that means nothing. */
export function createPicture(width: number, height: number) {
  const bytes = Buffer.alloc(width * height * 4);

  /** Colours are numbers like 0xrrggbb; `cover` mixes one with what is there. */
  const paint = (x: number, y: number, color: number, cover = 1) => {
    const at = (y * width + x) * 4;
    for (const part of [0, 1, 2]) {
      const old = bytes[at + part] ?? 0;
      bytes[at + part] = old + (((color >> (16 - 8 * part)) & 255) - old) * cover;
    }
  };

  return {
    width,
    height,
    bytes,

    fill(box: Box, color: number) {
      const row = Buffer.alloc(box.width * 4);
      row.fill(Buffer.from([color >> 16, (color >> 8) & 255, color & 255, 0]));
      for (let y = box.y; y < box.y + box.height; y += 1) row.copy(bytes, (y * width + box.x) * 4);
    },

    /** A box with an edge around it. */
    frame(box: Box, edge: number, color: number, thickness = 1) {
      this.fill(box, edge);
      const { x, y, width, height } = box;
      this.fill(
        {
          x: x + thickness,
          y: y + thickness,
          width: width - 2 * thickness,
          height: height - 2 * thickness,
        },
        color,
      );
    },

    /** Writes a line and tells where it ends; bold letters are written twice. */
    write(text: string, x: number, y: number, color: number, isBold = false) {
      let left = x;
      for (const character of text) {
        const glyph = glyphOf(character);
        glyph.cover.forEach((cover, index) => {
          if (cover === 0) return;
          const place = [left + (index % glyph.width), y + Math.floor(index / glyph.width)] as const;
          paint(...place, color, cover);
          if (isBold) paint(place[0] + 1, place[1], color, cover);
        });
        left += glyph.width + (isBold ? 1 : 0);
      }
      return left;
    },
  };
}

/** Where a line of text begins so that it stands in the middle of a box. */
export const textTop = ({ y, height }: Box) => y + Math.floor((height - glyphHeight) / 2);
