import type { TeamMessage } from '../../chat/model/records';
import { timeOf } from '../../chat/model/times';
import type { TextPair } from '../../core/session/texts';

/** A step of the assistant's work on one of its owner's devices. */
export interface DeviceActivity {
  id: string | number;
  teamId?: string | number;
  /** The task in the background that it belongs to. */
  runId?: string;
  createdAt?: string;
  deviceLabel?: string;
  /** "files", "browser", "cli", "calendar" or another. */
  category?: string;
  action?: string;
  /** "running", "error", or anything else for done. */
  status?: string;
  runnerLabel?: string;
  targetSummary?: string;
}

const DEVICE_ACTION_LABELS = new Map<string | undefined, TextPair>([
  ['scan', ['Scan folder', '扫描文件夹']],
  ['scan_folder', ['Scan folder', '扫描文件夹']],
  ['search', ['Search files', '搜索文件']],
  ['search_files', ['Search files', '搜索文件']],
  ['fetch_file', ['Fetch file', '拉取文件']],
  ['push_file', ['Push file to computer (approved)', '写入电脑文件（已批准）']],
  ['apply_plan', ['Organize files (approved)', '整理文件（已批准）']],
  ['browser_open', ['Open local browser', '打开本机浏览器']],
  ['browser_snapshot', ['Inspect page', '查看网页内容']],
  ['browser_screenshot', ['Capture screenshot', '截取网页画面']],
  ['browser_click', ['Click element', '点击网页元素']],
  ['browser_type', ['Type text', '输入文本']],
  ['browser_scroll', ['Scroll page', '滚动页面']],
  ['browser_back', ['Go back', '网页后退']],
  ['browser_close', ['Close browser', '关闭本机浏览器']],
  ['agent_start', ['Start local CLI task', '启动本机代码助手']],
  ['agent_status', ['Check CLI status', '检查本机任务进度']],
  ['agent_cancel', ['Cancel local CLI task', '取消本机任务']],
  ['task_finished', ['Local task finished', '本机后台任务完成']],
  ['calendar_list_events', ['Read local calendar', '查看本地日历']],
  ['calendar_create_event', ['Create local event (approved)', '新建本地日程（已批准）']],
  ['calendar_update_event', ['Update local event (approved)', '修改本地日程（已批准）']],
  ['calendar_delete_event', ['Delete local event (approved)', '删除本地日程（已批准）']],
]);

export function deviceActionLabel({ action, runnerLabel }: DeviceActivity): TextPair {
  const name = runnerLabel || action || '';
  return DEVICE_ACTION_LABELS.get(action) ?? [name, name];
}

/** Something still goes on: a step says so, and its task has not reported its end. */
export function isAtWork(steps: readonly DeviceActivity[]) {
  const ended = new Set(steps.map(({ action, runId }) => action === 'task_finished' && runId));
  return steps.some(({ status, runId }) => status === 'running' && !(runId && ended.has(runId)));
}

const KEPT = 80;

/** Adds a step as the newest, in place of what was known of it. */
export const withActivity = <T extends DeviceActivity>(steps: readonly T[], step: T): readonly T[] =>
  [...steps.filter(({ id }) => id !== step.id), step].slice(-KEPT);

const isHuman = ({ senderType }: TeamMessage) => senderType === 'human';

/** The clocks of the devices and of the server differ a little. */
const REPLY_TOLERANCE_MS = 5000;
const QUESTION_TOLERANCE_MS = 2000;
const SHOWN_MS = 10 * 60_000;

interface Placement {
  /** By the id of the reply that they belong to. */
  byReply: Map<string, DeviceActivity[]>;
  /** Without a reply, and of interest now. */
  live: DeviceActivity[];
}

/**
 * Finds the reply that each step belongs to: the last one before somebody writes again. While a run goes on
 * (`isRunning`), its steps have none.
 */
export function placeDeviceActivities(
  steps: readonly DeviceActivity[],
  messages: readonly TeamMessage[],
  { isRunning, now }: { isRunning: boolean; now: number },
): Placement {
  const placement: Placement = { byReply: new Map(), live: [] };
  const inOrder = steps.filter((step) => timeOf(step) > 0).sort((a, b) => timeOf(a) - timeOf(b));
  if (!inOrder.length) return placement;
  const { byReply, live } = placement;
  const question = messages.findLast((message) => isHuman(message) && timeOf(message) > 0);
  const runsSince = isRunning && question ? timeOf(question) - REPLY_TOLERANCE_MS : Number.POSITIVE_INFINITY;
  /** The index of the question after the step. It never goes back, as the steps are in order. */
  let end = 0;
  for (const step of inOrder) {
    const time = timeOf(step);
    const isOver = (message: TeamMessage) =>
      isHuman(message) && timeOf(message) > time + QUESTION_TOLERANCE_MS;
    for (let next = messages[end]; next && !isOver(next); next = messages[end]) end += 1;
    const reply = time < runsSince && lastReply(messages, end, time - REPLY_TOLERANCE_MS);
    const isRecent = end === messages.length && now - time < SHOWN_MS;
    if (reply) byReply.set(reply.id, [...(byReply.get(reply.id) ?? []), step]);
    else if (time >= runsSince || step.status === 'running' || isRecent) live.push(step);
  }
  return placement;
}

/** The last reply of the turn that ends at this index, unless it was given before `earliest`. */
function lastReply(messages: readonly TeamMessage[], end: number, earliest: number) {
  for (let index = end - 1; ; index -= 1) {
    const message = messages[index];
    if (!message || isHuman(message)) return undefined;
    if (message.senderType === 'agent' && timeOf(message) >= earliest) return message;
  }
}
