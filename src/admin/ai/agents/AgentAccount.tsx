/*
 * Shows one agent account and the operations on it. `RecordPage` loads the record and hands it to
 * `Account`, which renders the facts and one button for each entry of `actions` that makes sense
 * for the current status. All buttons go through the same admin action, which posts to an address
 * under the agent and reloads the record under the same key. The entries themselves carry the
 * question, the label and the words for success.
 */
import type { ReactNode } from 'react';
import { ApiError, reason } from '../../../core/api/errors';
import { path } from '../../../core/api/path';
import { Button, type ButtonVariant } from '../../../core/ui/controls/Button';
import { DetailRows } from '../../../core/ui/controls/DetailRows';
import { formatDateTime } from '../../../core/ui/texts/dates';
import { adminClient } from '../../kit/adminClient';
import { FormSection } from '../../kit/FormSection';
import { RecordPage } from '../../kit/RecordPage';
import { useAdminAction } from '../../kit/useAdminAction';
import { type AdminAgentRecord, agentKey, loadAgent } from './agents';
import { AgentStatusBadge, BindingBadge } from './badges';

/** One agent account, which operators verify or disable, and give new keys. */
export const AgentAccount = ({ id }: { id: string }) => (
  <RecordPage
    title="Agent 详情"
    back={{ to: '/admin/agents', label: '返回列表' }}
    missing="Agent 不存在"
    queryKey={agentKey(id)}
    load={() => loadAgent(id)}
  >
    {(agent) => <Account id={id} agent={agent} />}
  </RecordPage>
);

/**
 * A flag that is absent reads the same as false: not configured.
 */
const isSet = (value: boolean | undefined) =>
  value ? <span className="text-kv-ok">已配置</span> : <span className="text-kv-muted">未配置</span>;

function Account({ id, agent }: { id: string; agent: AdminAgentRecord }) {
  const { agentUser, agentName, notifyMode, webhookUrl } = agent;
  // One runner serves all the actions, so `busy` covers every button, while `pending` holds the
  // arguments of the running call and tells which button shows the spinner.
  const { run, busy, pending } = useAdminAction(
    ({ address }: Action) => adminClient.act<NewKey>(`${path`/agents/${id}`}/${address}`),
    {
      ask: ({ ask }) => ask,
      // The label of the action goes into the fallback text, so a failed reset of the key is told
      // apart from a failed reset of the secret.
      failure: (error, { label }) => reason(error, `${label} 失败`),
      // The action's own words come first. Verifying and disabling have none, so the server's
      // message is used, or an empty text when it sent none.
      success: ({ data, message = '' }, { success }) => success?.(data) ?? message,
      reloads: [agentKey(id)],
    },
  );

  return (
    <>
      <div className="grid items-start gap-4 lg:grid-cols-2">
        <FormSection title="基本信息">
          <DetailRows
            rows={[
              ['ID:', agent.id],
              ['用户:', agentUser?.username],
              ['邮箱:', agentUser?.email],
              ['Agent 名称:', agentName || '未设置'],
              ['认证状态:', <AgentStatusBadge key="status" agent={agent} />],
              ['绑定状态:', <BindingBadge key="owner" agent={agent} />],
              ['创建时间:', formatDateTime(agent.createdAt)],
            ]}
          />
        </FormSection>
        <FormSection title="API 配置">
          <DetailRows
            rows={[
              ['API Key:', isSet(agent.hasApiKey)],
              ['API Secret:', isSet(agent.hasApiSecret)],
              ['通知模式:', notifyMode],
              ...(webhookUrl ? [webhookRow(webhookUrl)] : []),
            ]}
          />
        </FormSection>
      </div>
      <section aria-label="操作" className="flex flex-wrap gap-2">
        {actions
          .filter(({ becomes }) => becomes !== agent.status)
          .map((action) => (
            <Button
              key={action.label}
              size="sm"
              variant={action.variant}
              loading={pending?.[0] === action}
              aria-disabled={busy}
              onClick={() => run(action)}
            >
              {action.label}
            </Button>
          ))}
      </section>
    </>
  );
}

/**
 * The return type is needed: without it the array would be inferred as a list of mixed values and
 * not as the pair that a row must be.
 */
const webhookRow = (url: string): [string, ReactNode] => ['Webhook URL:', <code key="url">{url}</code>];

/**
 * Only the reset of the key reads this. The server may send no data at all, so readers have to
 * allow for null.
 */
type NewKey = { apiKey?: string } | null;

/**
 * `address` is the last part of the URL below the agent. An entry without `becomes` is offered
 * whatever the status is, because undefined never equals a status.
 */
interface Action {
  label: string;
  address: string;
  variant: ButtonVariant;
  ask?: string;
  /** The status that the account has afterwards; there is nothing to do where it has it already. */
  becomes?: string;
  /** What is told afterwards, also when the page has been left meanwhile, where the server has no words for it. */
  success?: (data: NewKey) => string;
}

/**
 * Kept outside the component so that the entries are the same objects on each render; the spinner
 * is found by comparing `pending` with them by identity. For a verified agent the first entry
 * drops out and three buttons remain.
 */
const actions: Action[] = [
  { label: '认证 Agent', address: 'enable', variant: 'ok-outline', becomes: 'verified' },
  {
    label: '禁用 Agent',
    address: 'disable',
    variant: 'danger-outline',
    ask: '确定要禁用这个 Agent 吗？',
    becomes: 'disabled',
  },
  {
    label: '重置 API Key',
    address: 'reset-key',
    variant: 'outline',
    ask: '确定要重置 API Key 吗？这将立即生效。',
    success: (data) => {
      // Without this, an answer that lacks the key would be announced as a successful reset with
      // "undefined" in place of the key.
      if (!data?.apiKey) throw new ApiError({ status: 200 });
      return `API Key 已重置: ${data.apiKey}`;
    },
  },
  {
    label: '重置 API Secret',
    address: 'reset-secret',
    variant: 'outline',
    ask: '确定要重置 API Secret 吗？这将立即生效。',
    // Ignores the data, so a secret that came with the answer would not be displayed here.
    success: () => 'API Secret 已重置。请通知用户查看新的 Secret。',
  },
];
