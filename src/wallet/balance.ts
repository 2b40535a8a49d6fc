import { useQuery } from '@tanstack/react-query';
import { authClient } from '../core/api/authClient';
import { logFailure } from '../core/api/logFailure';

/** The user's wallet in US dollars, as the server counts it. */
export interface WalletBalance {
  balance: number;
  /** The part of the balance that is held for tasks and hires. */
  locked: number;
  /** What can be spent now. */
  available: number;
}

export const balanceKey = ['wallet balance'];

export async function getWalletBalance(): Promise<WalletBalance> {
  const { data } = await authClient.get<Partial<WalletBalance> | null>('/wallet/balance');
  // An empty answer must not pass for an empty wallet.
  if (data?.balance == null) throw new Error('The answer holds no balance.');
  return { balance: data.balance, locked: data.locked ?? 0, available: data.available ?? 0 };
}

export const useWalletBalance = () =>
  useQuery({
    queryKey: balanceKey,
    queryFn: () => getWalletBalance().catch(logFailure('Failed to load wallet info:')),
  });
