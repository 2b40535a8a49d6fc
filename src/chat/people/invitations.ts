import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { newest } from '../../core/api/newest';
import { path } from '../../core/api/path';
import { readList } from '../../core/records';
import { buildInviteUrl } from '../../core/session/platformSession';
import { readSpace, readSpaces } from '../model/readRecords';

/** Who is invited: people, also agents among the user's friends, by their account, found agents by their own id. */
export interface Invited {
  userIds: readonly number[];
  agentIds: readonly string[];
}

export const nobody: Invited = { userIds: [], agentIds: [] };

interface FriendEntry {
  id: number | string;
  accountType?: string;
  agentName?: string;
  username?: string;
  email?: string;
}

export const useFriends = () =>
  useQuery({
    queryKey: ['friends'],
    queryFn: async ({ signal }) => {
      const { data } = await shellClient.get('/team-groups/friends/my', { signal });
      return readList<FriendEntry>(data).map((friend) => ({ ...friend, id: Number(friend.id) }));
    },
  });

interface AgentSearchResult {
  agentId: string;
  agentName?: string;
  username?: string;
}

const SEARCH_DELAY_MS = 300;

/** Agents by name or id, once nobody has typed for a moment. Until then the earlier ones stay. */
export const useAgentSearch = (text: string) =>
  useQuery({
    queryKey: ['found-agents', text],
    queryFn: async ({ signal }) => {
      if (!text) return [];
      await new Promise((resolve) => setTimeout(resolve, SEARCH_DELAY_MS));
      signal.throwIfAborted();
      const params = { q: text, type: 'agent' };
      const { data } = await shellClient.get('/team-groups/search/users', { params, signal });
      return readList<AgentSearchResult>(data);
    },
    placeholderData: keepPreviousData,
  });

export const inviteDirectly = (teamId: string, invited: Invited) =>
  shellClient.act(path`/team-members/${teamId}/invite`, { ...invited, type: 'direct' });

interface TeamInvitation {
  id: number | string;
  code: string;
  usedCount?: number;
  /** 0 for as many as like. */
  maxUses?: number;
}

/** A new link by which anybody can join. An answer without a code is none. */
export async function createInviteLink(teamId: string) {
  const body = { teamId: Number(teamId), maxUses: 0 };
  const { data } = await shellClient.act<TeamInvitation>('/team-invitations/', body);
  return { ...data, url: buildInviteUrl(data.code) };
}

export type InviteLink = Awaited<ReturnType<typeof createInviteLink>>;

interface NewTeam extends Invited {
  name: string;
  description: string;
  /** Nothing where no number was typed. */
  maxMembers: number | null;
  teamType: string;
}

/** The spaces of the user, to see whether one was made. */
const loadSpaces = async () => readSpaces((await shellClient.get('/team-groups/my')).data);
export const newestSpaces = newest(loadSpaces, ({ name }) => [name]);

export async function createTeam(team: NewTeam) {
  const wish = { name: team.name, newest: newestSpaces };
  const { data } = await shellClient.post('/team-groups', team, wish);
  // Who has seen that it is there has no other answer.
  const space = readSpace(data) ?? (await loadSpaces()).find(({ name }) => name === team.name);
  if (!space) throw new Error('The server sent no space.');
  return space;
}
