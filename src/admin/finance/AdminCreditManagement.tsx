/*
 * Shows one user's wallet, freeze records and ledger, with dialogs to correct the balance and to
 * freeze a part of it. The account and the ledger are two separate loads: one query holds user and
 * wallet together, and `useAdminList` pages through the transactions. The dialogs and the freeze
 * records get the key of the account query, and the dialogs also get a function that reads the
 * present entries, by which a booking can be recognised. Turning a page or retrying after a failed
 * reload refreshes both loads, so that figures and entries stay together.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { useParams } from 'react-router';
import { path } from '../../core/api/path';
import { readNow, reload } from '../../core/api/queries';
import { newest } from '../../core/api/sendOnce';
import { recordsIn } from '../../core/records';
import { Badge, type BadgeTone } from '../../core/ui/Card';
import { DetailRows } from '../../core/ui/DetailRows';
import { formatDateTime } from '../../core/ui/dates';
import { LoadFailure } from '../../core/ui/LoadFailure';
import { mergeClasses } from '../../core/ui/mergeClasses';
import type { AdminLedgerEntry } from '../console/userLedger';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { FormSection } from '../kit/FormSection';
import { decimal } from '../kit/formats';
import { LoadingLine } from '../kit/LoadingLine';
import { logLoad } from '../kit/loggedFailures';
import { Pager } from '../kit/Pager';
import { useAdminList } from '../kit/useAdminList';
import { AdjustBalanceDialog, FreezeFundsDialog } from './BalanceDialog';
import { type AdminFreezeRecord, FreezeRecords } from './FreezeRecords';

interface AdminWalletSummary {
  /**
   * The balance includes what is frozen; `Balance` subtracts `frozenAmount` to get the available
   * part.
   */
  balance: number;
  frozenAmount?: number;
  frozenRecords?: AdminFreezeRecord[];
}

/** The record of a user, as far as this page reads it. */
interface Owner {
  username: string;
  email: string;
  status: string;
}

/** One person's wallet, with the means to correct it and to hold a part of it. */
export function AdminCreditManagement() {
  const { id = '' } = useParams();
  // The key makes React build everything anew for another id, so neither the ledger page nor a
  // half-filled dialog carries over from one user to the next.
  return <CreditsOf key={id} id={id} />;
}

const ledgerColumns: Column<AdminLedgerEntry>[] = [
  { head: 'ID', cell: (entry) => entry.id },
  { head: '类型', cell: (entry) => entry.type },
  { head: '金额', figure: true, cell: (entry) => decimal(entry.amount) },
  { head: 'balance后', figure: true, cell: (entry) => decimal(entry.balanceAfter) },
  { head: '说明', cell: (entry) => entry.description },
  { head: '时间', cell: (entry) => formatDateTime(entry.createdAt) },
];

/**
 * Content is drawn once both user and wallet are known, and it stays mounted through later loads.
 * If either is missing when no load is running, the page says that the user does not exist and
 * offers a retry. During the first load only the loading line shows.
 */
