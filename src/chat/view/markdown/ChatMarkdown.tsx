import { memo, useMemo } from 'react';
import Markdown, { defaultUrlTransform } from 'react-markdown';
import remarkGfm from 'remark-gfm';
import type { Language } from '../../../core/session/language';
import { mergeClasses } from '../../../core/ui/mergeClasses';
import { boldCjkSpacing, hasOpenCodeFence } from '../../model/markdown';
import { CodeSetting, markdownElements } from './markdownElements';
import { markdownPieces } from './markdownPieces';
import './writing.css';

interface ChatMarkdownProps {
  content: string;
  language?: Language;
  /** The text is still being written. */
  streaming?: boolean;
  className?: string;
}

/** What an assistant wrote. HTML in it stays text. */
export const ChatMarkdown = memo(function ChatMarkdown({
  content,
  language = 'en',
  streaming = false,
  className,
}: ChatMarkdownProps) {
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
          isOpenCode={streaming && index === pieces.length - 1 && hasOpenCodeFence(piece)}
        />
      ))}
    </div>
  );
});

const remarkPlugins = [remarkGfm];

/** Each block of a text finds its own direction; what stands inside of it follows. */
const rehypePlugins = [
  () => (text: { children: { type: string; properties?: Record<string, unknown> }[] }) => {
    for (const { type, properties } of text.children) {
      if (type === 'element' && properties) properties.dir = 'auto';
    }
  },
];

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
      <Markdown
        remarkPlugins={remarkPlugins}
        rehypePlugins={rehypePlugins}
        components={markdownElements}
        urlTransform={keepLinks}
      >
        {text}
      </Markdown>
    </CodeSetting>
  );
});
