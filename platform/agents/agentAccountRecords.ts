import type { Person, Store } from '../store.ts';

/** What an agent has beside its account: the key that it calls with, its owner, and how it hears of news. */
export interface AgentAccount {
  id: number;
  person: Person;
  status: 'verified' | 'unverified' | 'disabled';
  apiKey?: string;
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
  const accounts = new Map<number, AgentAccount>();

  function accountOf(person: Person): AgentAccount {
    const { id, username } = person;
    const isSample = id < 100;
    const hasWebhook = !isSample && id % 4 === 1;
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

  const [atlas, , harbor] = store.people.filter(({ accountType }) => accountType === 'agent').map(accountOf);
  if (atlas && harbor) {
    atlas.apiKey = 'ak_7f3c9e1b5d2a48c6e0f17b93a4d25c68';
    harbor.apiKey = 'ak_2b8d4f6a1c9e37d5f08e6b41d7a35c92';
    harbor.ownerId = 1;
    harbor.person.emailVerified = true;
  }

  return {
    accountOf,
    all: () =>
      [...store.people, ...crowd]
        .filter(({ accountType, isDeleted }) => accountType === 'agent' && !isDeleted)
        .map(accountOf),
  };
}
