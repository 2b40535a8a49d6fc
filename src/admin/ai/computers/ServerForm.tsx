/*
 * Offers two forms that tie a cloud server to a computer: one links a server set up by hand, the
 * other replaces the present one. Both only fill in texts and a path for the shared ServerForm,
 * which trims the typed ID, asks for confirmation, posts it and passes the returned grant up
 * through onGrant. The grant is not kept here, so the parent has to hold and show it. Any earlier
 * grant is withdrawn before a new request goes out.
 */
import { type ReactNode, useState } from 'react';
import { Button } from '../../../core/ui/controls/Button';
import { Input } from '../../../core/ui/controls/fields';
import { useAction } from '../../../core/ui/controls/useAction';
import { ask } from '../../../core/ui/dialogs/browserDialogs';
import { adminClient } from '../../kit/adminClient';
import { FormSection } from '../../kit/FormSection';
import { addressOf, keyOf, type PacStartupGrant } from './detail';
import { LINK_ERROR_TEXT, tellCause } from './failures';

interface ServerFormProps {
  teamId: string;
  /** Gets the startup file of the new server, and nothing when another one is asked for. */
  onGrant: (grant: PacStartupGrant | undefined) => void;
}

interface Way extends ServerFormProps {
  title: string;
  /**
   * Becomes the last part of the request path, after the address of the computer, so the values
   * have to match the server's routes.
   */
  address: 'manual-link' | 'replace-server';
  placeholder: string;
  button: string;
  /**
   * Shown while the request runs. Without it the button keeps its usual text and is merely
   * disabled.
   */
  busyButton?: string;
  question: (instanceId: string) => string;
  /** Stands before the cause of a failure that has no text of its own. */
  failed: string;
  /**
   * Empties the field after success. The replacement uses it; the linking form leaves the ID in
   * place, so that another code for the same server can be made without typing it again.
   */
  done?: 'clear';
  children: ReactNode;
}

export const LinkServer = (props: ServerFormProps) => (
  <ServerForm
    {...props}
    title="人工开通／链接机器"
    address="manual-link"
    placeholder="lhins-xxxxxxxx"
    button="生成启动码"
    question={(instanceId) =>
      `把 ${instanceId} 链接到空间 ${props.teamId}，并生成一次性启动码？之前未使用的启动码会失效。`
    }
    failed="操作失败："
  >
    <ol className="flex list-decimal flex-col gap-1 pl-5 text-sm">
      <li>在腾讯云购买香港轻量应用服务器并装好镜像，处理好网络隔离。</li>
      <li>
        填入实例 ID（<code>lhins-…</code> 或 <code>ins-…</code>），生成一次性启动码。启动码 30
        分钟内有效，只能用一次；再次生成会让之前的失效。
      </li>
      <li>按下方说明把启动文件写到服务器上并启动，机器会自动完成启动换取和就绪，用户那边随即显示“可用”。</li>
    </ol>
  </ServerForm>
);

export const ReplaceServer = (props: ServerFormProps) => (
  <ServerForm
    {...props}
    title="更换服务器（坏机 / 迁机重绑）"
    address="replace-server"
    placeholder="新实例 ID（lhins-xxxxxxxx 或 ins-xxxxxxxx）"
    button="吊销旧机并生成新机启动码"
    busyButton="处理中…"
    question={(instanceId) =>
      `确认将空间 ${props.teamId} 更换到新服务器 ${instanceId}？\n将立即吊销旧服务器凭据并生成一次性新机启动码，旧服务器不会再连回平台；聊天记录、记忆与有效期完全保留。`
    }
    failed="更换失败："
    done="clear"
  >
    <p className="text-sm text-kv-body">
      先在腾讯云用基础镜像新建一台服务器，然后在此填入新实例
      ID；点击后将立即吊销旧机器凭据并生成一次性新机启动码（30
      分钟有效，过期可重新生成）。新机上线后，在下方「云端加密备份与换机恢复（COS）」点击「恢复到此备份」即可无缝复原记忆与账本。
    </p>
  </ServerForm>
);

/** Gives a computer a server of the cloud. The answer holds the file that starts it. */
function ServerForm({
  teamId,
  onGrant,
  title,
  address,
  placeholder,
  button,
  busyButton = button,
  question,
  failed,
  done,
  children,
}: Way) {
  const [typed, setTyped] = useState('');
  // This trimmed value, not the typed one, is tested and sent: " lhins-1 " becomes "lhins-1", and
  // blanks alone count as empty.
  const instanceId = typed.trim();
  const { run, busy, error } = useAction(
    async (cloudInstanceId: string) => {
      // Comes before the request, so that an earlier startup file does not stay on screen while a
      // new one is being made or after the attempt has failed.
      onGrant(undefined);
      const body = { cloudInstanceId };
      const { data } = await adminClient.act<PacStartupGrant>(`${addressOf(teamId)}/${address}`, body);
      // An answer without a startup file is of no use to the operator. Throwing makes it a failure
      // like any other and skips the two steps below, so no grant is passed up and the ID stays in
      // the field.
      if (!data?.startupFile) throw new Error('服务器没有返回启动文件');
      onGrant(data);
      if (done === 'clear') setTyped('');
    },
    {
      ask: question,
      confirm: ask,
      failure: tellCause(LINK_ERROR_TEXT, failed),
      reloads: [keyOf(teamId)],
    },
  );

  return (
    <FormSection title={title}>
      {children}
      <form
        className="flex flex-wrap gap-2"
        onSubmit={(event) => {
          // Keeps the browser from submitting the form itself, which would reload the page and
          // lose its state.
          event.preventDefault();
          // Repeats the test that disables the button, so that no request is made for an empty ID.
          // The promise is not awaited, because failures come back through error.
          if (instanceId) void run(instanceId);
        }}
      >
        <Input
          aria-label="实例 ID"
          placeholder={placeholder}
          compact
          className="min-w-0 flex-1 basis-60 sm:max-w-96"
          spellCheck={false}
          autoComplete="off"
          value={typed}
          onChange={(event) => setTyped(event.target.value)}
        />
        <Button type="submit" size="sm" disabled={busy || !instanceId}>
          {busy ? busyButton : button}
        </Button>
      </form>
      {error && (
        <p role="alert" className="text-sm text-kv-err">
          {error}
        </p>
      )}
    </FormSection>
  );
}
