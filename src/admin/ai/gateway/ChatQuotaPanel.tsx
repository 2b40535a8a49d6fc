import { useState } from 'react';
import { Input } from '../../../core/ui/controls/fields';
import { ActionButton } from '../../kit/ActionButton';
import { AdminTable } from '../../kit/AdminTable';
import { FormSection } from '../../kit/FormSection';
import { labelIn } from '../../kit/labelIn';
import { PLAN_LABEL } from '../computers/formats';
import { type CapabilityGatewaySnapshot, gatewayErrorText, type PlanQuota } from './gateway';
import { chatWindowsFromMonth, formatWan, saveQuota, WAN } from './quotas';
import { ResetCards } from './ResetCards';

/** How much each plan may chat, and the cards that clear what a space has used. */
export function ChatQuotaPanel({ gateway }: { gateway: CapabilityGatewaySnapshot }) {
  const { quotas, chatQuota } = gateway;
  const { cacheReadPercent = 10 } = chatQuota;
  return (
    <FormSection title="对话额度（每个空间）">
      <p className="text-[13px] text-kv-muted">
        按月额度换算两个窗口：每周 = 月额度 × 7/30，5 小时 = 每周的
        20%。任一窗口用完就暂停对话，到点自动恢复。 每周从空间首次就绪起每 7 天重置；5
        小时窗口从用完后的第一次对话开始计时。输入、输出、缓存写入全额计入，缓存命中按 {cacheReadPercent}%
        计入（KOVALO_PAC_CHAT_CACHE_READ_PERCENT）。 用户只看到已用百分比和恢复时间，看不到 token 数。
      </p>
      <ChatQuotaTable quotas={quotas.filter(({ capability }) => capability === 'chat')} />
      <ResetCards info={chatQuota} />
    </FormSection>
  );
}

function ChatQuotaTable({ quotas }: { quotas: PlanQuota[] }) {
  /** What was typed for a plan and isn't saved yet. */
  const [edits, setEdits] = useState<Record<string, string>>({});

  const typed = ({ plan, monthly_units }: PlanQuota) => edits[plan] ?? String(Number(monthly_units) / WAN);
  const monthOf = (quota: PlanQuota) => Math.round(Number(typed(quota)) * WAN);
  const windowsOf = (quota: PlanQuota) => chatWindowsFromMonth(monthOf(quota));

  function drop(plan: string, saved: string | undefined) {
    setEdits(({ [plan]: edit, ...others }) =>
      // Somebody who went on typing keeps that.
      edit === undefined || edit === saved ? others : { ...others, [plan]: edit },
    );
  }

  if (quotas.length === 0) {
    return <p className="text-sm">没有对话额度：对话不限量（迁移 2026102201 未执行？）。</p>;
  }
  return (
    <AdminTable
      rows={quotas}
      rowKey={({ plan }) => plan}
      columns={[
        { head: '套餐', cell: ({ plan }) => labelIn(PLAN_LABEL, plan) },
        {
          head: '每月（万 token）',
          cell: (quota) => (
            <Input
              type="number"
              min={0}
              step="any"
              compact
              aria-label="每月（万 token）"
              value={typed(quota)}
              onChange={({ target }) => setEdits({ ...edits, [quota.plan]: target.value })}
              className="w-32"
            />
          ),
        },
        { head: '每周', figure: true, cell: (quota) => formatWan(windowsOf(quota).week) },
        { head: '每 5 小时', figure: true, cell: (quota) => formatWan(windowsOf(quota).fiveHours) },
        {
          head: '',
          cell: (quota) =>
            edits[quota.plan] !== undefined && (
              <ActionButton
                inRow
                work={async () => {
                  await saveQuota(quota, { monthlyUnits: monthOf(quota) });
                  return edits[quota.plan];
                }}
                failure={(error) => `保存失败：${gatewayErrorText(error)}`}
                done={(saved) => drop(quota.plan, saved)}
              >
                保存
              </ActionButton>
            ),
        },
      ]}
    />
  );
}
