/*
 * Provides the common frame of the task's panels, a card with a heading and optional badge, text
 * and content, and a box for text written by users.
 */
import type { ReactNode } from 'react';
import { Card } from '../../../core/ui/controls/Card';

/**
 * Only the title is required; without a text, its paragraph is not drawn.
 */
interface PanelProps {
  title: ReactNode;
  badge?: ReactNode;
  text?: ReactNode;
  children?: ReactNode;
}

/** A part of the task's page that belongs to its state. */
export function Panel({ title, badge, text, children }: PanelProps) {
  // The negative tabIndex makes the card focusable from code but keeps it out of the tab order.
  return (
    <Card tabIndex={-1} className="flex flex-col items-start gap-4">
      <div className="w-full">
        <div className="flex flex-wrap items-center gap-2.5">
          <h2 className="wrap-anywhere">{title}</h2>
          {badge}
        </div>
        {text && <p className="mt-1.5 text-sm text-kv-body">{text}</p>}
      </div>
      {children}
    </Card>
  );
}

/** What somebody wrote, with its lines. */
export const Written = ({ children }: { children: ReactNode }) => (
  <div className="w-full rounded-2xl bg-kv-soft px-4 py-3 text-sm whitespace-pre-wrap wrap-anywhere text-kv-body">
    {children}
  </div>
);
