import { textIn } from '../core/session/language';
import type { PanelViewProps } from './panelParts';

/** The owner's outside accounts that the assistant may use. */
export function ConnectionsView({ language, children }: PanelViewProps) {
  const t = textIn(language);
  return (
    <>
      <p className="text-kv-body">
        {t(
          'Let your AI use your outside accounts. Passwords, verification codes, and browser logins stay strictly inside your personal AI computer.',
          '授权 AI 使用你的外部账户。密码、验证码和登录状态只在你的专属 AI 电脑内保存，平台不存明文凭证。',
        )}
      </p>
      {children}
    </>
  );
}
