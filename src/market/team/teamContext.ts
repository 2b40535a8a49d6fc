import { useQuery } from '@tanstack/react-query';
import { isRecord, withoutNulls } from '../../core/records';

/** What the chat space of a task and that of a hire have in common. */
export interface TeamContext {
  /** When the platform disbands the space. */
  scheduledDismissAt?: string;
  /** The user may pay to postpone that. */
  canPayExtendDismiss?: boolean;
}

export const contextKey = (teamId: string) => ['team context', teamId];

/** What the space is about. Its pages open beside the chat: whoever comes back from one sees what was done there. */
export const useTeamContext = <Context extends TeamContext>(
  teamId: string,
  request: (teamId: string) => Promise<{ data?: unknown }>,
) =>
  useQuery({
    queryKey: contextKey(teamId),
    queryFn: async () => {
      const { data } = await request(teamId);
      if (!isRecord(data)) throw new Error('The answer holds no context.');
      return withoutNulls(data) as unknown as Context;
    },
    refetchOnWindowFocus: true,
  });
