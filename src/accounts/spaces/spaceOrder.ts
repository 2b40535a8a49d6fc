import { useQuery } from '@tanstack/react-query';
import { newestSpaces } from '../../chat/people/invitations';
import { apiClient } from '../../core/api/clients';
import { type Amount, type Order, order, quoteIn } from '../../core/api/orders';
import { reload } from '../../core/api/queries';
import { useLanguage } from '../../core/session/language';
import { planLabel } from '../plans';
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

/** Pays a new space, and gives what the server says of it, if anything. */
export const orderSpace = (space: NewSpace, amount: Amount, steps: Pick<Order, 'prepare' | 'ended'>) =>
  order<{ teamId?: SpaceId } | null | undefined>('/private-agent-channels', space, {
    amount,
    name: `${space.aiName}, ${planLabel(space.tier)}`,
    newest: newestSpaces,
    requote: () => reload(quotesKey),
    ...steps,
  });
