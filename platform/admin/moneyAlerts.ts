/*
 * Serves two separate lists of money alerts, both built once at setup from the tables below, with
 * times counted back from that moment. Account alerts can only be read, together with counts by
 * type. Flow alerts can be filtered and resolved, and resolving changes the object in the list, so
 * later reads show the new status.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';

/** Type, level, whose wallet by its place in the crowd, and what is unusual. */
const accountAlerts: [type: string, level: string, person: number, description: string][] = [
  ['frequent_recharge', 'high', 4, '24小时内recharge 5 次，共 US$820'],
  ['abnormal_withdraw', 'medium', 12, '申请withdrawal US$640，占balance的 72%'],
  ['frequent_recharge', 'medium', 19, '24小时内recharge 4 次，共 US$260'],
  ['new_user_high_recharge', 'low', 3, '注册 2 天后recharge US$1,150'],
  ['device_change', 'critical', 7, '在三个国家的设备上付款，其间不到一小时'],
];

/**
 * Amounts are passed on as they stand, some as text and some as numbers, so a reader of the answer
 * has to take both. The order sets ids and times.
 */
const flowAlerts: [type: string, severity: string, amount: number | string, description: string][] = [
  ['large_transaction', 'critical', '123456.00', '单笔转入超过上限'],
  ['frequent_transaction', 'high', 512_000, '1小时内 8 笔，账户已冻结'],
  ['rapid_increase', 'medium', 9_999.99, '1小时内balance暴增'],
  ['balance_anomaly', 'low', 410, 'balance与流水不一致'],
  ['card_testing', 'unusual', 12, '多张卡各付款 1 次'],
];

/** What the server finds unusual: in people's accounts, and in the flow of dollars. They are two sources. */
export const moneyAlerts: Feature = (api, platform) => {
  const { crowd, now } = platform;
  const hoursAgo = (hours: number) => new Date(now() - hours * 3_600_000).toISOString();

  // The position in the table sets id and age: the first has id 90 and is 2 hours old, the third
  // has 88 and is 16 hours old, and the fifth has no id and is 30 hours old.
  const alerts = accountAlerts.map(([type, level, position, description], index) => {
    // If the crowd is too short for the position, the alert stays in the list without a user.
    const { id: userId, username } = crowd[position] ?? {};
    return {
      // The oldest had no numbers yet.
      id: index < 3 ? 90 - index : undefined,
      userId,
      username: index === 1 ? '' : username,
      type,
      level,
      description,
      createdAt: hoursAgo(2 + index * 7),
    };
  });

  api.get('/admin/risk/alerts', (c) => {
    platform.operator(c, 'admin.credits.read');
    // Counts the same list that is sent, so frequent_recharge gives 2. A type without an alert
    // gives 0.
    const count = (type: string) => alerts.filter((alert) => alert.type === type).length;
    return done(c, {
      alerts,
      stats: {
        highBalance: count('high_balance'),
        frequentRecharge: count('frequent_recharge'),
        newUserHighRecharge: count('new_user_high_recharge'),
        abnormalWithdraw: count('abnormal_withdraw'),
      },
    });
  });

  // Ids run from 400 to 404 and ages from 1 to 13 hours.
  const flow = flowAlerts.map(([alertType, severity, amount, description], index) => ({
    id: 400 + index,
    userId: crowd[index + 1]?.id,
    alertType,
    severity,
    amount,
    description,
    createdAt: hoursAgo(1 + index * 3),
    status: 'pending',
  }));

  api.get('/admin/credits/risk-alerts', (c) => {
    platform.operator(c, 'admin.credits.read');
    const { status, limit = 50 } = c.req.query();
    // The status filter comes before the limit, so the limit counts matching alerts only.
    const found = flow.filter((alert) => !status || alert.status === status);
    return done(c, { alerts: found.slice(0, Number(limit)) });
  });

  api.post('/admin/credits/risk-alerts/:id/resolve', async (c) => {
    const operator = platform.operator(c, 'admin.credits.read');
    const alert = flow.find(({ id }) => String(id) === c.req.param('id')) ?? refuse(404, '预警不存在');
    const { status, note } = await bodyOf<{ status: string; note: string }>(c);
    // Whatever is sent other than 'false_alarm' is stored as 'resolved', while the log entry keeps
    // the status as it was sent.
    alert.status = status === 'false_alarm' ? status : 'resolved';
    platform.logAndTell(operator, 'risk_alert.resolve', ['risk_alert', alert.id], { status, note });
    return done(c);
  });
};
