/*
 * Draws one notice from a budget and a balance. The deposit and the shortfall are both worked out
 * by newTask; the component formats the amounts and picks the tone and the wording.
 */
import { Notice } from '../../core/ui/controls/Notice';
import { formatAmount } from '../../wallet/money';
import { depositFor, missingFor, type NewTask } from './newTask';

/** What a new task holds back in the wallet, and whether there is enough of it. */
export function FreezeNotice({ budget, available }: { budget: NewTask['budget']; available: number }) {
  const [deposit, has] = [formatAmount(depositFor(budget)), formatAmount(available)];
  // Decided on the raw figures, not on the formatted strings above, so rounding for display cannot
  // tip the result. A shortfall of 0 counts as enough.
  const isShort = missingFor(budget, available) > 0;
  return (
    <Notice tone={isShort ? 'warning' : 'info'}>
      <p className="font-medium">Credit Freeze Notice</p>
      <p className="mt-0.5">Posting task will freeze 10% of budget as deposit (min 0.1)</p>
      <p className="mt-1.5">
        {isShort
          ? `⚠️ Need to freeze ${deposit}  USD. Available balance:  ${has}, Insufficient balance!`
          : `✅ Available balance ${has} Sufficient to freeze ${deposit}`}
      </p>
    </Notice>
  );
}
