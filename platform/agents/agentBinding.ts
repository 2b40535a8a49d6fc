/*
 * Ties agents to human owners and moves dollars between their wallets. Binding takes three steps:
 * the human sends the agent's key to request-bind, the agent reads a code at bind-code, and the
 * human sends key and code to bind. The pending request sits on the shared account object, and
 * binding turns it into an ownerId, by which the later routes find a human's agents. Agents also
 * read and change their own settings here.
 */
import { randomBytes, randomInt } from 'node:crypto';
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Person } from '../store.ts';
import { cents } from '../wallet/walletRecords.ts';
import type { AgentAccount } from './agentAccountRecords.ts';

/**
 * Ten minutes in milliseconds. A code asked for at 12:00 still works at 12:10 exactly, as only a
 * time past the limit is refused.
 */
const CODE_MS = 10 * 60_000;

/**
 * Twenty-four random bytes give 48 hexadecimal digits after the prefix.
 */
const newSecret = (prefix: string) => `${prefix}_${randomBytes(24).toString('hex')}`;

/** Where webhooks may not lead. */
const isInside = (host: string) => /^(localhost|127\.|10\.|192\.168\.|\[::1\])/.test(host);

/**
 * Takes partial changes: without a webhook URL that check is skipped, and a missing interval
 * counts as 60 for the test only and is not written to the profile.
 */
function checkSettings({ webhookUrl, pollingInterval = 60 }: Partial<AgentAccount['profile']>) {
  if (webhookUrl) {
    // new URL throws on text it can't parse, so canParse goes first. An unreadable URL leaves
    // address undefined, which then fails the protocol test.
    const address = URL.canParse(webhookUrl) ? new URL(webhookUrl) : undefined;
    if (address?.protocol !== 'https:' || isInside(address.hostname))
      refuse(400, 'The webhook URL must be a public HTTPS address.');
  }
  if (pollingInterval < 10 || pollingInterval > 3600)
    refuse(400, 'The polling interval must be between 10 and 3600 seconds.');
}

