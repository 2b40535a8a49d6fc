/*
 * Mounts a small form on `useWaitingForm`, types into it, and mounts it again to see which values
 * come back. `Offer` prints the hook's `changes` as JSON and `typed` parses them, so the tests
 * compare what really waits and not just what the inputs show. Send gives nothing up by itself: it
 * keeps the `forget` of that moment in `accept`, and a test calls it later, as if the sending had
 * just been accepted.
 */
import { act, cleanup, screen } from '@testing-library/react';
import { expect, expectTypeOf, test } from 'vitest';
import { signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { type Field, FieldTable } from '../ui/controls/FieldTable';
import { UnsavedNote } from '../ui/controls/UnsavedNote';
import { endSession } from './storedSession';
import { useWaitingForm, type WithoutSecrets } from './useWaitingForm';

const fields: Field<'title' | 'price'>[] = [
  { name: 'title', label: 'Title' },
  { name: 'price', label: 'Price' },
];

/** What is sent, and stays in the form until that was accepted. */
let accept = () => {};

function Offer({ price }: { price: string }) {
  // The place is the same at every mount, so a later `Offer` finds what an earlier one left.
  // `price` plays the stored value, which may differ by then.
  const waiting = useWaitingForm('offer 7', { title: '', price });
  const { form, changes, change, forget } = waiting;
  return (
    <>
      <UnsavedNote of={waiting} />
      <FieldTable fields={fields} values={form} onChange={change} />
      <output aria-label="Changes">{JSON.stringify(changes)}</output>
      <button type="button" onClick={forget}>
        Cancel
      </button>
      <button type="button" onClick={() => (accept = forget)}>
        Send
      </button>
    </>
  );
}

const field = (name: string) => screen.getByLabelText<HTMLInputElement>(name);
const press = (name: string) => screen.getByRole('button', { name });
const typed = () => JSON.parse(screen.getByLabelText('Changes').textContent ?? '');

/** Opens the form as somebody finds it who comes to it now. */
function open(price = '90') {
  // Unmounting ends the visit, but the texts live outside the component and outlast it.
  cleanup();
  return show(<Offer price={price} />).user;
}

test.each([
  ['Mira', () => signInAs('Mira')],
  ['a guest', () => {}],
  [
    'a guest whose last session ended by itself',
    () => {
      signInAs('Mira');
      endSession();
    },
  ],
])('%s finds what was typed until it is given up', async (_, arrive) => {
  arrive();
  await open().type(field('Title'), 'Moth');
  const user = open();
  expect(field('Title').value).toBe('Moth');
  await user.click(press('Cancel'));
  open();
  expect(typed()).toEqual({});
  // With no change left, the hook writes an empty text, and that must not leave an entry behind.
  expect(sessionStorage).toHaveLength(0);
});

test('only what somebody changed waits, and nothing once it is as it was', async () => {
  signInAs('Mira');
  const user = open();
  await user.type(field('Title'), 'Moth');
  // The price goes from 90 to 905 and back to 90, which equals `empty` and so no longer counts as
  // a change. That is why the form shows the new 20 afterwards.
  await user.type(field('Price'), '5{Backspace}');
  open('20');
  expect([field('Title').value, field('Price').value]).toEqual(['Moth', '20']);
  expect(typed()).toEqual({ title: 'Moth' });
});

test('what was typed since the sending stays', async () => {
  signInAs('Mira');
  const user = open();
  await user.type(field('Title'), 'Moth');
  await user.type(field('Price'), '5');
  await user.click(press('Send'));
  await open().type(field('Title'), 's');
  // This `forget` remembers the form as sent, Moth and 905. Now it holds Moths and 905, so only
  // the title differs and stays.
  act(accept);
  expect(typed()).toEqual({ title: 'Moths' });
});

test('an old value that somebody has put back since the sending stays', async () => {
  signInAs('Mira');
  const user = open('90');
  await user.type(field('Price'), '5');
  await user.click(press('Send'));
  // Back at 90 nothing waits, yet 905 was sent. `forget` compares with what was sent, not with
  // `empty`, and so writes the 90 down as a change.
  await user.type(field('Price'), '{Backspace}');
  act(accept);
  // The accepted 905 is the stored value by now, against which the 90 counts.
  open('905');
  expect(typed()).toEqual({ price: '90' });
});

test('whoever comes back hears of their earlier changes, and gives up just those', async () => {
  signInAs('Mira');
  const first = open();
  await first.type(field('Title'), 'Moth');
  const note = () => screen.queryByText(/^Your earlier changes/);
  // On a first visit the form opened without changes, so nothing in it counts as found.
  expect(note()).toBeNull();
  const user = open();
  await user.type(field('Price'), '5');
  await user.click(press('Discard them'));
  expect(typed()).toEqual({ price: '905' });
  expect(note()).toBeNull();
});

test('a form with a password is refused', () => {
  // These two are checked by the compiler. `unknown` leaves the form's type as it is when
  // intersected with it, while a string literal makes ordinary form values unfit. Names are
  // compared in small letters, so `newPassword` is caught.
  expectTypeOf<WithoutSecrets<{ title: string }>>().toBeUnknown();
  expectTypeOf<WithoutSecrets<{ title: string; newPassword: string }>>().toBeString();
});
