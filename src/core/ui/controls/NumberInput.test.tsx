/*
 * Checks through a form with noValidate that NumberInput itself holds back a submit while its text
 * can't be read as a number, and otherwise passes on a plain number.
 */
import { screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { show } from '../../../testing/show';
import { NumberInput } from './NumberInput';

const sent = vi.fn();

function Days() {
  const [days, setDays] = useState('');
  return (
    <form
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        sent(days);
      }}
    >
      <NumberInput aria-label="Days" max={20} value={days} onChange={setDays} />
    </form>
  );
}

test('a form that leaves its checks to the server still sends no text for a number', async () => {
  const { user } = show(<Days />);
  const field = screen.getByLabelText<HTMLInputElement>('Days');
  await user.type(field, '30d{Enter}');
  // The field's own submit listener runs in the capture phase and stops the event before onSubmit.
  expect(sent).not.toHaveBeenCalled();
  expect(field.value).toBe('30d');
  screen.getByText('Please enter a number like 1250');

  // Leaves "30", which is above the max of 20 but readable, so it is sent: limits are left to the
  // server here.
  await user.type(field, '{Backspace}{Enter}');
  expect(screen.queryByRole('alert')).toBeNull();
  await user.clear(field);
  await user.type(field, '３，０００{Enter}');
  await user.clear(field);
  await user.type(field, ' {Enter}');
  // Full-width digits arrive as "3000", and a lone space as an empty text.
  expect(sent.mock.calls).toEqual([['30'], ['3000'], ['']]);
});
