import { type Language, type TextPair, textIn } from '../../core/session/texts';
import type { ButtonVariant } from '../../core/ui/controls/Button';
import { type DateValue, formatMoment } from '../../core/ui/texts/dates';
import { type Labels, labelOf } from '../../core/ui/texts/labels';
import type { DoctorAction, DoctorJob } from './doctorJobs';

interface ActionWords {
  button: TextPair;
  /** The button while the action may not run again yet, if that is another text. */
  cooling?: TextPair;
  variant: ButtonVariant;
  /** The job in the settings, and in the chat. */
  name: TextPair;
  inChat: TextPair;
  /** What is told until the AI computer is heard of. */
  started: TextPair;
}

/** What the owner can have done, in the order of the buttons. */
export const doctorActions: Record<DoctorAction, ActionWords> = {
  diagnose: {
    button: ['Run Check', '运行体检'],
    variant: 'outline',
    name: ['Check', '只读体检'],
    inChat: ['read-only check', '只读体检'],
    started: [
      'Doctor check started. Waiting for your AI Computer to report back (usually 10–25s)…',
      '已发起只读体检，正在等待 AI 电脑回传结果（通常 10–25 秒）…',
    ],
  },
  repair: {
    button: ['Safe Repair', '一键修复'],
    variant: 'primary',
    name: ['Safe Repair', '一键修复'],
    inChat: ['check & safe repair', '体检与安全修复'],
    started: [
      'Safe repair started. Waiting for your AI Computer to finish (usually 10–25s)…',
      '已发起一键安全修复，正在等待 AI 电脑完成（通常 10–25 秒）…',
    ],
  },
  bundle: {
    button: ['Export Support Bundle', '导出诊断包给客服'],
    cooling: ['Export Support Bundle', '导出诊断包'],
    variant: 'secondary',
    name: ['Support Bundle', '诊断包'],
    inChat: ['redacted support bundle', '脱敏诊断包生成'],
    started: [
      'Generating redacted support bundle… Download will start automatically when ready.',
      '正在生成脱敏诊断包，完成后将自动开始下载…',
    ],
  },
  restart_gateway: {
    button: ['Restart AI Service', '重启 AI 服务'],
    variant: 'outline',
    name: ['Restart AI Service', '重启 AI 服务'],
    inChat: ['AI service restart', 'AI 服务重启'],
    started: [
      'Restarting Kovalo AI service… Waiting for it to come back online (usually 5–15s)…',
      '正在重启 Kovalo AI 服务，等待恢复在线（通常 5–15 秒）…',
    ],
  },
};

const isAction = (action: string): action is DoctorAction => Object.hasOwn(doctorActions, action);

/** What a job is called in the settings. */
export const jobName = ({ action }: DoctorJob): TextPair =>
  isAction(action) ? doctorActions[action].name : [action, action];

/** What a job is called within a sentence of the chat. */
export const jobInChat = ({ action }: DoctorJob): TextPair =>
  isAction(action) ? doctorActions[action].inChat : ['Doctor', '电脑体检'];

const jobStatuses: Labels = {
  queued: ['Queued', '排队中'],
  running: ['Running', '执行中'],
  completed: ['Completed', '已完成'],
  failed: ['Failed', '失败'],
  timeout: ['Timed out', '超时'],
};

export const jobStatus = ({ status }: DoctorJob): TextPair =>
  labelOf(jobStatuses, status, [status, status]).text;

export const doctorTime = (value: DateValue, language: Language) =>
  formatMoment(value, language) || textIn(language)('Never', '尚未体检');
