import { Button } from '../../core/ui/controls/Button';
import { Notice } from '../../core/ui/controls/Notice';
import { useConsoleText } from './pageLanguage';

interface UnsavedNoteProps {
  of: { isFound: boolean; forget: () => void };
}

/** Says to whoever comes back to a form that not all of it is stored: nothing else tells their own changes apart. */
export function UnsavedNote({ of: { isFound, forget } }: UnsavedNoteProps) {
  const t = useConsoleText();
  return (
    <div className="empty:hidden">
      {isFound && (
        <Notice tone="info">
          <p>
            {t(
              'Your earlier changes are still here. They are not saved yet.',
              '您之前的修改还在，尚未保存。',
            )}
          </p>
          <Button variant="outline" size="sm" className="mt-3" onClick={forget}>
            {t('Discard them', '放弃修改')}
          </Button>
        </Notice>
      )}
    </div>
  );
}
