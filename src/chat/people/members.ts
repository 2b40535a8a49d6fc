/*
 * Names team members and changes them on the server and in the cached member list. Both writes
 * follow one order: first the request, then `changeMembers` on the entry under `membersKey`, so a
 * failed request throws before the cached list is touched. The presets are a separate query, from
 * which `topicLabel` takes the wording of a stored topic.
 */
import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { readList } from '../../core/records';
import { membersKey } from '../channel/useMembers';
import { senderDisplayName } from '../model/messageSender';
import type { TeamMember, TeamMembers } from '../model/records';

export const personName = ({ username, nickname, userId }: TeamMember) =>
  username || nickname || `User${userId}`;

/** In a private channel the agent goes by the name of its persona. */
export const agentName = ({ agentName, username, agentId }: TeamMember, personaName = '') =>
  senderDisplayName(agentName || username || agentId, personaName);

/**
 * Where no members are cached, the entry stays undefined and `change` is not called.
 */
const changeMembers = (teamId: string, change: (members: TeamMembers) => TeamMembers) =>
  apply<TeamMembers>(membersKey(teamId), (members) => members && change(members));

export async function removeMember(teamId: string, memberId: string) {
  await shellClient.delete(path`/team-members/${teamId}/members/${memberId}`);
  await changeMembers(teamId, ({ list, total }) => {
    const others = list.filter(({ id }) => id !== memberId);
    // The total is lowered by the rows really taken out, since it need not equal the length of the
    // list. With a total of 120 and 50 rows, one match gives 120 - 50 + 49 = 119; no match leaves
    // 120.
    return { list: others, total: total - list.length + others.length };
  });
}

/** What an agent is told to watch in a space: the values of some presets. */
export async function saveFocusTopics(teamId: string, agentId: string, topics: readonly string[]) {
  await shellClient.put(path`/team-members/${teamId}/members/agent/${agentId}/focus-topics`, { topics });
  await changeMembers(teamId, ({ list, total }) => ({
    list: list.map((member) => (member.agentId === agentId ? { ...member, focusTopics: topics } : member)),
    total,
  }));
}

export interface RolePreset {
  value: string;
  label: string;
}

/** The focus topics that the server offers. */
export const useRolePresets = () =>
  useQuery({
    queryKey: ['role-presets'],
    queryFn: async ({ signal }) =>
      readList<RolePreset>((await shellClient.get('/team-members/roles/presets', { signal })).data),
  });

/**
 * A topic without a preset, or with an empty label, is shown by its raw value.
 */
export const topicLabel = (presets: readonly RolePreset[], topic: string) =>
  presets.find(({ value }) => value === topic)?.label || topic;
