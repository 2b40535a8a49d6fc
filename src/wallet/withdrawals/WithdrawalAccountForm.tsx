/*
 * Edits one payout account or takes a new one, and saves it. The typed details live in a waiting
 * form that can be found again on a later visit, while the account number is held apart in plain
 * component state and is lost with the component. Saving joins the two, and cancelling or a
 * finished save drops the waiting details. Both number and details are set up when the component
 * mounts, so the parent has to mount a fresh form for another account.
 */
import { type FormEvent, useState } from 'react';
import { ApiError, reason } from '../../core/api/errors';
import { useText } from '../../core/session/language';
import type { TextPair } from '../../core/session/texts';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input, Select } from '../../core/ui/controls/fields';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { useAction } from '../../core/ui/controls/useAction';
import { tell } from '../../core/ui/dialogs/browserDialogs';
import { notify } from '../../core/ui/dialogs/notify';
import { useArrival } from '../../core/ui/focus/useArrival';
import { balanceKey } from '../balance';
import {
  accountsKey,
  accountTypes,
  emptyAccountForm,
  formOfAccount,
  saveAccount,
  type WithdrawalAccount,
} from './withdrawalAccounts';
import { withdrawalsKey } from './withdrawals';

/**
 * Keyed by account type; a type missing here gets the plain label "Account number" in the form.
 */
const numberLabels: Record<string, TextPair> = {
  ach: ['Account number / routing number', '账号 / 路由号'],
  paypal: ['PayPal email', 'PayPal 邮箱'],
  venmo: ['Venmo ID / phone', 'Venmo ID / 手机号'],
};

interface WithdrawalAccountFormProps {
  /**
   * A hidden form stays mounted, which is how it keeps what was typed.
   */
  hidden: boolean;
  /** The account to change; without it, a new one is added. */
  account: WithdrawalAccount | undefined;
  onCancel: () => void;
  /**
   * Not called when the user is sent to identity verification instead.
   */
  onSaved: () => void;
}

