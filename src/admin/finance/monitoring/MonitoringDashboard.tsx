/*
 * Draws the dollar figures of a chosen period, the net flow and the first of the waiting risk
 * alerts. Its data comes in through the monitoring object: a chosen period goes out through
 * setPeriod, and the figures come back as stats. The cards are fixed descriptions that read their
 * numbers from stats when drawn. The alert cards are shared with the risk view and reload the same
 * list after a decision.
 */
import { drawEach } from '../../../core/ui/controls/Boundary';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { FilterButtons } from '../../kit/FilterBar';
import { type NumberCard, NumberCards } from '../../kit/NumberCards';
import { tones } from '../../kit/tones';
import { RiskAlertCard } from './MonitoringRisks';
import { type CreditMonitoringStats, compact, type Sums, withSign } from './monitoring';
import type { Monitoring } from './useMonitoring';

const periods = { today: '今日', week: '本周', month: '本月', year: '本年' };

/** Nothing stands here before the figures came. */
export function MonitoringDashboard({ of }: { of: Monitoring }) {
  // FilterButtons works on a list with filters and a change function, so one is made up below from
  // the period alone. A change that names no period keeps the present one.
  const { stats, period, setPeriod, alerts } = of;
  if (!stats) return null;
  // Text and tone come from one call, so the colour cannot disagree with the sign.
  const flow = withSign(stats.netFlow, compact);
  // Alerts that have not arrived count as none, and the section is left out. The heading gives the
  // full number while three cards at most are drawn: five alerts read (5) above three cards.
  const pending = alerts.rows ?? [];
  return (
    <>
      <FilterButtons
        list={{ filters: { period }, change: ({ period: chosen = period }) => setPeriod(chosen) }}
        name="period"
        options={periods}
      />
      <NumberCards of={stats} cards={cards} />
      <section className="rounded-2xl border border-kv-line bg-white p-4 text-center sm:p-5">
        <p className="text-sm text-kv-muted">净流动（recharge - withdrawal）</p>
        <p className={mergeClasses('text-3xl font-semibold tabular-nums', tones[flow.tone])}>{flow.text}</p>
        <p className="text-xs text-kv-muted">平台收益 ≈ recharge - withdrawal - 补贴 + 手续费</p>
      </section>
      {pending.length > 0 && (
        <>
          <h2 className="text-base">待处理风险预警 ({pending.length})</h2>
          <ul className="flex flex-col gap-3">
            {drawEach(pending.slice(0, 3), (alert) => (
              <RiskAlertCard key={alert.id} alert={alert} alerts={alerts} />
            ))}
          </ul>
        </>
      )}
    </>
  );
}

type Card = NumberCard<CreditMonitoringStats>;

/**
 * Makes a card for a field of stats that holds an amount and a count. If the field is absent, the
 * line reads 0 with the unit.
 */
const card = (label: string, name: Sums, unit = '笔'): Card => ({
  label,
  figure: (stats) => compact(stats[name]?.amount),
  line: (stats) => `${stats[name]?.count ?? 0} ${unit}`,
});

const cards: Card[] = [
  card('总recharge', 'recharge'),
  card('总withdrawal', 'withdrawal'),
  {
    ...card('总补贴', 'totalSubsidy'),
    // Has to follow the spread, which brings a line of its own: the later one wins. Here the two
    // parts of the subsidy take the place of the count.
    line: ({ registrationBonus, inviteBonus }) =>
      `register${compact(registrationBonus?.amount)} + 邀请${compact(inviteBonus?.amount)}`,
  },
  card('平台佣金', 'platformCommission'),
  card('withdrawal手续费', 'withdrawalFee'),
  card('task支出', 'taskPayment'),
  card('技能雇佣', 'skillHire'),
  card('Agent Skills Store', 'agentSkillSale', '笔销售'),
  {
    label: '全站总balance',
    figure: ({ totalBalance }) => compact(totalBalance),
    line: ({ totalAvailable }) => `可用: ${compact(totalAvailable)}`,
  },
  {
    label: '用户数',
    figure: ({ userCount }) => userCount,
    // An absent number leaves the place after the colon empty, as a 0 would claim that nothing
    // waits.
    line: ({ pendingWithdrawals }) => `待处理withdrawal: ${pendingWithdrawals ?? ''}`,
  },
];
