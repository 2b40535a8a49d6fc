/*
 * Shows the wallet and the ledger of the user whose id is in the address, with dialogs to correct
 * the balance or freeze a part of it. The account is a cached query, and its key is handed to the
 * dialogs and the freeze list so that their changes can refresh it. The ledger is a separate,
 * paged list. Two readers of recent bookings go to the dialogs, which use them to show whether a
 * change whose answer was lost has been booked.
 */
import type { ReactNode } from 'react';
import { useParams } from 'react-router';
import { newest } from '../../../core/api/newest';
import { path } from '../../../core/api/path';
import { readNow, reload } from '../../../core/api/queries';
import { recordsIn } from '../../../core/records';
import { Badge, type BadgeTone } from '../../../core/ui/controls/Card';
import { DetailRows } from '../../../core/ui/controls/DetailRows';
import { formatDateTime } from '../../../core/ui/texts/dates';
import type { AdminLedgerEntry } from '../../console/userLedger';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { ConsolePager } from '../../kit/ConsolePager';
import { FormSection } from '../../kit/FormSection';
import { decimal } from '../../kit/formats';
import { logLoad } from '../../kit/loggedFailures';
import { RecordPage } from '../../kit/RecordPage';
import { useAdminList } from '../../kit/useAdminList';
import { AdjustBalanceDialog, FreezeFundsDialog } from './BalanceDialog';
import { type AdminFreezeRecord, FreezeRecords } from './FreezeRecords';

interface AdminWalletSummary {
  balance: number;
  /**
   * When it is missing, `Balance` counts it as 0.
   */
  frozenAmount?: number;
  frozenRecords?: AdminFreezeRecord[];
}

/** The record of a user, as far as this page reads it. */
interface Owner {
  username: string;
  email: string;
  status: string;
}

interface Account {
  user: Owner;
  wallet: AdminWalletSummary;
}

/** One person's wallet, with the means to correct it and to hold a part of it. */
export function AdminCreditManagement() {
  const { id = '' } = useParams();
  // The key makes React build everything anew for another id. Without it the ledger page and text
  // typed in a dialog would pass from one person to the next.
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

function CreditsOf({ id }: { id: string }) {
  // The page, both dialogs and the freeze list must use this same key, or a change would leave an
  // old balance standing.
  const accountKey = ['console credits', id];
  async function loadAccount(): Promise<Account | undefined> {
    const { data } = await adminClient
      .get<Partial<Account> | null>(path`/users/${id}`)
      .catch(logLoad('获取用户详情'));
    // An answer lacking the user or the wallet counts as no account, so the page below never has
    // to draw half of one.
    const { user, wallet } = data ?? {};
    return user && wallet && { user, wallet };
  }
  // Has the key and loader that the page uses too, so `readNow` works on the same record.
  const account = { queryKey: accountKey, queryFn: loadAccount };
  const loadLedger = (params: { page: number; limit: number }) =>
    adminClient
      .get<{ transactions?: AdminLedgerEntry[] } | null>(path`/users/${id}/ledger`, { params })
      .catch(logLoad('获取账单流水'));
  const ledger = useAdminList({
    load: loadLedger,
    read: (data) => ({ rows: data?.transactions }),
    filters: {},
  });

  // They tell whether a change was booked. Freezes have no date.
  const newestMovements = newest(
    async () => recordsIn<AdminLedgerEntry>((await loadLedger({ page: 1, limit: 20 })).data?.transactions),
    ({ amount, description }) => [`${decimal(amount)} USD`, description],
  );
  // Each freeze becomes one line for the operator to recognise: 20.5 for "Two names" reads "20.50
  // USD · Two names · active". The status is part of it, as released freezes can be in the list
  // too.
  const allFreezes = async () =>
    recordsIn<AdminFreezeRecord>((await readNow(account))?.wallet.frozenRecords).map(
      ({ amount, reason, status }) => `${decimal(amount)} USD · ${reason} · ${status}`,
    );

  // Takes the place of the list's own `open` in the pager. The wallet is loaded along with the
  // page, so the balance above isn't older than the entries below. Nothing waits for that reload.
  function turnPage(page: number) {
    ledger.open(page);
    void reload(accountKey);
  }

  // The title is also asked for without an account, and then ends after the dash. The children are
  // drawn from a loaded account only.
  return (
    <RecordPage
      title={(account) => `美元管理 - ${account?.user.username ?? ''}`}
      back={{ to: '/admin/users', label: '返回用户列表' }}
      missing="用户不存在"
      queryKey={accountKey}
      load={loadAccount}
    >
      {({ user, wallet }) => (
        <>
          <Balance user={user} wallet={wallet}>
            <AdjustBalanceDialog userId={id} account={accountKey} newest={newestMovements} />
            <FreezeFundsDialog userId={id} account={accountKey} newest={allFreezes} />
          </Balance>
          <FreezeRecords userId={id} account={accountKey} records={recordsIn(wallet.frozenRecords)} />
          <h2 className="text-base">账单流水</h2>
          <AdminTable of={ledger} keeps="rows" columns={ledgerColumns}>
            <ConsolePager list={{ ...ledger, open: turnPage }} position={`第 ${ledger.page} 页`} />
          </AdminTable>
        </>
      )}
    </RecordPage>
  );
}

/**
 * A status that isn't listed gets the neutral tone.
 */
const userTones: Record<string, BadgeTone> = { active: 'ok', banned: 'error' };

interface BalanceProps {
  user: Owner;
  wallet: AdminWalletSummary;
  children: ReactNode;
}

/**
 * The available part isn't sent by the server but worked out here: 706.10 in all with 279.50
 * frozen leaves 426.60.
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
