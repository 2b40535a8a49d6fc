import Markdown, { type Components, defaultUrlTransform } from 'react-markdown';
import remarkGfm from 'remark-gfm';
import { markdownElements } from './markdownElements';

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

interface MarkdownTextProps {
  elements?: Components;
  children: string;
}

/** A Markdown text that somebody else wrote. HTML in it stays text. */
export const MarkdownText = ({ elements = markdownElements, children }: MarkdownTextProps) => (
  <Markdown
    remarkPlugins={remarkPlugins}
    rehypePlugins={rehypePlugins}
    components={elements}
    urlTransform={keepLinks}
  >
    {children}
  </Markdown>
);
