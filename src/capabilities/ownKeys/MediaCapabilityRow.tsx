/*
 * Draws one row for a capability, with its current offer on the left and the key buttons on the
 * right where custom models are allowed. Offer picks the text from mode together with the data
 * that mode needs, while the buttons depend on whether item.custom exists.
 */
import { type Language, textIn } from '../../core/session/texts';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { MediaQuotaBar } from '../quotas/MediaQuotaBar';
import type { CapabilitySetting, ProviderOption } from '../records';
import { StatusBadge } from '../StatusBadge';
import { capabilityLabel } from '../words';
import { KeyButtons } from './KeyButtons';
import { keyLabel } from './keyLabel';

interface MediaCapabilityRowProps {
  item: CapabilitySetting;
  customProviders: Record<string, ProviderOption>;
  language: Language;
  busy: boolean;
  onAdd: () => void;
  onRemove: () => void;
}

/** Pictures, video, voice, music or search: the month's quota, or the owner's own key. */
export function MediaCapabilityRow({ item, customProviders, language, ...buttons }: MediaCapabilityRowProps) {
  return (
    <li className="flex flex-wrap items-start justify-between gap-x-6 gap-y-3 py-4">
      <div
        className={mergeClasses(
          'flex min-w-0 flex-1 flex-col gap-1.5',
          item.custom ? 'basis-64' : 'basis-40',
        )}
      >
        <h3>{textIn(language)(...capabilityLabel(item.capability))}</h3>
        <Offer item={item} customProviders={customProviders} language={language} />
      </div>
      {item.customAllowed && <KeyButtons hasKey={!!item.custom} language={language} {...buttons} />}
    </li>
  );
}

type OfferProps = Pick<MediaCapabilityRowProps, 'item' | 'customProviders' | 'language'>;

function Offer({ item: { mode, quota, custom }, customProviders, language }: OfferProps) {
  const t = textIn(language);
  // Both are needed: a stored key under another mode doesn't show as in use, though its button
  // still reads Change.
  if (mode === 'custom' && custom) {
    // With keyCheck 'format', an 'ok' status proves only the key's form, so a plain badge replaces
    // the status badge. Any other status still gets StatusBadge.
    const isUntried = custom.status === 'ok' && customProviders[custom.provider]?.keyCheck === 'format';
    return (
      <>
        <p>
          {t('Custom', '自定义')} · {keyLabel(custom, language)}
        </p>
        <p className="text-kv-muted">
          {t('No limit · billed to your provider account', '不限额度 · 费用由你的供应商账户承担')}
        </p>
        <div>
          {isUntried ? (
            <Badge>{t('Key saved; access checked when used', 'Key 已保存，使用时验证权限')}</Badge>
          ) : (
            <StatusBadge status={custom.status} language={language} />
          )}
        </div>
      </>
    );
  }
  if (mode === 'platform' && quota) {
    // Zero or less counts as used up and shows the reset notice instead of the bar.
    if (quota.remaining > 0) return <MediaQuotaBar quota={quota} language={language} />;
    return (
      <p className="text-kv-err">
        {t('This month’s quota is used up. It resets on the 1st.', '本月额度已用完，下月 1 日恢复')}
      </p>
    );
  }
  // Also reached by 'custom' without a key and 'platform' without a quota; both read as not
  // available.
  return (
    <p className="text-kv-muted">
      {mode === 'duckduckgo'
        ? t('Free search (unlimited)', '免费搜索（不限次）')
        : t('Not available · add your own model to turn it on', '不可用 · 绑定自己的模型即可激活此功能')}
    </p>
  );
}
