/*
 * Shows the payout accounts as cards to choose from, with a single form above them that serves
 * both adding and editing. The choice itself belongs to the parent, which gets it through
 * `onSelect` and hands it back as `selected`. Two pieces of state steer the form: whether it is
 * open, and which turn it is in. Opening and hiding leave its contents alone, while a new turn
 * changes its React key and so replaces it with a fresh one.
 */
import { CircleCheck, Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { labelOf } from '../../core/ui/texts/labels';
import { WithdrawalAccountForm } from './WithdrawalAccountForm';
import { accountSummary, accountTypes, type WithdrawalAccount } from './withdrawalAccounts';

interface WithdrawalAccountsProps {
  /**
   * Undefined means the accounts could not be read and shows a dash; the hint to add one is kept
   * for an empty list.
   */
  accounts: WithdrawalAccount[] | undefined;
  selected: number | undefined;
  onSelect: (id: number) => void;
  onSaved: () => void;
}

/** The accounts, of which one is paid, and the form for new and changed ones. */
export function WithdrawalAccounts({ accounts, selected, onSelect, onSaved }: WithdrawalAccountsProps) {
  const t = useText();
  const [isOpen, setOpen] = useState(false);
  // The form keeps what was typed while it is hidden; every edit begins a new one.
  const [form, setForm] = useState<{ turn: number; account?: WithdrawalAccount }>({ turn: 0 });
  // Takes the focus when the form closes, as the button that had it is hidden by then.
  const toggle = useRef<HTMLButtonElement>(null);

  // Ends the turn after a save or a cancel. The new state has no `account`: closing an edit in
  // turn 3 leaves turn 4 with an empty form for a new account.
  function close() {
    setOpen(false);
    setForm({ turn: form.turn + 1 });
    toggle.current?.focus();
  }

  // The button toggles `isOpen` and nothing else, so it also hides an open edit, and pressing it
  // again brings the same edit back.
  return (
    <div>
      <div className="flex items-center justify-between gap-4">
        <h3 className="text-[13px] font-medium text-kv-body">{t('Withdrawal account', '提现账户')}</h3>
        <Button
          ref={toggle}
          variant="ghost"
          size="sm"
          aria-expanded={isOpen}
          onClick={() => setOpen(!isOpen)}
          className="-mr-3.5"
        >
          <Plus aria-hidden="true" className="size-4" />
          {t('Add account', '添加账户')}
        </Button>
      </div>
      <WithdrawalAccountForm
        key={form.turn}
        hidden={!isOpen}
        account={form.account}
        onCancel={close}
        onSaved={() => {
          // Closing moves the focus to the button; the parent runs afterwards, so any focus it
          // sets wins.
          close();
          onSaved();
        }}
      />
      {!accounts ? (
        <p className="mt-2">—</p>
      ) : accounts.length > 0 ? (
        <ul className="mt-2 grid gap-3 sm:grid-cols-2">
          {drawEach(accounts, (account) => (
            <AccountCard
              key={account.id}
              account={account}
              isSelected={account.id === selected}
              onSelect={() => onSelect(account.id)}
              onEdit={() => {
                // The turn goes up even if the same account is edited twice. The form reads its
                // first values when it mounts, and without a new key it would go on showing the
                // previous account.
                setForm({ turn: form.turn + 1, account });
                setOpen(true);
              }}
            />
          ))}
        </ul>
      ) : (
        <EmptyState
          title={t('No withdrawal account yet', '还没有提现账户')}
          description={t('Add an account to withdraw.', '请先添加一个账户。')}
        />
      )}
    </div>
  );
}

interface AccountCardProps {
  account: WithdrawalAccount;
  /**
   * Whether this account gets the next payout; that may differ from the default account, which has
   * a badge of its own.
   */
  isSelected: boolean;
  onSelect: () => void;
  onEdit: () => void;
}

/**
 * Choosing and editing are two buttons next to each other, since HTML allows no button inside
 * another. `isDefault` is compared with 1 because the account carries a number there, unlike the
 * checkbox in the form.
 */
function AccountCard({ account, isSelected, onSelect, onEdit }: AccountCardProps) {
  const t = useText();
  const type = labelOf(accountTypes, account.accountType, 'itself');
  return (
    <li
      className={mergeClasses(
        'flex min-w-0 flex-col rounded-2xl border border-kv-line',
        isSelected && 'border-kv-ink ring-1 ring-kv-ink',
      )}
    >
      <button
        type="button"
        aria-pressed={isSelected}
        onClick={onSelect}
        className="flex-1 rounded-t-2xl px-4 pt-4 pb-2 text-left hover:bg-kv-soft"
      >
        <span className="flex flex-wrap items-center justify-between gap-2 text-sm font-medium">
          {type && t(...type.text)}
          {account.isDefault === 1 && <Badge tone="info">{t('Default', '默认')}</Badge>}
        </span>
        <span className="mt-1 block text-[13px] wrap-anywhere text-kv-muted">
          {accountSummary(account, t)}
        </span>
      </button>
      <div className="flex min-h-10 items-center justify-between px-4 pb-2">
        {isSelected && (
          <CircleCheck role="img" aria-label={t('Selected', '已选择')} className="size-[18px] text-kv-ok" />
        )}
        <button
          type="button"
          onClick={onEdit}
          className="ml-auto text-[13px] font-medium underline-offset-4 hover:underline"
        >
          {t('Edit', '编辑')}
        </button>
      </div>
    </li>
  );
}
