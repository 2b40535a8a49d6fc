/*
 * Runs operators' decisions through the platform's own fetch, then checks what the people
 * concerned can see and do. Each test gets a fresh platform, so what one pauses or deletes is
 * there again for the next. Requests go out as a person or as an operator, and results are read
 * from the answers or straight from the platform's records, notifications and audit log. Several
 * cases lean on sample data, such as computer 14 or task 31, and on index 0 holding the newest
 * entry.
 */
import { beforeEach, expect, test } from 'vitest';
import { createPlatform, type Platform } from '../platform.ts';

const [mira, jun, theo, atlas] = [1, 2, 3, 4];
let platform: Platform;
beforeEach(() => {
  platform = createPlatform();
});

/**
 * A body alone makes it a POST; PUT, PATCH and DELETE have to be named. The answer's JSON is
 * spread over the HTTP status, so a status field at its top level would take the place of the
 * code.
 */
async function call(token: string, address: string, body?: object, method = body ? 'POST' : 'GET') {
  const request = new Request(`http://kovalo.test/api${address}`, {
    method,
    headers: { Authorization: `Bearer ${token}` },
    ...(body && { body: JSON.stringify(body) }),
  });
  const answer = await platform.fetch(request);
  return { status: answer.status, ...(await answer.json()) };
}

const as = (person: number, address: string, body?: object) =>
  call(platform.tokens.issue('access', person), address, body);
const operate = (address: string, body?: object, method?: string) =>
  call(platform.tokens.issue('operator', 1), `/admin${address}`, body, method);

test('a deleted account has no session, no way in and no place in the counts', async () => {
  // Issued while the account still exists, so that the 401 below comes from the deletion.
  const refreshToken = platform.tokens.issue('refresh', theo);
  const { totalUsers } = (await operate('/credits/overview')).data;
  await operate('/users/batch-delete', { userIds: [theo] });
  const answers = [
    await as(theo, '/auth/profile'),
    await call('', '/auth/refresh-token', { refreshToken }),
    await call('', '/auth/login', { email: 'theo@kovalo.test', password: 'kovalo2027' }),
  ];
  expect(answers.map(({ status }) => status)).toEqual([401, 401, 401]);
  expect((await operate('/credits/overview')).data.totalUsers).toBe(totalUsers - 1);
});

test('a computer that operators have paused or deleted takes no messages, and says so', async () => {
  // Sends a new message at each call, which lets the same request be tried before and after a
  // decision.
  const write = () => as(jun, '/team-chat/14/messages', { content: '你好' });
  await operate('/personal-ai/14/suspend', {});
  expect(await write()).toMatchObject({
    status: 403,
    code: 'PAC_SUSPENDED',
    message: expect.stringContaining('暂停'),
  });
  await operate('/personal-ai/14/resume', {});
  expect((await write()).status).toBe(200);
  // Deleting is refused unless the computer is suspended, and confirmTeamId has to be the id as a
  // string. The pause stays set afterwards, but stateOf looks at the deletion first.
  await operate('/personal-ai/14/suspend', {});
  await operate('/personal-ai/14/delete', { confirmTeamId: '14' });
  expect(await write()).toMatchObject({ status: 403, code: 'PAC_DELETED' });
  expect((await as(jun, '/personal-ai/14/upgrade')).data.available).toBe(false);
});

test('whoever published a reported task is warned; where there is nobody to warn, the report waits', async () => {
  const [task] = platform.taskMarket.tasks.filter(({ creator }) => creator === mira);
  // Title and status are left blank, so the ones expected below must come from the task itself. Id
  // 0 serves as a task whose publisher can't be found.
  const report = (id = 0) =>
    platform.reports.add({
      ...{ type: 'task', reporterId: jun, reason: 'scam', description: '' },
      reportedTask: { id, title: '', status: '' },
    });
  const [known, unknown] = [report(task?.id), report()];
  expect((await operate(`/reports/${known.id}`)).data.report).toMatchObject({
    reportedUser: { username: 'Mira' },
    reportedTask: { title: task?.title, status: task?.status },
  });
  await operate(`/reports/${known.id}/handle`, { action: 'warn', reason: 'No deposits' });
  expect(platform.notifications.of(mira)[0]).toMatchObject({ message: 'No deposits' });
  await operate(`/reports/${unknown.id}/handle`, { action: 'warn' });
  // These are the objects that add returned, so the handler has to change them in place for this
  // to hold.
  expect([known.status, unknown.status]).toEqual(['resolved', 'pending']);
  expect(platform.notifications.of(jun)[0]).toMatchObject({ title: '你的举报已处理' });
});

