import { ArrowLeft } from 'lucide-react';
import type { ReactNode } from 'react';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { LoadingSpinner } from '../../core/ui/loading/Spinner';
import { formatAmount, formatWhole } from '../money';
import type { Attempt } from './depositState';
import type { ProviderOrder } from './paymentPath';

/** What the views of a payment on this page have in common. */
export interface PaymentViewProps {
  attempt: Attempt;
  /** Comes a moment after the view. */
  order: ProviderOrder | undefined;
  onPaid: () => void;
  /** Leads back to the ways of paying. */
  onLeave: () => void;
}

export function PaymentHead({ title, amount }: { title: string; amount: number }) {
  const t = useText();
  const [whole, toPay] = [formatWhole(amount), formatAmount(amount)];
  return (
    <header>
      <h2>{title}</h2>
      <p className="mt-1 text-kv-body">
        {t(`Top up ${whole} USD · pay US$${toPay}`, `充值 ${whole} USD · 应付 US$${toPay}`)}
      </p>
    </header>
  );
}

export function OtherMethodButton(props: { disabled?: boolean; onClick: () => void }) {
  const t = useText();
  return (
    <Button variant="ghost" size="sm" className="self-center" {...props}>
      <ArrowLeft aria-hidden="true" className="size-4" />
      {t('Choose another payment method', '选择其他支付方式')}
    </Button>
  );
}

/** Stands for the whole step while nothing is to be done. */
export function Waiting({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <div role="status" className="flex flex-col items-center gap-2 py-12 text-center">
      <LoadingSpinner size="lg" className="mb-2" />
      <h2>{title}</h2>
      {children && <p className="text-kv-body">{children}</p>}
    </div>
  );
}
