/*
 * Colours a code by its language. The highlighter returns a tree of texts and elements, `draw`
 * walks it recursively and makes a `span` of each element, and `lookOf` gives that span its
 * classes. The grammars are imported here, so they arrive together with this module, which the
 * code block fetches on demand.
 */
import bash from 'highlight.js/lib/languages/bash';
import cpp from 'highlight.js/lib/languages/cpp';
import csharp from 'highlight.js/lib/languages/csharp';
import css from 'highlight.js/lib/languages/css';
import diff from 'highlight.js/lib/languages/diff';
import go from 'highlight.js/lib/languages/go';
import ini from 'highlight.js/lib/languages/ini';
import java from 'highlight.js/lib/languages/java';
import javascript from 'highlight.js/lib/languages/javascript';
import json from 'highlight.js/lib/languages/json';
import markdown from 'highlight.js/lib/languages/markdown';
import php from 'highlight.js/lib/languages/php';
import python from 'highlight.js/lib/languages/python';
import rust from 'highlight.js/lib/languages/rust';
import shell from 'highlight.js/lib/languages/shell';
import sql from 'highlight.js/lib/languages/sql';
import typescript from 'highlight.js/lib/languages/typescript';
import xml from 'highlight.js/lib/languages/xml';
import yaml from 'highlight.js/lib/languages/yaml';
import { createLowlight } from 'lowlight';
import { memo, type ReactNode } from 'react';

/**
 * Each grammar also brings its aliases, so a fence that says `js` finds `javascript`. A language
 * that isn't listed here is shown without colours.
 */
const highlighter = createLowlight({
  ...{
    bash,
    cpp,
    csharp,
    css,
    diff,
    go,
    ini,
    java,
    javascript,
    json,
    markdown,
    php,
    python,
    rust,
    shell,
    sql,
  },
  ...{ typescript, xml, yaml },
});

/** What the highlighter calls the parts of a code, by the look that they share. */
const looks: Record<string, string> = {
  'text-kv-accent': 'keyword literal selector-tag name doctag meta-keyword section',
  'text-kv-ok': 'string regexp addition meta-string link',
  'text-kv-info': 'title function number built_in type class selector-class selector-id',
  'text-kv-warn': 'attr attribute variable template-variable symbol bullet property',
  'text-kv-muted italic': 'comment quote',
  'text-kv-muted': 'meta',
  'text-kv-err': 'deletion',
  'font-semibold': 'strong',
  italic: 'emphasis',
};
/**
 * Turns `looks` round for a direct lookup: `hljs-keyword` and `hljs-literal` both lead to
 * `text-kv-accent`. A name must stand under one look only, as a later entry would replace the
 * earlier one.
 */
const lookOf = new Map(
  Object.entries(looks).flatMap(([look, names]) => names.split(' ').map((name) => [`hljs-${name}`, look])),
);

/** A longer text is data, not code to read. */
const LONGEST = 20_000;

/**
 * Both props are strings, so `memo` spares the costly highlighting when a parent draws again with
 * the same code.
 */
export const HighlightedCode = memo(function HighlightedCode({
  language,
  text,
}: {
  language: string;
  text: string;
}) {
  // The check for the language has to come first, because `highlight` throws for one that isn't
  // registered. A text of exactly 20,000 characters is still coloured.
  if (text.length > LONGEST || !highlighter.registered(language)) return text;
  return draw(highlighter.highlight(language, text).children);
});

type Parts = ReturnType<typeof highlighter.highlight>['children'];

function draw(parts: Parts): ReactNode {
  return parts.map((part, index) => {
    if (part.type === 'text') return part.value;
    if (part.type !== 'element') return null;
    // Only the first class counts: of `hljs-title function_` it is `hljs-title`. One without a
    // look leaves the span plain, and its text is still drawn.
    const [name] = part.properties.className as string[];
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: the parts have no other name than their place
      <span key={index} className={lookOf.get(name ?? '')}>
        {draw(part.children)}
      </span>
    );
  });
}
