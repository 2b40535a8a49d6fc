/*
 * Draws one section of a ledger as a table with a row for each entry, ending in a column of icon
 * buttons. Which buttons a row gets follows from its entry: whether it can be edited, waits for
 * its write-back, failed, ran into a conflict or is read-only. The table keeps no state: a press
 * on Edit hands the entry to the parent, and a late write-back is checked again through
 * writeBacks.
 */
import { Hourglass, Lock, type LucideIcon, Pencil, RotateCw, TriangleAlert } from 'lucide-react';
import { useChatText } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { IconButton } from '../../core/ui/controls/Button';
import { ScrollArea } from '../../core/ui/controls/ScrollArea';
import { notify } from '../../core/ui/dialogs/notify';
import { type AccountingEntry, canEdit, cellOf, isEditPending, type LedgerSection } from './entries';
import type { WriteBacks } from './entryEdits';
import { ledgerColumnLabel } from './ledgerColumns';

interface RowActionsProps {
  /**
   * Asked for each pending row whether its wait has become too long, which turns the hourglass
   * into a button that checks again.
   */
  writeBacks: WriteBacks;
  /** Another page takes the place of this one. */
  isLeaving: boolean;
  onEdit: (entry: AccountingEntry) => void;
}

/** A table of a ledger's file. What can be done about a row stays in view beside it. */
export function LedgerTable({ title, columns, rows, ...actions }: LedgerSection & RowActionsProps) {
  // What remains in actions after title, columns and rows were taken out goes to each row as it
  // is, so another field in RowActionsProps reaches RowActions without a change here.
  const t = useChatText();
  return (
    <div>
      <h5 className="text-sm font-medium text-kv-body">{title}</h5>
      <ScrollArea label={title} className="mt-2 rounded-2xl border border-kv-line">
        <table className="w-max min-w-full text-left text-sm">
          <thead className="text-[13px] whitespace-nowrap text-kv-muted">
            <tr>
              {columns.map((column) => (
                <th key={column} scope="col" className="px-3 py-2 font-medium first:pl-4">
                  {ledgerColumnLabel(column, t)}
                </th>
              ))}
              <th scope="col" className={`${actionCell} font-medium`}>
                {t('Act', '操作')}
              </th>
            </tr>
          </thead>
          <tbody className="align-top">
            {drawEach(rows, (row) => (
              <tr key={row.id} className="border-t border-kv-hair">
                {columns.map((column) => (
                  <td key={column} className="max-w-72 px-3 py-2.5 wrap-anywhere first:pl-4">
                    {cellOf(row, column) || '—'}
                  </td>
                ))}
                <td className={actionCell}>
                  <RowActions entry={row} {...actions} />
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      </ScrollArea>
    </div>
  );
}

/**
 * Shared by the header and body cells, so that the whole column sticks to the right edge while a
 * wide table scrolls sideways. The white background keeps the cells passing beneath from showing
 * through, and the shadow draws the line on the left.
 */
const actionCell = 'sticky right-0 bg-white px-2 py-1 text-center shadow-[-1px_0_var(--color-kv-line)]';

/**
 * The signs are checked independently, so a row may show more than one, such as a pencil beside
 * the triangle of a failed write if canEdit allows another try. When a failure or conflict comes
 * without a patchError, a fixed code stands in as the label, because the label is all that
 * explains the icon.
 */
function RowActions({ entry, writeBacks, isLeaving, onEdit }: RowActionsProps & { entry: AccountingEntry }) {
  const t = useChatText();
  const { patchStatus, patchError, readonlyReason } = entry;
  // Pencil and lock both hang on this value, so they never appear together. A row that can't be
  // edited and gives no reason gets neither.
  const isEditable = canEdit(entry);
  return (
    <span className="inline-flex">
      {isEditable && (
        <Sign Icon={Pencil} label={t('Edit', '编辑')} disabled={isLeaving} onPress={() => onEdit(entry)} />
      )}
      {isEditPending(entry) &&
        (writeBacks.isLate(entry.id) ? (
          <Sign
            Icon={RotateCw}
            label={`${t('Sync timeout', '同步超时')} — ${t('Click to recheck status', '点击重新检查状态')}`}
            onPress={writeBacks.recheck}
          />
        ) : (
          <Sign Icon={Hourglass} label={t('Waiting for Agent to write back…', '等待 Agent 回写…')} />
        ))}
      {patchStatus === 'patch_failed' && (
        <Sign Icon={TriangleAlert} label={patchError || 'plugin_write_failed'} />
      )}
      {patchStatus === 'patch_conflict' && (
        <Sign Icon={TriangleAlert} label={patchError || 'row_hash_not_found'} />
      )}
      {!isEditable && readonlyReason && <Sign Icon={Lock} label={readonlyReason} />}
    </span>
  );
}

interface SignProps {
  Icon: LucideIcon;
  label: string;
  disabled?: boolean;
  /**
   * Left out for signs that only inform: a press then shows the label as a notification. Passing a
   * function replaces that default.
   */
  onPress?: () => void;
}

/** Does what it says; where there is nothing to do, it says it to a finger as well. */
const Sign = ({ Icon, label, disabled, onPress = () => notify(label, 'info') }: SignProps) => (
  <IconButton label={label} size={32} disabled={disabled} onClick={onPress}>
    <Icon aria-hidden="true" className="size-4" />
  </IconButton>
);
