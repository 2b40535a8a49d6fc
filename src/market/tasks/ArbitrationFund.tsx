/*
 * Shows what the arbitration fund holds, its totals and its latest movements. getFund requests
 * three answers at once and joins them into one object, so the page has either all of them or
 * none. ArbitrationFund chooses between loading, failure with a retry, and content; Fund lays out
 * the figures, and Movement draws one row whose arrow, colour and sign follow from the amount.
 */
import { useQuery } from '@tanstack/react-query';
import {
  ArrowDownLeft,
  ArrowUpRight,
  HandCoins,
  History,
  Lock,
  Scale,
  ShieldCheck,
  TrendingUp,
  Wallet,
  WalletMinimal,
} from 'lucide-react';
import { shellClient } from '../../core/api/clients';
import { readList, withoutNulls } from '../../core/records';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { PageMain } from '../../core/ui/controls/PageMain';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { LoadingPart } from '../../core/ui/loading/LoadingPart';
import { formatDateTime } from '../../core/ui/texts/dates';
import { Figure } from '../../wallet/Figure';

/** US dollars, also as a text. */
type Amount = number | string;

/**
 * Every field is optional: formatFigure shows a missing amount as 0, and the heading has a text of
 * its own for a missing or empty name.
 */
interface ArbitrationFundStatus {
  name?: string;
  description?: string;
  totalBalance?: Amount;
  availableBalance?: Amount;
  frozenBalance?: Amount;
  /** Everything that was paid out so far. */
  totalPaid?: Amount;
}

/**
 * Has a totalPaid of its own. The page shows it among the statistics, besides the one from the
 * status, and does not reconcile the two.
 */
interface FundStats {
  totalIncome?: Amount;
  totalPaid?: Amount;
  disputeCount?: number;
}

/** What came into the fund, or with a negative amount what it paid. */
interface FundMovement {
  /**
   * Serves as the React key of the row, and is the one field that a movement must have.
   */
  id: number | string;
  type?: string;
  amount?: Amount;
  description?: string;
  createdAt?: string;
}

/** Only together do the three answers make sense. */
async function getFund() {
  // The requests run side by side, and Promise.all rejects as soon as one of them fails. A failing
  // log therefore fails the whole query, even if status and stats have arrived.
  const [status, stats, logs] = await Promise.all([
    shellClient.get<ArbitrationFundStatus | null>('/arbitration-fund/status'),
    shellClient.get<FundStats | null>('/arbitration-fund/stats'),
    shellClient.get<{ list?: unknown } | null>('/arbitration-fund/logs', { params: { limit: 20 } }),
  ]);
  // An answer that succeeds but is empty becomes an empty record, and its figures then read 0.
  // That differs from a failed request, which never gets here. The types of the fields leave out
  // null, so withoutNulls has to run before the data is handed on.
  return withoutNulls({
    fund: status.data ?? {},
    stats: stats.data ?? {},
    movements: readList<FundMovement>(logs.data?.list),
  });
}

/**
 * Number gives NaN for a missing or unreadable amount, and the fallback turns that into 0. By
 * default toLocaleString keeps at most three decimals, so "4929.6754" becomes 4,929.675 in an
 * English locale.
 */
const formatFigure = (amount: Amount | undefined) => (Number(amount) || 0).toLocaleString();

/** These figures have no caption but their icon. */
const paid = <span className="sr-only">Paid out</span>;

/** The money that the platform keeps for disputes, and where it went. */
export function ArbitrationFund() {
  const { data, isFetched, isFetching, refetch } = useQuery({
    queryKey: ['arbitration fund'],
    queryFn: getFund,
  });
  // False until the first attempt has ended, whether well or badly, so the full loading page
  // appears at the start only. A later retry without data shows the small loading part under the
  // heading instead. Data that was loaded once stays on screen even if a refetch fails.
  if (!isFetched) return <LoadingPage language="en" />;
  return (
    <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
      <header>
        <h1 className="flex items-center gap-3">
          <ShieldCheck aria-hidden="true" className="size-8 shrink-0 text-kv-info" />
          Arbitration Fund
        </h1>
        <p className="mt-1 text-kv-muted">PlatformDispute</p>
      </header>
      {data && <Fund {...data} />}
      {!data && (
        <div>
          {isFetching ? (
            <LoadingPart />
          ) : (
            <LoadFailure language="en" onRetry={refetch}>
              The fund could not be loaded.
            </LoadFailure>
          )}
        </div>
      )}
    </PageMain>
  );
}

