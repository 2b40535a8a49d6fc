/*
 * Lets operators list, open, approve and reject identity submissions. Reading goes through copies
 * joined with the person's name and email, while decisions work on the submission itself. Both
 * decisions go through one check that the submission exists and is still pending, then change it,
 * then log it. Setting up also places a drawn sample document among the platform's files.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { isFound, pageOf } from './lists.ts';

const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="520" viewBox="0 0 400 260">
  <rect width="400" height="260" rx="18" fill="#dfe7f3" />
  <rect x="28" y="70" width="104" height="130" rx="10" fill="#9fb2cf" />
  <circle cx="80" cy="116" r="24" fill="#dfe7f3" />
  <path d="M40 200a40 44 0 0 1 80 0" fill="#dfe7f3" />
  <path d="M160 88h190M160 120h150M160 152h170M28 228h344" stroke="#6f86a8" stroke-width="10" />
  <path d="M28 36h150" stroke="#42587a" stroke-width="14" />
</svg>`;

/** The identities that people have handed in, and what operators say to them. */
export const identityConsole: Feature = (api, platform) => {
  const { store, crowd, identities } = platform;
  platform.files.set(
    '/uploads/sample-document.svg',
    new File([picture], 'document.svg', { type: 'image/svg+xml' }),
  );

  // Built anew for each request, so it reflects the present submissions. The spread leaves out
  // waitsUntil and personId, which the answers therefore don't carry.
  const rows = () =>
    identities.all().map(({ waitsUntil, personId, ...submission }) => {
      // If nobody has the id, username and email are undefined and JSON omits them.
      const person = [...store.people, ...crowd].find(({ id }) => id === personId);
      return { ...submission, kycUser: { username: person?.username, email: person?.email } };
    });

  api.get('/admin/kyc', (c) => {
    platform.operator(c, 'admin.kyc.read');
    const { status } = c.req.query();
    const found = rows().filter(
      (row) => (!status || row.status === status) && isFound(c, row.kycUser.username, row.kycUser.email),
    );
    // Paging comes after filtering, so it works on the matches alone.
    const page = pageOf(c, found);
    return done(c, { kycRequests: page.rows, pagination: page.pagination });
  });

  api.get('/admin/kyc/:id', (c) => {
    platform.operator(c, 'admin.kyc.read');
    const kycRequest = rows().find(({ id }) => String(id) === c.req.param('id'));
    return kycRequest ? done(c, { kycRequest }) : refuse(404, 'KYC 不存在');
  });

  /** The submission that an operator decides about; nobody decides twice. */
  const undecided = (c: Context) => {
    // Searches the identities directly, because a change to one of the copies from rows would be
    // lost.
    const submission = identities.all().find(({ id }) => String(id) === c.req.param('id'));
    if (!submission) refuse(404, 'KYC 不存在');
    return submission.status === 'pending' ? submission : refuse(409, '该申请已处理');
  };

  api.post('/admin/kyc/:id/approve', async (c) => {
    const me = platform.operator(c, 'admin.kyc.read');
    const { note } = await bodyOf<{ note: string }>(c);
    // Looked up after the body has arrived, with no await before the decision, so another request
    // can't slip in between the check and the call.
    const submission = undecided(c);
    identities.approve(submission);
    platform.logAndTell(me, 'kyc.approve', ['kyc', submission.id], { note });
    return done(c);
  });

  api.post('/admin/kyc/:id/reject', async (c) => {
    const me = platform.operator(c, 'admin.kyc.read');
    const { reason = '' } = await bodyOf<{ reason: string }>(c);
    const submission = undecided(c);
    // Only the test trims; the reason is passed on as typed. A submission already decided gives
    // 409 before an empty reason gives 400.
    if (!reason.trim()) refuse(400, '请填写拒绝原因');
    identities.reject(submission, reason);
    platform.logAndTell(me, 'kyc.reject', ['kyc', submission.id], { reason });
    return done(c);
  });
};
