/*
 * Turns a message or error code from the server into a text for the user. A message that is known
 * as a whole gets its own translation; in any other, only the file names are replaced by their
 * titles and the rest stays as it came. The order matters: "Managed in USER.md" becomes "Managed
 * in your profile", where the replacement alone would give "Managed in About Your Human".
 */
import type { Text, TextPair } from '../../core/session/texts';

/** What people call the files in which the assistant keeps what it knows. */
const documentTitles: Record<string, TextPair> = {
  'USER.md': ['About Your Human', '关于你'],
  'IDENTITY.md': ['Who Am I?', '我是谁？'],
  'SOUL.md': ['Who You Are', '相处方式'],
  'MEMORY.md': ['Other Core Memory', '其他核心记忆'],
  'CORE_MEMORY.md': ['Core Memory', '核心记忆'],
};

/**
 * The keys must equal the whole message, including upper and lower case.
 */
const knownTexts: Record<string, TextPair> = {
  'Managed in IDENTITY.md': ['Managed in agent identity', '在 Agent 身份信息中管理'],
  'Managed in USER.md': ['Managed in your profile', '在个人信息中管理'],
  path_locked: ['This field is locked. Unlock it first.', '该字段已锁定，请先解锁。'],
  content_too_large: [
    'The core memory is too large. Shorten it and try again.',
    '核心记忆内容过大，请精简后重试。',
  ],
  prompt_too_large: ['The preview is too long. Shorten it and try again.', '提示词预览过长，请精简后重试。'],
  internal_content_not_allowed: [
    'The content holds internal fields and can’t be saved.',
    '内容包含内部字段或调试信息，无法保存。',
  ],
  json_invalid: ['The JSON is invalid. Check it and try again.', 'JSON 格式无效，请检查后重试。'],
  no_onboarding_seed: ['There is nothing to begin with.', '没有可用的初始设置数据。'],
  not_owner: ['Only the owner can edit this.', '仅群主可以编辑。'],
  observer_not_synced: [
    'The memory service is not in sync yet. Try again later.',
    '记忆服务尚未同步，请稍后重试。',
  ],
  auth_user_missing: ['Please sign in again.', '请重新登录。'],
  fetch_failed: ['Loading failed. Please try again.', '加载失败，请重试。'],
  save_failed: ['Saving failed. Please try again.', '保存失败，请重试。'],
  seed_failed: ['The set-up failed. Please try again.', '初始化失败，请重试。'],
  lock_failed: ['Locking failed. Please try again.', '锁定失败，请重试。'],
  unlock_failed: ['Unlocking failed. Please try again.', '解锁失败，请重试。'],
  accept_failed: ['The suggestion could not be applied. Please try again.', '应用建议失败，请重试。'],
  reject_failed: ['The suggestion could not be rejected. Please try again.', '拒绝建议失败，请重试。'],
};

/** What the server says of a core memory, in words that its owner knows. */
export function coreMemoryFailure(message: string, t: Text): string {
  // A plain lookup would also find what each object inherits, such as "constructor", and then fail
  // when it is spread into t.
  const known = Object.hasOwn(knownTexts, message) ? knownTexts[message] : undefined;
  if (known) return t(...known);
  // Replaces each file name, in any case: "user.md is locked" looks up USER.md and becomes "About
  // Your Human is locked". An underscore counts as part of a word, so a longer name such as
  // OLD_USER.md is left alone.
  return message.replace(/\b(CORE_MEMORY|IDENTITY|MEMORY|USER|SOUL)\.md\b/gi, (file, name: string) =>
    t(...(documentTitles[`${name.toUpperCase()}.md`] ?? [file, file])),
  );
}
