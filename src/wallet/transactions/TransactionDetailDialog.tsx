/*
 * Shows one transaction in a modal: the signed amount and the type on top, then the main rows,
 * then a block of further details if there are any. Helpers turn the record into pairs of English
 * and Chinese text, and t picks the language while the rows are drawn. The dialog keeps no state
 * of its own, so the record, the names and the closing are up to the parent.
 */
import { useAuth } from '../../core/session/auth';
import { useLanguage, useText } from '../../core/session/language';
import { userIdOf } from '../../core/session/user';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { formatDateTime } from '../../core/ui/texts/dates';
import { labelOf } from '../../core/ui/texts/labels';
import { ValueRow } from '../ValueRow';
import {
  detailStatuses,
  isGain,
  type TransactionRecord,
  transactionCategory,
  transactionDetails,
  transactionLabel,
  transactionParties,
  transactionSign,
} from './transactionRecord';
import { transactionReference } from './transactionReference';

interface TransactionDetailDialogProps {
  record: TransactionRecord;
  /** Names that have been looked up, by the user's id. */
  names: Record<string, string>;
  /**
   * Called by the modal and by the button at the bottom. The dialog has no open flag, so it
   * disappears only when the parent stops rendering it.
   */
  onClose: () => void;
}

/** All that is known of a transaction. */
export function TransactionDetailDialog({ record, names, onClose }: TransactionDetailDialogProps) {
  const t = useText();
  const { language } = useLanguage();
  const me = userIdOf(useAuth().user);
  const type = transactionLabel(record);
  // This may come out empty, so the row checks it before spreading the text. Its label is shown
  // either way, with a blank value.
  const status = labelOf(detailStatuses, record.status, 'itself');
  // Label and value are both text pairs, so each has to be spread into t.
  const reference = transactionReference(record);
  // The parties depend on who is signed in and on the names looked up so far, not on the record
  // alone. They are drawn without a further call of t, because t is already passed in here. A side
  // that comes back empty gets no row at all.
  const { payer, payee } = transactionParties(record, { me, names, t });
  // An empty list drops the second block entirely, so no bare box is left behind. The English
  // label is the React key there, so the labels within one record have to differ.
  const details = transactionDetails(record);
  return (
    <Modal
      title={t('Transaction details', '交易详情')}
      closeLabel={t('Close', '关闭')}
      dismiss="buttons"
      onClose={onClose}
      className="sm:max-w-[480px]"
    >
      <div className="flex flex-col items-center gap-2 py-4">
        <p
          className={mergeClasses(
            'text-4xl font-semibold tracking-tight wrap-anywhere tabular-nums',
            isGain(record) && 'text-kv-ok',
          )}
        >
          {transactionSign(record)}
        </p>
        <Badge tone={type.tone}>{t(...type.text)}</Badge>
      </div>
      <dl className="divide-y divide-kv-hair border-y border-kv-hair text-sm">
        <ValueRow label={t('Category', '分类')}>{t(...transactionCategory(record))}</ValueRow>
        <ValueRow label={t(...reference.label)}>{t(...reference.value)}</ValueRow>
        <ValueRow label={t('Status', '状态')}>{status && t(...status.text)}</ValueRow>
        <ValueRow label={t('Time', '时间')}>{formatDateTime(record.createdAt, language)}</ValueRow>
        {payer && <ValueRow label={t('Payer', '付款方')}>{payer}</ValueRow>}
        {payee && <ValueRow label={t('Recipient', '收款方')}>{payee}</ValueRow>}
        <div className="py-3">
          <dt className="text-kv-muted">{t('Description', '描述')}</dt>
          <dd className="mt-1 wrap-anywhere">{record.description}</dd>
        </div>
      </dl>
      {details.length > 0 && (
        <dl className="mt-4 rounded-2xl bg-kv-soft px-4 py-1.5 text-sm">
          {details.map(({ label, value, tone }) => (
            <ValueRow key={label[0]} label={t(...label)} tone={tone}>
              {value}
            </ValueRow>
          ))}
        </dl>
      )}
      <Button variant="secondary" size="lg" onClick={onClose} className="mt-6 w-full">
        {t('Close', '关闭')}
      </Button>
    </Modal>
  );
}