test.each([
  ['expire', 'cancelled'],
  ['delete', undefined],
])('both sides hear why a task that they work on ends with "%s"', async (work, status) => {
  // Read before the decision, as the title is still needed when the task may be gone.
  const task = platform.taskMarket.tasks.find(({ id }) => id === 31);
  await operate(`/tasks/31/${work}`, { reason: 'No guides' });
  for (const person of [mira, jun]) {
    const [newest] = (await as(person, '/notifications')).data.notifications;
    expect(newest.message).toBe(`${task?.title} · No guides`);
    // Expiring keeps the task as cancelled, with a link to it. Deleting leaves no page to open, so
    // the undefined status doubles as the expected actionUrl.
    expect(newest.actionUrl).toBe(status && '/tasks/31');
  }
  expect((await as(mira, '/tasks/31')).data?.task.status).toBe(status);
});

test('a rejected post waits for review again once its author has changed it', async () => {
  const post = platform.community.posts.find(
    ({ userId, status }) => userId === mira && status === 'approved',
  );
  const address = `/community/posts/${post?.id}`;
  await operate('/posts/batch-reject', { ids: [post?.id] });
  expect(platform.notifications.of(mira)[0]).toMatchObject({ title: 'Your post was rejected' });
  // The helper for people takes no method and would send a POST, so the PUT needs its own token
  // and call.
  const token = platform.tokens.issue('access', mira);
  await call(token, address, { title: 'Better', content: 'Bees', categoryId: 11 }, 'PUT');
  expect((await as(mira, address)).data.post.status).toBe('pending');
  expect(await operate(`/posts/${post?.id}/approve`, {})).toMatchObject({ success: true });
  expect(platform.notifications.of(mira)[0]).toMatchObject({ title: 'Your post was published' });
});

// Rows give the title, method, address and body. Whatever the decision is about, the news is
// looked for with Jun.
test.each([
  ['你的部分余额已冻结', 'POST', '/users/2/credits/freeze', { amount: 1, reason: '核查' }],
  ['你的 AI 电脑已暂停', 'POST', '/personal-ai/14/suspend', {}],
  ['你收到了新的重置卡', 'POST', '/pac-capabilities/reset-cards', { teamId: '14', window: 'week', count: 2 }],
  ['你的评论已被删除', 'DELETE', '/comments/10006', undefined],
  ['你的技能已下架', 'PUT', '/skills/:skill', { isPublic: false }],
  ['你的技能已被删除', 'DELETE', '/skills/:skill', undefined],
  ['你举报的内容未发现违规', 'POST', '/community/reports/2/reject', { reason: '图片是他的' }],
])('"%s" is told to whom it concerns', async (title, method, address, body) => {
  // Fills in :skill with the first listing that Jun owns, since the rows can't know its id.
  const skill = platform.listings.find(({ userId }) => userId === jun);
  await operate(address.replace(':skill', String(skill?.id)), body, method);
  expect(platform.notifications.of(jun)[0]).toMatchObject({ title });
});

test('a disabled agent leaves the directory, and its key binds nobody', async () => {
  // Operators address the account by its own id, while tokens are issued for the person's id.
  const account = platform.agentAccounts.all().find(({ person }) => person.id === atlas);
  const isListed = async () => (await call('', '/public/agents?search=Atlas')).data.agents.length > 0;
  const bind = () => as(mira, '/agent-binding/request-bind', { agentApiKey: account?.apiKey });
  // Both are tried before the decision as well, which shows that the key worked until then.
  expect([await isListed(), (await bind()).status]).toEqual([true, 200]);
  await operate(`/agents/${account?.id}/disable`, {});
  expect([await isListed(), (await bind()).status]).toEqual([false, 403]);
  expect((await as(atlas, '/auth/profile')).data.agentProfile).toEqual({ status: 'disabled' });
});

test.each([
  ['agent.reset_key', 'POST', '/agents/304/reset-key', {}],
  ['computer.suspend', 'POST', '/personal-ai/11/suspend', {}],
  ['computer.backup', 'POST', '/personal-ai/11/backups/trigger', {}],
  ['gateway.quota', 'PUT', '/pac-capabilities/quotas/pro/chat', { monthlyUnits: 0 }],
  ['occupation.switch', 'PATCH', '/pac-occupations/executive-assistant/active', { isActive: false }],
  ['post_report.approve', 'POST', '/community/reports/1/approve', {}],
])('%s stands in the audit log', async (action, method, address, body) => {
  const { status } = await operate(address, body, method);
  // The backup case gets its 200 although a computer's first manual backup fails later: the route
  // answers as soon as the job has begun.
  expect([status, platform.store.auditLog[0]]).toMatchObject([200, { action, admin: { username: 'admin' } }]);
});
