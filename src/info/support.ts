import { supportAddress } from '../config';
import { mailDraft } from '../core/links';
import type { TextPair } from '../core/session/texts';

/** Opens a mail to support in the reader's mail application. Nobody learns whether there is one. */
export const draftToSupport = (subject: string, text: string) =>
  window.location.assign(mailDraft(supportAddress, `Kovalo · ${subject}`, text));

/** For a field that has to be filled in: spaces alone are nothing, and the browser says so. */
export const unlessBlank = (text: string) => text.trim() && text;

/** Stands under a form that opens a draft. */
export const draftNote: TextPair = [
  'This opens your email app; it does not submit a ticket. If no app is configured, copy the address and send manually.',
  '此页面打开邮件应用，不直接提交工单。没有邮件应用时，请复制支持邮箱手动发送。',
];
