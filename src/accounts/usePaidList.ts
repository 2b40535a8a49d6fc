import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { queryClient } from '../core/api/queries';
import { useText } from '../core/session/language';
import { useProblem } from '../core/ui/controls/useProblem';

/** What was paid for has to show, or people pay again: its list leads to it, or says that it is older. */
export function usePaidList(key: QueryKey) {
  const t = useText();
  const unread = useProblem();
  const [led, setLed] = useState<{ to: string }>();
  return {
    /** Follows a payment and the reload after it. A new entry is named, to be led to. */
    onPaid(name?: string) {
      if (queryClient.getQueryState(key)?.status !== 'success') {
        unread.report(
          t(
            'Your payment went through. The list below could not be read again and is from before it.',
            '付款已成功。下面的列表暂时无法刷新，显示的仍是付款前的内容。',
          ),
        );
      } else if (name) setLed({ to: name });
    },
    /** The reason to go to the entry with this name. */
    arrivalAt: (name: string | undefined) => (led?.to === name ? led : undefined),
    /** Says that the list, as it was read at this time, is older than the payment. */
    unlessReadSince: unread.unlessReadSince,
  };
}

export type PaidList = ReturnType<typeof usePaidList>;
