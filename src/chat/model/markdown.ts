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
