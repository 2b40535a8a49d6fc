/*
 * Shows the owner's own chat model with its status and any recent fallback, or a line that offers
 * to add one. The record decides between the two through chatCustom.custom, and KeyButtons learns
 * the same from hasKey. Adding and removing are left to the callbacks.
 */
import { type Language, textIn } from '../../core/session/texts';
import { useNow } from '../../core/ui/texts/useNow';
import { KeyButtons } from '../ownKeys/KeyButtons';
import { keyLabel } from '../ownKeys/keyLabel';
import type { ChatCustom } from '../records';
import { StatusBadge } from '../StatusBadge';
import { currentFallbackAlert } from './fallbackAlert';

export interface CustomChatModelProps {
  chatCustom: ChatCustom;
  language: Language;
  /**
   * ChatQuotaRow gives the same flag to the reset card buttons, so both kinds of action wait
   * together.
   */
  busy: boolean;
  onAdd: () => void;
  onRemove: () => void;
}

/** The owner's own chat model, or the offer to add one. */
export function CustomChatModelRow({ chatCustom, language, busy, onAdd, onRemove }: CustomChatModelProps) {
  const t = textIn(language);
  // Worked out before the choice below because a hook must run on every render. The minute's tick
  // also lets an alert vanish once it is a day old, without new data.
  const alert = currentFallbackAlert(chatCustom, t, useNow(60_000));
  const { custom } = chatCustom;
  return (
    <div className="flex flex-wrap items-start justify-between gap-x-6 gap-y-3">
      <div className="flex min-w-0 flex-1 basis-64 flex-col items-start gap-1.5">
        {custom ? (
          <>
            <p>
              {t('Custom', '自定义')} · {keyLabel(custom, language)}
            </p>
            <p className="text-kv-muted">
              {t(
                'No weekly or 5-hour limit; your provider bills you. If your model fails, the Kovalo model fills in and counts toward the usage above.',
                '不受周和 5 小时限制，费用由你的供应商收取。你的模型出错时会临时改用 Kovalo 模型，这部分计入上面的额度。',
              )}
            </p>
            <StatusBadge status={custom.status} language={language} />
            {alert && <p className="text-kv-warn">{alert}</p>}
          </>
        ) : (
          <p className="text-kv-muted">
            {t('Use your own model: no weekly or 5-hour limit', '用自己的模型对话，不受周和 5 小时限制')}
          </p>
        )}
      </div>
      <KeyButtons hasKey={!!custom} language={language} busy={busy} onAdd={onAdd} onRemove={onRemove} />
    </div>
  );
}
