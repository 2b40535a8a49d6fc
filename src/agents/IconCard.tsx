import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { Card } from '../core/ui/controls/Card';

interface IconCardProps {
  Icon: LucideIcon;
  title: string;
  /** Stands at the right of the title. */
  action?: ReactNode;
  children: ReactNode;
}

/** A part of an agent's page, with its sign. */
export const IconCard = ({ Icon, title, action, children }: IconCardProps) => (
  <Card as="section" aria-label={title} className="min-w-0">
    <div className="mb-4 flex min-h-7 items-center justify-between gap-3">
      <h2 className="flex items-center gap-2.5 text-base">
        <Icon aria-hidden="true" className="size-[18px] text-kv-muted" />
        {title}
      </h2>
      {action}
    </div>
    {children}
  </Card>
);
