import type { ReactNode } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';

/** A card of the page with its heading. */
export function Section({
  title,
  action,
  children,
}: {
  title: string;
  action?: ReactNode;
  children: ReactNode;
}) {
  return (
    <Card as="section">
      <div className="mb-4 flex min-h-9 flex-wrap items-center justify-between gap-2">
        <h2>{title}</h2>
        {action}
      </div>
      {children}
    </Card>
  );
}

/** Ends an edit mode: its Save submits the form around it. */
export function EditBar({
  cancel,
  saving,
  onCancel,
}: {
  cancel: string;
  saving: boolean;
  onCancel: () => void;
}) {
  return (
    <div className="mt-6 flex justify-end gap-3 border-t border-kv-hair pt-5">
      <Button variant="secondary" disabled={saving} onClick={onCancel}>
        {cancel}
      </Button>
      <Button type="submit" disabled={saving} loading={saving}>
        {saving ? 'Saving...' : 'Save'}
      </Button>
    </div>
  );
}
