/*
 * Shows how far the installation of the skills has come: a sentence with the percentage, a bar
 * while it runs, and a chip for each skill. It keeps nothing of its own, so it moves on only when
 * it is given a newer progress.
 */
import { Check } from 'lucide-react';
import { useChatText } from '../../chat/view/openChat';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { PercentBar } from '../../core/ui/controls/PercentBar';
import { KovaloSpinner } from '../../core/ui/loading/Spinner';
import { installedPercent, isInstalling, type SkillProgress } from './occupation';

/** The skills of the occupation, which are installed one after the other. */
export function SkillInstallation({ progress }: { progress: SkillProgress }) {
  const t = useChatText();
  // The count is the server's own where it sends one, while the chips follow the state of each
  // item, so the two need not change in step.
  const { installedCount, total, items } = progress;
  // The end is told by `allReady`, not by the count: 4 of 4 without that flag still reads as
  // configuring, at 100%.
  const installing = isInstalling(progress);
  // Rounded to a whole number, so 2 of 3 gives 67. The number stays at 0 even where the bar has
  // its minimum width.
  const percent = installedPercent(progress);
  const text = installing
    ? t(
        `Configuring role skills in background (${installedCount}/${total})… You can chat normally while this finishes.`,
        `正在后台配置岗位技能（${installedCount}/${total}）… 你可以直接去聊天，装好后自动生效。`,
      )
    : t(`All ${total} official role skills are ready.`, `该职业配套的 ${total} 个官方生产级技能已全部就绪。`);
  // A skill in any state other than "installed" or "installing" gets a plain chip with neither
  // tick nor spinner.
  return (
    <div className="flex flex-col gap-3 border-t border-kv-hair pt-4">
      <p className="flex justify-between gap-4">
        <span>{text}</span>
        <span className="tabular-nums">{percent}%</span>
      </p>
      {/* Where nothing is installed yet, a piece of the bar shows that something goes on. */}
      {installing && <PercentBar percent={percent} label={text} className="*:min-w-[12%]" />}
      <ul className="flex flex-wrap gap-2">
        {items.map(({ slug, state }) => (
          <li
            key={slug}
            className={mergeClasses(
              'flex min-h-7 items-center gap-1.5 rounded-full bg-kv-chip px-3 text-[13px] text-kv-muted',
              state === 'installed' && 'bg-kv-ok-bg text-kv-ok',
            )}
          >
            {state === 'installed' && (
              <Check role="img" aria-label={t('Installed', '已安装')} className="size-3.5" />
            )}
            {state === 'installing' && <KovaloSpinner size={14} />}
            {slug}
          </li>
        ))}
      </ul>
    </div>
  );
}
