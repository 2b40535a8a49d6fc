import { useText } from '../../session/language';
import type { Language } from '../../session/texts';
import { Button } from './Button';
import { mergeClasses } from './mergeClasses';
import { Notice } from './Notice';

interface UnsavedNoteProps {
  of: { isFound: boolean; forgetFound: () => void };
  /** That of the form, where it isn't the user's own. */
  language?: Language;
  className?: string;
}

/** Says to whoever comes back to a form that not all of it is stored: nothing else tells their own changes apart. */
export function UnsavedNote({ of: { isFound, forgetFound }, language, className }: UnsavedNoteProps) {
  const t = useText(language);
  return (
    <div className={mergeClasses('empty:hidden', className)}>
      {isFound && (
        <Notice tone="info">
          <p>
            {t('Your earlier changes are still here. They are not saved yet.', '之前的修改还在，尚未保存。')}
          </p>
          <Button variant="outline" size="sm" className="mt-3" onClick={forgetFound}>
            {t('Discard them', '放弃修改')}
          </Button>
        </Notice>
      )}
    </div>
  );
}
