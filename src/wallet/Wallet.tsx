/*
 * Draws the wallet screen from two queries, one for the balance and one for the frozen funds.
 * `Wallet` waits until both have had a first outcome and then passes their data down to the cards;
 * from there data flows one way. A failed load still draws the cards, so they must cope with
 * undefined data, and a notice above them offers the same refresh as the button in the header.
 * Top-up and withdrawal pass the email gate before they lead to other pages; no money moves here.
 */
import { CircleCheck, Info, Lock, RefreshCw } from 'lucide-react';
import { useNavigate } from 'react-router';
import { reload } from '../core/api/queries';
import { useText } from '../core/session/language';
import { useEmailGate } from '../core/session/useEmailGate';
import { Button, buttonClasses } from '../core/ui/controls/Button';
import { Card } from '../core/ui/controls/Card';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { useHasScreen } from '../core/ui/controls/screens';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { LoadingSpinner } from '../core/ui/loading/Spinner';
import { balanceKey, useWalletBalance, type WalletBalance } from './balance';
import { Figure } from './Figure';
import { FrozenFundsCard } from './FrozenFundsCard';
import { frozenKey, useFrozenFunds } from './frozenFunds';
import { formatUsd } from './money';
import { WalletMain } from './WalletMain';

/** The wallet on a page of its own. */
export const WalletPage = () => (
  <WalletMain>
    <Wallet />
  </WalletMain>
);

/** What the user has, what of it is frozen, and the ways to more and to less. */
export function Wallet() {
  const t = useText();
  const balance = useWalletBalance();
  const frozen = useFrozenFunds();
  // `isFetched` turns true after the first answer or the final failure, and stays true while a
  // later reload runs. The spinner therefore shows only before the first outcome, and a refresh
  // keeps the amounts in view. A failure gets past this check too, which is why the data below may
  // be undefined.
  if (!balance.isFetched || !frozen.isFetched) {
    return (
      <div role="status" aria-label={t('Loading…', '正在加载…')} className="flex justify-center py-24">
        <LoadingSpinner />
      </div>
    );
  }
  // One request in flight is enough, be it for the balance or the frozen funds. While it runs, a
  // click on refresh does nothing, the icon turns and the failure notice is held back.
  const loading = balance.isFetching || frozen.isFetching;
  // Both are reloaded together, because the frozen card draws on both: its sum is `locked` from
  // the balance, its items come from the other query. Reloading one alone could leave the two out
  // of step.
  const refresh = () => Promise.all([balanceKey, frozenKey].map(reload));
  return (
    <div className="flex max-w-4xl flex-col gap-5">
      <header>
        <div className="flex items-center justify-between gap-4">
          <h1>{t('Wallet', '钱包')}</h1>
          <Button
            variant="ghost"
            size="sm"
            aria-disabled={loading}
            onClick={() => {
              // `aria-disabled` by itself only informs assistive technology and does not block
              // clicks, so the check is made here. Without it, a click during a load would start
              // another one.
              if (!loading) refresh();
            }}
          >
            <RefreshCw aria-hidden="true" className={mergeClasses('size-4', loading && 'animate-spin')} />
            {t('Refresh', '刷新')}
          </Button>
        </div>
        <p className="text-kv-body">
          {t('Your USD balance and balance history.', '你的美元余额和历史记录。')}
        </p>
      </header>
      {(balance.isError || frozen.isError) && !loading && (
        <LoadFailure onRetry={refresh}>
          {t(
            'Unable to load your wallet. The amounts below may be missing or old.',
            '暂时无法加载钱包，以下金额可能缺失或不是最新。',
          )}
        </LoadFailure>
      )}
      <BalanceCard balance={balance.data} />
      <FrozenFundsCard locked={balance.data?.locked} items={frozen.data} />
      <AboutBalance />
    </div>
  );
}

/**
 * Gets undefined as long as no balance has loaded, and leaves it to `formatUsd` to show that. The
 * three amounts are printed as they came: nothing here subtracts, so they add up only if the
 * server's figures do. A missing `locked` or `available` has already become 0 in
 * `getWalletBalance`.
 */
