import type { CapabilitiesSnapshot } from '../../capabilities/records';
import { once } from '../../chat/model/lists';
import type { TeamMessage } from '../../chat/model/records';
import { ACCOUNT_NUDGE_RULES, type AccountNudgeRule } from './accountNudgeRules';

type Accounts = CapabilitiesSnapshot | null | undefined;

/** While nothing is known of the accounts there is a mailbox, and nothing else. */
const hasMailbox = (accounts: Accounts) => !accounts || !!accounts.email.account?.address;

/** The assistant can use one of its owner's accounts at least. */
export const hasConnections = (accounts: CapabilitiesSnapshot) =>
  hasMailbox(accounts) ||
  Object.values(accounts.oauthAccounts).some(({ status }) => status === 'ok') ||
  Object.values(accounts.browserAccounts).some(({ status }) => status === 'logged_in');

function isConnected({ id, kind }: AccountNudgeRule, accounts: Accounts) {
  if (kind === 'mail') return hasMailbox(accounts);
  if (kind === 'oauth') return accounts?.oauthAccounts[id]?.status === 'ok';
  return accounts?.browserAccounts[id]?.status === 'logged_in';
}

/** The accounts that a message is about. A message is searched only once. */
const accountsIn = once(({ content }: TeamMessage) => {
  const text = content.trim();
  return ACCOUNT_NUDGE_RULES.filter(({ pattern }) => pattern.test(text));
});

const SEARCHED_MESSAGES = 3;

/** What a reply answers: the last message of a person shortly before it, unless another reply stands between them. */
function questionOf(messages: readonly TeamMessage[], replyIndex: number) {
  for (let index = replyIndex - 1; index >= replyIndex - SEARCHED_MESSAGES; index -= 1) {
    const message = messages[index];
    if (message?.senderType === 'human') return message;
    if (message?.senderType === 'agent') return undefined;
  }
  return undefined;
}

/**
 * The accounts to offer below each reply, by its id: those that its question was about and that the assistant can't use
 * yet.
 */
export function accountActions(messages: readonly TeamMessage[], accounts: Accounts) {
  const byReply = new Map<string, readonly AccountNudgeRule[]>();
  messages.forEach(({ id, senderType }, index) => {
    const question = senderType === 'agent' && questionOf(messages, index);
    if (!question || !accountsIn(question).length) return;
    const actions = accountsIn(question).filter((rule) => !isConnected(rule, accounts));
    if (actions.length) byReply.set(id, actions);
  });
  return byReply;
}
