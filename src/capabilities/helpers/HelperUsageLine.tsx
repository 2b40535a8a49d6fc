/*
 * Loads the helper report of a team and shows the sum of its tokens, '…' until there is data, or a
 * word for no figure when loading failed.
 */
import { type Language, textIn } from '../../core/session/texts';
import type { TeamId } from '../useCapabilities';
import { helperReportTokens } from './helperTasks';
import { useHelpers } from './useHelpers';

/** The tokens that the assistant's helpers have used. */
export function HelperUsageLine({ teamId, language }: { teamId: TeamId; language: Language }) {
  const t = textIn(language);
  const { data, isError } = useHelpers(teamId);
  // The digits are grouped as the runtime's locale does it, not by the language prop.
  const total = data ? `${helperReportTokens(data).toLocaleString()} Token` : '…';
  return (
    <p className="text-kv-muted">
      {t('Helper usage', '小弟用量')}
      {t(': ', '：')}
      <span className="text-kv-ink">{isError ? t('Unavailable', '暂无数据') : total}</span>
      {' · '}
      {t(
        'Reported tasks only, for reference; not billing data.',
        '仅统计上报任务，仅供参考，不作为计费依据。',
      )}
    </p>
  );
}
