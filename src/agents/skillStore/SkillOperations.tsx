/*
 * Lists the running installs with a progress bar each, and then a notice for each failed
 * operation. It keeps no state and follows the record it is given, so entries come and go as that
 * record is read again.
 */
import { useChatText } from '../../chat/view/openChat';
import { Notice } from '../../core/ui/controls/Notice';
import { PercentBar } from '../../core/ui/controls/PercentBar';
import { type InstalledSkillsState, pendingInstalls } from './skills';

/** What the AI computer is installing, and what it could not do. */
export function SkillOperations({ state }: { state: InstalledSkillsState }) {
  // In the failure notices the code is optional: 'install' of photo-printer with
  // RUNTIME_INCOMPATIBLE gives "Could not install photo-printer (RUNTIME_INCOMPATIBLE).", and
  // without a code the brackets go too.
  const t = useChatText();
  return (
    <>
      {pendingInstalls(state).map(({ slug }) => (
        <div key={slug} className="flex flex-col gap-2">
          <p className="font-medium wrap-anywhere">{slug}</p>
          <p className="flex flex-wrap justify-between gap-x-4 text-[13px] text-kv-muted">
            <span>{t('Installing on your AI computer…', '正在安装到你的 AI 电脑…')}</span>
            <span>{t('~30–60s', '约 30–60 秒')}</span>
          </p>
          <PercentBar label={t(`Installing ${slug}`, `正在安装 ${slug}`)} />
        </div>
      ))}
      {state.failed.map(({ slug, action, code }) => (
        <Notice key={`${action} ${slug}`}>
          {t(
            `Could not ${action} ${slug}${code ? ` (${code})` : ''}.`,
            `${slug} ${action === 'install' ? '安装' : '卸载'}失败${code ? `（${code}）` : ''}。`,
          )}
        </Notice>
      ))}
    </>
  );
}
