import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { Notice } from '../../core/ui/controls/Notice';

/** Stands before the next payment while nobody knows what became of the last one. */
export function UnansweredPayment({ onChecked }: { onChecked: () => void }) {
  const t = useText();
  return (
    <Notice tone="warning">
      <p>
        {t(
          'Your last payment has no answer yet and may have gone through. Please check your balance before you pay again.',
          '你的上一笔付款尚未收到答复，可能已经成功。再次付款前请先查看余额。',
        )}
      </p>
      <Button variant="outline" size="sm" className="mt-3" onClick={onChecked}>
        {t('I have checked my balance', '我已查看余额')}
      </Button>
    </Notice>
  );
}
