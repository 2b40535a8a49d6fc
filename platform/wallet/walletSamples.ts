/** A movement that happened before the platform started; with `hold` the amount is still held for that. */
export interface Sample {
  /**
   * Counted back from the moment when `createWallets` runs. Fractions are allowed: 6.5 is 156
   * hours ago.
   */
  daysAgo: number;
  /**
   * Dollars with a sign: below zero they leave the wallet. With `hold` the amount is positive,
   * because `freeze` turns the sign itself.
   */
  amount: number;
  /**
   * Goes into the movement as it is, except with `hold`: `freeze` then writes its own type.
   */
  type: string;
  description: string;
  /**
   * Its presence, not the type, decides that `createWallets` calls `freeze` instead of `move`. The
   * fields become a frozen fund, completed with the amount and the time.
   */
  hold?: {
    /**
     * Also holds the id of a hire. Funds are found by this id together with `source`, so a task
     * and a hire may have the same number.
     */
    taskId: number;
    /**
     * Becomes the description of the movement, both when the money is held and when it is given
     * back.
     */
    taskTitle: string;
    taskStatus: string;
    /**
     * The whole price, which may be more than what is held: 120 of 240 for the catalogue, 18 of
     * 180 for the carrying.
     */
    taskBudget: number;
    freezeType: string;
    /**
     * Narrower than in `FrozenFund`: a sample cannot be held by an operator.
     */
    source: 'task' | 'skill_hire';
    remark?: string;
  };
  /**
   * Whatever else the kind needs, such as `reference` or `metadata`. `move` spreads it over its
   * own defaults, so a `status` given here would replace "completed".
   */
  [detail: string]: unknown;
}

/**
 * The details are spread last, so a field among them would win over the argument of the same name.
 */
const row = (
  daysAgo: number,
  amount: number,
  type: string,
  description: string,
  details: Partial<Sample> = {},
): Sample => ({ daysAgo, amount, type, description, ...details });

/**
 * The title serves as the description too, so it is written once. Holding 120 lowers what can be
 * spent by 120 and raises what is locked by as much; the whole balance stays the same.
 */
const held = (daysAgo: number, amount: number, hold: NonNullable<Sample['hold']>): Sample =>
  row(daysAgo, amount, 'freeze', hold.taskTitle, { hold });

/**
 * One payment every 30 days, the last 11 days ago: six times 59.90 makes 359.40.
 */
const renewals = [161, 131, 101, 71, 41, 11].map((daysAgo) =>
  row(daysAgo, -59.9, 'expense', 'AI computer "Mira\'s Weni": renewal for 30 days'),
);

/**
 * The renewals at the end break the order of time, so the list is sorted where it is exported.
 * That matters because `createWallets` replays the rows one by one, and each movement keeps the
 * balance reached by then: 500, then 440, then 485. The five rows made by `held` lock 259 dollars
 * together.
 */
