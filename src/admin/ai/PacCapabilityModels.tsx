/*
 * Shows the gateway's providers, the models for each capability, the quotas and the usage on one
 * page. useGateway makes the single load, and its data is handed to each section below as the
 * gateway prop. Until there is data, WaitingPage stands in for everything, so the sections can
 * count on a loaded gateway.
 */
import { Notice } from '../../core/ui/controls/Notice';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { FormSection } from '../kit/FormSection';
import { labelIn } from '../kit/labelIn';
import { WaitingPage } from '../kit/WaitingPage';
import { CapabilityRouteEditor } from './gateway/CapabilityRouteEditor';
import { ChatQuotaPanel } from './gateway/ChatQuotaPanel';
import { GatewayUsage } from './gateway/GatewayUsage';
import { CAPABILITY_LABEL, GATEWAY_ERROR_TEXT, type GatewayProvider, useGateway } from './gateway/gateway';
import { MediaQuotaEditor } from './gateway/MediaQuotaEditor';
import { routeKinds } from './gateway/routes';

/**
 * Names for the capabilities a provider may offer. Chat comes first; an entry of the same name in
 * CAPABILITY_LABEL would replace it.
 */
const offers = { chat: '对话', ...CAPABILITY_LABEL };

/**
 * Providers arrive as an object keyed by id, so the rows need an id that GatewayProvider alone
 * doesn't promise.
 */
const providerColumns: Column<GatewayProvider & { id: string }>[] = [
  { head: '供应商', cell: ({ id, label }) => `${label}（${id}）` },
  {
    head: 'Key',
    // Only whether a key exists is known here, never the key.
    cell: ({ configured }) =>
      configured ? <span className="text-kv-ok">已配置</span> : <span className="text-kv-muted">未配置</span>,
  },
  {
    head: '支持能力',
    cell: ({ capabilities }) =>
      Object.keys(capabilities)
        .map((name) => labelIn(offers, name))
        .join('、'),
  },
];

/** The gateway to the model providers: who answers, how much each plan has, and what was used. */
export function PacCapabilityModels() {
  const load = useGateway();
  const { data: gateway } = load;
  if (!gateway) return <WaitingPage of={load} texts={GATEWAY_ERROR_TEXT} />;
  // Turns { x: provider } into [{ id: 'x', ...provider }], one row for each entry.
  const providers = Object.entries(gateway.providers).map(([id, provider]) => ({ id, ...provider }));
  return (
    <AdminPage title="能力模型">
      <p className="-mt-3 text-[13px] text-kv-muted">
        Personal AI 的 Agent 对话，以及生图、视频、语音、音乐和付费搜索，都走 Kovalo 能力网关。供应商 Key
        只在服务器 /etc/kovalo/gateway.env，本页只显示是否已配置。用户自己绑定的模型不经过这里。
      </p>
      {!gateway.gatewayAvailable && (
        <Notice>能力网关没有响应：平台调用会失败（GATEWAY_UNAVAILABLE）。</Notice>
      )}
      <FormSection title="供应商">
        <AdminTable rows={providers} columns={providerColumns} />
      </FormSection>
      {Object.keys(routeKinds).map((kind) => (
        <CapabilityRouteEditor key={kind} kind={kind} gateway={gateway} />
      ))}
      <ChatQuotaPanel gateway={gateway} />
      <MediaQuotaEditor gateway={gateway} />
      <GatewayUsage gateway={gateway} />
    </AdminPage>
  );
}
