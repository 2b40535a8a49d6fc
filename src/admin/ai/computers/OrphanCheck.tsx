/*
 * Runs a check for cloud servers without a record in use, on demand, and shows what it found. A
 * click calls findOrphans through useAdminAction, whose done handler stores the answer in state,
 * and Report draws that. The report has two parts that belong together: how the check went for
 * each cloud account, and the orphans found. An account that could not be checked shows its
 * failure there, so a short list should be read along with the accounts line.
 */
import { useState } from 'react';
import { recordsIn, withoutNulls } from '../../../core/records';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Button } from '../../../core/ui/controls/Button';
import { consoleFailure } from '../../kit/consoleFailure';
import { FormSection } from '../../kit/FormSection';
import { useAdminAction } from '../../kit/useAdminAction';
import { Code, Facts } from './facts';
import { findOrphans, type PacOrphanReport } from './fleet';
import { formatTime } from './formats';

/** Looks for servers in the cloud that the platform knows nothing of. What to do with them is decided there. */
export function OrphanCheck() {
  // Undefined until an answer has come, which keeps Report off the page. Only the done handler
  // writes it, so nothing clears the last report when another check starts.
  const [report, setReport] = useState<PacOrphanReport>();
  const check = useAdminAction(findOrphans, {
    failure: (error) => `检查失败：${consoleFailure(error)}`,
    // If withoutNulls gives nothing, the empty object still counts as a report, because the test
    // before Report is for truthiness. Both lists are then undefined, and recordsIn has to cope
    // with that.
    done: (found) => setReport(withoutNulls(found) ?? {}),
  });
  return (
    <FormSection title="孤儿实例">
      <p className="-mt-3 text-[13px] text-kv-muted">
        云上带 kovalo-pac
        标签、但平台没有记录为在用的实例（例如创建后平台崩溃，或已删除记录但云上还在）。只列出、不自动删除；确认无用后在腾讯云控制台处理。人工开通的轻量服务器无法自动检查。
      </p>
      <div>
        <Button variant="outline" size="sm" disabled={check.busy} onClick={() => check.run()}>
          {check.busy ? '检查中…' : '检查云上实例'}
        </Button>
      </div>
      {report && <Report report={report} />}
    </FormSection>
  );
}

function Report({ report }: { report: PacOrphanReport }) {
  // Makes one text for each account, so that a failure stands beside the counts of the others.
  // With ok and checked 12 the text ends in 检查了 12 台; without ok and without a code it ends in
  // 检查失败（—）.
  const accounts = recordsIn<NonNullable<PacOrphanReport['providers']>[number]>(report.providers).map(
    ({ name, ok, checked, code }) =>
      `${name}：${ok ? `检查了 ${checked ?? 0} 台` : `检查失败（${code || '—'}）`}`,
  );
  const orphans = recordsIn<NonNullable<PacOrphanReport['orphans']>[number]>(report.orphans);
  return (
    <div role="status" className="text-[13px]">
      <p>
        检查时间 {formatTime(report.checkedAt)} · {accounts.join('；') || '没有可检查的云账号'}
      </p>
      {orphans.length === 0 ? (
        <p className="text-kv-ok">没有孤儿实例。</p>
      ) : (
        <ul className="mt-2 flex flex-col gap-1">
          {drawEach(orphans, (orphan) => (
            <li key={orphan.cloudInstanceId}>
              <Facts>
                <Code>{orphan.cloudInstanceId}</Code>
                {orphan.provider}
                {`云上状态 ${orphan.cloudState || '—'}`}
                {`标签空间 ${orphan.taggedTeamId || '—'} / 代次 ${orphan.taggedGeneration || '—'}`}
                {`平台记录 ${orphan.platformState || '无'}`}
              </Facts>
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}
