/*
 * Shows the risk alerts and lets an operator close them. MonitoringRisks draws the rules and the
 * full list; RiskAlertCard draws one alert and also serves the dashboard, there without the user
 * and the time. A decision goes through three steps: a check that the alert is still listed, the
 * post of its new status, and a reload of the list from which both views draw.
 */
import { path } from '../../../core/api/path';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { formatDateTime } from '../../../core/ui/texts/dates';
import { ActionButton } from '../../kit/ActionButton';
import { adminClient } from '../../kit/adminClient';
import { FormSection } from '../../kit/FormSection';
import { OneAtATime } from '../../kit/OneAtATime';
import { StatusBadge } from '../cells';
import { alertTypeLabel, type CreditRiskAlert, compact, severities } from './monitoring';
import type { Monitoring } from './useMonitoring';

/**
 * Text for the operator. No code here computes with these limits, so they have to be kept in step
 * by hand with whatever applies them.
 */
const rules = [
  ['单笔大额预警:', '单笔USD流动 > 50,000 → 仅预警'],
  ['频繁交易:', '1小时>5笔且总额> 500,000 → 预警+自动冻结账户'],
  ['短时间暴增:', '1小时增加> 500,000 → 预警+标记重点监管'],
  ['重点监管:', '7天内增加> 1,000,000 → 标记重点监管（不禁用）'],
];

export function MonitoringRisks({ of: { alerts } }: { of: Monitoring }) {
  // Undefined until there is an answer: the heading then shows a dash and the text for an empty
  // list stays away. Only a list of length 0 says that nothing waits.
  const { rows } = alerts;
  return (
    <>
      <FormSection title="风控规则">
        <ul className="flex flex-col gap-1.5 text-sm text-kv-body">
          {rules.map(([name, text]) => (
            <li key={name}>
              <strong>{name}</strong> {text}
            </li>
          ))}
        </ul>
      </FormSection>
      <h2 className="text-base">风险预警列表 ({rows?.length ?? '-'})</h2>
      <ul className="flex flex-col gap-3">
        {drawEach(rows, (alert) => (
          <RiskAlertCard key={alert.id} alert={alert} alerts={alerts} detailed />
        ))}
      </ul>
      {rows?.length === 0 && <p className="p-8 text-center text-kv-muted">暂无待处理的风险预警</p>}
    </>
  );
}

interface RiskAlertCardProps {
  alert: CreditRiskAlert;
  /**
   * The whole list object and not just its rows, since a decision needs expect for the check and
   * key for the reload.
   */
  alerts: Monitoring['alerts'];
  /** Says whose it is, and since when. */
  detailed?: boolean;
}

export function RiskAlertCard({ alert, alerts, detailed }: RiskAlertCardProps) {
  const { id, userId, alertType, severity, amount, description, createdAt } = alert;
  // Makes the button for one outcome; the two buttons differ in label and status alone. They stand
  // together in OneAtATime because they decide about the same alert.
  const resolve = (label: string, status: 'resolved' | 'false_alarm') => (
    <ActionButton
      work={async () => {
        // The second decision about an alert would replace the first.
        await alerts.expect((rows) => rows.some((one) => one.id === id));
        // Reached only if the check above went through: should expect reject, nothing is posted.
        // The note is the same for both outcomes, so status alone tells them apart, as in status
        // false_alarm with note 已处理.
        return adminClient.act(path`/credits/risk-alerts/${id}/resolve`, { status, note: '已处理' });
      }}
      success="预警已处理"
      failure=""
      reloads={[alerts.key]}
    >
      {label}
    </ActionButton>
  );
  return (
    <li className="flex flex-wrap items-center justify-between gap-3 rounded-2xl border border-kv-line bg-white px-4 py-3 text-sm">
      <div className="min-w-0">
        <p className="flex flex-wrap items-center gap-2 font-medium">
          <StatusBadge of={severities} value={severity} other={[undefined, 'info']} />
          {alertTypeLabel(alertType)}
          <span className="tabular-nums">{compact(amount)} USD</span>
        </p>
        <p className="mt-1 text-kv-body">{description}</p>
        {detailed && (
          <p className="text-xs text-kv-muted">
            用户ID: {userId} | {formatDateTime(createdAt, 'zh')}
          </p>
        )}
      </div>
      <div className="flex gap-2">
        <OneAtATime>
          {resolve('已处理', 'resolved')}
          {resolve('误报', 'false_alarm')}
        </OneAtATime>
      </div>
    </li>
  );
}
