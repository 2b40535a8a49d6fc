/*
 * Draws the buttons for an own key: with a key they read Change and Remove; without one, the first
 * offers to add a model and remove is passed as false.
 */
import { type Language, textIn } from '../../core/session/texts';
import { RowButtons } from '../RowButtons';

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
    <RowButtons
      busy={busy}
      set={hasKey ? t('Change', '更换') : t('Add custom model', '添加自定义模型')}
      onSet={onAdd}
      remove={hasKey && t('Remove', '删除')}
      onRemove={onRemove}
    />
  );
}
