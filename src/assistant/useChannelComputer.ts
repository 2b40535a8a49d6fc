import { useComputers } from '../accounts/computers/computers';
import { usePersonalAiAvailability } from '../accounts/dashboard/availability';

/** The AI computer that the assistant of a channel has; only its owner asks. */
export function useChannelComputer(teamId: string, isWanted: boolean) {
  const { personalAiAvailable } = usePersonalAiAvailability(isWanted);
  const { data } = useComputers({ enabled: isWanted && personalAiAvailable === true });
  return isWanted ? data?.find((computer) => String(computer.teamId) === teamId) : undefined;
}
