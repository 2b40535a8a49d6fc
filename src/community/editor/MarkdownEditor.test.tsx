/*
 * Presses each toolbar button on a field with real state, first with nothing selected, then with a
 * selection over two lines, and compares the text and the selection that result.
 */
import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { show } from '../../testing/show';
import { MarkdownEditor } from './MarkdownEditor';

function Page() {
  // Begins without a value, so the editor's default is used as well. The state has to follow the
  // typing, or the controlled field would return to its old text.
  const [text, setText] = useState<string>();
  return <MarkdownEditor label="Content" value={text} onChange={setText} />;
}

/** As a browser inserts a text, which the one of these tests doesn't know. */
document.execCommand = (_command, _dialog, text = '') => {
  const field = document.activeElement as HTMLTextAreaElement;
  // Leaves the cursor behind the new text, so a selection found afterwards is the editor's own
  // work.
  field.setRangeText(text, field.selectionStart, field.selectionEnd, 'end');
  return fireEvent.input(field);
};

test.each([
  ['bold', '****', '**two\nlines**'],
  ['italic', '**', '*two\nlines*'],
  ['code', '``', '`two\nlines`'],
  ['code-block', '```\n\n```', '```\ntwo\nlines\n```'],
  ['link', '[link text](url)', '[two\nlines](url)'],
  ['image', '\n![alt text](image-url)\n', '\n![two\nlines](image-url)\n'],
])('%s surrounds what is selected', async (name, empty, full) => {
  const { user } = show(<Page />);
  const field = screen.getByLabelText<HTMLTextAreaElement>('Content');
  await user.click(screen.getByRole('button', { name }));
  expect(field.value).toBe(empty);
  expect(field).toBe(document.activeElement);

  await user.clear(field);
  await user.type(field, 'Of two\nlines.');
  // Covers "two\nlines": it begins at 3, and the end at 12, the full stop, is not included.
  field.setSelectionRange(3, 12);
  await user.click(screen.getByRole('button', { name }));
  expect(field.value).toBe(`Of ${full}.`);
  // What was selected still is, for the next mark or a better text.
  expect(field.value.slice(field.selectionStart, field.selectionEnd)).toBe('two\nlines');
});
