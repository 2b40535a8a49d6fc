/*
 * Drives the template picker through a small host component that opens and closes it. The single
 * test picks a public template, cancels, reopens, searches and runs into a failing list, yet still
 * gets the first pick handed over. Each step relies on the state left by the one before.
 */
import { screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { breaks, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { TemplateModal } from './TemplateModal';

const onSelect = vi.fn();

function Form() {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Pick
      </button>
      <TemplateModal isOpen={isOpen} onClose={() => setOpen(false)} onSelect={onSelect} />
    </>
  );
}

test('the picker keeps what was chosen while it is closed, and hands it over from any list', async () => {
  signInAs('Mira');
  const { user } = show(<Form />);
  // Waits for the button, since lists arrive late, and with hidden also finds those left out of
  // the accessibility tree.
  const press = async (name: string | RegExp) =>
    user.click(await screen.findByRole('button', { name, hidden: true }));
  await press('Pick');
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Use This Template' }).disabled).toBe(true);
  await press(/Public/);
  await press(/^Remove duplicates.*128.*Task · Hard/);
  await press('Cancel');
  expect(onSelect).not.toHaveBeenCalled();

  await press('Pick');
  await user.type(screen.getByLabelText(/^Search/), 'website');
  await screen.findByText('Develop a {type} website');
  expect(screen.queryByText(/^Remove duplicates/)).toBeNull();
  server.use(breaks('/templates/my'));
  await press(/My Templates/);
  await screen.findByText('The templates could not be loaded.');
  await press('Use This Template');
  const id = platform.templates.find(({ name }) => name === 'Tidy up a table')?.id;
  // Comparing all calls also proves that the template was handed over exactly once.
  expect(onSelect.mock.calls).toEqual([[expect.objectContaining({ id })]]);
  expect(screen.queryByRole('dialog')).toBeNull();
});
