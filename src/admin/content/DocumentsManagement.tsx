// No address leads here yet.

import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { logBreakdown } from '../../core/api/logFailure';
import { readNow } from '../../core/api/queries';
import { readList } from '../../core/records';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { Input, Textarea } from '../../core/ui/controls/fields';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { tell } from '../../core/ui/dialogs/browserDialogs';
import { AdminPage } from '../kit/AdminPage';
import { documentsApi } from '../kit/adminServices';
import { ConsoleUnsavedNote } from '../kit/ConsoleUnsavedNote';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { LoadingCover } from '../kit/LoadingCover';
import { refusal } from '../kit/refusal';
import { SmallSelect } from '../kit/SmallSelect';
import { useAdminAction } from '../kit/useAdminAction';
import { useRecordForm } from '../kit/useRecordForm';
import { defaultDocumentText, documentKinds } from './defaultDocuments';
import { previewMarkdown } from './previewMarkdown';
import type { DocumentKey } from './siteDocuments';
import { type BriefMessage, useBriefMessage } from './useBriefMessage';

/**
 * One document as the list delivers it. Only the key is required; formOf fills in whatever else is
 * missing.
 */
interface SiteDocumentEntry {
  doc_key: DocumentKey;
  title?: string;
  /** Markdown. */
  content?: string;
  status?: string;
}

/**
 * The stored values with the labels that the form's status select offers for them.
 */
const statuses = { active: '已发布', draft: '草稿', archived: '已归档' };
/**
 * The order in documentKinds is both the order of the buttons and the order in which an empty site
 * is filled. The cast is needed because Object.keys gives plain strings.
 */
const documentKeys = Object.keys(documentKinds) as DocumentKey[];

const readDocuments = async () => readList<SiteDocumentEntry>((await documentsApi.list()).data);

/**
 * Turns one entry into the three form fields, none of which is ever undefined. Without an entry
 * the kind's label serves as title, so contact begins with "联系我们", an empty content and "active".
 * An entry that exists but has an empty title keeps it empty, since the label stands in only for a
 * missing entry.
 */
const formOf = (key: DocumentKey, documents: SiteDocumentEntry[] = []) => {
  const { title, content, status } = documents.find(({ doc_key }) => doc_key === key) ?? {
    title: documentKinds[key].label,
  };
  return { title: title || '', content: content || '', status: status || 'active' };
};

/** A site without any document gets its first texts. */
async function loadDocuments() {
  try {
    const stored = await readDocuments();
    // A single stored entry is enough to end here, so the first texts go only to a site that has
    // none at all, and documents missing beside others are not filled in.
    if (stored.length > 0) return stored;
    // The texts are sent one after the other, each waiting for the one before.
    for (const key of documentKeys) {
      const document = {
        title: documentKinds[key].label,
        content: defaultDocumentText(key),
        status: 'active',
      };
      // The catch belongs to the single call: a text that can't be stored is logged and passed
      // over, and the loop goes on with the rest. An error thrown here would fail the whole load.
      await documentsApi.update(key, document).catch((error) => console.error(`初始化 ${key} 失败:`, error));
    }
    // Reads again instead of returning what was sent, so the page shows what the server holds; a
    // text that was refused is simply not in the list.
    return await readDocuments();
  } catch (error) {
    console.error('加载文档失败:', error);
    // Passed on so that the query counts as failed. Its data then stays undefined on a first load,
    // which keeps the document buttons disabled. An empty list returned instead would open forms
    // with empty texts.
    throw error;
  }
}

/**
 * Shared by the page's query, the form's fresh read and the reload after a save, so all three mean
 * the same cached list. Loading it is not a mere read: on an empty site it writes the first texts.
 */
const documentList = { queryKey: ['console document entries'], queryFn: loadDocuments };

