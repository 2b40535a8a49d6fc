import { Notice } from '../../../core/ui/controls/Notice';
import { useAction } from '../../../core/ui/controls/useAction';
import { ask } from '../../../core/ui/dialogs/browserDialogs';
import { FailedLoad } from '../../kit/FailedLoad';
import { FormSection } from '../../kit/FormSection';
import { NewRelease } from './NewRelease';
import { InstanceTable, ReleaseTable } from './ReleaseTables';
import { releasesQuery, takeStep, upgradeFailure, useReleases } from './releases';

/** Publishes software for the AI computers, and brings it to them in stages. */
export function VmUpgradeConsole() {
  const load = useReleases();
  const { releases = [], instances = [] } = load.data ?? {};

  // One thing at a time: nobody changes a rollout while the next release is on its way.
  const { run, busy, error } = useAction<[send: () => Promise<unknown>, question?: string], unknown>(
    (send) => send(),
    {
      ask: (_, question) => question,
      confirm: ask,
      failure: upgradeFailure,
      reloads: [releasesQuery.queryKey],
    },
  );

  const unclean = instances.filter(({ cleanup_pending }) => Number(cleanup_pending) === 1);
  return (
    <FormSection title="电脑版本发布（完整升级 v2：B/C/D 级）">
      <p className="-mt-2 text-[13px] text-kv-muted">
        支持插件/配置（B 级）、核心/依赖/Node/沙箱镜像（C 级）及系统补丁含重启（D
        级）的统一发布、灰度放量与熔断。发布前须完成全新服务器与 dunvar 验证。
      </p>
      {unclean.length > 0 && (
        <Notice tone="warning">
          旧版本清理待维护：{unclean.map(({ team_id }) => `空间 ${team_id}`).join('、')}
          。电脑可继续使用；请核查未完成的升级记录和磁盘空间。
        </Notice>
      )}
      {/* It stays in sight: whoever sends the long form is far below. */}
      <div className="sticky top-16 z-4 empty:hidden">
        {error ? (
          <Notice>{error}</Notice>
        ) : (
          load.isError && !busy && <FailedLoad of={load}>{upgradeFailure(load.error)}</FailedLoad>
        )}
      </div>
      <NewRelease busy={busy} run={run} />
      <h3 className="text-sm">已登记版本</h3>
      <ReleaseTable
        releases={releases}
        busy={busy}
        onStep={(release, step) => run(() => takeStep(release, step, load.data), step.question?.(release))}
      />
      <h3 className="text-sm">当前实例版本与升级状态</h3>
      <InstanceTable instances={instances} />
    </FormSection>
  );
}
