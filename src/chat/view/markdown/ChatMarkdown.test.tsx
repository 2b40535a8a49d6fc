/*
 * Checks chat markdown as the reader meets it: links, bold text, footnotes and code blocks are
 * rendered and then queried or clicked. The last test leaves the component out and compares the
 * cut text with the whole one, both drawn by plain react-markdown.
 */
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { renderToStaticMarkup } from 'react-dom/server';
import Markdown from 'react-markdown';
import remarkGfm from 'remark-gfm';
import { expect, test } from 'vitest';
import { Scrolling, scroll } from '../../../testing/Scrolling';
import { showInChat } from '../../../testing/showInChat';
import { ChatMarkdown } from './ChatMarkdown';
import { markdownPieces } from './markdownPieces';

test.each([
  ['https://kovalo.test/a', true],
  ['javascript:alert(1)', false],
])('a link to %s is a link: %s', (target, isLink) => {
  const { container } = render(<ChatMarkdown content={`[here](${target}) <img src=x onerror=alert(1)>`} />);
  // A missing link and a link without an address both count as null here.
  expect(container.querySelector('a')?.getAttribute('href') ?? null).toBe(isLink ? target : null);
  expect(container.textContent).toBe('here <img src=x onerror=alert(1)>');
  expect(container.querySelector('img')).toBeNull();
});

// By the CommonMark rules the closing asterisks, with punctuation before them and a letter behind,
// would not end the bold text.
test('bold text beside Chinese punctuation is bold', () => {
  const { container } = render(<ChatMarkdown content="他说**「你好」**然后" />);
  expect(container.querySelector('strong')?.textContent).toContain('「你好」');
});

test('a footnote leads to the note of its own text, and the note back', async () => {
  const text = 'Two lamps[^1].\n\n[^1]: Atelier Sol.';
  // The same text twice gives two notes numbered 1. The second pair is used, because a jump to the
  // first match on the page would go unnoticed with the first pair.
  render([1, 2].map((key) => <ChatMarkdown key={key} content={text} />));
  const [, number] = screen.getAllByRole('link', { name: '1' });
  const [, note] = screen.getAllByRole('listitem');
  await userEvent.click(number as HTMLElement);
  expect(document.activeElement).toBe(note);
  // The focus is on the note, so Tab reaches the link back inside it.
  await userEvent.keyboard('{Tab}{Enter}');
  expect(document.activeElement).toBe(number);
});

const code = (lines: number) => `\`\`\`ts\n${'const a = 1;\n'.repeat(lines)}\`\`\``;

test('a code block has its language, its colours and a button for the rest of a long one', async () => {
  // 18 lines are the most that show without a button; 19 are the first to get one.
  const { rerender, container } = render(<ChatMarkdown content={code(18)} />);
  expect(screen.getByText('ts')).toBeTruthy();
  expect(screen.queryByText(/Expand/)).toBeNull();
  // The colours may come after the first drawing, so this waits for the span around the keyword.
  expect((await screen.findAllByText('const'))[0]?.tagName).toBe('SPAN');

  rerender(<ChatMarkdown content={code(19)} />);
  await userEvent.click(screen.getByRole('button', { name: 'Expand (19 lines)' }));
  expect(screen.getByRole('button', { name: 'Collapse' }).getAttribute('aria-expanded')).toBe('true');
  expect(container.querySelector('pre')?.textContent).toBe('const a = 1;\n'.repeat(19).trimEnd());
});

test('code that was unfolded while it was written is unfolded when its message is there', async () => {
  const { user } = showInChat(
    <>
      <ChatMarkdown content={code(19)} streaming />
      <Scrolling>
        <ChatMarkdown content={code(30)} />
      </Scrolling>
    </>,
  );
  scroll();
  // The name picks the text being written, as the other block has 30 lines. Both must open, though
  // their code differs in length.
  await user.click(screen.getByRole('button', { name: 'Expand (19 lines)' }));
  scroll();
  expect(screen.getAllByRole('button', { name: 'Collapse' })).toHaveLength(2);
});

// Each text has blank lines where a cut could do harm: inside a list, inside a fence that a
// shorter or different mark doesn't close, or between a reference and its definition.
test.each([
  'A text.\n\nAnother one\nwith two lines.\n\n# Title\nmore',
  '- one\n\n- two\n\n  inside two\n\nafter\n\n1. a\n2. b\n\n3. c',
  'before\n\n```md\n# not a title\n\n- not a list\n```\n\nafter',
  '~~~\n```\n\nstill code\n\n~~~~\n\n````\n```\n\ncode to the end',
  '> quote\n\n> another\n\n| a | b |\n|---|---|\n| 1 | 2 |\n\n---\n\nend',
  'See [the list][1] and a note[^1].\n\nText.\n\n[1]: https://kovalo.test\n[^1]: Small print.',
])('%j reads in pieces as it does in one', (text) => {
  // Line breaks after a tag are dropped, since those between two blocks are missing where pieces
  // are joined.
  const html = (part: string) =>
    renderToStaticMarkup(<Markdown remarkPlugins={[remarkGfm]}>{part}</Markdown>).replace(/>\n+/g, '>');
  expect(markdownPieces(text).map(html).join('')).toBe(html(text));
});
