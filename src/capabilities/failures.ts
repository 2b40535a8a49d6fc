/*
 * Turns error codes of the capability pages into sentences in the person's language. The table is
 * the single source: `Code` is derived from its keys, so `CapabilityError` accepts only codes that
 * have a text, while `capabilityFailure` looks up the code of whatever error it gets. Failures
 * found on the page and coded failures from elsewhere thus take the same path to their words.
 */
import { ApiError, codeOf } from '../core/api/errors';
import type { Text, TextPair } from '../core/session/texts';

/**
 * Each pair holds English first, then Chinese, the order in which it is spread into `t`.
 * `satisfies` checks the pairs but keeps the exact keys; a plain `Record<string, TextPair>`
 * annotation would widen `Code` to any string.
 */
export const CAPABILITY_ERROR_MESSAGES = {
  VM_KEY_UNAVAILABLE: [
    'Your AI computer is not ready yet. Try again in a few minutes.',
    '你的 AI 电脑还没准备好，请几分钟后再试。',
  ],
  SEALING_KEY_CHANGED: ['Your AI computer changed. Please try again.', '电脑刚刚更换过，请重试。'],
  SEALING_UNSUPPORTED: [
    'This browser cannot encrypt the key. Please update your browser.',
    '这个浏览器不支持加密 Key，请升级浏览器。',
  ],
  INVALID_BASE_URL: [
    'The address must start with https:// and be a public server.',
    '地址必须以 https:// 开头，并且是公网服务器。',
  ],
  INVALID_MODEL: ['The model name has unsupported characters.', '模型名称包含不支持的字符。'],
  INVALID_SEALED_KEY: ['The key is empty or too long.', 'Key 为空或太长。'],
  MODEL_REQUIRED: ['Enter the model name.', '请填写模型名称。'],
  CHAT_CUSTOM_UNAVAILABLE: ['Your own chat model is not available yet.', '暂不支持添加自己的对话模型。'],
  EMAIL_UNAVAILABLE: ['Connecting a mailbox is not available yet.', '暂不支持连接邮箱。'],
  INVALID_EMAIL_ADDRESS: ['Enter a valid email address.', '请填写正确的邮箱地址。'],
  INVALID_MAIL_SERVER: [
    'Enter the public IMAP/SMTP server names from your mail provider.',
    '请填写邮箱服务商提供的公网 IMAP/SMTP 服务器地址。',
  ],
  INVALID_MAIL_PORT: [
    'Use IMAP port 993 or 143 and SMTP port 465 or 587.',
    'IMAP 端口用 993 或 143，SMTP 端口用 465 或 587。',
  ],
  EMAIL_PASSWORD_REQUIRED: ['Enter the app password.', '请填写应用专用密码（授权码）。'],
  EMAIL_NOTIFY_NEEDS_READ: ['New-mail notices need reading turned on.', '新邮件提醒需要先允许读邮件。'],
  EMAIL_PROVIDER_NOT_SUPPORTED: ['This mail provider is not supported.', '不支持这个邮箱。'],
  INVALID_BACKUP_ADDRESS: ['Enter a valid backup email address.', '请填写正确的备份邮箱地址。'],
  BACKUP_SAME_AS_MAILBOX: ['The backup mailbox must be a different address.', '备份邮箱不能和这个邮箱相同。'],
  NO_RESET_CARD: ['You have no reset card for this.', '没有可用的重置卡。'],
  NOTHING_TO_RESET: ['Nothing to reset yet.', '这个额度还没有使用，不需要重置。'],
  OAUTH_NOT_CONFIGURED: [
    'One-click OAuth is not configured on this server yet. You can use an app password below, or ask the admin to add OAuth credentials.',
    '服务器尚未配置该供应商的一键授权密钥。你可以先使用应用专用密码，或待管理员配置后重试。',
  ],
  POPUP_BLOCKED: [
    'Your browser blocked the authorization popup. Allow popups and try again.',
    '浏览器拦截了授权弹窗，请允许弹窗后重试。',
  ],
  TAKEOVER_BUSY: [
    'Your AI already has a browser handover open. Finish it in chat first.',
    'AI 正在等待你接管浏览器，请先处理聊天页中的接管窗口。',
  ],
} satisfies Record<string, TextPair>;

type Code = keyof typeof CAPABILITY_ERROR_MESSAGES;

/**
 * `Object.hasOwn` rather than `in`, because codes may come from outside: "toString" is inherited
 * by every plain object and would otherwise pass as known, though it has no text pair.
 */
const isKnown = (code: string): code is Code => Object.hasOwn(CAPABILITY_ERROR_MESSAGES, code);

/** A failure that the page itself finds. */
export class CapabilityError extends ApiError {
  /**
   * Gives the code the same place in the body as `ApiError` takes it from, so `capabilityFailure`
   * needs no separate case for this class.
   */
  constructor(code: Code) {
    super({ body: { code } });
  }
}

/** What a failure says: the text of its code, else that of the step that failed. */
export function capabilityFailure(error: unknown, t: Text, otherwise: string) {
  const code = codeOf(error) ?? '';
  // An unknown code is not shown to the person; the caller's text for the failed step stands in.
  // MODEL_REQUIRED gives "Enter the model name.", a code missing from the table gives `otherwise`.
  return isKnown(code) ? t(...CAPABILITY_ERROR_MESSAGES[code]) : otherwise;
}
