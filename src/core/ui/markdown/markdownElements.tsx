/*
 * Maps the elements of a Markdown text to components with the app's look. Most only get classes
 * through `styled`; list items, tick boxes, cells, tables, links and code blocks have logic of
 * their own. Two contexts pass along what props can't: `CodeSetting` brings the language and
 * whether code is still being written, and `ItemContext` tells a tick box the id of its list item.
 */
import { createContext, type ElementType, type MouseEvent, useContext, useId } from 'react';
import type { Components } from 'react-markdown';
import { safeLinkHref } from '../../links';
import { type Language, textIn } from '../../session/texts';
import { mergeClasses } from '../controls/mergeClasses';
import { ScrollArea } from '../controls/ScrollArea';
import { watchRest } from '../controls/watchRest';
import { CollapsibleCodeBlock } from './CollapsibleCodeBlock';

type CodeSettingValue = {
  /** Of the names and buttons around code and tables. */
  language: Language;
  /** The code is still being written. */
  isOpenCode: boolean;
};

/**
 * Without a provider the labels are English and code counts as finished, so it gets its colours.
 */
export const CodeSetting = createContext<CodeSettingValue>({ language: 'en', isOpenCode: false });

/**
 * `node` is the syntax tree's element, which react-markdown hands to each component. The
 * components take it out of the props so that it doesn't end up as an attribute in the page.
 */
type ElementProps = { node?: unknown; className?: string | undefined };

/** An element with a look, and nothing else about it changed. */
const styled = (Element: ElementType, look: string) =>
  function Styled({ node, className, ...rest }: ElementProps) {
    return <Element className={mergeClasses(look, className)} {...rest} />;
  };

/**
 * `heading(2, 'text-base')` makes an `h2`; the margins are the same for each level.
 */
const heading = (level: number, size: string) =>
  styled(`h${level}` as ElementType, `mt-5 mb-2 leading-snug font-semibold first:mt-0 last:mb-0 ${size}`);

/** The item of a list around a tick box, which names it. */
const ItemContext = createContext<string | undefined>(undefined);

/** Letters of a cell that stays on one line and is as narrow as that. A longer text gets some room for its lines. */
const SHORT_CELL = 12;

const list = 'my-2.5 space-y-1 ps-5 first:mt-0 last:mb-0';

/** How the elements of a Markdown text look. */
export const markdownElements: Components = {
  h1: heading(1, 'text-[17px]'),
  h2: heading(2, 'text-base'),
  h3: heading(3, 'text-[15px]'),
  h4: heading(4, 'text-[14.5px]'),
  p: styled('p', 'my-2.5 first:mt-0 last:mb-0'),
  ul: styled('ul', `list-disc ${list}`),
  ol: styled('ol', `list-decimal ${list}`),
  // `rest` is spread after `id`, so a footnote keeps the id that its link points to. Other items
  // get the generated one, by which a tick box finds its name.
  li: function Item({ node, className, ...rest }) {
    const id = useId();
    return (
      <ItemContext value={id}>
        <li
          id={id}
          // A footnote: the link to it brings the keyboard along.
          tabIndex={rest.id ? -1 : undefined}
          className={mergeClasses(
            'marker:text-kv-faint focus:bg-kv-accent-bg [.task-list-item]:-ms-4.5 [.task-list-item]:list-none',
            className,
          )}
          {...rest}
        />
      </ItemContext>
    );
  },
  // Outside of a list item the context is undefined and the attribute is left out.
  input: function TickBox({ node, ...rest }) {
    return (
      <input
        aria-labelledby={useContext(ItemContext)}
        className="me-1.5 align-[-1px] accent-kv-ink"
        {...rest}
      />
    );
  },
  blockquote: styled(
    'blockquote',
    'my-3 rounded-e-xl border-s-[3px] border-kv-accent bg-kv-soft px-3.5 py-2 text-kv-body first:mt-0 last:mb-0',
  ),
  hr: styled('hr', 'my-4 border-kv-line'),
  strong: styled('strong', 'font-semibold'),
  img: styled('img', 'my-2 max-h-96 max-w-full rounded-xl'),
  th: styled('th', 'border-b border-kv-line bg-kv-soft px-3 py-2 text-start font-semibold whitespace-nowrap'),
  td: function Cell({ node, ...rest }) {
    // Columns are those of the Markdown source, so marks count too: `**Yes**` at column 3 ends at
    // 10, which makes 7, and the cell stays on one line. An empty cell gives 0 - 0. Exactly 12 is
    // still short.
    const end = node?.children.at(-1)?.position?.end.column ?? 0;
    const isLong = end - (node?.children[0]?.position?.start.column ?? 0) > SHORT_CELL;
    return (
      <td
        {...rest}
        className={mergeClasses(
          'border-b border-kv-hair px-3 py-2 align-top in-[tr:last-child]:border-b-0',
          isLong ? 'min-w-28' : 'whitespace-nowrap',
        )}
      />
    );
  },
  code: styled('code', 'rounded-md bg-kv-chip px-1.5 py-0.5 font-mono text-[13px]'),

  table: function WideTable({ node, ...rest }) {
    const t = textIn(useContext(CodeSetting).language);
    return (
      <ScrollArea
        ref={watchRest}
        label={t('Table', '表格')}
        className="my-3 max-w-full rounded-xl border border-kv-line first:mt-0 last:mb-0 data-more-right:shadow-[inset_-14px_0_10px_-10px_rgb(7_17_38/0.25)]"
      >
        <table className="w-full border-collapse text-sm leading-normal wrap-normal" {...rest} />
      </ScrollArea>
    );
  },

  a({ node, href, children, ...rest }) {
    const target = safeLinkHref(href);
    // A link whose address is refused leaves its text in place, without an anchor.
    if (!target) return children;
    const isInside = target.startsWith('#');
    /** From the text to a footnote, or back. */
    function goThere(event: MouseEvent) {
      // The jump is done by focus instead, which also scrolls there and leaves the address bar as
      // it is. The target must be focusable: footnotes are through their `tabIndex`, the links in
      // the text by nature. If the id isn't found, nothing happens.
      event.preventDefault();
      document.getElementById(target?.slice(1) ?? '')?.focus();
    }
    // Only links within the page keep `rest`, and with it the id that the way back from a footnote
    // needs. Others open a new tab that gets no hold of this one.
    return (
      <a
        href={target}
        {...(isInside ? { ...rest, onClick: goThere } : { target: '_blank', rel: 'noopener noreferrer' })}
        className={mergeClasses(
          'text-kv-accent underline decoration-kv-accent/40 underline-offset-2 hover:decoration-kv-accent',
          isInside && 'kovalo-reach',
        )}
      >
        {children}
      </a>
    );
  },

  pre: function CodeBlock({ node }) {
    const setting = useContext(CodeSetting);
    // The code is read from the tree and the children are not drawn, so the look of inline `code`
    // never applies to a block.
    const [code] = node?.children ?? [];
    if (code?.type !== 'element') return null;
    const [content] = code.children;
    // A fence with `c++` has the class `language-c++`, which gives `c++`; without a language there
    // is no match and the name is empty. One line break at the end is cut off, as the Markdown
    // parser adds it: `a\n` becomes `a`, and blank lines before it stay.
    return (
      <CollapsibleCodeBlock
        language={/\blanguage-([\w+-]+)/.exec(String(code.properties.className))?.[1] ?? ''}
        text={content?.type === 'text' ? content.value.replace(/\n$/, '') : ''}
        uiLanguage={setting.language}
        plain={setting.isOpenCode}
      />
    );
  },
};
