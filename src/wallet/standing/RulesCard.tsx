/*
 * Wraps a set of account rules in a card with a foldable title. The note that they are separate
 * from current plans comes first in the fold, so each set of rules carries it without its caller
 * having to add it.
 */
import type { ReactNode } from 'react';
import { useText } from '../../core/session/language';
import { Card } from '../../core/ui/controls/Card';
import { Fold } from '../../core/ui/controls/Fold';

/** Rules of the account from earlier days, which few people need: their title unfolds them. */
export function RulesCard({ title, children }: { title: string; children: ReactNode }) {
  const t = useText();
  return (
    <Card as="section">
      <Fold
        title={title}
        className="w-full justify-between text-[19px] leading-snug font-semibold tracking-tight text-kv-ink"
      >
        <p className="mb-4 text-sm text-kv-body">
          {t(
            'Retained account rules are separate from Personal AI plans and current market availability.',
            '保留的历史账户规则，与个人 AI 套餐和当前市场功能无关。',
          )}
        </p>
        {children}
      </Fold>
    </Card>
  );
}
