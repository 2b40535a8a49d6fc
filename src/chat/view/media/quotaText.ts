/*
 * Words the notice about an exhausted quota in the language that `t` speaks.
 */
import type { Text } from '../../../core/session/texts';

export const quotaText = (t: Text) =>
  t(
    'Your Token quota is exhausted. Image, document, and voice features are temporarily unavailable. Please top up Tokens to continue.',
    'Token 额度不足，图片、文档和语音功能暂时受限。请充值 Tokens 后重试。',
  );
