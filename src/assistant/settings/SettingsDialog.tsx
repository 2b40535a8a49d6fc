import { ArrowLeft, X } from 'lucide-react';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type Language, type TextPair, textIn } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { IconButton } from '../../core/ui/controls/Button';
import { LeavingContext, useLeaving } from '../../core/ui/controls/leaveGuards';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { Notice } from '../../core/ui/controls/Notice';
import { useMediaQuery } from '../../core/ui/controls/useMediaQuery';
import { Modal } from '../../core/ui/dialogs/Dialog';

export interface SettingsCategory {
  id: string;
  label: TextPair;
}

interface SettingsDialogProps {
  /** Whose settings these are. */
  name: string;
  language: Language;
  categories: readonly SettingsCategory[];
  current: SettingsCategory;
  /** Changes with everything that opens a category, also with one that is open already. */
  place: object;
  /** Nothing can be chosen yet. */
  locked?: boolean;
  onPick: (id: string) => void;
  onClose: () => void;
  children: ReactNode;
}

/**
 * The frame of a channel's settings: the categories, and the one that is open. On a phone either fills the screen.
 * Every way out asks the parts inside whether they may be left.
 */
export function SettingsDialog({
  name,
  language,
  categories,
  current,
  place,
  locked = false,
  onPick,
  onClose,
  children,
}: SettingsDialogProps) {
  const t = textIn(language);
  const isNarrow = useMediaQuery('(width < 48rem)');
  const { leaving, leave, isRefused } = useLeaving();
  // On a phone the column shows for as long as nobody has opened a category since.
  const [columnFor, setColumnFor] = useState(current.id === 'overview' ? place : undefined);
  const showsColumn = !isNarrow || (!locked && columnFor === place);
  const showsBody = !isNarrow || !showsColumn;
  const heading = useRef<HTMLHeadingElement>(null);
  const column = useRef<HTMLElement>(null);

  // What had the focus may be gone with its half of the dialog, or with its category.
  // biome-ignore lint/correctness/useExhaustiveDependencies: another category takes the place of the last one
  useEffect(() => {
    const { activeElement } = document;
    if (activeElement !== document.body && !activeElement?.closest('[hidden]')) return;
    if (showsBody) heading.current?.focus();
    else column.current?.querySelector<HTMLElement>('[aria-current]')?.focus();
  }, [current.id, showsBody]);

  return (
    <Modal
      label={t('Private channel settings', '私人群设置')}
      size="xl"
      onClose={() => leave(onClose)}
      className="flex h-dvh max-h-dvh flex-col overflow-hidden rounded-none p-0 md:h-[90dvh] md:rounded-3xl"
    >
      <div className="flex shrink-0 items-center gap-1 border-b border-kv-line py-2 pr-3 pl-3 md:pl-6">
        {isNarrow && showsBody && !locked && (
          <IconButton
            label={t('Back to categories', '返回分类')}
            size={40}
            onClick={() => leave(() => setColumnFor(place))}
          >
            <ArrowLeft aria-hidden="true" className="size-5" />
          </IconButton>
        )}
        <h2 className="min-w-0 flex-1 truncate py-2 text-[17px]">
          {t('Settings', '设置')} · {name}
        </h2>
        <IconButton label={t('Close settings', '关闭设置')} size={40} onClick={() => leave(onClose)}>
          <X aria-hidden="true" className="size-5" />
        </IconButton>
      </div>
      {isRefused && (
        <Notice tone="warning" role="status" className="mx-4 mt-3 shrink-0 md:mx-6">
          {t(
            'Finish the current operation or resolve unsaved changes first.',
            '请先完成当前操作或处理未保存的内容。',
          )}
        </Notice>
      )}
      <div className="flex min-h-0 flex-1">
        {showsColumn && (
          <nav
            ref={column}
            aria-label={t('Settings categories', '设置分类')}
            className="w-full shrink-0 overflow-y-auto overscroll-contain p-3 md:w-[220px] md:border-r md:border-kv-line"
          >
            {drawEach(categories, ({ id, label }) => (
              <button
                key={id}
                type="button"
                disabled={locked}
                aria-current={id === current.id ? 'page' : undefined}
                onClick={() => (id === current.id ? onPick(id) : leave(() => onPick(id)))}
                className={mergeClasses(
                  'block min-h-11 w-full rounded-xl px-3 py-2 text-left text-[15px] text-kv-body hover:bg-kv-soft hover:text-kv-ink md:min-h-9 md:text-sm',
                  'aria-[current]:font-medium aria-[current]:text-kv-ink md:aria-[current]:bg-kv-chip',
                  'disabled:cursor-not-allowed disabled:opacity-50',
                )}
              >
                {t(...label)}
              </button>
            ))}
          </nav>
        )}
        <div
          data-settings-category={current.id}
          hidden={!showsBody}
          className="min-w-0 flex-1 overflow-y-auto overscroll-contain p-4 pb-[max(1.5rem,env(safe-area-inset-bottom))] md:p-6"
        >
          <h3 ref={heading} tabIndex={-1} className="mb-5 text-[19px] outline-none">
            {t(...current.label)}
          </h3>
          <LeavingContext value={leaving}>{children}</LeavingContext>
        </div>
      </div>
    </Modal>
  );
}
