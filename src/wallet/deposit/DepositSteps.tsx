/*
 * Draws the four stages of a top-up as a numbered list. The step is turned into a position, and
 * comparing each stage's position with it decides between a tick, the highlight and a plain
 * number.
 */
import { Check } from 'lucide-react';
import { useText } from '../../core/session/language';
import type { TextPair } from '../../core/session/texts';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import type { DepositStep } from './depositState';

/**
 * The order counts: an index in this list is what places refers to.
 */
const names: TextPair[] = [
  ['Amount', '金额'],
  ['Payment method', '支付方式'],
  ['Pay', '支付'],
  ['Result', '结果'],
];
/**
 * Five steps share four stages, as crediting still belongs to 'Pay'.
 */
const places: Record<DepositStep, number> = { amount: 0, method: 1, paying: 2, crediting: 2, result: 3 };

/** The way of a top-up, and how far the person is. */
export function DepositSteps({ step }: { step: DepositStep }) {
  const t = useText();
  // For 'method' this is 1: 'Amount' gets a tick, 'Payment method' is highlighted as 2, and the
  // last two show 3 and 4 in grey.
  const current = places[step];
  return (
    <ol aria-label={t('Top-up steps', '充值步骤')} className="grid grid-cols-4 gap-2 text-center text-[13px]">
      {names.map((name, place) => (
        <li
          key={name[0]}
          aria-current={place === current ? 'step' : undefined}
          className={mergeClasses(
            'flex flex-col items-center gap-1.5 text-kv-muted',
            place === current && 'font-medium text-kv-ink',
          )}
        >
          <span
            className={mergeClasses(
              'flex size-7 items-center justify-center rounded-full bg-kv-chip tabular-nums',
              place < current && 'bg-kv-ok-bg text-kv-ok',
              place === current && 'bg-kv-ink text-white',
            )}
          >
            {place < current ? <Check aria-hidden="true" className="size-4" /> : place + 1}
          </span>
          {t(...name)}
        </li>
      ))}
    </ol>
  );
}
