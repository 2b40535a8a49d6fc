import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { reason, statusOf } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { newest } from '../../core/api/newest';
import { path } from '../../core/api/path';
import { readList, withoutNulls } from '../../core/records';
import { pageText, type Text } from '../../core/session/texts';
import { expectButton } from '../../core/ui/focus/expectButton';
import type { Labels } from '../../core/ui/texts/labels';
import { numberTail } from './withdrawals';

/** An account of the user's own to which dollars are paid out. */
export interface WithdrawalAccount {
  id: number;
  /** "ach", "paypal" or "venmo". */
  accountType?: string;
  /** The holder. */
  accountName?: string;
  /** That of the bank account, the PayPal address, or the Venmo name or phone number. */
  accountNumber?: string;
  /** Banks only. */
  bankName?: string;
  /** 1 for the account that is chosen unless the user says otherwise. */
  isDefault?: number;
}

export const accountsKey = ['withdrawal accounts'];

const accounts = {
  queryKey: accountsKey,
  async queryFn() {
    const { data } = await shellClient.get('/wallet/accounts').catch(logFailure('Failed to load:'));
    return readList<WithdrawalAccount>(withoutNulls(data));
  },
};

export const useWithdrawalAccounts = () => useQuery(accounts);

export const accountTypes: Labels = {
  ach: ['Bank ACH / wire transfer', '银行 ACH / 电汇'],
  paypal: ['PayPal', 'PayPal'],
  venmo: ['Venmo', 'Venmo'],
};

/** Whose account it is and where; of a bank account only the end of its number. */
export function accountSummary(
  {
    accountType,
    accountName,
    accountNumber = '',
    bankName,
  }: Pick<WithdrawalAccount, 'accountType' | 'accountName' | 'accountNumber' | 'bankName'>,
  t: Text,
) {
  const holder = accountName || t('Unknown', '未知');
  if (accountType === 'ach') return `${holder} (ACH: ${bankName ?? ''} ${numberTail(accountNumber)})`;
  if (accountType === 'paypal') return `${holder} (PayPal: ${accountNumber})`;
  if (accountType === 'venmo') return `${holder} (Venmo: ${accountNumber})`;
  return `${holder} ${numberTail(accountNumber)}`;
}

const ownAccounts = newest(accounts, (account) => [accountSummary(account, pageText)]);

interface AccountForm {
  accountType: string;
  accountName: string;
  accountNumber: string;
  /** Kept as a part of the bank's name. */
  routingNumber: string;
  bankName: string;
  isDefault: boolean;
}

export const emptyAccountForm: AccountForm = {
  accountType: 'ach',
  accountName: '',
  accountNumber: '',
  routingNumber: '',
  bankName: '',
  isDefault: false,
};

export const formOfAccount = (account: WithdrawalAccount): AccountForm => ({
  accountType: account.accountType ?? '',
  accountName: account.accountName ?? '',
  accountNumber: account.accountNumber ?? '',
  routingNumber: '',
  bankName: account.bankName ?? '',
  isDefault: account.isDefault === 1,
});

export const accountInForm = ({ routingNumber, bankName, isDefault, ...form }: AccountForm) => ({
  ...form,
  bankName: form.accountType === 'ach' ? [routingNumber, bankName].filter(Boolean).join(' ') : null,
  isDefault: isDefault ? 1 : 0,
});

/** Adds an account, or changes the one with this id. Whoever hasn't proved their identity yet may do neither. */
export async function saveAccount(form: AccountForm, id?: number): Promise<'saved' | 'unverified'> {
  expectButton();
  const account = accountInForm(form);
  const saving = id
    ? shellClient.put(path`/wallet/accounts/${id}`, account)
    : shellClient.post('/wallet/accounts', account, {
        // The browser remembers the name, and no whole number.
        name: accountSummary(
          { ...account, bankName: account.bankName ?? '', accountNumber: numberTail(account.accountNumber) },
          pageText,
        ),
        newest: ownAccounts,
      });
  try {
    await saving.catch(logFailure('Operation failed:'));
    return 'saved';
  } catch (error) {
    if (statusOf(error) === 403 && reason(error, '') === 'complete') return 'unverified';
    throw error;
  }
}
