import { type SessionUser, userIdOf } from '../../core/session/user';
import type { ChatUser } from '../model/records';

/** The signed-in user as the chat sees them. */
export const chatUserOf = (user: SessionUser): ChatUser => ({
  userId: userIdOf(user),
  agentId: user.role === 'agent' ? (user.agentId ?? '') : '',
  username: user.username ?? '',
  avatar: user.avatar ?? String(user.avatarUrl ?? ''),
});
