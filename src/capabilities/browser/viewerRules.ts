/*
 * Turns the state of a browser view into what its viewer reads: the time left, the idle warning,
 * the status lines and the hint about closing. Apart from `lastInputOf`, which may fall back to
 * the server's clock, the functions here are given the time as an argument. `viewerLines` builds
 * its candidates in order of importance and then filters them, so the order of that list is the
 * priority.
 */
import { serverTime } from '../../core/api/serverClock';
import type { Text, TextPair } from '../../core/session/texts';
import { type BrowserTakeover, isClosed, isOwnerView } from './takeovers';

export type Connection = 'connecting' | 'connected' | 'disconnected';

/**
 * Three minutes, so the warning comes two minutes before the five that its text names.
 */
const IDLE_MS = 180_000;
const SLOW_START_MS = 5000;

export const computerUnreachable: TextPair = [
  'Your AI computer is temporarily unreachable. Please try again later.',
  'AI 电脑暂时连不上，请稍后再试',
];

/** The whole seconds that are left. */
export const secondsLeft = (expiresAt: string | undefined, now: number) =>
  Math.max(0, Math.ceil((Date.parse(expiresAt ?? '') - now) / 1000)) || 0;

/** The time that is left, as minutes and seconds. */
export function countdown(expiresAt: string | undefined, now: number) {
  // Already rounded up and never below zero, so the split is safe from a 60 in the seconds: 125
  // gives 2 and 5, padded to 2:05. A missing or unreadable end gives NaN, which `|| 0` turns into
  // 0:00.
  const left = secondsLeft(expiresAt, now);
  return `${Math.floor(left / 60)}:${String(left % 60).padStart(2, '0')}`;
}

/** When the server last saw the owner do something, as far as it has said. */
export function lastInputOf({ lastInputAt, controlAt, activeAt }: BrowserTakeover) {
  // `||` also passes over empty strings, and over the NaN of an unreadable date. Without a usable
  // date the answer is the present server time, so the owner counts as active just now.
  return Date.parse(lastInputAt || controlAt || activeAt || '') || serverTime();
}

/**
 * A missing mode counts as control, since nothing but `view` is exempt.
 */
export const isIdle = (item: BrowserTakeover, lastInput: number, now: number) =>
  item.mode !== 'view' && !isClosed(item) && now - lastInput >= IDLE_MS;

function connectionText(item: BrowserTakeover, connection: Connection, now: number, t: Text) {
  if (connection === 'disconnected') {
    return t('Connection interrupted. Reconnect to continue.', '连接已中断，重新连接后可继续。');
  }
  // Without either date the difference is NaN, the comparison is false and the plain connecting
  // text is used. `openedAt` wins over `createdAt`, so the wait is measured from the latest
  // opening that is known.
  const isSlow = now - Date.parse(item.openedAt || item.createdAt || '') >= SLOW_START_MS;
  return isOwnerView(item) && isSlow
    ? t('Starting your AI browser… (about 10 seconds)', '正在启动 AI 浏览器…（约 10 秒）')
    : t('Connecting to your AI browser…', '正在连接 AI 浏览器…');
}

export interface ViewerLine {
  kind: 'ended' | 'failed' | 'connection' | 'idle' | 'rotation';
  text: string;
}

interface ViewerSituation {
  item: BrowserTakeover;
  connection: Connection;
  /** The last decision could not be saved. */
  failure: string;
  idle: boolean;
  now: number;
  mobile: boolean;
  /** The phone stands upright, and nobody has dismissed the tip. */
  upright: boolean;
}

/** What the viewer has to say, the most important first. A phone has room for one line. */
export function viewerLines(
  { item, connection, failure, idle, now, mobile, upright }: ViewerSituation,
  t: Text,
): ViewerLine[] {
  const isOver = isClosed(item);
  const isUnreachable = item.endReason === 'vm_unreachable';
  // Each text is built whether or not its row is shown. The idle row takes `idle` as given;
  // `isIdle` is already false for a closed view.
  const lines: [kind: ViewerLine['kind'], isShown: boolean, text: string][] = [
    [
      'ended',
      isOver,
      isUnreachable ? t(...computerUnreachable) : t('Browser viewing has ended.', '浏览器查看已结束。'),
    ],
    ['failed', !isOver && failure !== '', failure],
    ['connection', !isOver && connection !== 'connected', connectionText(item, connection, now, t)],
    [
      'idle',
      idle,
      mobile
        ? t('Still there? 5 minutes without input ends control.', '还在吗？连续 5 分钟无操作将结束接管。')
        : t(
            'Are you still there? Interact with the browser to continue. It ends after 5 minutes without input.',
            '还在吗？操作浏览器以继续。连续 5 分钟无操作将结束接管。',
          ),
    ],
    ['rotation', mobile && upright, t('Rotate your phone for a clearer view', '横屏查看更清楚')],
  ];
  const shown = lines.filter(([, isShown]) => isShown).map(([kind, , text]) => ({ kind, text }));
  // The filter kept the order, so the first line is the most important one.
  return mobile ? shown.slice(0, 1) : shown;
}

/** What closing the window does. */
export function closingHint(item: BrowserTakeover, mobile: boolean, t: Text) {
  if (isOwnerView(item)) {
    return mobile
      ? t('Close to end viewing · AI keeps working in view mode', '关闭即结束查看 · 只看时 AI 照常工作')
      : t(
          'Closing this window ends viewing. Your AI keeps working while you only view.',
          '关闭即结束查看。只看时 AI 会照常工作。',
        );
  }
  return mobile
    ? t('Enter codes here · Closing does not hand back', '在这里输入密码和验证码 · 关闭不交还')
    : t(
        'Enter passwords and verification codes here. Closing this window does not hand the browser back to AI.',
        '在这里输入密码和验证码。关闭窗口不会将浏览器交还给 AI。',
      );
}
