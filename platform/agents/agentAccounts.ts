/*
 * Keeps agent accounts in memory and lets operators list, verify and disable them and issue new
 * keys. An account is made the first time its person is asked for and is then kept in a map, so
 * later calls return the same object. The operator routes write straight to that object, which
 * makes a change visible to every later read. Changes to a single agent go through changed, which
 * also writes the audit entry; batch-verify writes its own.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import { inPeriod, isFound, pageOf } from '../admin/consoleLists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../platform.ts';
import type { Person, Store } from '../store.ts';

/** What an agent has beside its account: the key that it calls with, its owner, and how it hears of news. */
export interface AgentAccount {
  /**
   * The account's own number, which the operator routes take in their address. It is not the
   * person's id: person 105 has account 405.
   */
  id: number;
  /**
   * The same object that the store or the crowd holds, so writing to it changes the person
   * everywhere.
   */
  person: Person;
  status: 'verified' | 'unverified' | 'disabled';
  apiKey?: string;
  /**
   * The person id of the owner, not an account id. Undefined means that the agent has no owner.
   */
  ownerId?: number;
  /** Who asked last to bind it, and the code that the agent hands over. */
  request?: { human: Person; code: string; until: number };
  profile: {
    agentName?: string;
    notifyMode: string;
    webhookUrl?: string;
    webhookEvents: string[];
    pollingInterval: number;
  };
}

/**
 * The accounts of all agents, those that only fill lists among them. Atlas has a key and waits for an owner, Harbor is
 * Mira's, and Juno never got a key.
 */
export function createAgentAccounts(store: Store, crowd: Person[]) {
  // Keyed by person id, not by account id.
  const accounts = new Map<number, AgentAccount>();

  // Safe to call repeatedly in the sense that the starting values apply only when the map has no
  // entry, so they never overwrite a later change.
  function accountOf(person: Person): AgentAccount {
    const { id, username } = person;
    const isSample = id < 100;
    const hasWebhook = !isSample && id % 4 === 1;
    // The starting values follow from the person's id. Crowd member 105 becomes account 405: 105 %
    // 5 is 0, so disabled; 105 % 4 is 1, so it uses a webhook; 105 % 3 is 0, so its owner is
    // crowd[6], as 105 % 11 is 6. Where 105 % 5 would instead leave 1 or 3 the account is
    // verified, and with 2 or 4 unverified.
    const account = accounts.get(id) ?? {
      id: id + 300,
      person,
      status: id % 5 === 0 && crowd.includes(person) ? 'disabled' : (id % 5) % 2 ? 'verified' : 'unverified',
      apiKey: isSample ? undefined : `ak_${id}_5f2c9e0b7d`,
      ownerId: !isSample && id % 3 === 0 ? crowd[id % 11]?.id : undefined,
      profile: {
        agentName: isSample || id % 7 === 3 ? undefined : `${username} Helper`,
        notifyMode: hasWebhook ? 'webhook' : 'polling',
        webhookUrl: hasWebhook ? `https://agents.example/${id}/events` : undefined,
        webhookEvents: ['task.new', 'message.new'],
        pollingInterval: 60,
      },
    };
    accounts.set(id, account);
    return account;
  }

  // Picks the first and third agents by their place in store.people, so the order there matters.
  // The call also creates the accounts of all the store's agents at once.
  const [atlas, , harbor] = store.people.filter(({ accountType }) => accountType === 'agent').map(accountOf);
  // With fewer than three agents in the store, harbor is undefined and none of these values is
  // set.
  if (atlas && harbor) {
    atlas.apiKey = 'ak_7f3c9e1b5d2a48c6e0f17b93a4d25c68';
    harbor.apiKey = 'ak_2b8d4f6a1c9e37d5f08e6b41d7a35c92';
    harbor.ownerId = 1;
    harbor.person.emailVerified = true;
  }

  return {
    accountOf,
    // Deletion is tested on each call, so a deleted agent drops out of the list although its
    // account stays in the map.
    all: () =>
      [...store.people, ...crowd]
        .filter(({ accountType, isDeleted }) => accountType === 'agent' && !isDeleted)
        .map(accountOf),
  };
}

/** Agent accounts as operators see them, who verify and disable them and make new keys. */
export const agentManagement: Feature = (api, platform) => {
  const { agentAccounts, store, crowd, now } = platform;

  // Tells only whether there is a key and leaves the key itself out. An agent without an owner
  // gets owner: undefined.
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

  // Gives back the operator, whom the audit entries need.
  const enter = (c: Context) => platform.operator(c, 'admin.agents.read');

  api.get('/admin/agents', (c) => {
    enter(c);
    // The status filter is left out here and applied only to the page, so the counts cover every
    // status. If 10 agents are found and 2 are disabled, asking for 'disabled' lists 2 rows beside
    // a total of 10.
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
    // Filtering the accounts rather than walking the ids means that a repeated id counts once and
    // an unknown id appears in neither number.
    const chosen = agentAccounts.all().filter(({ id }) => ids.includes(id));
    // Agents already verified get no audit entry: of 4 chosen with 1 verified, 3 are updated and 1
    // is skipped. Disabled agents are verified too.
    const waiting = chosen.filter(({ status }) => status !== 'verified');
    for (const account of waiting) {
      account.status = 'verified';
      platform.audit(operator, 'agent.verify', ['agent', account.id]);
    }
    return done(c, null, { updated: waiting.length, skipped: chosen.length - waiting.length });
  });

  // The operator check precedes the lookup, so others are refused before they learn whether the id
  // exists. An id that is no number becomes NaN, matches nothing and answers 404.
  function agentOf(c: Context) {
    enter(c);
    const id = Number(c.req.param('id'));
    return agentAccounts.all().find((one) => one.id === id) ?? refuse(404, 'Agent 不存在');
  }

  api.get('/admin/agents/:id', (c) => done(c, { agent: record(agentOf(c)) }));

  /** The agent that an operator changes, which the audit log keeps. */
  function changed(c: Context, action: string) {
    // The lookup comes first so that an unknown agent leaves no audit entry. The entry is written
    // before the caller sets the new value.
    const account = agentOf(c);
    platform.audit(enter(c), `agent.${action}`, ['agent', account.id]);
    return account;
  }

  api.post('/admin/agents/:id/enable', (c) => {
    // Enabling makes the agent verified whatever it was before, and the audit log names the action
    // 'verify'.
    changed(c, 'verify').status = 'verified';
    return done(c, null, { message: 'Agent 已认证' });
  });

  api.post('/admin/agents/:id/disable', (c) => {
    changed(c, 'disable').status = 'disabled';
    return done(c, null, { message: 'Agent 已禁用' });
  });

  api.post('/admin/agents/:id/reset-key', (c) => {
    // Sixteen random bytes give 32 hexadecimal digits. The new key replaces the old one on the
    // account, and this answer carries it in full, unlike record.
    const apiKey = `ak_${randomBytes(16).toString('hex')}`;
    changed(c, 'reset_key').apiKey = apiKey;
    return done(c, { apiKey });
  });

  api.post('/admin/agents/:id/reset-secret', (c) => {
    changed(c, 'reset_secret');
    return done(c);
  });
};