function BalanceCard({ balance: wallet }: { balance: WalletBalance | undefined }) {
  const t = useText();
  return (
    <Card as="section">
      <p className="text-sm text-kv-muted">{t('Total balance', '总余额')}</p>
      <p className="mt-1 text-4xl font-semibold tracking-tight wrap-anywhere tabular-nums sm:text-5xl">
        {formatUsd(wallet?.balance)}
      </p>
      <p className="mt-1 text-sm text-kv-muted">USD</p>
      <WalletActions />
      <dl className="mt-6 grid gap-3 border-t border-kv-hair pt-6 sm:grid-cols-2">
        <Figure Icon={Lock} label={t('Frozen', '冻结金额')}>
          {formatUsd(wallet?.locked)}
        </Figure>
        <Figure Icon={CircleCheck} label={t('Available', '可用余额')}>
          {formatUsd(wallet?.available)}
        </Figure>
      </dl>
    </Card>
  );
}

function WalletActions() {
  const t = useText();
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  const mayGoOn = useEmailGate();
  // The order here is the order on screen. `to` serves as the test for the screen, as the React
  // key and as the target, so it must be unique. `as const` keeps `variant` a literal such as
  // 'primary'; as a plain string it would lose that type.
  const gated = [
    {
      to: '/wallet/deposit',
      label: t('Top up', '充值'),
      variant: 'primary',
      question: t(
        'Please verify your email before topping up. Verify now?',
        '充值前需要先验证邮箱，现在去验证吗？',
      ),
    },
    {
      to: '/withdraw',
      label: t('Withdraw', '提现'),
      variant: 'secondary',
      question: t(
        'Please verify your email before withdrawing. Verify now?',
        '提现前需要先验证邮箱，现在去验证吗？',
      ),
    },
  ] as const;
  // The first two buttons drop out where `hasScreen` denies their path. Should the row end up with
  // no child at all, `empty:hidden` removes it together with its top margin.
  return (
    <div className="mt-6 flex flex-wrap gap-3 empty:hidden">
      {gated
        .filter(({ to }) => hasScreen(to))
        .map(({ to, label, variant, question }) => (
          <Button
            key={to}
            variant={variant}
            className="whitespace-nowrap max-sm:flex-1"
            onClick={async () => {
              // The gate may have to wait for the user's reply to the question, so the navigation
              // comes after the `await`. On a false result the user simply stays on the wallet.
              if (await mayGoOn(question)) navigate(to);
            }}
          >
            {label}
          </Button>
        ))}
      <ScreenLink
        to="/transactions"
        className={mergeClasses(buttonClasses('outline'), 'whitespace-nowrap max-sm:flex-1')}
      >
        {t('Transactions', '交易记录')}
      </ScreenLink>
    </div>
  );
}

/**
 * Fixed text that takes no data, so it reads the same when the balance could not be loaded. Its
 * last line gives the sum that ties the figures together: 100 in total with 30 frozen leaves 70
 * available.
 */
function AboutBalance() {
  const t = useText();
  return (
    <Card as="section" tone="soft" className="flex gap-3 text-sm text-kv-body">
      <Info aria-hidden="true" className="mt-0.5 size-5 shrink-0 text-kv-muted" />
      <div>
        <h2 className="text-base text-kv-ink">{t('About your balance', '关于余额')}</h2>
        <ul className="mt-2 list-disc space-y-1.5 pl-4 marker:text-kv-muted">
          <li>
            {t(
              'Your wallet shows your USD balance and historical balance records.',
              '钱包显示你的美元余额和历史余额记录。',
            )}
          </li>
          <li>
            {t(
              'Locked amounts are retained in the account history; this page does not settle or cancel them.',
              '锁定金额保留在账户历史中，本页不会结算或取消它们。',
            )}
          </li>
          <li>
            {t(
              'Model allowances and plans are managed in your AI space.',
              '模型额度和套餐在你的 AI 空间中管理。',
            )}
          </li>
          <li>
            <strong>{t('Available', '可用余额')}</strong>
            {' = '}
            {t('Total balance − Frozen', '总余额 − 冻结金额')}
          </li>
        </ul>
      </div>
    </Card>
  );
}
