/*
 * Lists complaints about posts and comments and lets an administrator approve or reject those that
 * wait. Both decisions run through `decide`, which first checks the report against the list and
 * then sends. The list opens on the waiting reports and is reloaded after a decision, so a decided
 * one drops out of that view.
 */
import { logFailure } from '../../core/api/logFailure';
import { Badge, type BadgeTone } from '../../core/ui/controls/Card';
import { formatDateTime } from '../../core/ui/texts/dates';
import { ActionButton } from '../kit/ActionButton';
import { AdminPage } from '../kit/AdminPage';
import { FilterBar } from '../kit/FilterBar';
import { labelIn } from '../kit/labelIn';
import { OneAtATime } from '../kit/OneAtATime';
import { useAdminList } from '../kit/useAdminList';
import { CommunityList } from './CommunityList';
import { type CommunityReport, communityAdminApi, failed } from './communityAdminApi';

/**
 * Serves the badges and the filter alike; the filter adds 'all' as its last option. The keys are
 * the statuses as the server names them.
 */
const labels = { pending: '待处理', approved: '已批准', rejected: '已拒绝' };
const tones: Record<string, BadgeTone> = { pending: 'warn', approved: 'ok', rejected: 'error' };

/** What people complain about in the forum. */
export function AdminCommunityReports() {
  // The filter starts at 'pending', so decided reports show up after another status is chosen.
  const list = useAdminList({
    load: async (query) => ({
      data: await communityAdminApi.getReports(query).catch(logFailure('加载举报失败:')),
    }),
    read: (rows) => ({ rows }),
    filters: { status: 'pending' },
  });
  /** The second decision about a report would replace the first. */
  const decide = async (report: CommunityReport, send: () => Promise<unknown>) => {
    // Awaited before anything is sent: if it throws, no decision goes out. The function picks the
    // status as what has to be unchanged.
    await list.expect(report, ({ status }) => status);
    // The request comes in as a function, not as a promise, because a promise would mean that it
    // was already on its way before the check.
    await send();
  };

  // Only a waiting report gets buttons; for others the second half of the pair is false, which
  // renders nothing. A rejection needs a reason from the prompt, which `work` receives as `why`,
  // and its `place` carries the id to keep the reports apart. The two buttons share one
  // `OneAtATime`, since approving and rejecting exclude each other.
  return (
    <AdminPage title="举报管理" line="处理社区举报内容">
      <FilterBar
        list={list}
        fields={[{ name: 'status', label: '状态', options: { ...labels, all: '全部' } }]}
      />
      <CommunityList list={list} empty="暂无举报">
        {(report: CommunityReport) => [
          <>
            <p className="flex flex-wrap items-center gap-x-3 gap-y-1 text-[13px] text-kv-muted">
              <Badge tone={tones[report.status ?? '']}>{labelIn(labels, report.status)}</Badge>
              {formatDateTime(report.createdAt)}
            </p>
            <p className="font-medium">举报类型: {report.reportType}</p>
            <p>举报理由: {report.reason}</p>
            <p className="text-[13px] text-kv-muted">
              举报人: {report.reporter?.username || '未知'} | {report.targetType === 'post' ? '帖子' : '评论'}{' '}
              ID: {report.targetId}
            </p>
            {report.rejectReason && <p className="text-kv-err">拒绝原因: {report.rejectReason}</p>}
          </>,
          report.status === 'pending' && (
            <OneAtATime>
              <ActionButton
                inRow
                variant="ok-outline"
                ask="确定要批准这个举报吗？"
                work={() => decide(report, () => communityAdminApi.approveReport(report.id))}
                failure={failed('操作')}
                reloads={[list.key]}
              >
                批准
              </ActionButton>
              <ActionButton
                inRow
                variant="danger-outline"
                prompt={{ question: '请输入拒绝原因:', place: `rejection of report ${report.id}` }}
                work={(why) => decide(report, () => communityAdminApi.rejectReport(report.id, why))}
                failure={failed('操作')}
                reloads={[list.key]}
              >
                拒绝
              </ActionButton>
            </OneAtATime>
          ),
        ]}
      </CommunityList>
    </AdminPage>
  );
}
