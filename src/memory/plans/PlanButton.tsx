/*
 * Draws one memory plan as a single large button with its texts, its price and a note from the
 * dialog. It keeps no state, so whether a press closes the dialog, renews or changes the plan is
 * decided by the onClick it gets. The aria attributes are left out when they don't apply, instead
 * of being set to false.
 */
import { useChatText } from '../../chat/view/openChat';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { KovaloSpinner } from '../../core/ui/loading/Spinner';
import type { MemoryPlan } from './planTexts';

interface PlanButtonProps {
  plan: MemoryPlan;
  /** How long the present plan lasts, or what another one costs now. */
  note: string | false;
  isCurrent: boolean;
  /** The change to it goes on. */
  isPending: boolean;
  /**
   * The dialog sets this for all plans while one is changing, whereas isPending marks just the
   * plan that is changed to.
   */
  disabled: boolean;
  onClick: () => void;
}

/**
 * Looked up by tier, so a further tier needs a tone here too.
 */
const nameTones = { free: 'text-kv-body', pro: 'text-kv-accent', max: 'text-kv-warn' };

/** A memory plan; a press on it begins the change. */
export function PlanButton({ plan, note, isCurrent, isPending, disabled, onClick }: PlanButtonProps) {
  const t = useChatText();
  return (
    <button
      type="button"
      disabled={disabled}
      aria-current={isCurrent || undefined}
      aria-busy={isPending || undefined}
      onClick={onClick}
      className={mergeClasses(
        'flex flex-col gap-1 rounded-2xl border border-kv-line p-4 text-left transition-colors enabled:hover:bg-kv-soft',
        'disabled:cursor-not-allowed disabled:opacity-60',
        isCurrent && 'border-kv-ink bg-kv-soft ring-1 ring-kv-ink',
      )}
    >
      <span className="flex flex-wrap items-center gap-x-2.5 gap-y-1">
        <strong className={mergeClasses('text-base', nameTones[plan.tier])}>{plan.name}</strong>
        {plan.isRecommended && <Badge tone="info">{t('Recommended for everyday use', '推荐日常使用')}</Badge>}
        {isPending && <KovaloSpinner size={16} />}
        <span className="ml-auto font-medium">{plan.price}</span>
      </span>
      <span>{plan.scope}</span>
      <span className="text-[13px] text-kv-muted">✓ {plan.features}</span>
      <span className="text-[13px] text-kv-muted">💡 {plan.advantage}</span>
      {note && <span className="mt-1 font-medium">{note}</span>}
    </button>
  );
}
