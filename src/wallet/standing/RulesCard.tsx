import type { ReactNode } from 'react';
import { Card } from '../../core/ui/Card';
import { Fold } from '../../core/ui/Fold';

/** A part of a page that few people need: its title unfolds it. */
export const FoldCard = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card as="section">
    <Fold
      title={title}
      className="w-full justify-between text-[19px] leading-snug font-semibold tracking-tight text-kv-ink"
    >
      {children}
    </Fold>
  </Card>
);
