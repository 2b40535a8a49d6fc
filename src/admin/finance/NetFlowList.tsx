/*
 * Explains the all-time net flow on one page: the formula with its numbers, a card for each term,
 * the result in large type and two further sources of income. Everything is derived on each render
 * from a single answer of `loadOverview`. Result and tone come ready from `netFlowOf`, and that
 * tone decides the colours and the closing sentence.
 */
import { mergeClasses } from '../../core/ui/mergeClasses';
import { FormSection } from '../kit/FormSection';
import { usdGrouped } from '../kit/formats';
import { NumberCards } from '../kit/NumberCards';
import { tones } from '../kit/tones';
import { useAdminList } from '../kit/useAdminList';
import { AdminLedgerPage } from './AdminLedgerPage';
import { CreditsSubNav } from './CreditsSubNav';
import { loadOverview, netFlowOf, type Total } from './overviewStats';

/**
 * The sign also picks the tone, so '+' gives `ok` and '-' gives `error`. A total with a count of 3
 * reads "3 笔", and a missing one "0 笔".
 */
const movement = (label: string, sign: string, total?: Total | null) => ({
  label,
  figure: `${sign}${usdGrouped(total?.amount)}`,
  line: `${total?.count ?? 0} 笔`,
  tone: sign === '+' ? ('ok' as const) : ('error' as const),
});

/** How the net flow of all time comes about. */
export function NetFlowList() {
  const list = useAdminList({
    load: () => loadOverview(),
    read: (stats) => ({ stats }),
    filters: {},
    failed: (error) => console.error('Error fetching stats:', error),
  });
  // Until the first answer there are no stats. The empty object lets the lines below take it apart
  // all the same.
  const stats = list.stats ?? {};
  const { totalRecharge, totalWithdraw, taskExpense } = stats;
  const { taskIncome, skillHire, other } = stats.sourceDistribution ?? {};
  const { text, tone } = netFlowOf(stats);
  // Plain numbers for the formula, with 0 for what is missing: 500, 120 and no expense are shown
  // as "500 - 120 - 0".
  const terms = [totalRecharge?.amount, totalWithdraw?.amount, taskExpense?.amount].map((term) => term ?? 0);

  // Unlike `movement` this has no line with a count, because these sources come as bare amounts.
  const income = (label: string, amount: unknown) => ({
    label,
    figure: `+${usdGrouped(amount)}`,
    tone: 'ok' as const,
  });

  return (
    <AdminLedgerPage title="净流动详情" nav={<CreditsSubNav />} list={list}>
      <FormSection title="净流动计算公式">
        <div className="text-sm text-kv-body">
          <p>净流动 = recharge - withdrawal - 任务支出 + 任务收入</p>
          <p className="tabular-nums">
            = {terms.join(' - ')} + {taskIncome ?? 0}
          </p>
          <p className={mergeClasses('mt-2 text-xl font-semibold tabular-nums', tones[tone])}>= {text}</p>
        </div>
      </FormSection>
      <NumberCards
        cards={[
          movement('recharge', '+', totalRecharge),
          movement('withdrawal', '-', totalWithdraw),
          movement('任务支出', '-', taskExpense),
          income('任务收入', taskIncome),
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
      <NumberCards cards={[income('技能雇佣收入', skillHire), income('其他收入', other)]} />
    </AdminLedgerPage>
  );
}
