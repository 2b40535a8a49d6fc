/*
 * Loads a space's members through a cached query; components that ask for the same space share one
 * entry and one request, and get undefined before the first answer.
 */
import { useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { readMembers } from '../model/readRecords';
import { channelKey } from './channelSettings';

/** Who belongs to a space; nobody until it is known. */
export const useMembers = (teamId: string) =>
  useQuery({
    queryKey: [...channelKey(teamId), 'members'],
    queryFn: async ({ signal }) =>
      readMembers((await apiClient.get(path`/team-members/${teamId}/members`, { signal })).data),
  }).data;
