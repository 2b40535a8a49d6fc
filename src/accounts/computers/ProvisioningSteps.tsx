/*
 * Shows how far the setup of an AI computer has come, as a bar and as a list of steps. The state
 * is turned into a number of finished steps, and that one number drives both. Steps with an index
 * below it are ticked, the one at the index is in progress, and later ones are dimmed.
 */
import { Check } from 'lucide-react';
import { useText } from '../../core/session/language';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';

/** How many steps of the setup are done in a state. */
const stepsDone: Record<string, number> = { binding: 2, awaiting_ready: 3, active: 5 };

export function ProvisioningSteps({ state }: { state: string }) {
  const t = useText();
  // The order is the order of progress, and the five entries match the 5 of 'active'. The texts
  // also serve as React keys, so no two may be equal.
  const steps = [
    t('Subscription confirmed', '订阅已确认'),
    t('Allocating your dedicated environment', '正在分配专属运行环境'),
    t('Connecting your AI', '正在连接你的 AI'),
    t('Running safety checks', '正在进行安全检查'),
    t('Your AI is ready', '你的 AI 已准备就绪'),
  ];
  // A state without an entry counts as one finished step, so the second one pulses. With
  // 'binding', 2 of 5 steps fill the bar to 40%. With 'active' it is full, and no index equals 5,
  // so nothing is marked as in progress.
  const done = stepsDone[state] ?? 1;
  return (
    <div>
      <div
        role="progressbar"
        aria-label={t('Setup progress', '开通进度')}
        aria-valuemin={0}
        aria-valuemax={steps.length}
        aria-valuenow={done}
        className="mb-4 h-1.5 overflow-hidden rounded-full bg-white"
      >
        <div
          style={{ width: `${(done / steps.length) * 100}%` }}
          className="h-full rounded-full bg-kv-accent transition-[width] duration-700"
        />
      </div>
      <ol className="flex flex-col gap-2 text-sm">
        {steps.map((step, index) => (
          <li
            key={step}
            className={mergeClasses(
              'flex items-center gap-2.5',
              index === done && 'font-medium',
              index > done && 'text-kv-muted opacity-70',
            )}
          >
            <span className="flex size-5 shrink-0 items-center justify-center" aria-hidden="true">
              {index < done ? (
                <Check className="size-4 text-kv-ok" strokeWidth={3} />
              ) : (
                <span
                  className={mergeClasses(
                    'size-2 rounded-full bg-kv-faint',
                    index === done && 'size-2.5 animate-pulse bg-kv-accent',
                  )}
                />
              )}
            </span>
            {step}
            {index === done && <span className="sr-only">{t('(in progress)', '（进行中）')}</span>}
          </li>
        ))}
      </ol>
    </div>
  );
}
