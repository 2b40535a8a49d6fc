/*
 * Shows the current level of the account, the way to the next one and the benefits that the level
 * brings. All of it comes from one UserLevelInfo, whose parts may be missing. LevelCard draws the
 * head and then either a badge for the highest level or NextLevel with its bar. The benefits are
 * looked up by level number in a table and don't come with the info.
 */
import { Award, Crown, type LucideIcon, ShieldCheck, Zap } from 'lucide-react';
import { useText } from '../../core/session/language';
import { Badge, Card } from '../../core/ui/controls/Card';
import { Fold } from '../../core/ui/controls/Fold';
import { UsageBar } from '../../core/ui/controls/UsageBar';
import { LevelDisc } from './LevelParts';
import { benefitsOf, type UserLevelInfo } from './userLevel';

/** The level that the account has, and the way to the next one. */
export function LevelCard({ info }: { info: UserLevelInfo }) {
  const t = useText();
  // Without a current level the card still stands: the disc shows a dash for the number, the name
  // is blank and the experience is 0.
  const { level, name, currentExp = 0 } = info.currentLevel ?? {};
  // isMaxLevel alone decides on the badge; a missing nextLevel isn't taken for the highest level.
  return (
    <Card as="section">
      <div className="flex items-center gap-5">
        <LevelDisc level={level} isDark className="size-20 text-xl" />
        <div className="min-w-0">
          <h2 className="text-2xl wrap-anywhere">{name}</h2>
          <p className="text-kv-body">
            {t('Current experience', '当前经验')}: {currentExp} EXP
          </p>
        </div>
      </div>
      <div className="mt-5">
        {info.isMaxLevel ? (
          <Badge tone="ok">
            <Crown aria-hidden="true" className="mr-1.5 inline size-3.5 align-[-2px]" />
            {t('Max level reached', '已达到最高级别')}
          </Badge>
        ) : (
          <NextLevel info={info} />
        )}
      </div>
      <div className="mt-5 border-t border-kv-hair pt-4">
        <Fold title={t('Historical level benefits', '历史级别权益')}>
          <OwnBenefits level={level} />
        </Fold>
      </div>
    </Card>
  );
}

function NextLevel({ info: { currentLevel, nextLevel } }: { info: UserLevelInfo }) {
  const t = useText();
  // An account that isn't at the highest level can still come without a next one. Nothing is drawn
  // then, since there is no goal to measure against.
  if (!nextLevel) return null;
  // The progress is taken as given, not derived from the two experience figures. The bar gets the
  // exact value and just the text is rounded: 66.7 reads "67%".
  const { currentExp = 0, progress = 0 } = currentLevel ?? {};
  const { name, requiredExp = 0 } = nextLevel;
  // Both figures must count from the same zero: requiredExp is the total that the next level asks
  // for, not the step from this one. With 320 of 500 the label says that 180 are to go.
  const missing = requiredExp - currentExp;
  return (
    <>
      <UsageBar
        value={progress}
        label={t(`${missing} EXP to the next level`, `距离下一级还需 ${missing} EXP`)}
        detail={`${Math.round(progress)}%`}
      />
      <p className="mt-2 text-[13px] text-kv-muted">
        {t('Next level', '下一级')}: {name} ({requiredExp} EXP)
      </p>
    </>
  );
}

/**
 * The level may be undefined, and benefitsOf has to answer for that as well, because its result is
 * taken apart at once.
 */
function OwnBenefits({ level }: { level: number | undefined }) {
  const t = useText();
  const { fee, exposure, support } = benefitsOf(level);
  // The fee is a plain string that reads the same in both languages, while exposure and support
  // are text pairs and go through t. The label is also the key of its row.
  const lines: [LucideIcon, label: string, value: string][] = [
    [Zap, t('Withdrawal fee', '提现手续费'), fee],
    [ShieldCheck, t('Task exposure', '任务曝光'), t(...exposure)],
    [Award, t('Support priority', '客服优先级'), t(...support)],
  ];
  return (
    <div className="text-sm">
      <p className="text-kv-body">
        {t(
          'These retained account rules do not describe Personal AI plans or current market availability.',
          '这些是保留的历史账户规则，不代表个人 AI 套餐或当前市场功能。',
        )}
      </p>
      <dl className="mt-2 divide-y divide-kv-hair">
        {lines.map(([Icon, label, value]) => (
          <div key={label} className="flex items-center gap-2.5 py-2.5">
            <Icon aria-hidden="true" className="size-4 shrink-0 text-kv-muted" />
            <dt>{label}</dt>
            <dd className="ml-auto font-semibold">{value}</dd>
          </div>
        ))}
      </dl>
    </div>
  );
}
