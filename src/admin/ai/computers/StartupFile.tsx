/*
 * Shows a newly issued startup grant together with the shell commands that bring it onto the
 * server. The file content goes to SecretOnce in two forms of the same JSON, indented for display
 * and on a single line for copying.
 */
import { ScrollArea } from '../../../core/ui/controls/ScrollArea';
import { FormSection } from '../../kit/FormSection';
import { SecretOnce } from '../../kit/SecretOnce';
import type { PacStartupGrant } from './detail';
import { formatTime } from './formats';

/**
 * The order counts. The directory must exist before the second command creates an empty file in
 * it, and the file gets its owner and mode 600 before the secret is pasted. The service starts
 * last, when the content is in place.
 */
const commands = [
  'sudo install -d -m 700 -o root -g root /var/lib/kovalo/bootstrap',
  'sudo install -m 600 -o root -g root /dev/null /var/lib/kovalo/bootstrap/request.json',
  'sudo nano /var/lib/kovalo/bootstrap/request.json   # 粘贴下面的内容后保存',
  'sudo systemctl --no-block start kovalo-bootstrap.service',
];

/** What a new server needs once to find its computer, and how it gets there. */
export const StartupFile = ({ grant: { startupFile, bootstrapExpiresAt } }: { grant: PacStartupGrant }) => (
  <div className="rounded-2xl ring-2 ring-kv-warn/50">
    <FormSection title={`启动文件（只显示这一次，${formatTime(bootstrapExpiresAt)} 前有效）`}>
      <p className="text-sm">在服务器上以 root 执行下面三步。不要把启动码贴进聊天、工单或命令行参数。</p>
      <ScrollArea label="命令" className="rounded-xl bg-kv-ink p-3 text-[13px] text-white">
        <pre>{commands.join('\n')}</pre>
      </ScrollArea>
      <SecretOnce
        value={JSON.stringify(startupFile, null, 2)}
        copies={JSON.stringify(startupFile)}
        copyLabel="复制启动文件内容"
      />
      <p className="text-[13px] text-kv-muted">
        离开或刷新本页后无法再次查看；如果过期或丢失，重新生成即可。
      </p>
    </FormSection>
  </div>
);
