/*
 * Lays out the credit score rules in a card that unfolds: points added, points deducted, and what
 * triggers them. The texts come from the lists in creditScoreRules and nothing is calculated here,
 * so a changed rule on the server needs a change in those lists to show. Each text is a pair of
 * English and Chinese that is spread into t, which picks by language. Points draws both lists of
 * points and differs just in title, icon and colour.
 */
import { TrendingDown, TrendingUp } from 'lucide-react';
import { useText } from '../../core/session/language';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { pointsAdded, pointsDeducted, triggers } from './creditScoreRules';
import { RulesCard } from './RulesCard';

/** What the server counts for and against an account. */
export function CreditRules() {
  // Texts are translated while rendering, not in the lists, so that the same lists serve both
  // languages.
  const t = useText();
  // The English half of a heading or line is its React key, in the triggers as in Points. Two
  // entries with the same English text in one list would clash, even if their Chinese differs.
  return (
    <RulesCard title={t('How this account score is calculated', '账户信用分如何计算')}>
      <div className="flex flex-col gap-4 text-sm">
        <p className="text-kv-body">
          {t(
            'Range: 300 (very poor) to 850 (excellent), starting at 500. The score is based on your activity, verification status and account history.',
            '范围 300（很差）到 850（优秀），初始 500 分。分数根据你的活动、验证状态和账户记录计算。',
          )}
        </p>
        <div className="grid gap-4 sm:grid-cols-2">
          <Points
            title={t('Points added', '加分项')}
            rules={pointsAdded}
            Icon={TrendingUp}
            tone="text-kv-ok"
          />
          <Points
            title={t('Points deducted', '扣分项')}
            rules={pointsDeducted}
            Icon={TrendingDown}
            tone="text-kv-err"
          />
        </div>
        <section className="rounded-2xl bg-kv-soft p-4">
          <h3>{t('Trigger reference', '触发场景参考')}</h3>
          <div className="mt-3 grid gap-4 sm:grid-cols-3">
            {triggers.map(([heading, lines]) => (
              <div key={heading[0]}>
                <h4 className="font-medium">{t(...heading)}</h4>
                <ul className="mt-1.5 list-disc space-y-1 pl-4 text-kv-body marker:text-kv-muted">
                  {lines.map((line) => (
                    <li key={line[0]}>{t(...line)}</li>
                  ))}
                </ul>
              </div>
            ))}
          </div>
        </section>
      </div>
    </RulesCard>
  );
}

interface PointsProps {
  title: string;
  /**
   * Typed after pointsAdded, so pointsDeducted has to keep the same shape: name, condition and
   * points.
   */
  rules: typeof pointsAdded;
  Icon: typeof TrendingUp;
  /**
   * A text colour class, put on both the icon and the points of each rule.
   */
  tone: string;
}

/**
 * The points are text pairs too, not numbers: they are printed as written, and any sign or unit
 * has to be in the text itself.
 */
function Points({ title, rules, Icon, tone }: PointsProps) {
  const t = useText();
  return (
    <section className="rounded-2xl bg-kv-soft p-4">
      <h3 className="flex items-center gap-2">
        <Icon aria-hidden="true" className={mergeClasses('size-4', tone)} />
        {title}
      </h3>
      <dl className="mt-2 divide-y divide-kv-line">
        {rules.map(([name, condition, points]) => (
          <div key={name[0]} className="flex items-center justify-between gap-4 py-2.5">
            <dt>
              <span className="font-medium">{t(...name)}</span>
              <span className="block text-[13px] text-kv-muted">{t(...condition)}</span>
            </dt>
            <dd className={mergeClasses('font-semibold whitespace-nowrap tabular-nums', tone)}>
              {t(...points)}
            </dd>
          </div>
        ))}
      </dl>
    </section>
  );
}
