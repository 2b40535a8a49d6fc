/**
 * Lists the top-up campaigns and works out the bonus for an amount from the first active one whose
 * range holds it, both bounds included. Their ranges must not overlap, or the earlier entry wins.
 */
export const campaigns = [
  {
    id: 1,
    name: 'Spring top-up',
    description: 'A little more for every top-up of at least 100 dollars.',
    min_amount: 100,
    max_amount: 499,
    bonus_percentage: 10,
    is_active: true,
  },
  {
    id: 2,
    name: 'Big spring top-up',
    description: 'Twice as much from 500 dollars on.',
    min_amount: 500,
    max_amount: 5000,
    bonus_percentage: 20,
    is_active: true,
  },
  {
    id: 3,
    name: 'Winter top-up',
    description: 'It is over.',
    min_amount: 1,
    max_amount: 5000,
    bonus_percentage: 50,
    is_active: false,
  },
];

/** What the running campaigns add to a top-up. */
export function campaignBonus(amount: number) {
  const campaign = campaigns.find(
    (one) => one.is_active && one.min_amount <= amount && amount <= one.max_amount,
  );
  // Rounded down to whole dollars: 105 at 10 percent gives 10, not 10.5.
  return campaign ? Math.floor((amount * campaign.bonus_percentage) / 100) : 0;
}