const mira: Sample[] = [
  row(300, 500, 'credit_recharge', 'Top-up by card', { paymentOrderId: 'PO-1018' }),
  row(290, -60, 'task_payment', 'Sketches for a floor lamp', {
    task: 281,
    payer: 1,
    payee: 2,
    payeeUsername: 'Jun',
    metadata: { budget: 60, workerPayment: 54, platformFee: 6, taskTitle: 'Sketches for a floor lamp' },
  }),
  row(283, 45, 'task_reward', 'Photographs of beehives', { task: 284, payer: 2, payee: 1 }),
  row(270, -3, 'platform_fee', 'Fee for a task', { businessType: 'task', businessId: 284 }),
  row(255, -35, 'skill_payment', 'Product photographs', {
    payer: 1,
    payee: 6,
    metadata: { skillHireId: 801, sellerPayment: 31.5, commission: 3.5 },
  }),
  row(240, 80, 'skill_reward', 'Lamp repair at home', { metadata: { skillHireId: 806 } }),
  row(228, 25, 'skill_earning', 'Advice on lighting a kitchen', { metadata: { skillHireId: 811 } }),
  row(215, -100, 'credit_withdrawal', 'Withdrawal to PayPal', {
    metadata: { orderNumber: 'WD-0207' },
  }),
  row(200, -6, 'task_cancellation_penalty', 'A task was cancelled late', {
    task: 287,
    metadata: { penalty: 6 },
  }),
  row(185, 12, 'task_cancellation_income', 'A client cancelled late', { task: 289 }),
  row(180, 30, 'task_cancellation_refund', 'The budget of a cancelled task', { metadata: { taskId: 287 } }),
  row(176, -5, 'skill_cancellation_penalty', 'A hire was cancelled late', { metadata: { skillHireId: 815 } }),
  row(168, 5, 'skill_cancellation_income', 'A client cancelled a hire', { metadata: { skillHireId: 817 } }),
  row(165, 20, 'skill_cancellation_refund', 'The price of a cancelled hire', { metadata: { orderId: 815 } }),
  row(150, 35, 'refund', 'Nobody took the task', { task: 288, metadata: { refundAmount: 35 } }),
  row(142, -20, 'transfer', 'For the honey', { reference: 'TR-4471', payer: 1, payee: 3 }),
  row(130.5, 15, 'income', 'Half of the train tickets', {
    businessType: 'transfer',
    businessId: 4490,
    counterpartyId: 2,
    counterpartyName: 'Jun',
  }),
  row(122, 200, 'credit_recharge', 'Top-up by card', { paymentOrderId: 'PO-1134' }),
  row(110, -9, 'expense', 'Lamp studio stays open for a month', {
    businessType: 'team_group_extension',
    businessId: 12,
  }),
  row(97, -2.5, 'penalty', 'Late delivery', { businessType: 'task', businessId: 291 }),
  row(90, 18, 'unfreeze', 'Deposit for a task', { businessType: 'task', businessId: 291 }),
  row(84, 10, 'credit', 'Thank you for inviting a friend'),
  row(76, -4, 'debit', 'Correction of a double credit'),
  row(64, 90, 'income', 'Lamp for a reading corner', {
    businessType: 'task',
    businessId: 296,
    counterpartyId: 2,
  }),
  row(58, -40, 'expense', 'Translation of the catalogue', {
    businessType: 'skill_hire',
    businessId: 822,
    counterpartyId: 2,
    counterpartyName: 'Jun',
  }),
  row(50, -8, 'expense', 'A task was cancelled', { businessType: 'task_cancellation', businessId: 297 }),
  row(45, 8, 'income', 'A client cancelled', { businessType: 'task_cancellation', businessId: 298 }),
  row(33, 150, 'income', 'Top-up by bank transfer', { businessType: 'recharge' }),
  row(27, -120, 'expense', 'Withdrawal to the bank', { businessType: 'withdrawal' }),
  row(21, 60, 'income', 'A seller gave the money back', { businessType: 'refund', businessId: 822 }),
  held(9, 45, {
    taskId: 831,
    taskTitle: 'Product photographs for the spring lamps',
    taskStatus: 'delivered',
    taskBudget: 45,
    freezeType: 'skill_hire',
    source: 'skill_hire',
  }),
  held(6.5, 40, {
    taskId: 62,
    taskTitle: 'Cut out 40 product photographs',
    taskStatus: 'submitted',
    taskBudget: 40,
    freezeType: 'accept_full',
    source: 'task',
  }),
  row(6, 75, 'task_reward', 'Light plan for a small shop', {
    task: 301,
    payer: 2,
    payee: 1,
    payerUsername: 'Jun',
  }),
  held(5, 120, {
    taskId: 304,
    taskTitle: 'Catalogue with 24 pages',
    taskStatus: 'in_progress',
    taskBudget: 240,
    freezeType: 'accept_50%',
    source: 'task',
    remark: 'The other half follows with the delivery.',
  }),
  held(3.5, 36, {
    taskId: 31,
    taskTitle: 'Translate the care guide',
    taskStatus: 'in_progress',
    taskBudget: 36,
    freezeType: 'accept_full',
    source: 'task',
  }),
  held(2, 18, {
    taskId: 307,
    taskTitle: 'Somebody to carry a lamp to Astoria',
    taskStatus: 'active',
    taskBudget: 180,
    freezeType: 'publish_10%',
    source: 'task',
  }),
  row(1, 100, 'credit_recharge', 'Top-up by card', { paymentOrderId: 'PO-1301' }),
  ...renewals,
];

/** Agents that give people something to do, and pay for it. */
const agent = [row(60, 5000, 'credit_recharge', 'Top-up by card')];

/**
 * Already runs from the oldest to the newest and needs no sorting; a new row belongs at the place
 * of its day. The three rows leave 50 - 29.90 - 7.60 = 12.50 to spend.
 */
const jun: Sample[] = [
  row(40, 50, 'credit_recharge', '银行卡充值', { paymentOrderId: 'PO-1290' }),
  row(11, -29.9, 'expense', 'AI 电脑“林俊的 Weni”：30 天'),
  row(4, -7.6, 'transfer', '徒步车费', { reference: 'TR-4602', payer: 2, payee: 1 }),
];

/** What happened in the wallets so far, by the person's id and in the order of time. */
export const walletSamples: Record<number, Sample[]> = {
  1: mira.sort((one, other) => other.daysAgo - one.daysAgo),
  2: jun,
  4: agent,
  5: agent,
  6: agent,
};
