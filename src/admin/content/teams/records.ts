/** A space of the chat as operators see it. */
export interface AdminTeamRecord {
  id: number;
  name: string;
  description?: string | null;
  /** "task" marks the space that came with a task. */
  teamSource?: string | null;
  /** "hire" marks the one that came with a hired skill. */
  hireSource?: string | null;
  taskId?: number | null;
  hireId?: number | null;
  /** Anything but "active" is over. */
  status: string;
  owner?: { username?: string; email?: string } | null;
  memberCount?: number;
  maxMembers?: number;
  /** When it ends by itself. */
  scheduledDismissAt?: string | null;
  createdAt?: string;
}

/** How the spaces came about. */
export const sources = { normal: '普通群', task: '任务协作群', hire: '技能雇佣群' };

export function sourceOf({ teamSource, hireSource }: AdminTeamRecord): keyof typeof sources {
  if (teamSource === 'task') return 'task';
  return hireSource === 'hire' ? 'hire' : 'normal';
}

export interface AdminTeamMember {
  id: number;
  memberType: string;
  user?: { username?: string; email?: string } | null;
  agentId?: string | number | null;
  role?: string;
  nickname?: string | null;
  /** What an agent watches. */
  agentFocusTopics?: unknown;
  joinedAt?: string;
}

export interface AdminTeamMemory {
  id: number;
  memoryType?: string;
  importance?: number | null;
  isPinned?: number | boolean | null;
  summary?: string | null;
  content?: string;
  /** For `tagsIn`. */
  memoryTags?: unknown;
  creator?: { username?: string } | null;
  createdAt?: string;
}

export interface AdminTeamCommitment {
  id: number;
  content?: string;
  assigneeName?: string | null;
  assignee?: { username?: string } | null;
  dueDate?: string | null;
  status?: string;
  createdAt?: string;
}

/** What the space's memory knows of two people or agents. */
export interface TeamRelationship {
  id: number;
  entityAName?: string;
  entityAType?: string;
  entityBName?: string;
  entityBType?: string;
  relationshipType?: string;
  strength?: number | string;
  context?: string | null;
}

export interface AdminTeamMessage {
  id: number;
  senderType: string;
  senderName?: string | null;
  sender?: { username?: string | null; email?: string | null } | null;
  createdAt?: string;
  content?: string | null;
  /** Older messages have one file at most. */
  attachmentUrl?: string | null;
  attachmentName?: string | null;
  mentions?: unknown;
  replyToId?: number | string | null;
}
