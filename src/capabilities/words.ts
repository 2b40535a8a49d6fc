import type { TextPair } from '../core/session/texts';
import type { BadgeTone } from '../core/ui/controls/Card';
import { labelOf } from '../core/ui/texts/labels';
import type { CapabilityKind, CustomKeyStatus } from './records';

const CAPABILITY_LABELS: Record<CapabilityKind, TextPair> = {
  chat: ['AI chat', 'AI 对话'],
  image: ['Image', '生图'],
  video: ['Video', '视频'],
  speech: ['Voice', '语音'],
  music: ['Music', '音乐'],
  search: ['Search', '搜索'],
};

/** What a capability is called; one that this program doesn't know has only its id. */
export const capabilityLabel = (kind: CapabilityKind): TextPair =>
  labelOf(CAPABILITY_LABELS, kind, [kind, kind]).text;

type StatusLabel = readonly [tone: BadgeTone, ...label: TextPair];

const checkFailed: StatusLabel = ['error', 'Check failed', '验证失败'];

/** What an own key's state reads. */
export const CUSTOM_KEY_STATUS_LABELS = new Map<CustomKeyStatus, StatusLabel>([
  ['pending', ['neutral', 'Checking on your AI computer…', '正在你的 AI 电脑上验证…']],
  ['ok', ['ok', 'Working', '可用']],
  ['invalid_key', ['error', 'The provider rejected this key', '供应商拒绝了这个 Key']],
  ['insufficient_balance', ['error', 'Your provider account has no balance', '你的供应商账户余额不足']],
  ['network_error', ['warn', 'Could not reach the provider', '连不上供应商']],
  ['unsupported', ['error', 'This model is not supported', '不支持这个模型']],
  [
    'reseal_required',
    ['warn', 'Your AI computer changed. Enter the key again', '电脑已更换，请重新填写 Key'],
  ],
  ['error', checkFailed],
]);

/** How the check of a mailbox or an outside account went. */
export const MAILBOX_STATUS_LABELS = new Map<CustomKeyStatus, StatusLabel>([
  ...CUSTOM_KEY_STATUS_LABELS,
  ['invalid_key', ['error', 'The mailbox rejected this address or password', '邮箱拒绝了这个地址或密码']],
  ['network_error', ['warn', 'Could not reach the mail server', '连不上邮箱服务器']],
  [
    'reseal_required',
    ['warn', 'Your AI computer changed. Enter the password again', '电脑已更换，请重新填写密码'],
  ],
]);

/** A state that this program doesn't know is a failure. */
export const statusLabel = (status: CustomKeyStatus, labels = CUSTOM_KEY_STATUS_LABELS) =>
  labels.get(status) ?? checkFailed;
