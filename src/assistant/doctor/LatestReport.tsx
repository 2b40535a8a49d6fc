/*
 * Lays out one health report: its time and overall state, a card for each check, and the large
 * files. It fetches nothing and works out little itself, as healthChecks turns the raw values into
 * pairs of English and Chinese text from which t picks one. The whole report and the single checks
 * share StatusBadge, so a state looks the same in both places.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge, Card } from '../../core/ui/controls/Card';
import type { DateValue } from '../../core/ui/texts/dates';
import type { HealthReport } from './doctorJobs';
import { doctorTime } from './doctorWords';
import { checkText, doctorStatusStyle, formatBytes } from './healthChecks';

interface LatestReportProps {
  report: HealthReport;
  /**
   * Stands in when the report carries no checkedAt. If both are missing, doctorTime yields "Never"
   * or its Chinese counterpart.
   */
  completedAt: DateValue;
}

/** What the Doctor found on the AI computer. */
export function LatestReport({ report, completedAt }: LatestReportProps) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  // Without freedBytes the default of 0 keeps the part about freed space out of the line. Both
  // checks and largeFiles can be used without a test for undefined, since readReport fills them
  // through recordsIn; of the files, the first five are shown in the order in which they came.
  const { overallStatus, checkedAt, freedBytes = 0, checks, largeFiles } = report;
  return (
    <>
      <div className="flex items-start justify-between gap-4">
        <div className="min-w-0">
          <h4 className="font-semibold">{t('Latest Health Report', '最近一次体检报告')}</h4>
          <p className="mt-0.5 text-[13px] text-kv-muted">
            {t('Checked: ', '体检时间：')}
            {doctorTime(checkedAt || completedAt, language)}
            {freedBytes > 0 &&
              t(` · Freed ${formatBytes(freedBytes)}`, ` · 本次安全清理释放 ${formatBytes(freedBytes)}`)}
          </p>
        </div>
        <StatusBadge status={overallStatus} />
      </div>
      <ul className="grid gap-3 lg:grid-cols-2">
        {drawEach(checks, (check) => {
          // A check with an id that healthChecks does not know has no found text, so its card
          // shows just the id and the badge.
          const { name, found } = checkText(check);
          return (
            <Card as="li" key={check.id} className="p-4 sm:p-4">
              <div className="flex items-start justify-between gap-3">
                <p className="min-w-0 font-medium break-words">{t(...name)}</p>
                <StatusBadge status={check.status} />
              </div>
              {found && <p className="mt-1 text-[13px] text-kv-muted">{t(...found)}</p>}
            </Card>
          );
        })}
      </ul>
      {largeFiles.length > 0 && (
        <div>
          <h5 className="font-medium">
            {t(
              'Largest workspace files (read-only notice, never deleted automatically)',
              '工作区大文件提醒（仅展示，绝不自动删除）',
            )}
          </h5>
          <ul className="mt-2 flex flex-col gap-1 text-[13px] text-kv-body">
            {largeFiles.slice(0, 5).map(({ path, bytes }) => (
              <li key={path} className="flex justify-between gap-4">
                <span className="min-w-0 break-all">{path}</span>
                <span className="shrink-0 tabular-nums">{formatBytes(bytes)}</span>
              </li>
            ))}
          </ul>
        </div>
      )}
    </>
  );
}

function StatusBadge({ status }: { status: string | undefined }) {
  const t = useChatText();
  // A missing or unlisted status is drawn as "Unknown" in a neutral tone, so an incomplete report
  // still gets its badges.
  const { label, tone, Icon } = doctorStatusStyle(status);
  return (
    <Badge tone={tone} className="shrink-0">
      <Icon aria-hidden="true" className="mr-1 inline size-3.5 align-[-2px]" />
      {t(...label)}
    </Badge>
  );
}
