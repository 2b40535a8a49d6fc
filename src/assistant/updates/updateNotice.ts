/*
 * Turns the state of an AI computer's software into one line for its owner, with a key that lets
 * the line be closed for good. `updateNotice` first settles whether the notice may be closed and
 * already was, and only then has `noticeText` choose the words. The key and the words are chosen
 * separately but by the same tests for failure, so the two have to be changed together. The time
 * comes in as an argument.
 */
import { type Language, type Text, textIn } from '../../core/session/texts';
import { formatUpgradeDeadline, UPGRADE_COMPONENT_LABELS } from './releases';
import { type ComputerUpdateView, isUpgradeActive, UPGRADE_STEP_TEXTS } from './updates';

const DAY_MS = 86_400_000;

/** The latest installation has failed, and no newer release has come since. */
const hasFailed = ({ job, target }: ComputerUpdateView) =>
  job?.status === 'failed' && (!target || String(job.releaseId) === String(target.id));

/**
 * A success counts only until another release is due; from then on the target is the news.
 */
const isUpToDate = ({ job, target }: ComputerUpdateView) => job?.status === 'succeeded' && !target;

/** Names the news, so that a notice that was closed comes back only with other news. */
function newsIn(view: ComputerUpdateView): string | undefined {
  const { job, target, incompatible } = view;
  // Job 7 that failed gives "7:failed". If release 8 failed and release 9 is now the target, the
  // key is "9", so closing the failure doesn't hide the new release.
  if (hasFailed(view) || isUpToDate(view)) return `${job?.id}:${job?.status}`;
  return target ? String(target.id) : incompatible ? 'older-computer' : undefined;
}

interface Closed {
  /** The news whose notices the owner has closed. */
  closed: readonly (string | null | undefined)[];
  /** The server has told what was closed elsewhere, or can't. */
  isKnown: boolean;
}

/** What the owner is told about updates, if anything. Only with `news` can the notice be closed. */
export function updateNotice(
  view: ComputerUpdateView,
  { closed, isKnown }: Closed,
  language: Language,
  now: number,
) {
  // A running or required update ignores the closed list, and gets no key below, so it can't be
  // closed either.
  const canClose = !isUpgradeActive(view) && !view.required;
  const news = newsIn(view);
  // Without news this is never true: `String(key)` is a string even for a null entry, and so never
  // equals undefined.
  const isClosed = closed.some((key) => String(key) === news);
  if (canClose && (isClosed || (!isKnown && isUpToDate(view)))) return undefined;
  const text = noticeText(view, language, now);
  if (!text) return undefined;
  return { text, isFailure: view.job?.status === 'failed', news: canClose ? news : undefined };
}

function noticeText(view: ComputerUpdateView, language: Language, now: number) {
  const t = textIn(language);
  const { job, target, required, security, incompatible, current } = view;
  // The first match wins. Progress goes before a required update, and a failure goes before the
  // urgent text, so `failureText` has to add the deadline itself.
  if (isUpgradeActive(view)) return progressText(view, t);
  if (hasFailed(view)) return failureText(view, language);
  if (required || security) return urgentText(view, language);
  if (target) return t('An update is available.', '有新版本可用。');
  if (incompatible) {
    return t(
      'A newer version is available. Contact support to update this older computer.',
      '有新版本可用，当前电脑版本较旧，请联系支持协助升级。',
    );
  }
  // A time that is missing or can't be parsed becomes NaN, for which the comparison below is
  // false, so such a success is told without a time limit.
  const endedAt = job?.endedAt || job?.finishedAt || job?.updatedAt || '';
  if (job?.status !== 'succeeded' || now - Date.parse(endedAt) > DAY_MS) return undefined;
  return t('Updated to ', '已升级到 ') + (current?.pluginVersion ?? '');
}

function progressText({ job }: ComputerUpdateView, t: Text) {
  const { status, currentComponent, step, totalSteps, estimatedSeconds } = job ?? {};
  const work = UPGRADE_STEP_TEXTS.get(status);
  // A component without a label is left out of the text, not shown by its raw name.
  const component = UPGRADE_COMPONENT_LABELS.get(currentComponent);
  const total = totalSteps || 7;
  // `step` counts from 0: 4 of 7 reads 5/7, and a step past the end stays at the total.
  const current = Math.min(total, (step ?? 0) + 1);
  // Rounds up and never goes below 1: 61 seconds give 2 minutes, 0 seconds give 1.
  const minutes = Math.max(1, Math.ceil((estimatedSeconds ?? 60) / 60));
  return joined(
    work && t(...work),
    component && ` (${t(...component)})`,
    t(
      ` · Step ${current}/${total} · About ${minutes} min remaining; chat resumes automatically.`,
      ` · 第 ${current}/${total} 步 · 预计剩余约 ${minutes} 分钟，完成后自动恢复聊天。`,
    ),
  );
}

function failureText(view: ComputerUpdateView, language: Language) {
  const t = textIn(language);
  // Any other value, or none, counts as not recovered, so the owner is sent to support.
  const isSafe = ['restored', 'not_switched'].includes(view.job?.rollback ?? '');
  return joined(
    isSafe
      ? t('Update failed. Previous version is retained.', '升级未成功，已保留原版本。')
      : t('Update failed. Recovery needs support.', '升级失败，请查看恢复状态或联系支持。'),
    view.required &&
      view.deadline &&
      t(' · Update required after: ', ' · 升级截止：') + formatUpgradeDeadline(view, language),
  );
}

function urgentText(view: ComputerUpdateView, language: Language) {
  const t = textIn(language);
  const { required, target, deadline, incompatible } = view;
  return joined(
    required ? t('Update required', '需要升级') : t('Security update available', '安全更新可用'),
    target?.version && ` · ${target.version}`,
    deadline &&
      t(' · Automatic overnight installation after ', ' · 截止后将在夜间自动安装：') +
        formatUpgradeDeadline(view, language),
    incompatible &&
      t(' · Contact support to update this older computer.', ' · 当前电脑版本较旧，请联系支持协助升级。'),
  );
}

/**
 * The parts bring their own separators, and those whose condition was false drop out.
 */
const joined = (...parts: (string | false | null | undefined)[]) => parts.filter(Boolean).join('');
