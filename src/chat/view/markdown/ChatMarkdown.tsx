/*
 * Draws markdown in pieces, so that a growing text costs little. The content is respaced for bold
 * text, cut up, and each piece goes to a memoised component that hands it to the shared markdown
 * renderer together with the settings for its code.
 */
import { memo, useMemo } from 'react';
import type { Language } from '../../../core/session/texts';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { MarkdownText } from '../../../core/ui/markdown/MarkdownText';
import { CodeSetting } from '../../../core/ui/markdown/markdownElements';
import { boldCjkSpacing, hasOpenCodeFence } from '../../model/markdown';
import { markdownPieces } from './markdownPieces';
import './writing.css';

interface ChatMarkdownProps {
  content: string;
  language?: Language;
  /** The text is still being written. */
  streaming?: boolean;
  keepsLines?: boolean;
  className?: string;
}

/** What an assistant wrote. HTML in it stays text. */
export const ChatMarkdown = memo(function ChatMarkdown({
  content,
  language = 'en',
  streaming = false,
  keepsLines,
  className,
}: ChatMarkdownProps) {
  // The whole text is cut again on each change, but pieces that come out equal are equal strings,
  // and their components are skipped.
  const pieces = useMemo(() => markdownPieces(boldCjkSpacing(content)), [content]);
  return (
    <div
      className={mergeClasses(
        'max-w-full text-[15px] leading-[1.7] wrap-anywhere',
        streaming && 'kovalo-writing',
        className,
      )}
    >
      {pieces.map((piece, index) => (
        <Piece
          // biome-ignore lint/suspicious/noArrayIndexKey: a text only grows at its end
          key={index}
          text={piece}
          language={language}
          keepsLines={keepsLines}
          isOpenCode={streaming && index === pieces.length - 1 && hasOpenCodeFence(piece)}
        />
      ))}
    </div>
  );
});

interface PieceProps {
  text: string;
  language: Language;
  keepsLines: boolean | undefined;
  /**
   * True for the last piece at most, and only during writing; a fence left open in a finished text
   * doesn't count.
   */
  isOpenCode: boolean;
}

/**
 * All props are plain values, so memo can compare them. The settings object below is new on each
 * drawing and would otherwise reach the code blocks of every piece.
 */
const Piece = memo(function Piece({ text, language, keepsLines, isOpenCode }: PieceProps) {
  return (
    <CodeSetting value={{ language, isOpenCode }}>
      <MarkdownText keepsLines={keepsLines}>{text}</MarkdownText>
    </CodeSetting>
  );
});
