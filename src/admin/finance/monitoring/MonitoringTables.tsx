/*
 * Draws the ranking, the transactions and the waiting withdrawals as tables, each from its own
 * list in the shared monitoring object. The buttons in a row get the key of their list, post the
 * action and then have that list loaded again. A changed label or a vanished row therefore comes
 * from the server's next answer and not from state kept here. Transactions have no actions, so
 * their columns need no key and stand outside the component.
 */
import type { QueryKey } from '@tanstack/react-query';
import { reason } from '../../../core/api/errors';
import { path } from '../../../core/api/path';
import { Badge } from '../../../core/ui/controls/Card';
import { formatDateTime } from '../../../core/ui/texts/dates';
import { ActionButton } from '../../kit/ActionButton';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { decimal } from '../../kit/formats';
import { OneAtATime } from '../../kit/OneAtATime';
import { type Id, Money } from '../cells';
import { ranked } from '../leaderboard/balanceRanking';
import {
  type MonitoredTransaction,
  type MonitoredUser,
  movementLabel,
  type PendingWithdrawal,
  partiesOf,
  transactionNote,
  withSign,
} from './monitoring';
import type { Monitoring } from './useMonitoring';

export function MonitoringBoard({ of: { board } }: { of: Monitoring }) {
  // Made inside the component because the last column needs board.key for its reload. place is not
  // a field of the user; the rows get it from ranked.
  const columns: Column<MonitoredUser & { place: number }>[] = [
    { head: '排名', cell: ({ place }) => place },
    {
      head: '用户',
      cell: ({ username, isKeyMonitored }) => (
        <>
          {username} {isKeyMonitored && <Badge tone="warn">重点监管</Badge>}
        </>
      ),
    },
    { head: '邮箱', cell: ({ email }) => email },
    { head: '总balance', figure: true, cell: ({ balance }) => decimal(balance) },
    { head: '可用', figure: true, cell: ({ available }) => decimal(available) },
    { head: '累计recharge', figure: true, cell: ({ totalDeposits }) => decimal(totalDeposits) },
    { head: '操作', cell: (user) => <KeyMonitoring user={user} list={board.key} /> },
  ];
  // Rows that have not arrived become an empty list here, and the table is drawn in both cases.
  // The other two views go through Rows, which tells the cases apart.
  return (
    <>
      <h2 className="text-base">USD排行榜 TOP 20</h2>
      <AdminTable columns={columns} rows={ranked(board.rows ?? [])} />
    </>
  );
}

/**
 * One button for both directions: the present flag picks the question, the label and the value to
 * send. For a user who is not watched it sends enabled true; after the reload the flag is true,
 * and the next click sends false. The success text is the server's own message, or empty text if
 * it has none.
 */
const KeyMonitoring = ({ user: { id, isKeyMonitored }, list }: { user: MonitoredUser; list: QueryKey }) => (
  <ActionButton
    inRow
    ask={isKeyMonitored ? '确定要取消重点监管吗？' : '确定要标记为重点监管吗？'}
    work={() => adminClient.act(path`/credits/users/${id}/key-monitor`, { enabled: !isKeyMonitored })}
    success={({ message }) => message ?? ''}
    failure=""
    reloads={[list]}
  >
    {isKeyMonitored ? '取消监管' : '重点监管'}
  </ActionButton>
);

/**
 * movementLabel and transactionNote stand as cells themselves, so they are given the whole
 * transaction. partiesOf yields the payer first and the receiver second, an order on which the two
 * columns rely. The state is fixed text; no field of the record is read for it.
 */
const transactionColumns: Column<MonitoredTransaction>[] = [
  { head: 'ID', cell: ({ id }) => id },
  { head: '类型', cell: movementLabel },
  {
    head: '金额',
    figure: true,
    cell: ({ amount }) => {
      // The sign is part of the text, and the tone is chosen along with it from the same amount.
      const { text, tone } = withSign(amount, decimal);
      return <Money tone={tone}>{text}</Money>;
    },
  },
  { head: '付款方', cell: (transaction) => partiesOf(transaction)[0] },
  { head: '收款方', cell: (transaction) => partiesOf(transaction)[1] },
  { head: '状态', cell: () => '完成' },
  { head: '备注', cell: transactionNote },
  { head: '时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') },
];

export const MonitoringTransactions = ({ of: { transactions } }: { of: Monitoring }) => (
  <>
    <h2 className="text-base">交易记录</h2>
    <Rows rows={transactions.rows} columns={transactionColumns} empty="暂无交易记录" />
  </>
);

export function MonitoringWithdrawals({ of: { withdrawals } }: { of: Monitoring }) {
  // Made inside the component because a decision needs withdrawals.key. The badge in the
  // navigation counts the same list, so the reload after a decision lowers it too.
  const columns: Column<PendingWithdrawal>[] = [
    { head: 'ID', cell: ({ id }) => id },
    { head: '用户', cell: ({ payerUser }) => payerUser?.username || '-' },
    { head: '金额', figure: true, cell: ({ amount }) => decimal(amount) },
    { head: '申请时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') },
    { head: '操作', cell: ({ id }) => <Decision id={id} list={withdrawals.key} /> },
  ];
  return (
    <>
      <h2 className="text-base">withdrawal管理</h2>
      <Rows rows={withdrawals.rows} columns={columns} empty="暂无待处理的withdrawal申请" />
    </>
  );
}

/**
 * The two buttons exclude each other while one is at work, since a withdrawal can be either
 * approved or rejected. Approval asks for a yes and sends a fixed note. Rejection asks for a
 * reason and sends that as the note; with an empty answer no request goes out. The place of the
 * prompt contains the id, so it differs from one withdrawal to the next. If the request fails,
 * reason gets the error along with a text to fall back on.
 */
const Decision = ({ id, list }: { id: Id; list: QueryKey }) => (
  <OneAtATime>
    <ActionButton
      inRow
      ask="确定批准这笔withdrawal吗？"
      work={() => adminClient.act(path`/credits/withdrawals/${id}/approve`, { note: '管理员批准' })}
      success="withdrawal已批准"
      failure={(error) => reason(error, '批准withdrawal失败')}
      reloads={[list]}
    >
      批准
    </ActionButton>
    <ActionButton
      inRow
      prompt={{ question: '请输入拒绝原因：', place: `rejection of withdrawal ${id}` }}
      work={(note) => adminClient.act(path`/credits/withdrawals/${id}/reject`, { note })}
      success="withdrawal已拒绝，USD已退还用户"
      failure={(error) => reason(error, '拒绝withdrawal失败')}
      reloads={[list]}
    >
      拒绝
    </ActionButton>
  </OneAtATime>
);

interface RowsProps<Row> {
  /** Nothing before an answer came: an empty list is one. */
  rows: Row[] | undefined;
  columns: Column<Row>[];
  /**
   * Takes the place of the table once an answer came and holds no rows.
   */
  empty: string;
}

/**
 * Tells three cases apart: undefined draws nothing, a list of length 0 draws the text, and other
 * lists draw the table. The length is checked first because an empty array is truthy and would
 * otherwise get a table. The extends clause also keeps the parser of .tsx files from reading the
 * type parameter as a JSX tag.
 */
const Rows = <Row extends object>({ rows, columns, empty }: RowsProps<Row>) =>
  rows?.length === 0 ? (
    <p className="p-8 text-center text-kv-muted">{empty}</p>
  ) : (
    rows && <AdminTable columns={columns} rows={rows} />
  );
