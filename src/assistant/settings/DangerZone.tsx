import type { ReactNode } from 'react';
import { useChatText } from '../../chat/view/openChat';

/** What can't be taken back easily, with a line that says why. */
export function DangerZone({ text, children }: { text: string; children: ReactNode }) {
  const t = useChatText();
  return (
    <section className="mt-8 rounded-3xl border border-kv-err-line p-5">
      <h4 className="font-semibold text-kv-err">{t('Danger zone', '危险区')}</h4>
      <p className="mt-1 text-sm text-kv-muted">{text}</p>
      <div className="mt-4 flex flex-wrap gap-2">{children}</div>
    </section>
  );
}
