/*
 * Lets the owner change the cells of one ledger row in a modal form and sends the changes for the
 * assistant to write back. The form is compared with the entry on each render, and the outcome
 * decides whether a submit sends anything, how the dialog may be dismissed and whether leaving is
 * guarded. useAction runs the request and supplies busy and error; success closes the dialog,
 * while a failure leaves it open with the typed text.
 */
import { type FormEvent, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { DateInput } from '../../core/ui/controls/DateInput';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { InSight } from '../../core/ui/controls/InSight';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { type AccountingEntry, cellOf, changesIn, fitsDateField, formOf } from './entries';
import { editEntry, editFailure } from './entryEdits';
import { ledgerColumnLabel } from './ledgerColumns';
import type { Ledger } from './ledgerList';

interface LedgerEntryEditDialogProps {
  ledger: Ledger;
  entry: AccountingEntry;
  onClose: () => void;
}

/** Corrects a row of a ledger. The assistant writes it into the file afterwards. */
export function LedgerEntryEditDialog({ ledger, entry, onClose }: LedgerEntryEditDialogProps) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // The initializer runs on the first render only, so a new entry object passed in later doesn't
  // overwrite what was typed.
  const [form, setForm] = useState(() => formOf(entry));
  const [isUnchanged, setUnchanged] = useState(false);
  const { run, busy, error } = useAction(
    (changes: Record<string, string>) => editEntry(teamId, ledger, entry, changes),
    { failure: (cause) => `${t('Edit failed', '编辑失败')}: ${editFailure(cause)}`, done: onClose },
  );
  const changes = changesIn(entry, form);
  const hasChanges = Object.keys(changes).length > 0;
  useLeaveGuard(busy || hasChanges);

  function submit(event: FormEvent) {
    event.preventDefault();
    // Set on each submit, so the message about an unchanged form disappears with the next submit
    // that has changes. Nothing waits for run, because its outcome arrives through error or
    // onClose.
    setUnchanged(!hasChanges);
    if (hasChanges) void run(changes);
  }
  const title = t('Edit Entry', '编辑记录');
  // The message about an unchanged form goes before an error left from an earlier attempt, as it
  // belongs to the latest submit.
  const problem = isUnchanged ? t('No editable fields', '无允许编辑的字段') : error;
  return (
    <Modal
      title={title}
      closeLabel={t('Close', '关闭')}
      busy={busy}
      dismiss={hasChanges ? 'buttons' : 'anyhow'}
      onClose={onClose}
    >
      <p className="truncate text-sm text-kv-muted">
        {entry.sectionTitle || entry.ledgerType} — {cellOf(entry, 'title') || entry.title || title}
      </p>
      <form onSubmit={submit}>
        <fieldset disabled={busy} className="mt-4 grid gap-4 sm:grid-cols-2">
          {Object.entries(form).map(([column, text]) => {
            // A date cell whose text doesn't fit the date field gets a plain input instead. The
            // check reads the entry's own cell and not the typed text, so the field can't change
            // its kind, and lose focus, while someone types.
            const Field = column === 'date' && fitsDateField(cellOf(entry, column)) ? DateInput : Input;
            return (
              <FieldLabel key={column}>
                {ledgerColumnLabel(column, t)}
                <Field value={text} onChange={({ target }) => setForm({ ...form, [column]: target.value })} />
              </FieldLabel>
            );
          })}
        </fieldset>
        <InSight className="mt-4">{problem && <Notice>{problem}</Notice>}</InSight>
        <DialogActions>
          <Button variant="secondary" disabled={busy} onClick={onClose}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" loading={busy} disabled={busy}>
            {busy ? t('Syncing with Agent…', 'Agent 正在同步…') : t('Save', '保存')}
          </Button>
        </DialogActions>
        {busy && (
          <p role="status" className="mt-3 text-right text-[13px] text-kv-muted">
            {t('Waiting for Agent to write back…', '等待 Agent 回写…')}
          </p>
        )}
      </form>
    </Modal>
  );
}
