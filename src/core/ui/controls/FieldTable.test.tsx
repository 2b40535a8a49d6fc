/*
 * Drives a FieldTable and a TagPicker inside one real form, as a user would by typing, clicking
 * and pressing Enter. LampForm holds a single record in state, both controls merge their changes
 * into it, and a submit hands the current record to a shared mock. The tests then read from that
 * mock what the form would have sent.
 */
import { screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { show } from '../../../testing/show';
import { type Field, FieldTable } from './FieldTable';
import { TagPicker } from './TagPicker';

/**
 * The price is typed as number or string because the table hands back typed text unconverted. The
 * kind "carved" is deliberately absent from the options below, so it stands for an old value that
 * must survive.
 */
const first = { title: '', price: 5 as number | string, kind: 'carved', isPublic: true, tags: ['oak'] };
type Lamp = typeof first;

const fields: Field<keyof Lamp>[] = [
  { name: 'title', label: 'Title', required: true },
  { name: 'price', label: 'Price', kind: 'number', min: 1 },
  {
    name: 'kind',
    label: 'Kind',
    kind: 'select',
    options: [
      ['table', 'For tables'],
      ['floor', 'For floors'],
    ],
  },
  { name: 'isPublic', label: 'Public', kind: 'checkbox' },
];

/**
 * Shared by the tests of this file, so calls from one remain visible to the next until they are
 * cleared.
 */
const submitted = vi.fn();

function LampForm({ addOnly = false }) {
  const [lamp, setLamp] = useState(first);
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault();
        submitted(lamp);
      }}
    >
      <FieldTable fields={fields} values={lamp} onChange={(change) => setLamp({ ...lamp, ...change })} />
      <TagPicker
        label="Tags"
        tags={lamp.tags}
        onChange={(tags) => setLamp({ ...lamp, tags })}
        options={[['ash', '🪵 Ash wood']]}
        own={{ placeholder: 'New tag', add: 'Add' }}
        addOnly={addOnly}
      />
      <button type="submit">Send</button>
    </form>
  );
}

test('a form keeps what was typed, and a value that the table does not offer until it is changed', async () => {
  const { user } = show(<LampForm />);
  await user.type(screen.getByLabelText(/^Title/), 'Moth');
  await user.clear(screen.getByLabelText('Price'));
  await user.type(screen.getByLabelText('Price'), '07');
  await user.click(screen.getByLabelText('Public'));
  await user.click(screen.getByRole('button', { name: 'Send' }));
  // The price goes out as the text "07", not as the number 7, and "carved" is still there since
  // nobody touched the select.
  expect(submitted).toHaveBeenLastCalledWith({
    title: 'Moth',
    price: '07',
    kind: 'carved',
    isPublic: false,
    tags: ['oak'],
  });
  await user.selectOptions(screen.getByLabelText('Kind'), 'For floors');
  await user.click(screen.getByRole('button', { name: 'Send' }));
  expect(submitted.mock.lastCall?.[0].kind).toBe('floor');
});

// Columns are addOnly, the text left in the box after "wax" is entered a second time, and what two
// clicks on the ash option leave among the tags.
test.each([
  [false, '', []],
  [true, 'wax', ['ash']],
])(
  'Enter adds a tag and sends nothing, and a tag that was not added goes out with the form (only adding: %s)',
  async (addOnly, left, ash) => {
    // Without this, the submits of the earlier test would fail the check below that nothing was
    // sent.
    submitted.mockClear();
    const { user } = show(<LampForm addOnly={addOnly} />);
    const box = screen.getByLabelText<HTMLInputElement>('New tag');
    await user.type(screen.getByLabelText(/^Title/), 'Moth');
    await user.type(box, ' wax {Enter}');
    await user.type(box, 'wax{Enter}');
    expect(box.value).toBe(left);
    await user.click(screen.getByRole('button', { name: '🪵 Ash wood' }));
    // The second click takes ash away again, unless tags can only be added; then it stays.
    await user.click(screen.getByRole('button', { name: '🪵 Ash wood' }));
    await user.click(screen.getByRole('button', { name: '× oak' }));
    expect(submitted).not.toHaveBeenCalled();
    await user.clear(box);
    await user.type(box, 'moths');
    await user.click(screen.getByRole('button', { name: 'Send' }));
    // "moths" was never confirmed with Enter and still arrives, while oak is gone. With addOnly
    // the list is wax, ash, moths; without it, wax, moths.
    expect(submitted.mock.lastCall?.[0].tags).toEqual(['wax', ...ash, 'moths']);
  },
);
