/*
 * Shows the credit score of the account: a summary with ring and figures, the rating bands, the
 * rules and the history of changes. Two queries, for the score and its log, go to StandingPage,
 * which waits for both and reports failures. Their data then flows down as plain props, with
 * fallbacks for what is missing, because the cards are drawn even after a failed load. The level's
 * name and marked band follow the server's creditLevel, while ring and bar follow creditScore;
 * nothing here compares the two.
 */
import { Info } from 'lucide-react';
import { useText } from '../../core/session/language';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { PercentBar } from '../../core/ui/controls/PercentBar';
import { Value } from '../Value';
import { CreditRing } from './CreditRing';
import { CreditRules } from './CreditRules';
import {
  type CreditScoreSummary,
  creditLevelOf,
  creditLevels,
  creditOf,
  useCreditScore,
  useCreditScoreLogs,
} from './creditScore';
import { HistoryCard } from './HistoryCard';
import { StandingPage } from './StandingPage';

/** How far others can rely on the account, and why. */
export function CreditScore() {
  const t = useText();
  const score = useCreditScore();
  // HistoryCard knows nothing of credit scores and reads the field "change". The entries are
  // therefore mapped below, with scoreChange renamed and the rest of the log passed on.
  const logs = useCreditScoreLogs();
  return (
    <StandingPage
      tab="credit"
      title={t('Account standing', '账户信用')}
      line={t(
        'Review your existing account score and history. This is not a measure of AI capability.',
        '查看已有的账户信用分和记录，它不代表 AI 的能力。',
      )}
      loads={[score, logs]}
    >
      <SummaryCard summary={score.data ?? {}} />
      <BandsCard current={score.data?.creditLevel} />
      <CreditRules />
      <HistoryCard
        title={t('Score history', '信用分记录')}
        empty={t('No score records yet.', '还没有信用分记录。')}
        entries={(logs.data ?? []).map(({ scoreChange, ...log }) => ({ ...log, change: scoreChange }))}
      />
      <p className="flex items-start gap-2 text-sm text-kv-muted">
        <Info aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
        {t(
          'Range: 300 (very poor) to 850 (excellent), starting at 500.',
          '范围 300（很差）到 850（优秀），初始 500 分。',
        )}
      </p>
    </StandingPage>
  );
}

/**
 * An empty summary is allowed, and it is what comes in when the score couldn't be loaded.
 */
function SummaryCard({ summary }: { summary: CreditScoreSummary }) {
  const t = useText();
  // The defaults cover missing fields, so a summary without them reads "0%" and not "undefined%".
  // creditScore has none, since creditOf and the ring take undefined themselves.
  const { creditScore, completionRate = 0, disputeRate = 0, rating = 0, completedTasks = 0 } = summary;
  // The name and description of the level are read without a check, so creditLevelOf has to return
  // a level for an undefined key too.
  const level = creditLevelOf(summary.creditLevel);
  // CreditRing makes the same call on the same score, which keeps the bar and the ring at one
  // percentage.
  const { percent } = creditOf(creditScore);
  // The ends of the scale are written out as 300 and 850, with names looked up by the keys
  // 'very_poor' and 'excellent'; renaming those keys in creditLevels affects this line as well.
  // The rank uses "||" and not "??", so a rank of 0 reads "#-" just like a missing one.
  return (
    <Card as="section">
      <div className="flex items-center gap-6 max-sm:flex-col sm:gap-10">
        <div className="text-center">
          <CreditRing creditScore={creditScore} className="size-40 text-xl" />
          <p className="mt-3 font-semibold">{t(...level.name)}</p>
        </div>
        <div className="w-full min-w-0 flex-1">
          <h2>{t('What this rating means', '评级说明')}</h2>
          <p className="mt-1 text-kv-body">{t(...level.description)}</p>
          <PercentBar percent={percent} label={t('Credit score', '信用分')} className="mt-5 h-1.5" />
          <p className="mt-2 flex justify-between gap-4 text-[13px] text-kv-muted">
            <span>300 {t(...creditLevelOf('very_poor').name)}</span>
            <span>850 {t(...creditLevelOf('excellent').name)}</span>
          </p>
        </div>
      </div>
      <dl className="mt-6 grid grid-cols-2 gap-4 border-t border-kv-hair pt-5 sm:grid-cols-5">
        <Value label={t('Completion rate', '完成率')}>{completionRate}%</Value>
        <Value label={t('Dispute rate', '纠纷率')}>{disputeRate}%</Value>
        <Value label={t('Rating', '评分')}>{rating}</Value>
        <Value label={t('Completed tasks', '已完成任务')}>{completedTasks}</Value>
        <Value label={t('Rank', '排名')}>#{summary.rank || '-'}</Value>
      </dl>
    </Card>
  );
}

/**
 * Marks the band whose key equals the server's level exactly; with undefined or an unknown key
 * none is marked. "|| undefined" makes React leave out aria-current on the others, where false
 * would be written as "false". The "from" of a band is just printed and takes no part in the
 * choice.
 */
function BandsCard({ current }: { current: string | undefined }) {
  const t = useText();
  return (
    <Card as="section">
      <h2>{t('Rating bands', '评级区间')}</h2>
      <ul className="mt-4 grid gap-2.5 sm:grid-cols-5">
        {creditLevels.map(({ key, from, name, description }) => (
          <li
            key={key}
            aria-current={key === current || undefined}
            className={mergeClasses(
              'rounded-2xl border border-kv-line p-3.5',
              key === current && 'border-kv-ink ring-1 ring-kv-ink',
            )}
          >
            <p className="text-[13px] text-kv-muted tabular-nums">{from}+</p>
            <p className="font-semibold">{t(...name)}</p>
            <p className="mt-1 text-[13px] text-kv-body">{t(...description)}</p>
          </li>
        ))}
      </ul>
    </Card>
  );
}
