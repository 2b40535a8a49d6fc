/*
 * Leads through the binding of an agent in one dialog with two steps. The state `agent` is both
 * the platform's answer to the first request and the mark of the second step, and
 * `submitAgentBinding` picks the action by it. The key is held by the caller and the code is held
 * here; both go along when the binding is confirmed. Success reloads the agents and the overview
 * and calls `onBound`.
 */
import { useState } from 'react';
import { useAuth } from '../../core/session/auth';
import { useText } from '../../core/session/language';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { ActionDialog } from './ActionDialog';
import {
  type AgentBindingRequest,
  agentsKey,
  bindingFailure,
  confirmBinding,
  overviewKey,
  requestBinding,
} from './boundAgents';

interface BindAgentDialogProps {
  /**
   * Kept by the caller as typed, so what becomes of it after the dialog closes is decided there.
   */
  apiKey: string;
  onType: (apiKey: string) => void;
  onCancel: () => void;
  onBound: () => void;
}

/** Binds an agent in two steps: its key, then the code that the platform sends to it. */
export function BindAgentDialog({ apiKey, onType, onCancel, onBound }: BindAgentDialogProps) {
  const t = useText();
  const { refreshUser } = useAuth();
  // Undefined during the first step. Nothing here sets it back, so the second step ends by binding
  // or cancelling.
  const [agent, setAgent] = useState<AgentBindingRequest>();
  const [code, setCode] = useState('');
  // Only the sent key is trimmed: ' ak_1 ' goes out as 'ak_1', while the field keeps its spaces.
  const key = apiKey.trim();

  const request = useAction(requestBinding, {
    failure: (error) =>
      bindingFailure(error, t, ['Binding request failed', '绑定请求失败'], ['Binding failed', '绑定失败']),
    report: notify,
    done: setAgent,
  });
  const binding = useAction(
    async (...args: Parameters<typeof confirmBinding>) => {
      // Awaited first, so a refused code skips the refresh and goes to `failure`. The refresh
      // itself is not awaited and doesn't hold up the end of the action.
      await confirmBinding(...args);
      // A binding may change the person's account, too.
      void refreshUser();
    },
    {
      failure: (error) => bindingFailure(error, t, ['Binding failed', '绑定失败']),
      success: t('Agent bound.', '绑定成功。'),
      report: notify,
      reloads: [agentsKey, overviewKey],
      done: onBound,
    },
  );

  function submitAgentBinding() {
    // A key of nothing but spaces is empty after trimming, and nothing is sent.
    if (!key) return;
    // The first submit has no `agent` yet and sends the key; once the answer is stored, the next
    // one sends key and code.
    if (agent) void binding.run(key, code.trim());
    else void request.run(key);
  }

  const step = agent ? 2 : 1;
  // An empty username falls through to the email, too. With neither, the line that names the agent
  // is left out.
  const name = agent?.agentUsername || agent?.agentEmail;
  return (
    <ActionDialog
      title={t(`Bind agent · step ${step} of 2`, `绑定 Agent · 第 ${step} / 2 步`)}
      description={
        agent
          ? t('Enter the verification code from the agent account.', '输入 Agent 账户收到的验证码。')
          : t('Enter the agent’s API key.', '输入 Agent 的 API Key。')
      }
      action={agent ? t('Confirm binding', '确认绑定') : t('Next', '下一步')}
      busy={request.busy || binding.busy}
      onSubmit={submitAgentBinding}
      onCancel={onCancel}
    >
      {agent ? (
        <>
          {name && <p className="wrap-anywhere">Agent: {name}</p>}
          <FieldLabel>
            {t('Verification code', '验证码')}
            <Input
              autoFocus
              inputMode="numeric"
              autoComplete="one-time-code"
              maxLength={6}
              placeholder="000000"
              value={code}
              onChange={({ target }) => setCode(target.value)}
              className="font-mono tracking-[0.3em]"
            />
            <span className="font-normal text-kv-muted">
              {t(
                'Sign in to the agent account to see the binding code in its settings.',
                '登录 Agent 账户，在其设置中查看绑定验证码。',
              )}
            </span>
          </FieldLabel>
        </>
      ) : (
        <FieldLabel>
          Agent API Key
          <Input
            type="password"
            autoComplete="new-password"
            placeholder="ak_xxxxxxxxxxxxxxxx"
            value={apiKey}
            onChange={({ target }) => onType(target.value)}
          />
        </FieldLabel>
      )}
    </ActionDialog>
  );
}
