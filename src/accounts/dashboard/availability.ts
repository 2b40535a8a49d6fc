import { useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';

interface PersonalAiAvailability {
  available?: boolean;
  pluginCreationAllowed?: boolean;
}

/** What every section of the dashboard is told. */
export interface SectionProps {
  /** Whether AI computers can be had; unknown until the server answers. */
  personalAiAvailable: boolean | undefined;
  pluginCreationAllowed: boolean;
}

/** Asked once while the dashboard is open; without an answer nothing is available. */
export function usePersonalAiAvailability(enabled = true): SectionProps {
  const { data, isPending } = useQuery({
    queryKey: ['personal-ai-availability'],
    queryFn: async () =>
      (await apiClient.get<PersonalAiAvailability | undefined>('/personal-ai/availability')).data ?? {},
    enabled,
  });
  return {
    personalAiAvailable: isPending ? undefined : data?.available === true,
    pluginCreationAllowed: data?.pluginCreationAllowed === true,
  };
}
