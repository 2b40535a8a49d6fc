/*
 * Shows the unusual movements that the server reports, with a count for each of its rules.
 * loadRisk gets alerts and counts in one request, the query holds them together, the cards read
 * the counts and the table reads the alerts. The rules constant feeds both the cards and the list
 * of explanations, so a new entry appears in both. Nothing is decided on this page: its rows lead
 * on to the user.
 */
import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../../core/api/logFailure';
import { readList } from '../../../core/records';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { formatDateTime } from '../../../core/ui/texts/dates';
import { AdminPage } from '../../kit/AdminPage';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { FormSection } from '../../kit/FormSection';
import { NumberCards } from '../../kit/NumberCards';
import { RowLink } from '../../kit/RowButton';
import { tones } from '../../kit/tones';
import { CreditsSubNav } from '../CreditsSubNav';
import { type Id, StatusBadge, type StatusLabels, UserLink } from '../cells';

interface RiskAlert {
  /**
   * May be absent. The table then builds a key from the row's position, such as alert 4 for the
   * fifth row.
   */
  id?: Id;
  userId: Id;
  username?: string | null;
  type?: string;
  level?: string;
  description?: string;
  createdAt?: string;
}

/** The server's rules for alerts, each with its count. */
const rules = [
  { counter: 'highBalance', name: '高balance账户', text: '：balance超过 US$10,000 的用户', tone: 'error' },
  {
    counter: 'frequentRecharge',
    name: '频繁recharge',
    text: '：24小时内recharge超过3次的用户',
    tone: 'warn',
  },
  {
    counter: 'newUserHighRecharge',
    name: '新用户大额recharge',
    text: '：注册7天内recharge超过 US$1,000 的用户',
    tone: 'warn',
  },
  {
    counter: 'abnormalWithdraw',
    name: '异常withdrawal',
    text: '：withdrawal金额超过balance50%的申请',
    tone: 'accent',
  },
] as const;

/**
 * Taken from the rules themselves: as const keeps each counter as a literal, so a card cannot ask
 * for a counter that no rule names. The server may leave counts out, and the cards show those as
 * 0.
 */
type Counts = Partial<Record<(typeof rules)[number]['counter'], number>>;

/**
 * A level outside these three, or none, is shown as 未知 in the neutral tone, without the server's
 * own word for it.
 */
const levels: StatusLabels = {
  high: ['高风险', 'error'],
  medium: ['中风险', 'warn'],
  low: ['低风险', 'info'],
};

const columns: Column<RiskAlert>[] = [
  {
    head: '风险等级',
    cell: ({ level }) => <StatusBadge of={levels} value={level} other={['未知', 'neutral']} />,
  },
  { head: '类型', cell: ({ type }) => type },
  { head: '用户', cell: ({ userId, username }) => <UserLink id={userId} name={username} /> },
  { head: '描述', whole: true, cell: ({ description }) => description },
  { head: '时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') },
  { head: '操作', cell: ({ userId }) => <RowLink to={`/admin/users/${userId}`}>查看详情</RowLink> },
];

/**
 * Loads alerts and counts together, so that the cards and the table speak of the same moment.
 */
async function loadRisk() {
  const { data } = await adminClient
    .get<{ alerts?: unknown; stats?: Counts | null }>('/risk/alerts')
    .catch(logFailure('Error fetching alerts:'));
  // An empty record gives no alerts and counts of 0. Null in place of the record would throw here
  // when alerts is read, so the query fails and the page does not claim that there is nothing to
  // report.
  return { alerts: readList<RiskAlert>(data.alerts), counts: data.stats ?? {} };
}

/** What the server finds unusual in people's wallets. */
export function RiskMonitoring() {
  // After an error the cards get undefined, even if counts of an earlier load are still held. The
  // table gets the whole query with its data replaced by the alerts, so it also knows whether the
  // load is running or failed and can offer a retry.
  const query = useQuery({ queryKey: ['console risk'], queryFn: loadRisk });

  return (
    <AdminPage title="⚠️ 预警监控">
      <CreditsSubNav />
      <NumberCards
        of={query.error ? undefined : query.data?.counts}
        cards={rules.map(({ counter, name, tone }) => ({
          label: name,
          // A count that the server left out is shown as 0, for instance on the first day of a new
          // rule.
          figure: (counts: Counts) => counts[counter] ?? 0,
          tone,
        }))}
      />
      <FormSection title="预警规则">
        <ul className="flex flex-col gap-1.5 text-sm text-kv-body">
          {rules.map(({ counter, name, text, tone }) => (
            <li key={counter} className="pl-3.5 -indent-3.5">
              • <strong className={mergeClasses('font-medium', tones[tone])}>{name}</strong>
              {text}
            </li>
          ))}
        </ul>
      </FormSection>
      <h2 className="text-base">预警列表</h2>
      <AdminTable
        of={{ ...query, data: query.data?.alerts }}
        rowKey={({ id }, index) => id ?? `alert ${index}`}
        columns={columns}
        empty="暂无预警信息 ✓"
      />
    </AdminPage>
  );
}
