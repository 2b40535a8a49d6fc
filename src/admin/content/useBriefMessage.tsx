import { useEffect, useState } from 'react';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';

/** What became of an action, which goes after three seconds of its own, also when the next one reads the same. */
export function useBriefMessage() {
  const [message, setMessage] = useState<{ text: string; tone: 'success' | 'error' }>();
  useEffect(() => {
    if (!message) return;
    const timer = setTimeout(() => setMessage(undefined), 3000);
    return () => clearTimeout(timer);
  }, [message]);
  return {
    notice: <InSight>{message && <Notice tone={message.tone}>{message.text}</Notice>}</InSight>,
    clear: () => setMessage(undefined),
    /** For `useAction`. */
    report: (text: string, tone: 'success' | 'error') => setMessage({ text, tone }),
  };
}

export type BriefMessage = ReturnType<typeof useBriefMessage>;
