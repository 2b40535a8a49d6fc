/*
 * Turns the codes for why a catalogue item can't be used, and for where a skill comes from, into
 * pairs of English and Chinese text. The reasons are a closed set, so the Record type refuses to
 * compile when one has no label. Sources are open, so skillSourceLabel brings a fallback.
 */
import type { TextPair } from '../../core/session/texts';
import { type Labels, labelOf } from '../../core/ui/texts/labels';
import type { UnavailabilityReason } from './snapshot';

export const UNAVAILABILITY_REASON_LABELS: Record<UnavailabilityReason, TextPair> = {
  disabled: ['Disabled', '未启用'],
  policy_blocked: ['Policy blocked', '策略限制'],
  platform_incompatible: ['Platform unsupported', '平台不支持'],
  requirements_missing: ['Missing requirements', '缺少配置或依赖'],
  unavailable: ['Unavailable', '不可用'],
  availability_unknown: ['Availability unknown', '可用性未知'],
  not_user_invocable: ['Not user-invocable', '不可手动调用'],
  session_denied: ['Session denied', '会话禁止'],
  not_effective: ['Not available in this session', '当前会话不可用'],
};

const SKILL_SOURCE_LABELS: Labels = {
  'openclaw-workspace': ['Workspace Skills', '工作区技能'],
  'openclaw-bundled': ['Built-in Skills', '内置技能'],
  'openclaw-managed': ['Installed Skills', '已安装技能'],
  'openclaw-extra': ['Extra Skills', '扩展技能'],
  'openclaw-plugin': ['Plugin Skills', '插件技能'],
};

/** Where skills come from. */
export function skillSourceLabel(source: string): TextPair {
  const name = source.trim();
  // Only the fallback loses the prefix: " OpenClaw_Custom " is looked up as "openclaw_custom" and
  // falls back to "Custom" in both languages.
  const other = name.replace(/^openclaw[-_]/i, '');
  return labelOf(
    SKILL_SOURCE_LABELS,
    name.toLowerCase(),
    name ? [other, other] : ['Unknown source', '未知来源'],
  ).text;
}
