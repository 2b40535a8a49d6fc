/*
 * Collects a title, a content and an optional description, typed or read from a small text file,
 * and posts them as a new document. The draft belongs to the caller and arrives as a waiting form,
 * so this component edits it through change and drops it through forget. After a successful post
 * the new document is put into the loaded list, the draft is forgotten and the form closes.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { ApiError } from '../../core/api/errors';
import type { WaitingForm } from '../../core/session/useWaitingForm';
import { buttonClasses } from '../../core/ui/controls/Button';
import { FilePicker } from '../../core/ui/controls/FilePicker';
import { Input, Textarea } from '../../core/ui/controls/fields';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { DocumentForm } from './DocumentForm';
import { addText, type TextDraft } from './documentChanges';
import { beginningOf, MAX_TEXT, titleOf } from './documentRules';
import { documentIn, documentsKey, showSaved } from './documents';
import { knowledgeLabel } from './documentWords';

/**
 * This bounds the bytes read into memory; the text is then cut to MAX_TEXT, which is 5,000.
 */
const MAX_FILE_BYTES = 1024 * 1024;

interface TextFormProps {
  text: WaitingForm<TextDraft>;
  onClose: () => void;
}

/** Adds a text to the knowledge base of a space that takes no files. */
export function TextForm({ text: { form, change, forget }, onClose }: TextFormProps) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const { title, content, description } = form;
  const { run, busy, error } = useAction(
    async () => {
      // The order matters: if the post fails, forget isn't reached and the draft is still there
      // for another try. An answer without a usable document makes documentIn return an empty
      // array, so the list keeps its entries and the reload has to bring the new one.
      const answer = await addText(teamId, form);
      await showSaved(teamId, (documents) => [...documentIn(answer), ...documents]);
      forget();
    },
    {
      // The message of an ApiError comes first. Without one, an error that has a status means that
      // the service answered, so it reads as kb_upload_failed; anything else reads as
      // network_error.
      failure: (cause) =>
        (cause instanceof ApiError && cause.message) ||
        t(
          ...knowledgeLabel(cause instanceof ApiError && cause.status ? 'kb_upload_failed' : 'network_error'),
        ),
      reloads: [documentsKey(teamId)],
      done: onClose,
    },
  );
  // Text in any of the three fields counts as unsaved work, while spaces alone don't.
  useLeaveGuard(busy || !!(title + content + description).trim());

  // Gives an input its value, handler and label from one key of the draft, and change receives
  // just that key.
  const field = (name: keyof TextDraft, label: string) => ({
    value: form[name],
    onChange: ({ target }: { target: { value: string } }) => change({ [name]: target.value }),
    'aria-label': label,
    placeholder: label,
  });

  async function read(file: File) {
    if (file.size > MAX_FILE_BYTES) {
      notify(t('File must be smaller than 1 MB', '文件必须小于 1MB'), 'error');
      return;
    }
    // A title that was already typed is kept. Otherwise 'meeting.notes.md' gives 'meeting.notes',
    // since titleOf drops just the last ending.
    if (!title.trim()) change({ title: titleOf(file.name) });
    const text = beginningOf(await file.text());
    // The text of the file replaces the content instead of being added to it; an empty file leaves
    // the content as it was.
    if (text) change({ content: text });
  }
  return (
    <DocumentForm
      busy={busy}
      isReady={!!title.trim() && !!content.trim()}
      isClosable={!busy}
      onSubmit={run}
      onClose={onClose}
      hint={`${content.length}/${MAX_TEXT}`}
    >
      <Input autoFocus required maxLength={MAX_TEXT} {...field('title', t('Document title', '文档标题'))} />
      <Textarea
        rows={5}
        maxLength={MAX_TEXT}
        {...field(
          'content',
          t(
            'Paste document content (TXT/MD, max 5,000 chars)...',
            '粘贴文档内容（TXT/MD，最多 5000 字符）...',
          ),
        )}
      />
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2 text-[13px] text-kv-muted">
        <FilePicker accept=".txt,.md" onPick={read} className={buttonClasses('outline', 'sm')}>
          {t('Select file', '选择文件')}
        </FilePicker>
        {t('TXT / MD · Stage 1 text import', 'TXT / MD · Stage 1 文本导入')}
      </div>
      <Input {...field('description', t('Description (optional)', '描述（可选）'))} />
      {error && <Notice>{error}</Notice>}
    </DocumentForm>
  );
}
