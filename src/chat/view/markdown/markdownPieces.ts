const LINK_DEFINITION = /^ {0,3}\[[^\]]+\]:/m;
const FENCE = /^ {0,3}(`{3,}|~{3,})(.*)$/;
/** A line that may go on with what stands above the empty line before it. */
const CONTINUES = /^(\s|[-+*]\s|\d+[.)]\s)/;

/**
 * Cuts a Markdown text between blocks that know nothing of each other. A text that is being written then changes in
 * its last piece only, and only that is read and drawn again.
 */
export function markdownPieces(text: string): string[] {
  if (LINK_DEFINITION.test(text)) return [text];
  const pieces: string[] = [];
  let piece: string[] = [];
  let fence = '';
  let isAfterGap = false;
  for (const line of text.split(/\r?\n/)) {
    if (!fence && isAfterGap && line && !CONTINUES.test(line)) {
      pieces.push(piece.join('\n'));
      piece = [];
    }
    piece.push(line);
    isAfterGap = !line.trim();
    const [, mark = '', info = ''] = FENCE.exec(line) ?? [];
    if (!fence) fence = mark;
    else if (mark.startsWith(fence) && !info.trim()) fence = '';
  }
  pieces.push(piece.join('\n'));
  return pieces;
}
