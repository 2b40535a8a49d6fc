/*
 * Loads balance, accounts and past requests side by side and lays out the withdrawal page from
 * them. Nothing but a loading page is drawn until each of the three has been answered or has
 * failed once; after that a failure shows as a notice above whatever data there is. The request
 * card gets the accounts, the user's level and the withdrawable amount, while the history gets the
 * requests. Data that could not be read is handed on as undefined, so the parts below can tell
 * "unknown" from "none" or zero.
 */
import { CircleCheck, Clock, type LucideIcon, ShieldCheck, TriangleAlert, WalletMinimal } from 'lucide-react';
import { reload } from '../../core/api/queries';
import { useAuth } from '../../core/session/auth';
import { useText } from '../../core/session/language';
import type { TextPair } from '../../core/session/texts';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { balanceKey, useWalletBalance, type WalletBalance } from '../balance';
import { amountOrDash } from '../money';
import { WalletMain } from '../WalletMain';
import { WithdrawalHistory } from './WithdrawalHistory';
import { WithdrawalRequestCard } from './WithdrawalRequestCard';
import { accountsKey, useWithdrawalAccounts } from './withdrawalAccounts';
import { percent, withdrawalFeeRates } from './withdrawalFees';
import { useWithdrawals, withdrawalsKey } from './withdrawals';

/** Pays dollars out of the wallet to an account of the user's own. */
export function Withdraw() {
  const t = useText();
  // Level 1 stands in while there is no user or the user has no level.
  const level = useAuth().user?.levelId || 1;
  const balance = useWalletBalance();
  const accounts = useWithdrawalAccounts();
  const history = useWithdrawals();
  const loads = [balance, accounts, history];
  // `isFetched` also turns true after a failure, so one broken request cannot hold the page at
  // loading. The hooks stand above this return because React needs them called in the same order
  // on every render.
  if (!loads.every(({ isFetched }) => isFetched)) return <LoadingPage />;
  // The notice goes away while a retry is running and comes back if that fails as well. A retry
  // reloads all three lists, also those that had loaded.
  return (
    <WalletMain>
      <header>
        <h1>{t('Withdraw', '提现')}</h1>
        <p className="text-kv-body">
          {t('Withdraw your USD balance to a bank or payment account.', '把美元余额提现到银行或支付账户。')}
        </p>
      </header>
      {loads.some(({ isError, isFetching }) => isError && !isFetching) && (
        <LoadFailure onRetry={() => Promise.all([balanceKey, accountsKey, withdrawalsKey].map(reload))}>
          {t(
            'Unable to load everything. What you see below may be missing or old.',
            '部分内容暂时无法加载，以下内容可能缺失或不是最新。',
          )}
        </LoadFailure>
      )}
      <BalanceCard balance={balance.data} />
      <WithdrawalRequestCard
        accounts={accounts.data}
        level={level}
        withdrawable={withdrawableOf(balance.data)}
      />
      <WithdrawalHistory requests={history.data} loading={history.isFetching} />
      <WithdrawalNotes level={level} />
    </WalletMain>
  );
}

/** What isn't held for a task or hire, in whole cents. */
const withdrawableOf = (wallet: WalletBalance | undefined) =>
  wallet && Number((wallet.balance - wallet.locked).toFixed(2));

/**
 * The large figure comes from `withdrawableOf`, as does the limit given to the request card, so
 * the two agree. Rounding there removes what binary fractions leave behind: 0.3 − 0.1 gives
 * 0.19999999999999998, which becomes 0.2. An unread balance stays undefined and shows as a dash,
 * not as 0.
 */
function BalanceCard({ balance }: { balance: WalletBalance | undefined }) {
  const t = useText();
  return (
    <Card as="section" className="flex items-center justify-between gap-4">
      <div className="min-w-0">
        <p className="text-sm text-kv-muted">{t('Withdrawable balance', '可提现余额')}</p>
        <p className="mt-1 text-4xl font-semibold tracking-tight wrap-anywhere tabular-nums">
          {amountOrDash(withdrawableOf(balance))} <span className="text-lg font-medium">USD</span>
        </p>
        <p className="mt-1 text-sm text-kv-muted tabular-nums">
          {t('Balance', '余额')}: {amountOrDash(balance?.balance)} · {t('Locked', '锁定')}:{' '}
          {amountOrDash(balance?.locked)}
        </p>
      </div>
      <span className="flex size-14 shrink-0 items-center justify-center rounded-2xl bg-kv-soft">
        <WalletMinimal aria-hidden="true" className="size-6" />
      </span>
    </Card>
  );
}

/**
 * The English text doubles as the React key, so no two notes may share it. The 100 USD is plain
 * text here; the form checks against its own `MINIMUM`, and a new minimum has to be entered in
 * both places.
 */
const notes: [Icon: LucideIcon, text: TextPair][] = [
  [Clock, ['Requests are usually processed within 1–3 days.', '提交申请后，一般 1–3 天内处理完成。']],
  [TriangleAlert, ['Minimum withdrawal is 100 USD.', '最低提现 100 USD。']],
  [
    CircleCheck,
    [
      'Make sure your account details are correct to avoid failed payouts.',
      '请确认账户信息准确，避免打款失败。',
    ],
  ],
  [
    ShieldCheck,
    ['Locked USD (for example task deposits) cannot be withdrawn.', '锁定的美元（例如任务保证金）不能提现。'],
  ],
];

/**
 * The prop is renamed to `own` because each row of the fee table has a `level` too. On the user's
 * own row `aria-current` is true; on the others `false || undefined` leaves the attribute out.
 */
function WithdrawalNotes({ level: own }: { level: number }) {
  const t = useText();
  return (
    <Card as="section" tone="soft" className="text-sm text-kv-body">
      <h2 className="text-base text-kv-ink">{t('Withdrawal notes', '提现说明')}</h2>
      <ul className="mt-3 flex flex-col gap-2.5">
        {notes.map(([Icon, text]) => (
          <li key={text[0]} className="flex gap-2.5">
            <Icon aria-hidden="true" className="mt-0.5 size-[18px] shrink-0 text-kv-muted" />
            {t(...text)}
          </li>
        ))}
      </ul>
      <h3 className="mt-5 border-t border-kv-line pt-5 text-sm">{t('Fee rate by level', '各级别费率')}</h3>
      <ul className="mt-3 grid grid-cols-2 gap-2 sm:grid-cols-4">
        {withdrawalFeeRates.map(({ level, rate, name }) => (
          <li
            key={level}
            aria-current={level === own || undefined}
            className={mergeClasses(
              'rounded-xl border border-kv-line bg-white px-3 py-2 text-[13px]',
              level === own && 'border-kv-ink bg-kv-ink text-white',
            )}
          >
            Lv.{level}
            {name && ` ${name}`}: <strong>{percent(rate)}%</strong>
          </li>
        ))}
      </ul>
    </Card>
  );
}
