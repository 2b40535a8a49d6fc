import { Button } from '../core/ui/controls/Button';

interface RowButtonsProps {
  busy: boolean;
  /** The work of the first button goes on. */
  loading?: boolean;
  /** What the first button says: it connects something, or changes what is connected. */
  set: string;
  onSet: () => void;
  /** What the second one says, where there is something to take away. */
  remove: string | false | null | undefined;
  onRemove: () => void;
}

/** What an owner does with a key, a mailbox or an account. */
export const RowButtons = ({ busy, loading, set, onSet, remove, onRemove }: RowButtonsProps) => (
  <div className="flex flex-wrap gap-2">
    <Button variant="outline" size="sm" disabled={busy} loading={loading} onClick={onSet}>
      {set}
    </Button>
    {remove && (
      <Button variant="ghost" size="sm" disabled={busy} onClick={onRemove}>
        {remove}
      </Button>
    )}
  </div>
);
