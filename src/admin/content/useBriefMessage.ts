import { useEffect, useState } from 'react';

/** A message that goes after three seconds of its own, also when the next one reads the same. */
export function useBriefMessage() {
  const [message, setMessage] = useState({ text: '' });
  useEffect(() => {
    if (!message.text) return;
    const timer = setTimeout(() => setMessage({ text: '' }), 3000);
    return () => clearTimeout(timer);
  }, [message]);
  return [message.text, (text: string) => setMessage({ text })] as const;
}
