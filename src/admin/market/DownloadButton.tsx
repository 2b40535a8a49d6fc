/*
 * Draws a button that downloads a package's ZIP through downloadAgentSkillZip, shows as loading
 * while that runs, and reports a failure as a notification.
 */
import { Button } from '../../core/ui/controls/Button';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import type { Id } from '../kit/useSelection';
import { downloadAgentSkillZip } from './packages';

interface DownloadButtonProps {
  /** Without one there is nothing to download yet. */
  id: Id | undefined;
  zipName: string | undefined;
}

export function DownloadButton({ id, zipName }: DownloadButtonProps) {
  // The id is passed at click time, after the check for undefined, so the action itself needs a
  // real one.
  const download = useAction((id: Id) => downloadAgentSkillZip(id, zipName), {
    failure: '下载失败',
    report: notify,
  });
  return (
    <Button
      variant="outline"
      size="sm"
      disabled={id === undefined}
      loading={download.busy}
      onClick={() => id !== undefined && download.run(id)}
    >
      下载 ZIP
    </Button>
  );
}
