/*
 * Explains how the net flow comes about, as a formula, as cards for its parts and as one large
 * result. `NetFlowList` loads the overview statistics once and renders `NetFlow` when they are
 * there. The result and its tone come from `netFlowOf`, while the formula is written out here from
 * the same statistics, so the two have to be kept in step.
 */
import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../../core/api/logFailure';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { FormSection } from '../../kit/FormSection';
import { usdGrouped } from '../../kit/formats';
import { Loaded } from '../../kit/Loaded';
import { type NumberCard, NumberCards } from '../../kit/NumberCards';
import { tones } from '../../kit/tones';
import { CreditsSubNav } from '../CreditsSubNav';
import { type CreditOverviewStats, loadOverview, netFlowOf } from '../overview/overviewStats';
import { AdminLedgerPage } from './AdminLedgerPage';

/**
 * Makes a card for a total that has both an amount and a count. The sign is put before the amount
 * and also picks the tone; it doesn't change the number. An amount of 50 with '-' reads -US$50 in
 * the error tone.
 */
const movement = (
  label: string,
  sign: string,
  total: 'totalRecharge' | 'totalWithdraw' | 'taskExpense',
): NumberCard<CreditOverviewStats> => ({
  label,
  figure: (stats) => `${sign}${usdGrouped(stats[total]?.amount)}`,
  // A missing total still gets a line, reading 0 笔.
  line: (stats) => `${stats[total]?.count ?? 0} 笔`,
  tone: sign === '+' ? 'ok' : 'error',
});

/**
 * Sources carry an amount but no count, so these cards have no second line.
 */
const income = (
  label: string,
  source: 'taskIncome' | 'skillHire' | 'other',
): NumberCard<CreditOverviewStats> => ({
  label,
  figure: ({ sourceDistribution }) => `+${usdGrouped(sourceDistribution?.[source])}`,
  tone: 'ok',
});

/** How the net flow of all time comes about. */
export function NetFlowList() {
  const query = useQuery({
    queryKey: ['console net flow'],
    queryFn: () => loadOverview().catch(logFailure('Error fetching stats:')),
  });
  return (
    <AdminLedgerPage title="净流动详情" nav={<CreditsSubNav />}>
      <Loaded of={query}>{(stats) => <NetFlow stats={stats} />}</Loaded>
    </AdminLedgerPage>
  );
}

function NetFlow({ stats }: { stats: CreditOverviewStats }) {
  const { totalRecharge, totalWithdraw, taskExpense, sourceDistribution } = stats;
  // Used twice below, so the formula and the large figure can't show different results.
  const { text, tone } = netFlowOf(stats);
  // `join` would turn a missing amount into an empty string and leave a gap in the formula, hence
  // the 0. Amounts of 100, undefined and 30 read 100 - 0 - 30, and the task income is added after
  // them. The terms are raw numbers, unlike the formatted result.
  const terms = [totalRecharge?.amount, totalWithdraw?.amount, taskExpense?.amount].map((term) => term ?? 0);
  return (
    <>
      <FormSection title="净流动计算公式">
        <div className="text-sm text-kv-body">
          <p>净流动 = recharge - withdrawal - 任务支出 + 任务收入</p>
          <p className="tabular-nums">
            = {terms.join(' - ')} + {sourceDistribution?.taskIncome ?? 0}
          </p>
          <p className={mergeClasses('mt-2 text-xl font-semibold tabular-nums', tones[tone])}>= {text}</p>
        </div>
      </FormSection>
      <NumberCards
        of={stats}
        cards={[
          movement('recharge', '+', 'totalRecharge'),
          movement('withdrawal', '-', 'totalWithdraw'),
          movement('任务支出', '-', 'taskExpense'),
          income('任务收入', 'taskIncome'),
        ]}
      />
      <p
        className={mergeClasses(
          'rounded-2xl px-4 py-8 text-center text-sm',
          tone === 'ok' ? 'bg-kv-ok-bg text-kv-ok' : 'bg-kv-err-bg text-kv-err',
        )}
      >
        <strong className="mb-2 block text-4xl font-semibold tracking-tight break-words tabular-nums sm:text-5xl">
          {text}
        </strong>
        {tone === 'ok' ? '平台credits净流入' : '平台credits净流出'}
      </p>
      <NumberCards of={stats} cards={[income('技能雇佣收入', 'skillHire'), income('其他收入', 'other')]} />
    </>
  );
}
