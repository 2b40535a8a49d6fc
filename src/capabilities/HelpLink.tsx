import { safeLinkHref } from '../core/links';
import { type Language, textIn } from '../core/session/texts';

/** Leads to a provider's own instructions; nothing where it names none. */
export function HelpLink({ to, language }: { to: string | undefined; language: Language }) {
  const href = safeLinkHref(to);
  if (!href) return null;
  return (
    <a
      href={href}
      target="_blank"
      rel="noopener noreferrer"
      className="kovalo-reach font-medium text-kv-ink underline underline-offset-4"
    >
      {textIn(language)('How to', '查看说明')}
    </a>
  );
}
