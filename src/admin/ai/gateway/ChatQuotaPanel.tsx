/*
 * Shows the chat quota of each plan as an editable monthly amount, with the weekly and five-hour
 * amounts that follow from it. The cells of a row work on the same typed values, so the two
 * windows change while the month is being typed. By the rule in the panel's text, 300 万 a month
 * give 70 万 a week and 14 万 in five hours.
 */
import { NumberInput } from '../../../core/ui/controls/NumberInput';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { FormSection } from '../../kit/FormSection';
import { labelIn } from '../../kit/labelIn';
import { PLAN_LABEL } from '../computers/formats';
import type { CapabilityGatewaySnapshot, PlanQuota } from './gateway';
import { quotaCell, savingColumn } from './quotaCells';
import { bodyOf, chatWindowsFromMonth, formatWan, numberOf } from './quotas';
import { ResetCards } from './ResetCards';

/** How much each plan may chat, and the cards that clear what a space has used. */
export function ChatQuotaPanel({ gateway }: { gateway: CapabilityGatewaySnapshot }) {
  const { quotas, chatQuota } = gateway;
  // 10 percent is shown when the answer does not name a share.
  const { cacheReadPercent = 10 } = chatQuota;
  const chatQuotas = quotas.filter(({ capability }) => capability === 'chat');
  return (
    <FormSection title="对话额度（每个空间）">
      <p className="text-[13px] text-kv-muted">
        按月额度换算两个窗口：每周 = 月额度 × 7/30，5 小时 = 每周的
        20%。任一窗口用完就暂停对话，到点自动恢复。 每周从空间首次就绪起每 7 天重置；5
        小时窗口从用完后的第一次对话开始计时。输入、输出、缓存写入全额计入，缓存命中按 {cacheReadPercent}%
        计入（KOVALO_PAC_CHAT_CACHE_READ_PERCENT）。 用户只看到已用百分比和恢复时间，看不到 token 数。
      </p>
      {chatQuotas.length > 0 ? (
        <AdminTable rows={chatQuotas} rowKey={({ plan }) => plan} columns={columns} />
      ) : (
        <p className="text-sm">没有对话额度：对话不限量（迁移 2026102201 未执行？）。</p>
      )}
      <ResetCards info={chatQuota} />
    </FormSection>
  );
}

/** What the typed month leaves for a shorter time. */
const windowCell = (window: 'week' | 'fiveHours') =>
  quotaCell(({ values }, { capability }) =>
    formatWan(chatWindowsFromMonth(bodyOf(capability, values).monthlyUnits)[window]),
  );

/**
 * Serves as the column's head, as the input's accessible name and as the label given to numberOf.
 */
const month = '每月（万 token）';

/**
 * windowCell is called while this array is built, so it has to be defined above; the panel itself
 * reads the array only when it renders.
 */
const columns: Column<PlanQuota>[] = [
  { head: '套餐', cell: ({ plan }) => labelIn(PLAN_LABEL, plan) },
  {
    head: month,
    cell: quotaCell(({ values, change }) => (
      <NumberInput
        min={0}
        step="any"
        compact
        aria-label={month}
        value={values.units}
        onChange={(units) => change({ units }, numberOf(month))}
        className="w-32"
      />
    )),
  },
  { head: '每周', figure: true, cell: windowCell('week') },
  { head: '每 5 小时', figure: true, cell: windowCell('fiveHours') },
  savingColumn,
];
