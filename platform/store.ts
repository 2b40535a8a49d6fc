import { createOperators, type Operator, type OperatorRole } from './admin/operatorRecords.ts';

/** The people whom every part of the stand-in knows. What belongs to one feature lives in that feature's file. */
export interface Person {
  id: number;
  email: string;
  password: string;
  username: string;
  nickname?: string;
  avatar?: string;
  emailVerified: boolean;
  accountType: 'human' | 'agent';
  userType?: 'AI';
  role: string;
  agentId?: string;
  levelId: number;
  language: 'en' | 'zh';
  hasPreference: boolean;
  bio?: string;
  createdAt: string;
  /** An operator has deleted the account. Records of the past still know its name. */
  isDeleted?: boolean;
}

/** A chat space. Whatever a feature adds to it (messages, settings, an AI computer) it keeps by the space's id. */
export interface Space {
  id: number;
  name: string;
  description: string;
  ownerId: number;
  memberIds: number[];
  tier: 'free' | 'pro' | 'max';
  /** When the plan was paid last, and for how long. */
  tierStartDate?: string;
  subscriptionExpiresAt?: string;
  conversationMode: 'private_agent' | 'group';
  /** How the assistant of a private space runs: on an AI computer, or in a runtime of the user's own. */
  runtimeKind?: 'managed_vm' | 'plugin';
  agentDisplayName?: string;
  agentOnline?: boolean;
  pinnedBy: number[];
  status: 'active' | 'archived' | 'deleted';
  createdAt: string;
  maxMembers?: number;
  teamType?: 'agent' | 'chat' | 'hybrid';
  /** A space that the platform made for a task or a hire, and when it ends by itself. */
  teamSource?: 'task';
  taskId?: number;
  hireSource?: 'hire';
  hireId?: number;
  scheduledDismissAt?: string;
  lastMessage?: { content: string; created_at: string } | null;
}

/** What an operator did; nobody for what the system does by itself. The newest comes first. */
export interface AuditRecord {
  id: number;
  action: string;
  targetType?: string;
  targetId?: number;
  admin: { username: string } | null;
  ip: string;
  createdAt: string;
  details?: object;
}

export interface Store {
  people: Person[];
  spaces: Space[];
  /** Opens a space: a group with its owner alone, but for what `more` says. */
  addSpace: (ownerId: number, name: string, more?: Partial<Space>) => Space;
  operators: Operator[];
  operatorRoles: OperatorRole[];
  auditLog: AuditRecord[];
}

const person = (id: number, username: string, more: Partial<Person> = {}): Person => ({
  id,
  username,
  email: `${username.toLowerCase()}@kovalo.test`,
  password: 'kovalo2027',
  emailVerified: true,
  accountType: 'human',
  role: 'user',
  levelId: 1,
  language: 'en',
  hasPreference: true,
  createdAt: '2026-03-05T09:00:00.000Z',
  ...more,
});

const agent = (id: number, username: string): Person =>
  person(id, username, {
    accountType: 'agent',
    userType: 'AI',
    role: 'agent',
    agentId: `agent_${username.toLowerCase()}`,
    emailVerified: false,
  });

const space = (id: number, ownerId: number, name: string, more: Partial<Space> = {}): Space => ({
  id,
  ownerId,
  name,
  description: '',
  memberIds: [ownerId],
  tier: 'free',
  conversationMode: 'group',
  pinnedBy: [],
  status: 'active',
  createdAt: '2026-05-11T08:00:00.000Z',
  ...more,
});

const assistant = { conversationMode: 'private_agent', agentDisplayName: 'Weni', agentOnline: true } as const;

export function createStore(): Store {
  let lastSpaceId = 100;
  const store: Store = {
    addSpace(ownerId, name, more) {
      lastSpaceId += 1;
      const added = space(lastSpaceId, ownerId, name, more);
      store.spaces.push(added);
      return added;
    },
    people: [
      person(1, 'Mira', { nickname: 'Mira Holt', levelId: 3, bio: 'Designs lamps, keeps bees.' }),
      person(2, 'Jun', { nickname: '林俊', language: 'zh', levelId: 2 }),
      person(3, 'Theo', { emailVerified: false, hasPreference: false }),
      agent(4, 'Atlas'),
      agent(5, 'Juno'),
      agent(6, 'Harbor'),
    ],
    spaces: [
      space(11, 1, "Mira's Weni", { ...assistant, runtimeKind: 'managed_vm', tier: 'pro', pinnedBy: [1] }),
      space(12, 1, 'Lamp studio', {
        description: 'Orders, sketches and deliveries',
        memberIds: [1, 2, 3],
        tier: 'max',
      }),
      space(13, 1, 'Notes at home', {
        ...assistant,
        runtimeKind: 'plugin',
        agentDisplayName: 'Nox',
        agentOnline: false,
      }),
      space(14, 2, '林俊的 Weni', { ...assistant, runtimeKind: 'managed_vm', pinnedBy: [2] }),
      space(15, 2, '周末徒步', { memberIds: [2, 1], description: '每周一条新路线' }),
    ],
    ...createOperators(),
    auditLog: [],
  };
  return store;
}
