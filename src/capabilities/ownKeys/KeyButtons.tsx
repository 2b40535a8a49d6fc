import { type Language, textIn } from '../../core/session/language';
import { Button } from '../../core/ui/Button';

interface KeyButtonsProps {
  hasKey: boolean;
  language: Language;
  busy: boolean;
  onAdd: () => void;
  onRemove: () => void;
}

/** Adds, replaces and removes an own key. */
export function KeyButtons({ hasKey, language, busy, onAdd, onRemove }: KeyButtonsProps) {
  const t = textIn(language);
  return (
    <div className="flex flex-wrap gap-2">
      <Button variant="outline" size="sm" disabled={busy} onClick={onAdd}>
        {hasKey ? t('Change', '更换') : t('Add custom model', '添加自定义模型')}
      </Button>
      {hasKey && (
        <Button variant="ghost" size="sm" disabled={busy} onClick={onRemove}>
          {t('Remove', '删除')}
        </Button>
      )}
    </div>
  );
}