/**
 * The props are derived from what getFund returns, so a change there is checked by the compiler
 * here.
 */
function Fund({ fund, stats, movements }: Awaited<ReturnType<typeof getFund>>) {
  return (
    <>
      <Card as="section" className="flex flex-col gap-4">
        <h2>{fund.name || 'PlatformArbitration Fund'}</h2>
        <dl className="grid grid-cols-2 gap-3 lg:grid-cols-4">
          <Figure Icon={Wallet} label="Balance">
            {formatFigure(fund.totalBalance)}
          </Figure>
          <Figure Icon={WalletMinimal} label="Available Balance">
            {formatFigure(fund.availableBalance)}
          </Figure>
          <Figure Icon={Lock} label="FrozenAmount">
            {formatFigure(fund.frozenBalance)}
          </Figure>
          <Figure Icon={HandCoins} label={paid}>
            {formatFigure(fund.totalPaid)}
          </Figure>
        </dl>
        {fund.description && <p className="text-sm wrap-anywhere text-kv-body">{fund.description}</p>}
      </Card>
      <dl className="grid grid-cols-2 gap-3 sm:grid-cols-3">
        <Figure Icon={TrendingUp} label="Income">
          {formatFigure(stats.totalIncome)}
        </Figure>
        <Figure Icon={HandCoins} label={paid}>
          {formatFigure(stats.totalPaid)}
        </Figure>
        <Figure Icon={Scale} label="SolveDispute" className="max-sm:col-span-2">
          {stats.disputeCount ?? 0}
        </Figure>
      </dl>
      <Card as="section" aria-label="Latest movements">
        <History aria-hidden="true" className="size-6 text-kv-muted" />
        {movements.length === 0 && <p className="py-6 text-center text-sm text-kv-muted">No</p>}
        <ul className="mt-2 divide-y divide-kv-hair">
          {drawEach(movements, (movement) => (
            <Movement key={movement.id} movement={movement} />
          ))}
        </ul>
      </Card>
    </>
  );
}

function Movement({ movement }: { movement: FundMovement }) {
  // The default covers a missing amount, which is then printed as 0. The amount is shown
  // unformatted, unlike the figures above: "12.50" keeps its zero.
  const { amount = 0, description, type, createdAt } = movement;
  // Number is needed because the amount may be a text. Zero, negative and unreadable amounts all
  // count as not income and get the outgoing arrow and the error colour.
  const isIncome = Number(amount) > 0;
  // Needs a capital letter, since JSX would take a lowercase name for an HTML element. The arrow
  // is hidden from screen readers, so the direction has to be readable from the sign too: a plus
  // is added for income, and a payout brings its own minus.
  const Icon = isIncome ? ArrowDownLeft : ArrowUpRight;
  return (
    <li className="flex items-center gap-3 py-3 text-sm">
      <span
        aria-hidden="true"
        className={mergeClasses(
          'flex size-9 shrink-0 items-center justify-center rounded-full',
          isIncome ? 'bg-kv-ok-bg text-kv-ok' : 'bg-kv-err-bg text-kv-err',
        )}
      >
        <Icon className="size-4" />
      </span>
      <div className="min-w-0 flex-1">
        <p className="wrap-anywhere">{description || type}</p>
        <p className="text-[13px] text-kv-muted">{formatDateTime(createdAt)}</p>
      </div>
      <span className={mergeClasses('font-medium tabular-nums', isIncome ? 'text-kv-ok' : 'text-kv-err')}>
        {isIncome && '+'}
        {amount}
      </span>
    </li>
  );
}
