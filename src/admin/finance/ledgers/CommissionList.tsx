/*
 * Lists the commissions the platform took, with totals above the table and fixed notes in between.
 * `useLedger` loads a page of rows together with its summary; the rows go to the table and the
 * summary to the cards. The page frame gets the list as well, so its period buttons steer the same
 * request, but no statuses, so there is no search or status filter.
 */
import { formatDateTime } from '../../../core/ui/texts/dates';
import type { Column } from '../../kit/AdminTable';
import { FormSection } from '../../kit/FormSection';
import { grouped, usd, usdGrouped } from '../../kit/formats';
import { NumberCards } from '../../kit/NumberCards';
import { CreditsSubNav } from '../CreditsSubNav';
import { type Id, Money, StatusBadge } from '../cells';
import { AdminLedgerPage, LedgerTable } from './AdminLedgerPage';
import { useLedger } from './useLedger';

/** What the platform kept of a payment. */
interface CommissionRow {
  id: Id;
  businessType?: string;
  /** The task or the hire. */
  businessId?: Id;
  amount?: number | string;
  description?: string;
  createdAt?: string;
}

interface CommissionPage {
  commissions?: CommissionRow[];
  /**
   * These totals come with the answer and aren't added up from the rows of the current page.
   */
  summary?: { totalAmount?: number; count?: number; fromTasks?: number; fromSkills?: number };
}

const columns: Column<CommissionRow>[] = [
  {
    head: '来源',
    // A missing or unknown business type is shown as 其他, so a new type needs its own entry here to
    // be told apart.
    cell: ({ businessType }) => (
      <StatusBadge
        of={{ task: ['任务', 'info'], skill_hire: ['技能雇佣', 'ok'] }}
        value={businessType}
        other={['其他', 'neutral']}
      />
    ),
  },
  { head: '业务ID', cell: ({ businessId }) => <code>{businessId || '-'}</code> },
  { head: '金额', figure: true, cell: ({ amount }) => <Money tone="accent">{`+${usd(amount)}`}</Money> },
  { head: '描述', whole: true, cell: ({ description }) => description || '-' },
  { head: '时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') },
];

/**
 * Fixed text: the rates and the account aren't read from the data, so they have to be changed here
 * by hand. Each note also serves as its React key and must therefore be unique.
 */
const notes = [
  '任务完成：平台收取任务预算的 10% 作为佣金',
  '技能雇佣：平台收取雇佣费用的 10% 作为佣金',
  '佣金账户：[SYSTEM]平台佣金账户 (ID: 698)',
];

export function CommissionList() {
  const list = useLedger({
    ledger: 'commissions',
    // An answer without a summary gives an empty object rather than undefined. The cards then have
    // something to read from, and each figure is formatted from an undefined value.
    read: ({ commissions, summary }: CommissionPage) => ({ rows: commissions, stats: summary ?? {} }),
    failure: 'Error fetching commissions:',
  });
  return (
    <AdminLedgerPage title="平台佣金记录" nav={<CreditsSubNav />} list={list}>
      <NumberCards
        of={list.stats}
        cards={[
          { label: '总佣金', figure: ({ totalAmount }) => usdGrouped(totalAmount) },
          { label: '佣金笔数', figure: ({ count }) => grouped(count) },
          { label: '任务佣金', figure: ({ fromTasks }) => usdGrouped(fromTasks) },
          { label: '技能雇佣佣金', figure: ({ fromSkills }) => usdGrouped(fromSkills) },
        ]}
      />
      <FormSection title="佣金说明">
        <ul className="text-[13px] leading-relaxed text-kv-body">
          {notes.map((note) => (
            <li key={note}>• {note}</li>
          ))}
        </ul>
      </FormSection>
      <LedgerTable list={list} columns={columns} empty="暂无佣金记录（新功能，任务完成后自动记录）" />
    </AdminLedgerPage>
  );
}
