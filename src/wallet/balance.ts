import { useQuery } from '@tanstack/react-query';
import { authClient } from '../core/api/clients';

/** The user's wallet in US dollars, as the server counts it. */
export interface WalletBalance {
  balance?: number;
  /** The part of the balance that is held for tasks and hires. */
  locked?: number;
  /** What can be spent now. */
  available?: number;
}

export const balanceKey = ['wallet balance'];

export const getWalletBalance = async (): Promise<WalletBalance> =>
  (await authClient.get<WalletBalance | null>('/wallet/balance')).data ?? {};

/** Every page that shows the balance asks for it anew. */
export const useWalletBalance = () =>
  useQuery({ queryKey: balanceKey, queryFn: getWalletBalance, refetchOnMount: 'always' });
