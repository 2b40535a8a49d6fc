import { shellClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { readMembers } from '../model/readRecords';
import { channelRecord } from './channelRecord';

const loadMembers = async (teamId: string, signal: AbortSignal) =>
  readMembers((await shellClient.get(path`/team-members/${teamId}/members`, { signal })).data);

/** Who belongs to a space. People join by links, of which the program hears nothing. */
export const [useMembers, membersKey] = channelRecord('members', loadMembers, {
  onShow: true,
  onResume: true,
});