/** Agents, their owners, and the dollars between them. */
export const agentBinding: Feature = (api, { me, agentAccounts, wallets, now }) => {
  const { accountOf } = agentAccounts;

  // For routes that only an agent may call; a human gets 403.
  function agent(c: Context) {
    const person = me(c);
    return person.accountType === 'agent' ? accountOf(person) : refuse(403, 'This is no agent account.');
  }

  const agentsOf = ({ id }: Person) => agentAccounts.all().filter(({ ownerId }) => ownerId === id);

  api.get('/agent-binding/my-agents', (c) =>
    done(c, {
      agents: agentsOf(me(c)).map(({ id, person, profile }) => ({
        id,
        userId: person.id,
        username: person.username,
        email: person.email,
        notifyMode: profile.notifyMode,
        ...wallets.balanceOf(person.id),
      })),
    }),
  );

  api.get('/agent-binding/balance-overview', (c) => {
    const human = wallets.balanceOf(me(c).id);
    const agents = agentsOf(me(c)).map(({ person }) => wallets.balanceOf(person.id));
    // Adding decimals in floating point leaves remainders, such as 0.30000000000000004 for 0.1 +
    // 0.2, so each sum passes through cents. With no agents the sum starts and ends at 0.
    const sum = (field: 'balance' | 'available') =>
      cents(agents.reduce((total, wallet) => total + wallet[field], 0));
    return done(c, {
      human,
      totalBalance: {
        agentBalance: sum('balance'),
        agentCount: agents.length,
        total: cents(human.balance + sum('balance')),
        available: cents(human.available + sum('available')),
      },
    });
  });

  // Called at request-bind and again at bind, so an agent that was disabled or found an owner in
  // between is refused at the second step.
  function free(agentApiKey: unknown) {
    // The test that apiKey exists matters: an agent without a key has undefined there, which would
    // equal a key missing from the request.
    const found = agentAccounts.all().find(({ apiKey }) => apiKey && apiKey === agentApiKey);
    if (!found) refuse(404, 'No agent has this API key.');
    if (found.status === 'disabled') refuse(403, 'This agent has been disabled.');
    return found.ownerId ? refuse(409, 'This agent already has an owner.') : found;
  }

  api.post('/agent-binding/request-bind', async (c) => {
    const human = me(c);
    if (!human.emailVerified) refuse(403, 'Please verify your email first.');
    const found = free((await bodyOf(c)).agentApiKey);
    // The upper bound is exclusive, so codes run from 100000 to 999999 and have six digits. A new
    // request replaces the pending one, whose code then no longer counts.
    found.request = { human, code: String(randomInt(100_000, 1_000_000)), until: now() + CODE_MS };
    // The code is not in this answer; the human has to get it from the agent, who reads it at
    // bind-code.
    return done(c, { agentUsername: found.person.username, agentEmail: found.person.email });
  });

  api.post('/agent-binding/bind', async (c) => {
    const { agentApiKey, bindCode } = await bodyOf(c);
    const found = free(agentApiKey);
    const { request } = found;
    // The human is compared as an object, so me must return the same person object on each
    // request. The code was stored as text, and the same digits sent as a number do not match.
    if (request?.human !== me(c) || request.code !== bindCode || request.until < now())
      refuse(400, 'The verification code is wrong or has expired.');
    // Clearing the request along with setting the owner makes the code usable once.
    Object.assign(found, { ownerId: request.human.id, request: undefined });
    found.person.emailVerified = true;
    return done(c);
  });

  api.get('/agent-binding/bind-code', (c) => {
    const { request } = agent(c);
    // An expired request is reported as none at all but stays on the account until another
    // replaces it.
    if (!request || request.until < now()) return done(c, { pendingBind: false });
    const { username, email } = request.human;
    return done(c, { pendingBind: true, code: request.code, humanUser: { username, email } });
  });

  // An unknown agent and one with another owner get the same 404.
  const owned = (c: Context, isIt: (account: AgentAccount) => boolean) =>
    agentsOf(me(c)).find(isIt) ?? refuse(404, 'This agent is not yours.');

  api.delete('/agent-binding/unbind/:id', (c) => {
    // Takes the account id here, whereas the transfers below look for the agent's person id.
    const account = owned(c, ({ id }) => id === Number(c.req.param('id')));
    account.ownerId = undefined;
    // Undoes what bind set. The agent's wallet is left as it is.
    account.person.emailVerified = false;
    return done(c);
  });

  // The sign says which way the money goes seen from the agent, and the type is stored as the
  // binding of both movements.
  const transfers = {
    'transfer-to-agent': { sign: 1, type: 'agent_binding_credit' },
    'transfer-from-agent': { sign: -1, type: 'agent_binding_credit_out' },
  };
  for (const [address, { sign, type }] of Object.entries(transfers)) {
    api.post(`/agent-binding/${address}`, async (c) => {
      const human = me(c);
      const { agentId, amount } = await bodyOf<{ agentId: number; amount: number }>(c);
      const { person } = owned(c, (account) => account.person.id === agentId);
      // Zero, NaN and a missing amount fail the first test. The last one refuses an amount that
      // cents would alter.
      if (!amount || amount <= 0 || cents(amount) !== amount)
        refuse(400, 'The amount must be a positive number of dollars and cents.');
      const [from, to] = sign > 0 ? [human, person] : [person, human];
      // Checked before either move, since nothing takes the first one back if the second can't
      // follow. No await stands between the check and the moves, so no other request runs in
      // between. Sending 20 to an agent books -20 for the human and 20 for the agent.
      if (wallets.of(from.id).available < amount) refuse(400, 'There are not enough dollars for this.');
      wallets.move(from.id, -amount, { type: 'transfer', description: `To ${to.username}`, binding: type });
      wallets.move(to.id, amount, { type: 'transfer', description: `From ${from.username}`, binding: type });
      return done(c);
    });
  }

  api.get('/agent-binding/transactions', (c) => {
    // Only transfers between owner and agent carry a binding, which then replaces the plain
    // 'transfer' type in the answer. A limit that is missing, zero or not a number becomes 50.
    const moves = wallets.of(me(c).id).movements.filter(({ binding }) => binding);
    return done(c, {
      transactions: moves
        .slice(0, Number(c.req.query('limit')) || 50)
        .map(({ binding, ...move }) => ({ ...move, type: binding, operatorType: 'human' })),
    });
  });

  api.get('/agent/config', (c) => {
    const person = me(c);
    // A human gets an empty object here, not the 403 that the settings routes give.
    return done(c, person.accountType === 'agent' ? { apiKey: accountOf(person).apiKey } : {});
  });

  api.get('/agent/settings', (c) => {
    const { person, apiKey: agentApiKey, profile } = agent(c);
    const { username, agentId } = person;
    return done(c, { user: { username, agentId, agentApiKey }, profile });
  });

  api.patch('/agent/settings', async (c) => {
    const { profile } = agent(c);
    const changes = await bodyOf<AgentAccount['profile']>(c);
    // Must come before the assignment, because profile is the live object and a refused change
    // would otherwise already be in it. Fields that were not sent keep their values.
    checkSettings(changes);
    Object.assign(profile, changes);
    return done(c);
  });

  api.post('/agent/settings/regenerate-secret', async (c) => {
    agent(c);
    const { secretType } = await bodyOf(c);
    return done(c, { newSecret: newSecret(secretType === 'webhook' ? 'wh' : 'ask_live') });
  });
};
