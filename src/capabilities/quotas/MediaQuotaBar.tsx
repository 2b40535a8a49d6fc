import { type Language, textIn } from '../../core/session/texts';
import { QUOTA_WARN_PERCENT, QuotaProgressBar } from '../../core/ui/controls/QuotaProgressBar';
import type { MediaQuota } from '../records';
import { quotaLeftText, quotaPercentUsed } from './quotaTexts';

/** How much of a month's quota is used; what is left only shows when it is little. */
export function MediaQuotaBar({ quota, language }: { quota: MediaQuota; language: Language }) {
  const t = textIn(language);
  const used = quotaPercentUsed(quota);
  const left = quotaLeftText(quota, t);
  return (
    <div className="flex flex-col gap-1.5">
      <QuotaProgressBar percent={used} label={t('Used this month', '本月已用')} className="h-1.5 max-w-60" />
      {used >= QUOTA_WARN_PERCENT && (
        <p className="text-kv-warn">
          {t(`${used}% used this month · ${left}`, `本月已用 ${used}%，${left}`)}
        </p>
      )}
    </div>
  );
}
