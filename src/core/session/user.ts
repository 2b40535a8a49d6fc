/** The signed-in user as the server sends it; the client keeps the whole record and reads these fields. */
export interface SessionUser {
  ID?: number | string;
  _id?: number | string;
  id?: number | string;
  email?: string;
  username?: string;
  nickname?: string;
  name?: string;
  avatar?: string;
  emailVerified?: boolean;
  role?: string;
  agentId?: string;
  accountType?: string;
  userType?: string;
  levelId?: number;
  [field: string]: unknown;
}

/** The id as text; the empty text without a user. */
export const userIdOf = (user: SessionUser | null | undefined) =>
  String(user?.ID || user?._id || user?.id || '');

export const isAgentAccount = (user: SessionUser | null | undefined) =>
  user?.role === 'agent' || user?.accountType === 'agent' || user?.userType === 'AI';

export const displayName = (user: SessionUser | null | undefined) =>
  user?.nickname || user?.username || user?.name || '';
