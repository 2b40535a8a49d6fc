import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { Notice } from '../../core/ui/controls/Notice';
import { formatUsd } from '../money';
import type { Attempt } from './depositState';

/** Stands before the next payment while nobody knows what became of the last one. */
export function UnansweredPayment({ attempt, onChecked }: { attempt: Attempt; onChecked: () => void }) {
  const t = useText();
  const amount = formatUsd(attempt.amount);
  return (
    <Notice tone="warning">
      <p>
        {t(
          `Your payment of ${amount} has no answer yet and may have gone through. Please check your balance before you pay again.`,
          `你的 ${amount} 付款尚未收到答复，可能已经成功。再次付款前请先查看余额。`,
        )}
      </p>
      <Button variant="outline" size="sm" className="mt-3" onClick={onChecked}>
        {t('I have checked my balance', '我已查看余额')}
      </Button>
    </Notice>
  );
}
