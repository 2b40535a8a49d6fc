import type { TextPair } from '../core/session/texts';

/** After a request without an answer. A refusal of the next one may then come from its success. */
export const mayBeChanged: TextPair = [
  'Your password may have been changed already. Try to sign in with the new one.',
  '密码可能已经修改成功。请试试用新密码登录。',
];
