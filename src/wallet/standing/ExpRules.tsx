/*
 * Shows the experience rules and the benefits of the levels as two separate cards that unfold.
 * Both read fixed lists and tables and load nothing, so they look the same for every account. The
 * three groups of experience rules share one component, and the benefits of each level are drawn
 * by LevelTerms.
 */
import { useText } from '../../core/session/language';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { achievementExp, earnedExp, lostExp } from './expRules';
import { LevelTerms } from './LevelParts';
import { RulesCard } from './RulesCard';
import { benefitLevels } from './userLevel';

/** What the server counts as experience. */
export function ExpRules() {
  const t = useText();
  return (
    <RulesCard title={t('Historical experience rules', '历史经验规则')}>
      <div className="grid items-start gap-4 text-sm sm:grid-cols-2">
        <Rules title={t('Earn experience', '获得经验')} rules={earnedExp} />
        <div className="grid gap-4">
          <Rules title={t('Lose experience', '扣除经验')} rules={lostExp} />
          <Rules title={t('Achievement rewards', '成就奖励')} rules={achievementExp} />
        </div>
      </div>
    </RulesCard>
  );
}

/** What each level brings. */
export function LevelBenefits() {
  // The tiles follow benefitLevels in its order; a level missing from that list gets no tile,
  // whatever benefitsOf knows of it.
  const t = useText();
  return (
    <RulesCard title={t('Historical level benefits', '历史级别权益')}>
      <ul className="grid gap-2.5 text-[13px] sm:grid-cols-2">
        {benefitLevels.map((level) => (
          <li key={level} className="rounded-2xl bg-kv-soft p-3.5">
            <span className="font-semibold">Lv.{level}</span>
            <LevelTerms level={level} />
          </li>
        ))}
      </ul>
    </RulesCard>
  );
}

/**
 * Unlike the credit score rules, these carry their points as numbers, and the sign decides how
 * they look. 50 gets a plus and reads "+50 EXP"; -20 brings its own minus and turns to the error
 * colour. The English text is the key of its row, so it must be unique within a list.
 */
function Rules({ title, rules }: { title: string; rules: typeof earnedExp }) {
  const t = useText();
  return (
    <section className="rounded-2xl bg-kv-soft p-4">
      <h3>{title}</h3>
      <dl className="mt-2 divide-y divide-kv-line">
        {rules.map(([english, chinese, exp]) => (
          <div key={english} className="flex justify-between gap-4 py-2">
            <dt>{t(english, chinese)}</dt>
            <dd
              className={mergeClasses(
                'font-semibold whitespace-nowrap tabular-nums',
                exp < 0 && 'text-kv-err',
              )}
            >
              {exp > 0 && '+'}
              {exp} EXP
            </dd>
          </div>
        ))}
      </dl>
    </section>
  );
}
