import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../core/api/clients';
import { recordsIn } from '../core/records';
import { getPaymentChannels } from './payments';

/** A bonus for top-ups of a certain size. */
export interface RechargeCampaignRule {
  id: string | number;
  name?: string;
  description?: string;
  /** US dollars; both ends belong to the campaign. */
  min_amount: number;
  max_amount: number;
  /** In per cent of the top-up. */
  bonus_percentage: number;
  is_active?: boolean;
}

async function getRechargeCampaigns() {
  const { data } = await shellClient.get('/recharge-campaign/list', { params: { limit: 10, offset: 0 } });
  return recordsIn<RechargeCampaignRule>(data).filter((campaign) => campaign.is_active);
}

export const offerKey = ['recharge offer'];

/** The campaigns that run and the ways of paying. They come together or not at all. */
export const useRechargeOffer = () =>
  useQuery({
    queryKey: offerKey,
    async queryFn() {
      const [campaigns, channels] = await Promise.all([getRechargeCampaigns(), getPaymentChannels()]);
      return { campaigns, channels };
    },
  });

/** What a top-up earns on top, in whole dollars: the first campaign that it belongs to decides. */
export function bonusOf(amount: number, campaigns: RechargeCampaignRule[]) {
  const campaign = campaigns.find(
    ({ min_amount, max_amount }) => Number(min_amount) <= amount && amount <= Number(max_amount),
  );
  return Math.floor((amount * Number(campaign?.bonus_percentage ?? 0)) / 100) || 0;
}
