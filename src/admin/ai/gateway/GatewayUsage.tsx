/*
 * Draws two usage tables and two lines of text from one gateway snapshot that its caller hands in.
 * It fetches nothing and keeps no state, so new figures appear when a new snapshot arrives. Both
 * tables work from module-level column lists, whose cells pass figures through count, grouped or
 * seconds before they are shown. A list without rows gives way to a sentence.
 */
import { AdminTable, type Column } from '../../kit/AdminTable';
import { FormSection } from '../../kit/FormSection';
import { grouped } from '../../kit/formats';
import { labelIn } from '../../kit/labelIn';
import {
  CAPABILITY_LABEL,
  type CapabilityGatewaySnapshot,
  type ChatMonthTotal,
  type RecentCalls,
} from './gateway';
import { count, modelOf, monthTotalText, seconds } from './texts';

/**
 * The average goes through count first, so that a missing or zero average can end as a dash
 * instead of a time.
 */
const callColumns: Column<RecentCalls>[] = [
  { head: '能力', cell: ({ capability }) => labelIn(CAPABILITY_LABEL, capability) },
  { head: '供应商 / 模型', cell: modelOf },
  { head: '成功', figure: true, cell: ({ succeeded }) => count(succeeded) },
  { head: '失败', figure: true, cell: ({ failed }) => count(failed) },
  { head: '发生切换', figure: true, cell: ({ fallbacks }) => count(fallbacks) },
  { head: '平均耗时', figure: true, cell: ({ avg_ms }) => (count(avg_ms) ? seconds(avg_ms) : '—') },
];

const chatColumns: Column<ChatMonthTotal>[] = [
  { head: '供应商 / 模型', cell: modelOf },
  { head: '请求', figure: true, cell: ({ requests }) => count(requests) },
  { head: '成功', figure: true, cell: ({ ok }) => count(ok) },
  { head: '输入 token', figure: true, cell: ({ inputTokens }) => grouped(inputTokens) },
  { head: '其中缓存命中', figure: true, cell: ({ cacheReadTokens }) => grouped(cacheReadTokens) },
  { head: '输出 token', figure: true, cell: ({ outputTokens }) => grouped(outputTokens) },
  { head: '空间数', figure: true, cell: ({ teams }) => count(teams) },
];

/**
 * Provider and model may both be absent from a row, so they can't serve as its key. The position
 * can, because the cells draw from their row alone.
 */
const byPlace = (_: object, index: number) => index;

/** What went through the gateway: the last day, and the month's chats. */
export function GatewayUsage({ gateway }: { gateway: CapabilityGatewaySnapshot }) {
  // An empty monthTotals joins to an empty text, which is why 无 can follow with a plain ||.
  const { stats24h, monthTotals, chatMonthTotals, period } = gateway;
  return (
    <>
      <FormSection title="最近 24 小时">
        {stats24h.length > 0 ? (
          <AdminTable rows={stats24h} rowKey={byPlace} columns={callColumns} />
        ) : (
          <p className="text-sm">没有调用。</p>
        )}
        <p className="text-sm text-kv-body">
          本月（{period}）已用：{monthTotals.map(monthTotalText).join('；') || '无'}
        </p>
      </FormSection>
      <FormSection title={`本月对话用量（${period}）`}>
        {chatMonthTotals.length > 0 ? (
          <AdminTable rows={chatMonthTotals} rowKey={byPlace} columns={chatColumns} />
        ) : (
          <p className="text-sm">没有对话调用。</p>
        )}
        <p className="text-[13px] text-kv-muted">
          对话额度见上方「对话额度」；另有防滥用限制：每个空间同时最多 4 个、每分钟最多 120 次请求。
        </p>
      </FormSection>
    </>
  );
}
