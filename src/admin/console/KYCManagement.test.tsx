/*
 * Plays an operator who decides about proofs of identity, against a mocked platform whose own
 * records are checked as well as the screen. Each test hands in a submission for user 3 and then
 * works from the list or from its address. They cover what survives a step back, a refusal, a late
 * answer and a change of address.
 */
import { screen, waitFor } from '@testing-library/react';
import { http } from 'msw';
import { Link } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { KYCManagement } from './KYCManagement';

/**
 * Failures are told through window.alert. The spy keeps the calls and stops the real alert from
 * running.
 */
const told = vi.spyOn(window, 'alert').mockReturnValue();
// Forgets the calls of earlier tests but keeps the replacement in place.
beforeEach(() => void told.mockClear());

/**
 * The id is optional in the route, as the list and a single record share one component. That is
 * what lets the list keep its filters while a record is open.
 */
function open(at: string) {
  signInAsOperator('vera');
  const view = show(
    <>
      <KYCManagement />
      <Link to="/admin/kyc/9999">Next</Link>
    </>,
    { at, route: '/admin/kyc/:id?' },
  );
  // Waits for the button and matches its whole name, so "批准" doesn't find "确认批准".
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, press };
}

/** What Theo has handed in from the profile. */
function submission(form = {}) {
  // The form is spread last, so a test can add pictures or replace any field.
  platform.identities.submit(3, { fullName: 'Theo Park', idFrontImage: '/uploads/front.jpg', ...form });
  // The platform puts the newest submission first.
  const [newest] = platform.identities.all();
  return `/admin/kyc/${newest?.id}`;
}

test('an approval reaches the profile, and the way back leads to the same rows, loaded anew', async () => {
  submission();
  const { user, press } = open('/admin/kyc');
  await user.selectOptions(await screen.findByLabelText('状态'), 'pending');
  await user.type(screen.getByRole('searchbox'), 'theo');
  // Waits until both filters have worked and a single row is left; before that the click would be
  // ambiguous.
  await waitFor(() => expect(screen.getAllByText('查看详情')).toHaveLength(1));
  await user.click(screen.getByText('查看详情'));
  await press('批准');
  await press('确认批准');
  await screen.findByText('approved');
  expect(screen.queryByRole('button', { name: '批准' })).toBeNull();
  expect(platform.identities.statusOf(3)?.status).toBe('approved');
  await user.click(screen.getByText('返回列表'));
  // The filter still asks for pending ones, and the approved submission no longer fits. An empty
  // list therefore proves both that the filter was kept and that the rows were loaded again.
  await screen.findByText('暂无数据');
  expect(screen.getByRole<HTMLInputElement>('searchbox').value).toBe('theo');
});

test('a refused rejection keeps its reason', async () => {
  const address = submission();
  const { user, press } = open(address);
  await press('批准');
  await user.type(screen.getByRole('textbox'), 'fine');
  await press('取消');
  await press('批准');
  // A note for an approval is dropped with its dialog, unlike the reason of a rejection below.
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('');
  await press('取消');

  await press('拒绝');
  // Without a reason this must do nothing: the dialog stays open, and the text is typed into it
  // next.
  await press('Confirm Reject');
  await user.type(screen.getByRole('textbox'), 'blurred');
  await press('取消');
  await press('拒绝');
  server.use(fails(`${address}/reject`, 403, { message: '权限不足' }));
  await press('Confirm Reject');
  await waitFor(() => expect(told).toHaveBeenCalledExactlyOnceWith('权限不足'));
  server.resetHandlers();
  // No typing in between: the refusal left the dialog open with its reason, so confirming again is
  // enough.
  await press('Confirm Reject');
  await screen.findByText('rejected');
  expect(platform.identities.statusOf(3)?.rejectedReason).toBe('blurred');
});

test('who goes back before a decision is answered finds it in the list', async () => {
  const { user, press } = open(submission());
  let answer = () => {};
  // A promise runs its function at once, so answer already holds the real resolve when the test
  // calls it.
  const held = new Promise<void>((resolve) => (answer = resolve));
  // Holds the request until answer is called. A handler that returns undefined lets msw go on to
  // the next one, so the platform then decides as usual.
  server.use(http.post('*/api/admin/kyc/:id/approve', () => held.then(() => undefined)));
  await press('批准');
  await press('确认批准');
  await user.keyboard('{Escape}');
  await user.click(screen.getByText('返回列表'));
  const row = (await screen.findByText('Theo')).closest('tr');
  // The decision is still on its way, so the list loaded here shows the old status. It has to be
  // loaded again once the answer is in.
  expect(row?.textContent).toContain('pending');
  answer();
  await waitFor(() => expect(screen.getByText('Theo').closest('tr')?.textContent).toContain('approved'));
});

test("nobody's record stands below another address, and no picture leads out of the web", async () => {
  const { user } = open(
    submission({ idBackImage: 'javascript:alert(1)', selfieImage: 'https://elsewhere.test/sign-in' }),
  );
  // Gives null when the link has no href, which is how a picture that can't be opened appears.
  const linkOf = (name: string) => screen.getByAltText(name).closest('a')?.getAttribute('href');
  await screen.findByText('Theo Park');
  expect(linkOf('Document Front')).toMatch(/\/uploads\/front\.jpg$/);
  expect(linkOf('Document Back')).toBeNull();
  // The test environment doesn't load pictures, so this one never proves to be a picture and its
  // address on another server gets no link.
  expect(linkOf('Selfie')).toBeNull();
  await user.click(screen.getByText('Next'));
  await screen.findByText('KYC 不存在');
  expect(screen.queryByText('Theo Park')).toBeNull();
  expect(screen.queryByRole('button', { name: '批准' })).toBeNull();
});
