/*
 * Shows what one computer has used and what is installed on it, from a single usage summary. The
 * panel goes from the short to the detailed: activity, today and the month, then the month by
 * provider, paid capabilities, installed content and at last the usage by day. The sums,
 * percentages and costs arrive finished, and the code here only words them and leaves out what is
 * missing. Installed takes its part of the summary together with the server's versions, and the
 * two tables come from ProviderUsageTable.
 */
import type { ReactNode } from 'react';
import { FormSection } from '../../kit/FormSection';
import { ActivityBadge, Facts } from './facts';
import { capabilityLabel, formatCny, formatTime, formatTokens, pricingText } from './formats';
import { ProviderUsageTable, UsageByDay } from './ProviderUsageTable';
import type { PacPricing, PacUsageSummary, Versions } from './records';

interface PacUsagePanelProps {
  usage: PacUsageSummary;
  /** Those of the server that it runs on. */
  versions: Versions | undefined;
  /**
   * When undefined, only the note that explains the estimate is left out. The amounts are part of
   * the usage and still show.
   */
  pricing: PacPricing | undefined;
}

/** What a computer used, by provider and day, and what is installed on it. */
export function PacUsagePanel({ usage, versions, pricing }: PacUsagePanelProps) {
  const { today, month, last7, days, capabilities } = usage;
  // Compared with undefined below, so that a share of 0 is still shown. The monthly quota is
  // tested with !! instead: a quota of 0 hides both quota and percentage, and React does not print
  // a bare 0 in their place.
  const share = last7.dailySharePercent;
  // Gives one text for each capability, its label followed by the units. An empty map joins to an
  // empty string, which makes the line fall back to 本月没有使用.
  const used = Object.entries(capabilities).map(([name, units]) => `${capabilityLabel(name)} ${units}`);
  return (
    <FormSection title="用量与已装内容">
      <div className="flex flex-col gap-1.5 text-sm">
        <p>
          活跃度 <ActivityBadge usage={usage} />
          （近 7 天日均 {formatTokens(last7.averageDaily)}
          {share !== undefined && `，占套餐日均额度 ${share}%`}，{last7.activeDays ?? 0} 天有使用）
        </p>
        <p>
          今日 {formatTokens(today.counted)}（{today.calls ?? 0} 次调用，估算 {formatCny(today.costCny)}）·
          本月 {formatTokens(month.counted)}
          {!!month.quota && ` / ${formatTokens(month.quota)}（${month.percent ?? '—'}%）`}（{month.calls ?? 0}{' '}
          次调用，估算 {formatCny(month.costCny)}）
        </p>
      </div>
      {month.providers.length > 0 && <ProviderUsageTable title="本月按服务商" rows={month.providers} />}
      <p className="text-[13px] text-kv-muted">本月付费能力：{used.join(' · ') || '本月没有使用'}</p>
      <Installed installed={usage.installed} versions={versions} />
      <h3 className="text-sm">最近 30 天对话用量（北京时间，按服务商）</h3>
      {pricing && (
        <p className="-mt-2 text-[13px] text-kv-muted">
          估算费用：{pricingText(pricing)}。MiniMax 对话走 Token
          Plan（包月），按量价只作参考；"未应答"是服务商没有回应的调用，不计费。
        </p>
      )}
      {days.length === 0 ? <p className="text-sm">没有用量。</p> : <UsageByDay days={days} />}
    </FormSection>
  );
}

function Installed({
  installed,
  versions,
}: Pick<PacUsagePanelProps, 'versions'> & Pick<PacUsageSummary, 'installed'>) {
  const { plugins, builtInSkills, skills, skillsReportedAt, email, customModels } = installed;
  // Version and risk are each optional. A skill "notes" with version 1.2 and risk "high" becomes
  // "notes 1.2（high）", and without both just "notes".
  const fromStore = skills.map(
    ({ name, version, risk }) => name + (version ? ` ${version}` : '') + (risk ? `（${risk}）` : ''),
  );
  // The model name follows the provider after a slash, and the slash goes when there is no name.
  // The status is written in every case.
  const models = customModels.map(
    ({ capability, provider, model, status }) =>
      `${capabilityLabel(capability)} ${provider}${model ? `/${model}` : ''}（${status}）`,
  );
  // The label doubles as the React key of its line, so no two rows may share one. Content may be
  // plain text or an element, as in the row for the store, which adds when the computer last
  // reported its skills.
  const rows: [label: string, content: ReactNode][] = [
    ['插件（镜像自带）', plugins.join('、') + (versions?.plugin ? `（Kovalo 插件 ${versions.plugin}）` : '')],
    ['技能（镜像自带）', builtInSkills.join('、')],
    [
      '技能商店安装',
      <Facts key="store">
        {fromStore.join('、') || '无'}
        <span className="text-kv-muted">
          {skillsReportedAt ? `电脑上报于 ${formatTime(skillsReportedAt)}` : '电脑尚未上报'}
        </span>
      </Facts>,
    ],
    ['邮箱', email ? `${email.provider}（${email.status}）` : '未连接'],
    ['自带模型', models.join('、') || '无'],
  ];
  return (
    <>
      <h3 className="text-sm">已装</h3>
      <ul className="-mt-2 flex list-disc flex-col gap-1 pl-5 text-sm">
        {rows.map(([label, content]) => (
          <li key={label}>
            {label}：{content}
          </li>
        ))}
      </ul>
    </>
  );
}
