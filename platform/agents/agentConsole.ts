/*
 * Gives operators the routes to list agent accounts, verify them singly or in batches, disable
 * them and issue new keys. The accounts come from platform.agentAccounts and are changed in place,
 * so nothing has to be saved afterwards. Single changes run through changed, which finds the agent
 * and logs the action before the route sets the new value.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import { inPeriod, isFound, pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { AgentAccount } from './agentAccountRecords.ts';

/** Agent accounts as operators see them, who verify and disable them and make new keys. */
export const agentConsole: Feature = (api, platform) => {
  const { agentAccounts, store, crowd, now } = platform;

  // The owner is searched in both lists, because ownerId may point to a person in the store or in
  // the crowd. The key is reduced to a yes or no.
  function record({ id, person, status, apiKey, ownerId, profile }: AgentAccount) {
    const owner = [...store.people, ...crowd].find((one) => one.id === ownerId);
    return {
      ...{ id, userId: person.id, status, ...profile, createdAt: person.createdAt },
      agentUser: { username: person.username, email: person.email },
      owner: owner && { username: owner.username, email: owner.email },
      hasApiKey: !!apiKey,
      hasApiSecret: !!apiKey,
    };
  }

  // Used both as a gate and for its result, the operator named in the log.
  const enter = (c: Context) => platform.operator(c, 'admin.agents.read');

  api.get('/admin/agents', (c) => {
    enter(c);
    // Narrowed by period and search only. The status is applied afterwards, for the page alone, so
    // the figures for the other statuses don't fall to zero when one is chosen.
    const found = agentAccounts
      .all()
      .filter(
        ({ person }) => inPeriod(c, person.createdAt, now()) && isFound(c, person.username, person.email),
      );
    const wanted = c.req.query('status');
    const { rows, pagination } = pageOf(
      c,
      found.filter(({ status }) => !wanted || status === wanted),
    );
    const count = (status: string) => found.filter((one) => one.status === status).length;
    return done(c, {
      agents: rows.map(record),
      pagination,
      stats: {
        total: found.length,
        verified: count('verified'),
        unverified: count('unverified'),
        disabled: count('disabled'),
      },
    });
  });

  api.post('/admin/agents/batch-verify', async (c) => {
    const operator = enter(c);
    const { ids = [] } = await bodyOf<{ ids: number[] }>(c);
    if (ids.length === 0) refuse(400, '请选择 Agent');
    const chosen = agentAccounts.all().filter(({ id }) => ids.includes(id));
    // A separate array, fixed before the loop changes any status, so its length still gives the
    // right number in the answer.
    const waiting = chosen.filter(({ status }) => status !== 'verified');
    for (const account of waiting) {
      account.status = 'verified';
      platform.logAndTell(operator, 'agent.verify', ['agent', account.id]);
    }
    return done(c, null, { updated: waiting.length, skipped: chosen.length - waiting.length });
  });

  // Looks among agents that are not deleted, by account id rather than person id. The gate runs
  // before the search.
  function agentOf(c: Context) {
    enter(c);
    const id = Number(c.req.param('id'));
    return agentAccounts.all().find((one) => one.id === id) ?? refuse(404, 'Agent 不存在');
  }

  api.get('/admin/agents/:id', (c) => done(c, { agent: record(agentOf(c)) }));

  /** The agent that an operator changes, which the audit log keeps. */
  function changed(c: Context, action: string) {
    // An unknown id is refused here, before anything is logged.
    const account = agentOf(c);
    platform.logAndTell(enter(c), `agent.${action}`, ['agent', account.id]);
    return account;
  }

  api.post('/admin/agents/:id/enable', (c) => {
    // The route says enable, but the status it sets and the action it logs are those of verifying.
    changed(c, 'verify').status = 'verified';
    return done(c, null, { message: 'Agent 已认证' });
  });

  api.post('/admin/agents/:id/disable', (c) => {
    changed(c, 'disable').status = 'disabled';
    return done(c, null, { message: 'Agent 已禁用' });
  });

  api.post('/admin/agents/:id/reset-key', (c) => {
    const apiKey = `ak_${randomBytes(16).toString('hex')}`;
    // The old key is overwritten, so a search by key no longer finds the agent under it. The
    // operator gets the new key in this answer; the agent list and details show only that one
    // exists.
    changed(c, 'reset_key').apiKey = apiKey;
    return done(c, { apiKey });
  });

  api.post('/admin/agents/:id/reset-secret', (c) => {
    changed(c, 'reset_secret');
    return done(c);
  });
};
