/*
 * Offers two buttons, one to correct a user's balance and one to freeze a part of it, each with a
 * form dialog. Both are the same component, and a `BalanceWork` supplies the texts, the choices
 * and the end of the request's path. Confirming checks that the fields are filled and sends the
 * change together with a way to look up recent bookings. Success reloads the account and closes
 * the dialog, while a failure leaves it open with its text.
 */
import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { explain } from '../../../core/api/errors';
import { logFailure } from '../../../core/api/logFailure';
import type { Trace } from '../../../core/api/newest';
import { path } from '../../../core/api/path';
import { Button, type ButtonVariant } from '../../../core/ui/controls/Button';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import { tell } from '../../../core/ui/dialogs/browserDialogs';
import { adminClient } from '../../kit/adminClient';
import { FormDialog } from '../../kit/FormDialog';
import { useAdminAction } from '../../kit/useAdminAction';

/** What the dialogs about somebody's balance don't share. */
interface BalanceWork {
  title: string;
  variant?: ButtonVariant;
  confirm: string;
  /**
   * The last part of the request's path, as in `/users/1/credits/freeze`.
   */
  change: string;
  /**
   * The first option is chosen at the start, so the order counts. The values are sent as `type`,
   * the texts are only shown.
   */
  kind: { label: string; options: [value: string, text: string][] };
  /** The text that says why, by its name in the request. */
  why: { name: string; label: string; placeholder: string };
  /**
   * Told when the amount or the text is still empty. Nothing is sent then.
   */
  missing: string;
  failure: string;
  /** Stands before a failure in the browser's console. */
  tag: string;
}

const adjustment: BalanceWork = {
  title: '调整USD',
  confirm: '确认调整',
  change: 'adjustable',
  kind: {
    label: '操作类型:',
    options: [
      ['increase', '增加USD'],
      ['decrease', '扣减USD'],
    ],
  },
  why: { name: 'note', label: '备注:', placeholder: '调整原因说明' },
  missing: '请填写调整金额和备注',
  failure: '调整USD失败',
  tag: '调整credits错误:',
};

const freeze: BalanceWork = {
  title: '冻结USD',
  variant: 'danger-outline',
  confirm: '确认冻结',
  change: 'freeze',
  kind: {
    label: '冻结类型:',
    options: [
      ['manual_freeze', '手动冻结'],
      ['security', '安全冻结'],
      ['dispute', '争议冻结'],
    ],
  },
  why: { name: 'reason', label: '原因:', placeholder: '冻结原因说明' },
  missing: '请填写冻结金额和原因',
  failure: '冻结USD失败',
  tag: '冻结credits错误:',
};

interface BalanceDialogProps {
  userId: string;
  /** The record that shows the balance. */
  account: QueryKey;
  /** Tells whether the change was booked. */
  newest: Trace;
}

export const AdjustBalanceDialog = (props: BalanceDialogProps) => (
  <BalanceDialog work={adjustment} {...props} />
);

export const FreezeFundsDialog = (props: BalanceDialogProps) => <BalanceDialog work={freeze} {...props} />;

/** A button with its dialog. What was typed outlives the dialog until it was sent. */
function BalanceDialog({ work, userId, account, newest }: BalanceDialogProps & { work: BalanceWork }) {
  const { title, variant = 'outline', confirm, change, kind, why, missing, failure, tag } = work;
  const [isOpen, setOpen] = useState(false);
  // Here `why` is the field's name for both kinds of work. It gets its real name, `note` or
  // `reason`, only in the request.
  const [form, setForm] = useState({ type: kind.options[0]?.[0] ?? '', amount: '', why: '' });
  const send = useAdminAction(
    () => {
      const { type } = form;
      const amount = Number(form.amount);
      // Names the change in words for the operator, such as "增加USD 10".
      const name = `${kind.options.find(([value]) => value === type)?.[1]} ${amount}`;
      // A change whose answer got lost may still have been booked. With the name and `newest`, the
      // next try can show the latest bookings and ask before it sends the same amount again.
      return adminClient
        .pay(
          path`/users/${userId}/credits/${change}`,
          { amount, type, [why.name]: form.why },
          { name, newest },
        )
        .catch(logFailure(tag));
    },
    {
      failure: explain(failure),
      success: ({ message = '' }) => message,
      reloads: [account],
      // Runs after success only. The chosen type stays for the next change, but amount and text
      // are emptied, so reopening the dialog can't repeat the booking by a mere click.
      done() {
        setOpen(false);
        setForm({ ...form, amount: '', why: '' });
      },
    },
  );
  const fields: Field<keyof typeof form>[] = [
    { name: 'type', label: kind.label, kind: 'select', options: kind.options },
    { name: 'amount', label: '金额:', kind: 'money', placeholder: '输入金额' },
    { name: 'why', label: why.label, kind: 'textarea', placeholder: why.placeholder },
  ];

  return (
    <>
      <Button variant={variant} size="sm" onClick={() => setOpen(true)}>
        {title}
      </Button>
      {isOpen && (
        <FormDialog
          title={title}
          confirm={confirm}
          busy={send.busy}
          onConfirm={() => (form.amount && form.why ? send.run() : tell(missing))}
          onClose={() => setOpen(false)}
        >
          <FieldTable
            fields={fields}
            values={form}
            onChange={(changes) => setForm({ ...form, ...changes })}
            disabled={send.busy}
          />
        </FormDialog>
      )}
    </>
  );
}
