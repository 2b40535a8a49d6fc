const CJK_PUNCTUATION = '《》「」『』“”‘’（）【】〈〉〔〕、。！？：；，…—';
const CODE = /(```[\s\S]*?```|~~~[\s\S]*?~~~|`[^`\n]+`)/;
const BOLD = /\*\*([^*\n]+?)\*\*/g;
const ZERO_WIDTH_SPACE = '\u200B';

/** Markdown doesn't see bold marks beside Chinese punctuation; a space without width makes it see them. */
export function boldCjkSpacing(text: string): string {
  if (!text.includes('**')) return text;
  const gap = (character = '') => (character && CJK_PUNCTUATION.includes(character) ? ZERO_WIDTH_SPACE : '');
  const spaced = (prose: string) =>
    prose.replace(BOLD, (_, bold: string) => `**${gap(bold[0])}${bold}${gap(bold.at(-1))}**`);
  return text
    .split(CODE)
    .map((piece, index) => (index % 2 ? piece : spaced(piece)))
    .join('');
}

/** A code block has begun and not ended: the text is still being written. */
export const hasOpenCodeFence = (text: string) =>
  text.split(/\r?\n/).filter((line) => /^\s{0,3}(```|~~~)/.test(line)).length % 2 === 1;

/** Headings, and the frame of a code block. */
const LINE_MARKS = /^\s*(?:#{1,6} +|(?:```|~~~).*$)/gm;
const LINKS = /!?\[([^\]\n]*)\]\([^)\n]*\)/g;
/** The frame of a table, its second line included. */
const TABLE_MARKS = /^\s*\|[-:| ]*| *\|(?<=^\s*\|.*)/gm;
/** Around words; the text may be cut off before the second one. */
const WORD_MARKS = /(?<![\w*~`])(\*{1,3}|~~|`)(?=\S)(.+?)(?:\1|$)/gm;

/** What a text says in one line, without the marks of Markdown. */
export const plainLine = (text: string) =>
  text
    .replace(LINE_MARKS, '')
    .replace(TABLE_MARKS, '')
    .replace(LINKS, '$1')
    .replace(WORD_MARKS, '$2')
    .replace(/\s+/g, ' ')
    .trim();
