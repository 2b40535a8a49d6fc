/*
 * Turns the data of a release into texts for the update dialog and its card: component names,
 * terms with an optional consent, and the overnight deadline. The functions keep no state and take
 * the translator or the language as an argument. Whether releaseTerms returns a consent also
 * decides in UpdateDialog if the update button waits for a tick.
 */
import { recordsIn } from '../../core/records';
import type { Language, Text, TextPair } from '../../core/session/texts';
import type { ComputerUpdateView, UpdateTarget } from './updates';

/**
 * A kind that isn't listed is shown by its raw name in both languages: 'firmware' would read
 * "firmware". The key type admits undefined, so looking up an unset kind is allowed as well.
 */
export const UPGRADE_COMPONENT_LABELS = new Map<string | undefined, TextPair>([
  ['plugin', ['Plugin', '插件']],
  ['config_pack', ['Config & Rules', '配置与规则']],
  ['core', ['Kovalo Core', 'Kovalo 核心']],
  ['runtime_deps', ['Runtime Dependencies', '运行依赖']],
  ['node', ['Node.js Runtime', 'Node 运行时']],
  ['docker_images', ['Sandbox Images', '沙箱镜像']],
  ['os_patch', ['System Patches', '系统补丁']],
]);

/** The names of what a release contains. */
export const componentsOf = ({ manifest }: UpdateTarget, t: Text) =>
  recordsIn<{ kind: string }>(manifest?.components).map(({ kind }) =>
    t(...(UPGRADE_COMPONENT_LABELS.get(kind) ?? [kind, kind])),
  );

/** What the owner should know before a release is installed, and for a large one what they have to agree to. */
export function releaseTerms({ level, requiresReboot, estimatedMinutes }: UpdateTarget, t: Text) {
  // Any other level, a missing one included, ends here without badge or consent, so the owner can
  // install it without ticking anything.
  if (level !== 'C' && level !== 'D') {
    return {
      text: t('About 1 minute. AI replies pause while updating.', '约 1 分钟，升级期间 AI 暂停回复。'),
    };
  }
  const isSystem = level === 'D';
  // A missing estimate and a 0 both fall back, to 15 minutes for level D and 8 for level C. A
  // level C release with an estimate of 20 says 20.
  const minutes = estimatedMinutes || (isSystem ? 15 : 8);
  const text = isSystem
    ? t(
        `System update with computer reboot (about ${minutes} minutes). Your AI computer will restart and verify readiness automatically; your memory and files are preserved.`,
        `系统级更新（含整机重启，预计约 ${minutes} 分钟）。重启后会自动完成健康自检并恢复服务，你的记忆和文件不受影响。`,
      )
    : t(
        `Major component update (about ${minutes} minutes). AI pauses while updating; your memory, files, and settings are preserved.`,
        `重要组件升级（预计约 ${minutes} 分钟）。升级期间 AI 暂停回复，你的记忆、文件和配置不受影响。`,
      );
  // The reboot wording doesn't depend on level D alone: a level C release with requiresReboot gets
  // this badge and consent too, while its text above stays that of a component update.
  const [badge, consent] =
    isSystem || requiresReboot
      ? [
          t('System & Reboot', '系统升级含重启'),
          t(
            'I understand my AI computer will pause and reboot during this update.',
            '我已知晓升级期间 AI 电脑会暂停并自动重启。',
          ),
        ]
      : [
          t('Core / Runtime Update', '核心组件升级'),
          t(
            'I understand AI replies will pause during this component update.',
            '我已知晓组件升级期间 AI 会短暂暂停回复。',
          ),
        ];
  return { text, badge, consent };
}

/** The deadline where the owner's night is, with the name of that time zone. */
export function formatUpgradeDeadline(
  { deadline, timeZone }: Pick<ComputerUpdateView, 'deadline' | 'timeZone'>,
  language: Language,
) {
  const date = new Date(deadline ?? '');
  // A missing or unreadable deadline gives an invalid date, whose time is NaN. Returning early
  // matters, as the formatter below throws on such a date.
  if (Number.isNaN(date.getTime())) return '';
  // The language sets the format and also the zone used when the view names none or an unknown
  // one.
  const [locale, home] = language === 'zh' ? ['zh-CN', 'Asia/Shanghai'] : ['en-US', 'America/New_York'];
  function write(zone: string) {
    // The zone name needs a formatter of its own, because dateStyle and timeStyle can't be
    // combined with timeZoneName in one call.
    const time = date.toLocaleString(locale, { timeZone: zone, dateStyle: 'medium', timeStyle: 'short' });
    const parts = new Intl.DateTimeFormat(locale, { timeZone: zone, timeZoneName: 'short' });
    // The name is taken from the parts for this very date, so it follows daylight saving: New York
    // gives EST for a deadline in January and EDT for one in July.
    return `${time} ${parts.formatToParts(date).find(({ type }) => type === 'timeZoneName')?.value}`;
  }
  // An unknown zone makes the formatting throw a RangeError, and the deadline is then written in
  // the home zone under that zone's name, so time and label still match.
  try {
    return write(timeZone || home);
  } catch {
    // The browser doesn't know every zone.
    return write(home);
  }
}
