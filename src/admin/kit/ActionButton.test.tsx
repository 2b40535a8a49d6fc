/*
 * Presses ActionButtons in a table of two rows, and then two of them that share one OneAtATime. In
 * the table the work is a mock whose promise stays open until the test ends it by slug, so both
 * rows can be busy together and each outcome comes when the test calls for it. The first test is
 * one sequence: later stages rely on the answers, the focus and the kept text that earlier ones
 * left.
 */
import { screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { show } from '../../testing/show';
import { showInConsole } from '../../testing/showInConsole';
import { ActionButton } from './ActionButton';
import { AdminTable } from './AdminTable';
import { OneAtATime } from './OneAtATime';

/**
 * Ends the latest call for a slug: a second send for the same slug replaces the function, so
 * `end.a` first refuses and later lets the retry through.
 */
const end: Record<string, (worked: boolean) => void> = {};

const send = vi.fn(
  (slug: string, _reason: string) =>
    new Promise<void>((resolve, reject) => {
      end[slug] = (worked) => (worked ? resolve() : reject(new Error('refused')));
    }),
);

function Skills() {
  const [rows, setRows] = useState([{ slug: 'a' }, { slug: 'b' }]);
  const action = ({ slug }: { slug: string }) => (
    <ActionButton
      inRow
      prompt={{ question: '原因？', place: `deletion of ${slug}` }}
      ask="确定？"
      work={(reason) => send(slug, reason)}
      failure="删除失败"
      done={() => setRows((now) => now.filter((row) => row.slug !== slug))}
    >
      {`删除 ${slug}`}
    </ActionButton>
  );
  return <AdminTable rows={rows} rowKey={({ slug }) => slug} columns={[{ head: '操作', cell: action }]} />;
}

test('rows act apart; nothing follows a "no"; the keyboard goes on in the next row', async () => {
  const told = vi.spyOn(window, 'alert').mockReturnValue();
  // Only the first question gets a no, so the first press sends nothing and later ones go through.
  vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const asked = vi.spyOn(window, 'prompt').mockReturnValue('spam');
  const { user } = showInConsole(<Skills />, '/admin/skills');
  const press = (slug: string) => user.click(screen.getByRole('button', { name: `删除 ${slug}` }));
  await screen.findByText('删除 a');
  await press('a');
  expect(send).not.toHaveBeenCalled();
  await press('a');
  // The work on a is still open, so this press is dropped and the calls below hold a once.
  await press('a');
  await user.tab();
  await user.keyboard('{Enter}');
  expect(send.mock.calls).toEqual([
    ['a', 'spam'],
    ['b', 'spam'],
  ]);
  end.a?.(false);
  await waitFor(() => expect(told).toHaveBeenCalledWith('删除失败'));
  end.b?.(true);
  await waitFor(() => expect(screen.queryByText('删除 b')).toBeNull());
  // The focus was on b's button, which went with its row.
  await waitFor(() => expect(document.activeElement?.textContent).toBe('删除 a'));

  // What was typed waits for the next try, and only for that, unless somebody removes it.
  asked.mockClear().mockReturnValueOnce('');
  // The empty answer starts no work: if it did, a would be busy and the next press could not ask
  // again.
  await press('a');
  await press('a');
  end.a?.(true);
  await waitFor(() => expect(screen.queryByText('删除 a')).toBeNull());
  expect(asked.mock.calls).toEqual([
    ['原因？', 'spam'],
    ['原因？', ''],
  ]);
  expect(sessionStorage).toHaveLength(0);
});

test('while one decision is on its way, the other one about the same record waits', async () => {
  // Never settles, so the first decision stays under way until the test ends.
  const decide = vi.fn(() => new Promise<void>(() => {}));
  const { user } = show(
    <OneAtATime>
      {['通过', '拒绝'].map((label) => (
        <ActionButton key={label} work={decide} failure="操作失败">
          {label}
        </ActionButton>
      ))}
    </OneAtATime>,
  );
  await user.click(screen.getByText('通过'));
  // The flag shared through OneAtATime is set by now, so this button returns before it calls the
  // work.
  await user.click(screen.getByText('拒绝'));
  expect(decide).toHaveBeenCalledTimes(1);
});
