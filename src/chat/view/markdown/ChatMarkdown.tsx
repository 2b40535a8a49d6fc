import { memo, useMemo } from 'react';
import Markdown, { defaultUrlTransform } from 'react-markdown';
import remarkGfm from 'remark-gfm';
import type { Language } from '../../../core/session/language';
import { mergeClasses } from '../../../core/ui/mergeClasses';
import { boldCjkSpacing, hasOpenCodeFence } from '../../model/markdown';
import { CodeSetting, markdownElements } from './markdownElements';
import { markdownPieces } from './markdownPieces';

interface ChatMarkdownProps {
  content: string;
  language?: Language;
  /** The text is still being written. */
  streaming?: boolean;
}

/** What an assistant wrote. HTML in it stays text. */
export const ChatMarkdown = memo(function ChatMarkdown({
  content,
  language = 'en',
  streaming = false,
}: ChatMarkdownProps) {
  const pieces = useMemo(() => markdownPieces(boldCjkSpacing(content)), [content]);
  return (
    <div
      className={mergeClasses(
        'max-w-full text-[15px] leading-[1.7] wrap-anywhere',
        streaming && [
          '[&>:last-child]:after:ml-1 [&>:last-child]:after:inline-block [&>:last-child]:after:h-[1em]',
          '[&>:last-child]:after:w-[0.45em] [&>:last-child]:after:animate-pulse [&>:last-child]:after:rounded-xs',
          "[&>:last-child]:after:bg-kv-accent [&>:last-child]:after:align-[-0.15em] [&>:last-child]:after:content-['']",
        ],
      )}
    >
      {pieces.map((piece, index) => (
        <Piece
          // biome-ignore lint/suspicious/noArrayIndexKey: a text only grows at its end
          key={index}
          text={piece}
          language={language}
          isOpenCode={streaming && index === pieces.length - 1 && hasOpenCodeFence(piece)}
        />
      ))}
    </div>
  );
});

const plugins = [remarkGfm];

/** Links have a check of their own. */
const keepLinks = (url: string, key: string) => (key === 'href' ? url : defaultUrlTransform(url));

interface PieceProps {
  text: string;
  language: Language;
  isOpenCode: boolean;
}

const Piece = memo(function Piece({ text, language, isOpenCode }: PieceProps) {
  return (
    <CodeSetting value={{ language, isOpenCode }}>
      <Markdown remarkPlugins={plugins} components={markdownElements} urlTransform={keepLinks}>
        {text}
      </Markdown>
    </CodeSetting>
  );
});
