import type { TextPair } from '../../core/session/texts';

/** A release of the software on the AI computers. */
export interface UpdateTarget {
  id: string | number;
  version?: string;
  /** "B": quick; "C": a large component; "D": the system, with a reboot. */
  level?: string;
  estimatedMinutes?: number;
  requiresReboot?: boolean;
  manifest?: { components?: ({ kind: string } | null)[] | null } | null;
  notesEn?: string;
  notesZh?: string;
}

/** The latest installation. */
export interface UpdateJob {
  id?: string | number;
  /** One of `UPGRADE_STEP_TEXTS`, then "succeeded" or "failed". */
  status: string;
  releaseId?: string | number;
  /** Counted from 0. */
  step?: number;
  totalSteps?: number;
  /** What is being installed. */
  currentComponent?: string;
  /** What is left. */
  estimatedSeconds?: number;
  /** After a failure "restored" and "not_switched" mean that the version before it runs on. */
  rollback?: string;
  endedAt?: string;
  finishedAt?: string;
  updatedAt?: string;
}

/** What the owner has decided about updates. */
export interface UpdateSettings {
  /** They may be installed overnight. */
  nightAuto?: boolean;
  /** Which e-mails tell of them. */
  noticeLevel?: string;
}

/** The software of an AI computer, and what is due for it. */
export interface ComputerUpdateView extends UpdateSettings {
  available?: boolean;
  /** Too old to update itself. */
  incompatible?: boolean;
  required?: boolean;
  security?: boolean;
  /** After this it is installed by itself, overnight. */
  deadline?: string | null;
  /** Where the owner's night is. */
  timeZone?: string | null;
  /** False: offline, or not set up for updates. */
  computerReady?: boolean;
  current?: { pluginVersion?: string; openclawVersion?: string } | null;
  target?: UpdateTarget | null;
  job?: UpdateJob | null;
}

/** What an installation does, by the statuses that it passes through. */
export const UPGRADE_STEP_TEXTS = new Map<string | undefined, TextPair>([
  ['requested', ['Waiting for computer', '等待电脑响应']],
  ['preflight', ['Checking disk and environment', '检查磁盘与运行环境']],
  ['downloading', ['Downloading', '下载中']],
  ['verifying', ['Verifying', '校验中']],
  ['waiting_idle', ['Waiting for AI and browser to become idle', '等待 AI 和浏览器空闲']],
  ['installing', ['Installing', '安装中']],
  ['restarting', ['Restarting AI', '正在重启 AI']],
  ['rebooting', ['Rebooting AI computer (this takes a few minutes)', '正在重启 AI 电脑（需等待数分钟）']],
  ['checking', ['Checking readiness', '检查就绪状态']],
  ['rolling_back', ['Restoring previous version', '恢复原版本']],
]);

/** An installation goes on: nobody can write to the assistant. */
export const isUpgradeActive = (view: ComputerUpdateView | undefined) =>
  UPGRADE_STEP_TEXTS.has(view?.job?.status);
