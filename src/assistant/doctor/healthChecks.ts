/*
 * Turns the raw results of checks into words, tones and icons. For a known id, checkText hands the
 * loosely typed detail to the describing function listed in knownChecks, while doctorStatusStyle
 * looks up the status by itself. Both have a fallback, so an id or status that is not listed here
 * can still be drawn.
 */
import { CircleAlert, CircleCheck, CircleHelp, TriangleAlert } from 'lucide-react';
import type { TextPair } from '../../core/session/texts';
import type { BadgeTone } from '../../core/ui/controls/Card';
import { type Labels, labelOf } from '../../core/ui/texts/labels';
import type { DoctorCheck } from './doctorJobs';

const checkStatuses: Labels = {
  ok: ['Healthy', '正常', 'ok'],
  warn: ['Attention', '需关注', 'warn'],
  fail: ['Issue', '异常', 'error'],
};

/**
 * The neutral tone has no entry; doctorStatusStyle gives it CircleHelp.
 */
const toneIcons: Partial<Record<BadgeTone, typeof CircleHelp>> = {
  ok: CircleCheck,
  warn: TriangleAlert,
  error: CircleAlert,
};

/** How the result of a check looks. */
export function doctorStatusStyle(status: string | undefined) {
  const { text, tone = 'neutral' } = labelOf(checkStatuses, status, ['Unknown', '未知']);
  return { label: text, tone, Icon: toneIcons[tone] ?? CircleHelp };
}

/**
 * Name, size in bytes and decimals. The largest unit must come first, because formatBytes takes
 * the first one that fits; with KB in front, a gigabyte would be shown in KB.
 */
const units = [
  ['GB', 1024 ** 3, 2],
  ['MB', 1024 ** 2, 1],
  ['KB', 1024, 0],
] as const;

export function formatBytes(value: unknown) {
  // Anything that is no number, such as "much" or undefined, becomes 0 and reads "0 B".
  const bytes = Number(value) || 0;
  const unit = units.find(([, size]) => bytes >= size);
  return unit ? `${(bytes / unit[1]).toFixed(unit[2])} ${unit[0]}` : `${bytes} B`;
}

/** What was measured of a part of the AI computer. */
type Measured = NonNullable<DoctorCheck['detail']>;

const unavailable: TextPair = ['Unavailable', '暂无数据'];

function diskDetail({ totalBytes, availBytes, usedPercent }: Measured): TextPair {
  // A total that is missing or 0 makes the whole detail unavailable, even when a percentage was
  // sent.
  if (!totalBytes) return unavailable;
  const [free, total] = [formatBytes(availBytes), formatBytes(totalBytes)];
  return [
    `${usedPercent}% used (${free} free / ${total})`,
    `已用 ${usedPercent}%（可用 ${free} / 共 ${total}）`,
  ];
}

function memoryDetail({ totalBytes, usedPercent, swapUsedBytes, swapTotalBytes }: Measured): TextPair {
  if (!totalBytes) return unavailable;
  const total = formatBytes(totalBytes);
  // Swap is left out when its total is missing or 0. With a total of 1 GB and no used value it
  // reads "Swap 0 B/1.00 GB".
  const swap = swapTotalBytes ? ` · Swap ${formatBytes(swapUsedBytes)}/${formatBytes(swapTotalBytes)}` : '';
  return [`${usedPercent}% used (${total} total)${swap}`, `已用 ${usedPercent}%（共 ${total}）${swap}`];
}

function gatewayDetail({ active, ready }: Measured): TextPair {
  if (!active) return ['Stopped or unresponsive', '已停止或无响应'];
  return ready
    ? ['Running and ready', '运行正常且已就绪']
    : ['Running (initializing or not ready)', '运行中（初始化中或未就绪）'];
}

function dockerDetail({ available, runningCount, exitedCount }: Measured): TextPair {
  if (!available) return ['Docker unavailable', 'Docker 服务不可用'];
  // Docker can be available without sending counts; a missing one is shown as 0.
  const [running, exited] = [runningCount ?? 0, exitedCount ?? 0];
  return [
    `Docker healthy (${running} running, ${exited} exited)`,
    `Docker 正常（运行中 ${running}，已退出 ${exited}）`,
  ];
}

/**
 * In a Map an id such as "constructor" finds nothing, whereas a plain object would return an
 * inherited member. The keys must match the ids of the checks exactly.
 */
const knownChecks = new Map<string, { name: TextPair; describe: (detail: Measured) => TextPair }>([
  ['gateway', { name: ['Kovalo Gateway', 'Kovalo 网关'], describe: gatewayDetail }],
  ['disk', { name: ['Disk Space', '磁盘空间'], describe: diskDetail }],
  ['memory', { name: ['Memory & Swap', '内存与 Swap'], describe: memoryDetail }],
  ['docker', { name: ['Sandbox & Browser', '沙箱与浏览器'], describe: dockerDetail }],
  [
    'plugin_trust',
    {
      name: ['Plugin & Policy Integrity', '插件与策略完整性'],
      describe: ({ ok }) => (ok ? ['Verified', '校验通过'] : ['Needs attention', '需要检查']),
    },
  ],
]);

/** What was checked, and what was found there; a part that nobody knows goes by its id. */
export function checkText({ id, detail }: DoctorCheck): { name: TextPair; found?: TextPair } {
  const check = knownChecks.get(id);
  // The describing functions destructure their argument, which would throw on null, so a missing
  // detail becomes an empty object. A gateway without detail thus reads "Stopped or unresponsive".
  return check ? { name: check.name, found: check.describe(detail ?? {}) } : { name: [id, id] };
}