/** The site's documents in Markdown, each with its state. */
export function DocumentsManagement() {
  const query = useQuery(documentList);
  // Undefined until a button is pressed; the right-hand side shows a prompt for that long.
  const [selected, setSelected] = useState<DocumentKey>();
  const { notice, report } = useBriefMessage();
  // Gives undefined while nothing is loaded as well as for a kind without an entry.
  const entryOf = (key: DocumentKey) => query.data?.find((entry) => entry.doc_key === key);

  return (
    <LoadingCover loading={query.isFetching}>
      <AdminPage title="文档管理" line="管理网站各页面的内容和政策声明">
        <FirstLoadFailure of={query} />
        {notice}
        <div className="flex flex-col gap-4 lg:flex-row lg:items-start">
          <section className="flex flex-col gap-1.5 rounded-2xl border border-kv-line bg-white p-4 lg:w-80 lg:shrink-0">
            <h2 className="mb-1 text-base">文档类型</h2>
            {documentKeys.map((key) => {
              const { icon, label, line } = documentKinds[key];
              // A kind without an entry counts as not active, so it is drawn pale and with the
              // draft badge until something active is stored for it.
              const isActive = entryOf(key)?.status === 'active';
              return (
                <button
                  key={key}
                  type="button"
                  aria-pressed={key === selected}
                  // What isn't loaded can't be edited: an empty text would take its place.
                  disabled={!query.data}
                  onClick={() => setSelected(key)}
                  className={mergeClasses(
                    'flex items-center gap-3 rounded-xl px-3 py-2 text-left text-sm hover:bg-kv-soft aria-pressed:bg-kv-accent-bg',
                    !isActive && 'opacity-60',
                  )}
                >
                  <span aria-hidden="true" className="text-xl">
                    {icon}
                  </span>
                  <span className="min-w-0 flex-1">
                    <strong className="block font-medium">{label}</strong>
                    <span className="text-xs text-kv-muted">{line}</span>
                  </span>
                  <Badge tone={isActive ? 'ok' : 'neutral'}>{isActive ? '已发布' : '草稿'}</Badge>
                </button>
              );
            })}
          </section>
          <section className="flex min-w-0 flex-1 flex-col gap-4 rounded-2xl border border-kv-line bg-white p-4 sm:p-5">
            {selected ? (
              <DocumentForm key={selected} documentKey={selected} documents={query.data} report={report} />
            ) : (
              <p className="p-8 text-center text-sm text-kv-muted">请选择一个文档类型进行编辑</p>
            )}
          </section>
        </div>
      </AdminPage>
    </LoadingCover>
  );
}

interface DocumentFormProps {
  documentKey: DocumentKey;
  /**
   * The buttons that lead to the form are disabled without data, yet the type allows undefined,
   * and formOf then takes an empty list.
   */
  documents: SiteDocumentEntry[] | undefined;
  report: BriefMessage['report'];
}

/**
 * Edits one entry. The caller keys it by the document, so another choice mounts a new form that
 * begins on the edit tab. Switching tabs only changes what is drawn: the typed text sits in the
 * form, and the preview is made from it unsaved.
 */
function DocumentForm({ documentKey, documents, report }: DocumentFormProps) {
  const [tab, setTab] = useState<'edit' | 'preview'>('edit');
  // The place differs from the one that DocumentEditor gives, "document entry help" here against
  // "document help" there, so the two forms for one key stay apart.
  const form = useRecordForm({
    place: `document entry ${documentKey}`,
    shown: formOf(documentKey, documents),
    // Goes through the same formOf as `shown`, so both have the same three fields with the same
    // defaults.
    read: async () => formOf(documentKey, await readNow(documentList)),
    // Sends title, content and status together. A failure is logged here, and telling the operator
    // is left to the action below.
    send: (typed) => documentsApi.update(documentKey, typed).catch(logBreakdown('保存失败:')),
  });
  const { title, content, status } = form.values;
  const save = useAdminAction(form.save, {
    success: '文档已保存',
    // A success becomes the brief notice on the page. Everything else opens a dialog, which stays
    // until the operator closes it.
    report: (text, look) => (look === 'success' ? report(text, look) : tell(text)),
    // A refusal that brings its own message, such as "Busy", is told in those words.
    failure: (error) => refusal(error, '保存失败', '保存失败'),
    reloads: [documentList.queryKey],
  });

  return (
    <>
      <ConsoleUnsavedNote of={form} />
      <div className="flex flex-wrap items-center gap-2">
        <Input
          compact
          aria-label="文档标题"
          placeholder="文档标题"
          value={title}
          onChange={({ target }) => form.change({ title: target.value }, { label: '标题' })}
          className="w-auto min-w-48 flex-1"
        />
        <SmallSelect
          aria-label="状态"
          options={statuses}
          value={status}
          onChange={({ target }) => form.change({ status: target.value }, { label: '状态' })}
        />
        <Button size="sm" disabled={save.busy} onClick={() => save.run()}>
          {save.busy ? '保存中...' : '保存更改'}
        </Button>
      </div>
      <ChoiceButtons
        options={[
          ['edit', '编辑'],
          ['preview', '预览'],
        ]}
        value={tab}
        onChange={setTab}
        className="text-[13px]"
      />
      {tab === 'edit' ? (
        <Textarea
          rows={20}
          aria-label="内容"
          placeholder="使用 Markdown 格式编写内容..."
          value={content}
          onChange={({ target }) => form.change({ content: target.value }, { label: '内容' })}
          className="font-mono text-[13px]"
        />
      ) : (
        <article
          className="flex flex-col gap-3 text-sm wrap-anywhere [&_:is(h1,h2,h3)+br]:hidden [&_a]:underline"
          // biome-ignore lint/security/noDangerouslySetInnerHtml: the typed text is escaped before it gets markup
          dangerouslySetInnerHTML={{ __html: previewMarkdown(content) }}
        />
      )}
    </>
  );
}
