import { useNavigate } from 'react-router';
import { ApiError } from '../../core/api/errors';
import { isRecord } from '../../core/records';
import { ask } from '../../core/ui/dialogs/browserDialogs';

/** How much the server wants the wallet to hold, if that is why it refused. */
export function requiredBy(error: unknown): unknown {
  const data = error instanceof ApiError ? error.body.data : undefined;
  return isRecord(data) ? data.required : undefined;
}

/** After a refusal for want of money: offers the way to the deposit page. */
export function useDepositOffer() {
  const navigate = useNavigate();
  return (error: unknown) => {
    const text = error instanceof Error ? error.message : '';
    if (!text.includes('balanceInsufficient') && !requiredBy(error)) return;
    if (ask('Insufficient balance, go to recharge page?')) navigate('/wallet/deposit');
  };
}