function CreditsOf({ id }: { id: string }) {
  // The id is part of the key, so the cached accounts of two users stay apart.
  const accountKey = ['console credits', id];
  // Kept as an object of its own because `useQuery` shows this query and `allFreezes` reads the
  // same one through `readNow`.
  const storedAccount = {
    queryKey: accountKey,
    queryFn: async () => {
      const { data } = await adminClient
        .get<{ user?: Owner; wallet?: AdminWalletSummary } | null>(path`/users/${id}`)
        .catch(logLoad('获取用户详情'));
      // An empty body still gives an object with two undefined fields. React Query treats
      // undefined itself as a failed query.
      return { user: data?.user, wallet: data?.wallet };
    },
  };
  const account = useQuery(storedAccount);
  // Shared by the table, which passes the page it is on, and by `newestMovements`, which asks for
  // page 1 whatever the table shows.
  const loadLedger = (params: { page: number; limit: number }) =>
    adminClient
      .get<{ transactions?: AdminLedgerEntry[] } | null>(path`/users/${id}/ledger`, { params })
      .catch(logLoad('获取账单流水'));
  const ledger = useAdminList({
    load: loadLedger,
    // No total is read here, and the pager's text names only the current page.
    read: (data) => ({ rows: data?.transactions }),
    filters: {},
  });
  const { user, wallet } = account.data ?? {};

  // They tell whether a change was booked. Freezes have no date.
  const newestMovements = newest(
    async () => recordsIn<AdminLedgerEntry>((await loadLedger({ page: 1, limit: 20 })).data?.transactions),
    ({ amount, description }) => [`${decimal(amount)} USD`, description],
  );
  // Each freeze becomes one line of text: an amount of 20.5 held for "Two names" reads "20.50 USD
  // · Two names · active". The status is part of it, so a freeze that has been released no longer
  // matches its former line.
  const allFreezes = async () =>
    recordsIn<AdminFreezeRecord>((await readNow(storedAccount)).wallet?.frozenRecords).map(
      ({ amount, reason, status }) => `${decimal(amount)} USD · ${reason} · ${status}`,
    );

  // The wallet is read again with every page, since a movement made in the meantime would
  // otherwise show in the ledger but not in the balance above it.
  function turnPage(page: number) {
    ledger.open(page);
    void reload(accountKey);
  }

  return (
    <AdminPage
      title={`美元管理 - ${user?.username ?? ''}`}
      back={{ to: '/admin/users', label: '返回用户列表' }}
    >
      <div className="grid *:col-start-1 *:row-start-1">
        {account.isFetching && <LoadingLine className="sticky top-1/2 self-start" />}
        {user && wallet ? (
          // Out of sight during a load, but there: the keyboard keeps its place.
          <div
            className={mergeClasses(
              'flex min-w-0 flex-col gap-4',
              account.isFetching && 'pointer-events-none opacity-0',
            )}
          >
            {/* The old figures stay, but nobody may take them for those of now. */}
            <FirstLoadFailure
              of={{
                isLoadingError: account.isRefetchError,
                // A failed reload leaves the old data in place, which is why `isRefetchError` is
                // passed on in the role of a first failure. The retry reloads the account and the
                // ledger, not just the one that failed.
                refetch: () => Promise.all([accountKey, ledger.key].map(reload)),
              }}
            />
            <Balance user={user} wallet={wallet}>
              <AdjustBalanceDialog userId={id} account={accountKey} trace={newestMovements} />
              <FreezeFundsDialog userId={id} account={accountKey} trace={allFreezes} />
            </Balance>
            <FreezeRecords userId={id} account={accountKey} records={recordsIn(wallet.frozenRecords)} />
            <h2 className="text-base">账单流水</h2>
            <FirstLoadFailure of={ledger} />
            <AdminTable rows={ledger.rows} columns={ledgerColumns}>
              <Pager list={{ ...ledger, open: turnPage }} position={`第 ${ledger.page} 页`} />
            </AdminTable>
          </div>
        ) : (
          !account.isFetching && (
            <LoadFailure language="zh" onRetry={account.refetch}>
              用户不存在
            </LoadFailure>
          )
        )}
      </div>
    </AdminPage>
  );
}

/**
 * A status without an entry gets the neutral tone, but its text is still shown as it came.
 */
const userTones: Record<string, BadgeTone> = { active: 'ok', banned: 'error' };

interface BalanceProps {
  user: Owner;
  wallet: AdminWalletSummary;
  children: ReactNode;
}

/**
 * With a balance of 100 and 20.5 frozen, the available line reads 79.50 USD. A missing
 * `frozenAmount` counts as 0, so the whole balance is then available. The children are the
 * dialogs, placed below the figures they change.
 */
const Balance = ({ user, wallet: { balance, frozenAmount = 0 }, children }: BalanceProps) => (
  <div className="grid grid-cols-1 gap-4 md:grid-cols-2">
    <FormSection title="用户信息">
      <DetailRows
        rows={[
          ['用户名:', user.username],
          ['邮箱:', user.email],
          [
            '用户状态:',
            <Badge key="status" tone={userTones[user.status] ?? 'neutral'}>
              {user.status}
            </Badge>,
          ],
        ]}
      />
    </FormSection>
    <FormSection title="USD信息">
      <DetailRows
        rows={[
          ['总balance:', `${decimal(balance)} USD`],
          ['冻结金额:', `${decimal(frozenAmount)} USD`],
          ['可用balance:', <strong key="available">{`${decimal(balance - frozenAmount)} USD`}</strong>],
        ]}
      />
      <div className="flex flex-wrap gap-2">{children}</div>
    </FormSection>
  </div>
);
