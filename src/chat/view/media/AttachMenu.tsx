/*
 * Draws a plus button and the menu it opens, which has a main page and a page of skills. The state
 * `page` holds both whether the menu is open and which page is shown. Files go from one of two
 * hidden inputs, or from the phone's own camera, to `attachments.add`, while commands and skills
 * go as text into the composer through `insert`. The inputs stand outside the menu, so they are
 * still there when the menu closes before a picker has answered. A used up quota or a full message
 * locks the ways to add files, but not the commands.
 */
import {
  ArrowLeft,
  BookOpen,
  Camera,
  type LucideIcon,
  Paperclip,
  Plus,
  Sparkles,
  Stethoscope,
  Target,
} from 'lucide-react';
import { type ChangeEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { detectClientPlatform } from '../../../core/native/clientPlatform';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { IconButton } from '../../../core/ui/controls/Button';
import { useIsTouch } from '../../../core/ui/controls/useIsTouch';
import { useMenu } from '../../../core/ui/controls/useMenu';
import { GrowingList } from '../../../core/ui/lists/GrowingList';
import { takeNativePhoto } from '../../engine/nativePhoto';
import { roomFor } from '../../model/composerFiles';
import type { MediaKind } from '../../model/records';
import { filterSlashCommands, type SlashItem } from '../../model/slashCommands';
import { useChatText, useOpenChat } from '../openChat';

/** A skill of the assistant that can be called by name. */
export type SkillCommand = { id: string; commandName: string; name: string; description: string };

/**
 * Endings and media types stand side by side, as browsers and systems differ in which of them they
 * match. The browser takes this as a hint for its picker, so a file of another type can still
 * arrive in `pick`.
 */
const ACCEPTED_FILES =
  '.jpg,.jpeg,.png,.webp,.gif,.pdf,.doc,.docx,.xls,.xlsx,.ppt,.pptx,.csv,.txt,.md,.html,.htm,.zip,.rar,.7z,.mp4,.mov,.webm,.mkv,.avi,.ogg,.mp3,.wav,image/*,audio/*,video/*,application/pdf,application/zip,text/html,text/plain,text/csv,text/markdown';

/**
 * Looked up by the id of a command; one that has no entry here gets the `Sparkles` icon in
 * `commandEntry`.
 */
const commandIcons: Record<string, LucideIcon> = {
  knowledge_base: BookOpen,
  goal: Target,
  doctor: Stethoscope,
};

/** It is about the computer, not the message, and comes last. */
const isCheckup = ({ id }: SlashItem) => id === 'doctor';

interface AttachMenuProps {
  /**
   * Closes an open menu when it turns true and disables the file entries. The button itself stays
   * usable, so the menu can be opened again for commands and skills.
   */
  quotaBlocked: boolean;
  /** What the assistant can be asked to use; without a list there is no entry for it. */
  skills: readonly SkillCommand[] | undefined;
}

/** Everything that can be put into a message besides text. */
export function AttachMenu({ quotaBlocked, skills }: AttachMenuProps) {
  const { conversation, channel } = useOpenChat();
  const t = useChatText();
  const isTouch = useIsTouch();
  // Undefined means closed. One value for both facts rules out a closed menu that still has a
  // page, and opening by the button starts at 'main' again.
  const [page, setPage] = useState<'main' | 'skills'>();
  const filePicker = useRef<HTMLInputElement>(null);
  const photoPicker = useRef<HTMLInputElement>(null);
  const { composer, attachments } = conversation;
  // The selector gives a boolean, so the menu is drawn again when the message becomes full or gets
  // room, not at each change of the composer's text.
  const isFull = useStore(composer.store, (state) => roomFor(state.attachments) === 0);
  // Decides whether the entry for taking a photo is there at all; its input is drawn in any case.
  const isPhone = ['android', 'ios'].includes(detectClientPlatform());
  const isOpen = page !== undefined;
  const close = () => setPage(undefined);
  const { root, menu } = useMenu(page, close);

  // Runs when `quotaBlocked` changes and not when `page` does. With `page` among the dependencies,
  // a menu opened during a blocked quota would close at once.
  useEffect(() => {
    if (quotaBlocked) setPage(undefined);
  }, [quotaBlocked]);

  // Callers pass the command with a space at its end, such as `/skill name `, so that the user can
  // go on typing its argument. The focus comes last, after the menu has closed and the text is in
  // place.
  const insert = (command: string) => {
    close();
    composer.insert(command, 'before');
    composer.focus();
  };
  // Makes the change handler for an input; without a kind, none is handed on to `attachments.add`.
  // The files are copied into an array before the value is cleared, because clearing empties the
  // input's list. Without the clearing, choosing the same file twice in a row would fire no second
  // change event. On touch devices the composer gets no focus, as that would bring up the
  // keyboard.
  const pick = (kind?: MediaKind) => (event: ChangeEvent<HTMLInputElement>) => {
    attachments.add([...(event.target.files ?? [])], kind);
    event.target.value = '';
    close();
    if (!isTouch) composer.focus();
  };
  // Tries the native camera first and hands it the callback for the photo. If `takeNativePhoto`
  // returns false, the hidden input with `capture` is clicked instead, and its photo arrives
  // through `pick('image')`. Both ways mark the file as an image.
  const takePhoto = () => {
    close();
    const add = (photo: File) => attachments.add([photo], 'image');
    if (!takeNativePhoto(add)) photoPicker.current?.click();
  };

  // The empty query stands for no typed filter, and the last argument is true for a channel of the
  // kind 'computer'. The list is drawn in two halves, with `isCheckup` deciding which commands go
  // below the skills.
  const commands = filterSlashCommands('', channel.language, channel.kind === 'computer');
  const commandEntry = ({ id, command, labelEn, labelZh }: SlashItem) => {
    const Icon = commandIcons[id] ?? Sparkles;
    return (
      <Entry key={id} icon={<Icon size={17} />} onPick={() => insert(`${command} `)}>
        {t(labelEn, labelZh)}
      </Entry>
    );
  };

  // One flag for the entries and the inputs alike, so that they can't disagree. A click from code
  // on a disabled input opens no picker.
  const takesNoFile = quotaBlocked || isFull;
  // `as const` keeps 'file' a literal type when the object is spread into both inputs.
  const picker = { type: 'file', hidden: true, disabled: takesNoFile } as const;
  return (
    <div ref={root} className="relative">
      <IconButton
        label={t('More / Attach', '更多 / 附件')}
        size={40}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={() => setPage(isOpen ? undefined : 'main')}
      >
        <Plus size={20} />
      </IconButton>
      <input {...picker} ref={filePicker} multiple accept={ACCEPTED_FILES} onChange={pick()} />
      <input {...picker} ref={photoPicker} accept="image/*" capture="environment" onChange={pick('image')} />
      {isOpen && (
        <div
          {...menu}
          role="menu"
          aria-label={t('More / Attach', '更多 / 附件')}
          className="absolute bottom-full left-0 z-20 mb-2 max-h-80 w-72 max-w-[calc(100vw-2rem)] animate-kv-rise overflow-y-auto rounded-2xl border border-kv-line bg-white p-1.5 shadow-kv-float"
        >
          {page === 'main' ? (
            <>
              <Entry
                icon={<Paperclip size={17} />}
                disabled={takesNoFile}
                onPick={() => filePicker.current?.click()}
              >
                {t('Attach files', '上传附件')}
              </Entry>
              {isPhone && (
                <Entry icon={<Camera size={17} />} disabled={takesNoFile} onPick={takePhoto}>
                  {t('Take photo', '拍照')}
                </Entry>
              )}
              <hr className="my-1.5 border-kv-hair" />
              {commands.filter((item) => !isCheckup(item)).map(commandEntry)}
              {skills && (
                <Entry icon={<Sparkles size={17} />} onPick={() => setPage('skills')}>
                  {t('Skills', '技能')}
                </Entry>
              )}
              {commands.filter(isCheckup).map(commandEntry)}
            </>
          ) : (
            <>
              <Entry icon={<ArrowLeft size={17} />} onPick={() => setPage('main')}>
                {t('Back · Choose a skill', '返回 · 选择技能')}
              </Entry>
              <hr className="my-1.5 border-kv-hair" />
              <GrowingList items={skills ?? []}>
                {(drawn) =>
                  drawEach(drawn, ({ id, commandName, name, description }) => (
                    <Entry
                      key={id}
                      icon={<Sparkles size={17} />}
                      onPick={() => insert(`/skill ${commandName} `)}
                    >
                      {name || commandName}
                      {description && (
                        <span className="line-clamp-2 text-xs text-kv-muted">{description}</span>
                      )}
                    </Entry>
                  ))
                }
              </GrowingList>
              {!skills?.length && (
                <p className="px-3 py-2 text-[13px] text-kv-muted">
                  {t('No skills available in this space', '当前空间暂无可用技能')}
                </p>
              )}
            </>
          )}
        </div>
      )}
    </div>
  );
}

interface EntryProps {
  icon: ReactNode;
  disabled?: boolean;
  /**
   * Called by the button's click, so a disabled entry never calls it.
   */
  onPick: () => void;
  children: ReactNode;
}

/**
 * One row of the menu, used by both pages. `type="button"` keeps a press from submitting a form
 * around it, and `min-w-0` lets long names and descriptions shrink within the row instead of
 * widening it.
 */
function Entry({ icon, disabled, onPick, children }: EntryProps) {
  return (
    <button
      type="button"
      role="menuitem"
      disabled={disabled}
      onClick={onPick}
      className="flex min-h-11 w-full items-center gap-3 rounded-xl px-3 py-2 text-left text-sm outline-offset-[-2px]! hover:bg-kv-soft disabled:opacity-40"
    >
      <span className="text-kv-muted">{icon}</span>
      <span className="min-w-0">{children}</span>
    </button>
  );
}
