/*
 * Lists the versions the AI computer runs along with its update status, and offers a button to
 * check again. Both the rows and the check use the one useComputerUpdate query, so a successful
 * check refreshes the rows without further state. UpdateStatus reduces the view to a single badge.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { Text } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { type ComputerUpdateView, isUpgradeActive } from './updates';
import { useComputerUpdate } from './useComputerUpdate';

/** Which software the AI computer runs, and whether there is a newer one. */
export function ComputerVersion() {
  const t = useChatText();
  const { teamId, isComputerOwner } = useOpenChat().channel;
  const { data: view, refetch } = useComputerUpdate(teamId, isComputerOwner);
  // refetch normally resolves even when the request failed. throwOnError makes it reject, and
  // without that useAction would see a success and the failure text would never show.
  const check = useAction(() => refetch({ throwOnError: true }), {
    failure: t('Could not check for updates. Please retry.', '没能检查更新，请重试。'),
  });
  // The fallback object covers both a view not loaded yet and one without a current version. The
  // plugin row then shows a dash, while the core row is left out.
  const { pluginVersion, openclawVersion } = view?.current ?? {};
  return (
    <Card as="section" className="mt-6 flex flex-col gap-4">
      <div className="flex flex-wrap items-start justify-between gap-3">
        <div>
          <h4 className="font-semibold">{t('Version', '版本信息')}</h4>
          <p className="mt-1 text-sm text-kv-muted">
            {t('View current AI computer version and update status', '查看当前 AI 电脑运行版本与更新状态')}
          </p>
        </div>
        <Button variant="outline" size="sm" loading={check.busy} disabled={check.busy} onClick={check.run}>
          {t('Check for updates', '检查更新')}
        </Button>
      </div>
      <DetailRows
        rows={[
          [t('Plugin version', '当前插件版本'), pluginVersion || '—'],
          ...(openclawVersion
            ? [[t('Core version', '运行核心版本'), openclawVersion] satisfies [string, string]]
            : []),
          [t('Update status', '更新状态'), <UpdateStatus key="status" view={view} t={t} />],
        ]}
      />
      {check.error && <Notice>{check.error}</Notice>}
    </Card>
  );
}

/**
 * The order of the cases matters: a running upgrade wins over an available release, and that wins
 * over the installed version. A view with a target and an active upgrade therefore reads
 * "Updating…", not "Update available".
 */
function UpdateStatus({ view, t }: { view: ComputerUpdateView | undefined; t: Text }) {
  if (isUpgradeActive(view)) return <Badge tone="info">{t('Updating…', '升级中…')}</Badge>;
  const version = view?.target?.version;
  if (version) {
    return (
      <Badge tone="warn" className="h-auto min-h-6 py-1 *:whitespace-normal">
        {t(
          `Update available: ${version} (use "Upgrade" in chat header)`,
          `发现新版本 ${version}（可点击聊天顶部「升级」）`,
        )}
      </Badge>
    );
  }
  // Without a target, a known plugin version counts as up to date. When that is missing too, as
  // before the view has loaded, the badge says that the version is unavailable instead of claiming
  // it is current.
  return view?.current?.pluginVersion ? (
    <Badge tone="ok">{t('Up to date', '已是最新版本')}</Badge>
  ) : (
    <Badge>{t('Version unavailable', '暂未获取到版本')}</Badge>
  );
}
