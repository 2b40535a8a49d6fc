import { useContext, useId } from 'react';
import Markdown, { type Components, defaultUrlTransform } from 'react-markdown';
import remarkBreaks from 'remark-breaks';
import remarkGfm from 'remark-gfm';
import { textIn } from '../../session/texts';
import { CodeSetting, markdownElements } from './markdownElements';

const remarkPlugins = [remarkGfm];
const linePlugins = [remarkGfm, remarkBreaks];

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

interface MarkdownTextProps {
  elements?: Components;
  /** Each line break is shown; Markdown makes a blank of most. */
  keepsLines?: boolean | undefined;
  children: string;
}

/** A Markdown text that somebody else wrote. HTML in it stays text. */
export function MarkdownText({ elements = markdownElements, keepsLines, children }: MarkdownTextProps) {
  const t = textIn(useContext(CodeSetting).language);
  return (
    <Markdown
      remarkPlugins={keepsLines ? linePlugins : remarkPlugins}
      remarkRehypeOptions={{
        // Each text has footnotes of its own.
        clobberPrefix: useId(),
        footnoteLabel: t('Footnotes', '脚注'),
        footnoteBackLabel: t('Back to the text', '返回正文'),
      }}
      rehypePlugins={rehypePlugins}
      components={elements}
      urlTransform={keepLinks}
    >
      {children}
    </Markdown>
  );
}
