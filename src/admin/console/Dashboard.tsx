import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { useHasScreen } from '../../core/ui/controls/screens';
import { AdminPage } from '../kit/AdminPage';
import { dashboardApi } from '../kit/adminServices';
import { usd } from '../kit/formats';
import { IconCard } from '../kit/IconCard';
import { refusal } from '../kit/refusal';
import { WaitingLine } from '../kit/WaitingLine';

interface AdminDashboardStats {
  today?: { newUsers?: number; transactionAmount?: number };
  pending?: { withdrawals?: number };
  totals?: { users?: number; transactionAmount?: number };
}

export function Dashboard() {
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: ['console dashboard'],
    queryFn: async () => (await dashboardApi.getStats<AdminDashboardStats | undefined>()).data ?? {},
  });

  if (isFetching) return <WaitingLine>加载数据中...</WaitingLine>;
  if (!data) {
    return (
      <div role="alert" className="flex flex-col items-center gap-4 py-24">
        {refusal(error, '加载数据失败', '网络错误，请稍后重试')}
        <Button onClick={() => refetch()}>重试</Button>
      </div>
    );
  }
  const { today, pending, totals } = data;
  return (
    <AdminPage title="仪表板" line="系统概览">
      <div className="grid gap-x-6 gap-y-5 xl:grid-cols-2">
        <Section title="今日数据">
          <StatCard icon="👥" title="新增用户" value={today?.newUsers ?? 0} to="/admin/users" />
          <StatCard icon="💰" title="交易额" value={usd(today?.transactionAmount)} to="/admin/credits" />
        </Section>
        <Section title="待处理">
          <StatCard
            icon="💸"
            title="待withdrawal"
            value={pending?.withdrawals ?? 0}
            tone="danger"
            to="/admin/credits/withdrawals?status=pending"
          />
        </Section>
        <Section title="总计">
          <StatCard icon="👥" title="总用户数" value={totals?.users ?? 0} to="/admin/users" />
          <StatCard icon="💰" title="总交易额" value={usd(totals?.transactionAmount)} to="/admin/credits" />
        </Section>
        <Section title="快捷入口">
          <StatCard icon="👥" title="用户管理" to="/admin/users" />
          <StatCard icon="💰" title="美元管理" to="/admin/credits" />
        </Section>
      </div>
    </AdminPage>
  );
}

function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section>
      <h2 className="mb-2 text-[13px] font-medium text-kv-muted">{title}</h2>
      <div className="grid gap-3 sm:grid-cols-2">{children}</div>
    </section>
  );
}

interface StatCardProps {
  icon: string;
  title: string;
  /** Without a value the card is only a way to the page. */
  value?: number | string;
  tone?: 'primary' | 'danger';
  to: string;
}

function StatCard({ icon, title, value, tone, to }: StatCardProps) {
  const leads = useHasScreen()(to);
  if (!leads && value === undefined) return null;
  return (
    <IconCard icon={icon} tone={tone} to={leads ? to : undefined}>
      <span>
        {value !== undefined && <strong className="block text-xl font-semibold tabular-nums">{value}</strong>}
        <span className="text-[13px] text-kv-muted">{title}</span>
      </span>
    </IconCard>
  );
}