/** Takes the details of a payout account. */
export function WithdrawalAccountForm({ hidden, account, onCancel, onSaved }: WithdrawalAccountFormProps) {
  const t = useText();
  const heading = useArrival<HTMLHeadingElement>(account);
  // Splits the number off, so that `shown`, the part handed to `useWaitingForm`, doesn't contain
  // it.
  const { accountNumber: stored, ...shown } = account ? formOfAccount(account) : emptyAccountForm;
  // The id in the name keeps changes to one account from turning up in the form of another or in
  // that for a new one.
  const waiting = useWaitingForm(account ? `payout account ${account.id}` : 'new payout account', shown);
  const { form, change, forget } = waiting;
  // No whole number waits in the browser. The old one must not go with changes that were meant for another.
  const [accountNumber, setAccountNumber] = useState(waiting.isFound ? '' : stored);
  // Without an id the account is added, with one it is changed. An "unverified" outcome leaves the
  // waiting details in place, since nothing was saved and the user still has to pass verification.
  async function save() {
    const outcome = await saveAccount({ ...form, accountNumber }, account?.id);
    if (outcome === 'saved') forget();
    return outcome;
  }
  const { run, busy } = useAction(save, {
    failure(error) {
      // Where the answer was lost, nobody knows whether the server made the change, so the text
      // doesn't speak of a failed update.
      if (!(error instanceof ApiError) || error.lost) return t('Operation failed.', '操作失败。');
      const refused = account
        ? t('Update failed.', '更新失败。')
        : t('Could not add the account.', '绑定失败。');
      return reason(error, refused);
    },
    // "unverified" is not an error, yet nothing was saved either: it gets no success text, and
    // `done` explains it.
    success: (outcome) =>
      outcome === 'unverified'
        ? ''
        : account
          ? t('Account updated.', '账户已更新。')
          : t('Account added.', '账户已绑定。'),
    report: notify,
    reloads: [balanceKey, accountsKey, withdrawalsKey],
    done(outcome) {
      if (outcome === 'unverified') {
        tell(
          t(
            'Please complete identity verification before adding a withdrawal account.',
            '添加提现账户前请先完成身份认证。',
          ),
        );
        // The whole page is left here, so the form is not closed first.
        window.location.assign('/profile#identity');
        return;
      }
      onSaved();
    },
  });

  // Once the found changes are dropped, the stored number may be shown again. A number typed
  // meanwhile stays: '' becomes the stored one, '555' remains '555'.
  function forgetFound() {
    waiting.forgetFound();
    setAccountNumber(accountNumber || stored);
  }

  // `forget` has to come first: `onCancel` makes the parent mount a new form, which would
  // otherwise find the cancelled details again.
  function cancel() {
    forget();
    onCancel();
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    // An edit resumed from waiting details starts with an empty number, so this check makes the
    // user type it again. The remaining fields go to `saveAccount` as they are.
    if (form.accountName && accountNumber) void run();
    else notify(t('Please fill in all the details.', '请填写完整信息。'), 'error');
  }

  // Ties a text field to the waiting form. The account number is not among the names, because it
  // must stay out of that form.
  const control = (name: 'accountName' | 'routingNumber' | 'bankName') => ({
    value: form[name],
    onChange: ({ target }: { target: { value: string } }) => change({ [name]: target.value }),
  });
  // `forgetFound` follows the spread so that it replaces the one in `waiting`; the other way round
  // the number would stay empty. Routing number and bank name are drawn for "ach" alone, but what
  // was typed there stays in `form` when the type changes.
  return (
    <form hidden={hidden} onSubmit={submit} className="mt-2 mb-4 rounded-2xl bg-kv-soft p-4 sm:p-5">
      <h3 ref={heading} tabIndex={-1} className="scroll-mt-6 outline-none">
        {account ? t('Edit account', '编辑账户') : t('Add a new account', '添加新账户')}
      </h3>
      {account && <UnsavedNote of={{ ...waiting, forgetFound }} className="mt-4" />}
      <fieldset disabled={busy} className="mt-4 grid gap-4 sm:grid-cols-2">
        <FieldLabel>
          {t('Account type', '账户类型')}
          <Select value={form.accountType} onChange={({ target }) => change({ accountType: target.value })}>
            {Object.entries(accountTypes).map(([type, [english, chinese]]) => (
              <option key={type} value={type}>
                {t(english, chinese)}
              </option>
            ))}
          </Select>
        </FieldLabel>
        <FieldLabel>
          {t('Account holder name', '账户持有人姓名')}
          <Input
            placeholder={t('Account holder name', '请输入账户持有人姓名')}
            autoComplete="name"
            {...control('accountName')}
          />
        </FieldLabel>
        <FieldLabel>
          {t(...(numberLabels[form.accountType] ?? ['Account number', '账号']))}
          <Input
            placeholder={t('Enter', '请输入')}
            value={accountNumber}
            onChange={({ target }) => setAccountNumber(target.value)}
          />
        </FieldLabel>
        {form.accountType === 'ach' && (
          <>
            <FieldLabel>
              {t('Routing number', '路由号')}
              <Input placeholder={t('9-digit routing number', '9 位路由号')} {...control('routingNumber')} />
            </FieldLabel>
            <FieldLabel>
              {t('Bank name (optional)', '银行名称（选填）')}
              <Input placeholder={t('Bank name', '银行名称')} {...control('bankName')} />
            </FieldLabel>
          </>
        )}
        <label className="flex items-center gap-2.5 text-sm sm:col-span-2">
          <input
            type="checkbox"
            checked={form.isDefault}
            onChange={({ target }) => change({ isDefault: target.checked })}
          />
          {t('Set as default withdrawal account', '设为默认提现账户')}
        </label>
      </fieldset>
      <div className="mt-5 flex gap-3">
        <Button type="submit" size="sm" loading={busy} disabled={busy}>
          {busy ? t('Saving…', '保存中…') : t('Save', '保存')}
        </Button>
        <Button variant="secondary" size="sm" disabled={busy} onClick={cancel}>
          {t('Cancel', '取消')}
        </Button>
      </div>
    </form>
  );
}
