/*
 * Checks `previewMarkdown` against pairs of typed text and expected HTML, leaving out the outer
 * `<div>`.
 */
import { expect, test } from 'vitest';
import { previewMarkdown } from './previewMarkdown';

const link = (href: string) => `<a href="${href}" target="_blank" rel="noopener noreferrer">x</a>`;

// The cases with `&` and quotes show that signs are escaped once, before links are built. A
// refused address leaves the typed text standing.
test.each([
  ['# A\n## B\n### C', '<h1>A</h1><br><h2>B</h2><br><h3>C</h3>'],
  ['**a** and **b**, *c*, `d`', '<strong>a</strong> and <strong>b</strong>, <em>c</em>, <code>d</code>'],
  ['one\n\ntwo\nthree', 'one</div><div>two<br>three'],
  ['<img src="x" onerror="a&b">', '&lt;img src=&quot;x&quot; onerror=&quot;a&amp;b&quot;&gt;'],
  ['[x](https://kovalo.example/?a&b)', link('https://kovalo.example/?a&amp;b')],
  ['[x](/help)', link('/help')],
  ['[x](javascript:alert(1))', '[x](javascript:alert(1))'],
  ['[x](/"onclick="a)', link('/&quot;onclick=&quot;a')],
])('%j', (text, html) => {
  expect(previewMarkdown(text)).toBe(`<div>${html}</div>`);
});
