import type { ReactNode } from 'react';

interface AdminPageProps {
  /** For pages whose texts are not Chinese. */
  lang?: 'en';
  title: string;
  /** One line under the title. */
  line?: string;
  /** The page's buttons, right of the title. */
  actions?: ReactNode;
  children: ReactNode;
}

export function AdminPage({ lang, title, line, actions, children }: AdminPageProps) {
  return (
    <main lang={lang} className="flex flex-col gap-4">
      <header className="flex flex-wrap items-center justify-between gap-3">
        <div>
          <h1 className="text-xl">{title}</h1>
          {line && <p className="text-[13px] text-kv-muted">{line}</p>}
        </div>
        {actions}
      </header>
      {children}
    </main>
  );
}
