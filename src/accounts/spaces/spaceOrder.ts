import { useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';
import { reload } from '../../core/api/queries';
import { type Amount, type PaidOrders, quoteIn, usePaidOrder } from '../../core/api/usePaidOrder';
import { useLanguage } from '../../core/session/language';
import type { SpaceId } from './spaces';

export type SpaceTier = 'free' | 'pro' | 'max';

interface TierDetails {
  tier: SpaceTier;
  price: string;
  lookbackDays: number;
  documents: number;
}

export const spaceTiers: TierDetails[] = [
  { tier: 'free', price: '9.90', lookbackDays: 30, documents: 0 },
  { tier: 'pro', price: '29.00', lookbackDays: 90, documents: 1 },
  { tier: 'max', price: '59.00', lookbackDays: 180, documents: 3 },
];

interface SpaceCreateQuote {
  amount: Amount;
  /** The first Basic space of an account costs nothing for a month. */
  trialAvailable: boolean;
}

const quotesKey = ['space-quotes'];

const loadQuote = async (tier: SpaceTier) =>
  quoteIn(
    await apiClient.get<SpaceCreateQuote>('/private-agent-channels/create-quote', { params: { tier } }),
  );

/** What a new space costs now, in every plan or in none. */
export const useSpaceQuotes = () =>
  useQuery({
    queryKey: [...quotesKey, useLanguage().language],
    queryFn: async () => {
      const [free, pro, max] = await Promise.all([loadQuote('free'), loadQuote('pro'), loadQuote('max')]);
      return { free, pro, max };
    },
  });

interface NewSpace {
  aiName: string;
  tier: SpaceTier;
}

/** What the server says of the new space, if anything. */
type Created = { teamId?: SpaceId } | null | undefined;

export type SpaceOrder = PaidOrders<NewSpace, Created>;

/** The order of a new space: while one waits it is the one that is sent. */
export const useSpaceOrder = (): SpaceOrder =>
  usePaidOrder({
    place: 'space order',
    send: (order) => apiClient.act<Created>('/private-agent-channels', order),
    same: () => true,
    requote: () => reload(quotesKey),
  });
