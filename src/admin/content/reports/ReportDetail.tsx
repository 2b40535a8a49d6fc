/*
 * Loads one report by its id and shows it together with the user, task or comment it concerns.
 * `RecordPage` does the loading and hands the report to the function inside it. The actions appear
 * only while the status is `pending`; they get the same query key as the page, so settling a
 * report reloads what is shown here, and the buttons go once the new status arrives.
 */
import { path } from '../../../core/api/path';
import { Badge } from '../../../core/ui/controls/Card';
import { DetailRows } from '../../../core/ui/controls/DetailRows';
import { formatDateTime } from '../../../core/ui/texts/dates';
import { adminClient } from '../../kit/adminClient';
import { FormSection } from '../../kit/FormSection';
import { logLoad } from '../../kit/loggedFailures';
import { RecordPage } from '../../kit/RecordPage';
import { ReportActions } from './ReportActions';
import { type AdminReport, statusTones } from './records';

/** One report with whom and what it is about, and what can be done while it waits. */
export function ReportDetail({ id }: { id: string }) {
  // The id is part of the key, so each report is cached by itself. `ReportActions` must get this
  // very key, or the page would keep showing the report as it was before the decision.
  const key = ['console report', id];
  return (
    <RecordPage
      title="举报详情"
      back={{ to: '/admin/reports', label: '返回列表' }}
      missing="举报不存在"
      queryKey={key}
      load={async () => {
        const { data } = await adminClient
          .get<{ report?: AdminReport } | null>(path`/reports/${id}`)
          .catch(logLoad('获取举报详情'));
        // An empty body and a body without a report both end as `undefined`, which stands for no
        // report.
        return data?.report;
      }}
    >
      {(report) => (
        <>
          <Particulars report={report} />
          {report.status === 'pending' && <ReportActions report={report} queryKey={key} />}
        </>
      )}
    </RecordPage>
  );
}

/**
 * Shows the status as the server spells it; only the colour is looked up. A status that
 * `statusTones` does not list, or none at all, gets no tone. Reports and reported users share that
 * table, so `banned` is red in either place.
 */
const StatusBadge = ({ status = '' }: { status?: string | undefined }) => (
  <Badge tone={statusTones[status]}>{status}</Badge>
);

/**
 * The report's own facts stand in the first column, and whatever was reported in the second.
 */
function Particulars({ report }: { report: AdminReport }) {
  // Each of the three may be absent or null, and its section is then left out; several can show at
  // once. The status badges carry a `key` because they are elements inside an array. Of a comment
  // at most the first 100 characters are taken, and missing content counts as empty so that
  // `slice` has a string to work on.
  const { reportedUser: user, reportedTask: task, reportedComment: comment } = report;
  return (
    <div className="grid items-start gap-4 lg:grid-cols-2">
      <FormSection title="举报信息">
        <DetailRows
          rows={[
            ['举报 ID:', report.id],
            ['举报者:', report.reporter?.username],
            ['举报类型:', report.type],
            ['举报原因:', report.reason],
            ['详细描述:', report.description || '无'],
            ['状态:', <StatusBadge key="status" status={report.status} />],
            ['举报时间:', formatDateTime(report.createdAt)],
          ]}
        />
      </FormSection>
      <div className="flex flex-col gap-4">
        {user && (
          <FormSection title="被举报用户">
            <DetailRows
              rows={[
                ['用户名:', user.username],
                ['邮箱:', user.email],
                ['状态:', <StatusBadge key="status" status={user.status} />],
              ]}
            />
          </FormSection>
        )}
        {task && (
          <FormSection title="被举报任务">
            <DetailRows
              rows={[
                ['任务 ID:', task.id],
                ['任务标题:', task.title],
                ['任务状态:', task.status],
              ]}
            />
          </FormSection>
        )}
        {comment && (
          <FormSection title="被举报评论">
            <DetailRows
              rows={[
                ['评论 ID:', comment.id],
                ['评论内容:', `${(comment.content ?? '').slice(0, 100)}...`],
                ['评论状态:', comment.status],
              ]}
            />
          </FormSection>
        )}
      </div>
    </div>
  );
}
