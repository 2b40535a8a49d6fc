import type { ReactNode } from 'react';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { ConsoleLanguage } from './consoleLanguage';

interface AdminPageProps {
  /** For pages whose texts are not Chinese. */
  lang?: 'en';
  title: ReactNode;
  /** One line under the title. */
  line?: string;
  /** The way back to the list that this page belongs to. */
  back?: { to: string; label: string };
  /** The page's buttons, right of the title. */
  actions?: ReactNode;
  children: ReactNode;
}

export function AdminPage({ lang, title, line, back, actions, children }: AdminPageProps) {
  return (
    <ConsoleLanguage value={lang ?? 'zh'}>
      <main lang={lang} className="flex flex-col gap-4">
        <header className="flex flex-wrap items-center justify-between gap-3">
          <div>
            <div className="flex flex-wrap items-baseline gap-x-4">
              {back && (
                <ScreenLink
                  to={back.to}
                  className="kovalo-reach text-[13px] text-kv-body underline-offset-4 hover:text-kv-ink hover:underline"
                >
                  {back.label}
                </ScreenLink>
              )}
              <h1 className="text-xl">{title}</h1>
            </div>
            {line && <p className="text-[13px] text-kv-muted">{line}</p>}
          </div>
          {actions}
        </header>
        {children}
      </main>
    </ConsoleLanguage>
  );
}
