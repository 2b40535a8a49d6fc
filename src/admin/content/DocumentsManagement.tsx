import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { logBreakdown } from '../../core/api/logFailure';
import { readList } from '../../core/records';
import { Button } from '../../core/ui/Button';
import { Badge } from '../../core/ui/Card';
import { ChoiceButtons } from '../../core/ui/ChoiceButtons';
import { Input, Textarea } from '../../core/ui/fields';
import { mergeClasses } from '../../core/ui/mergeClasses';
import { AdminPage } from '../kit/AdminPage';
import { documentsApi } from '../kit/adminServices';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { LoadingCover } from '../kit/LoadingCover';
import { refusal } from '../kit/refusal';
import { SmallSelect } from '../kit/SmallSelect';
import { useAdminAction } from '../kit/useAdminAction';
import { defaultDocumentText, documentKinds } from './defaultDocuments';
import { previewMarkdown } from './previewMarkdown';
import type { DocumentKey } from './siteDocuments';
import { useBriefMessage } from './useBriefMessage';

interface SiteDocumentEntry {
  doc_key: DocumentKey;
  title?: string;
  /** Markdown. */
  content?: string;
  status?: string;
}

const statuses = { active: '已发布', draft: '草稿', archived: '已归档' };
const documentKeys = Object.keys(documentKinds) as DocumentKey[];
const listKey = ['console document entries'];

const readDocuments = async () => readList<SiteDocumentEntry>((await documentsApi.list()).data);

/** A site without any document gets its first texts. */
async function loadDocuments() {
  try {
    const stored = await readDocuments();
    if (stored.length > 0) return stored;
    for (const key of documentKeys) {
      const document = {
        title: documentKinds[key].label,
        content: defaultDocumentText(key),
        status: 'active',
      };
      await documentsApi.update(key, document).catch((error) => console.error(`初始化 ${key} 失败:`, error));
    }
    return await readDocuments();
  } catch (error) {
    console.error('加载文档失败:', error);
    throw error;
  }
}

/** The site's documents in Markdown, each with its state. */
export function DocumentsManagement() {
  const query = useQuery({ queryKey: listKey, queryFn: loadDocuments });
  const [selected, setSelected] = useState<DocumentKey>();
  const [form, setForm] = useState({ title: '', content: '', status: 'active' });
  const [tab, setTab] = useState<'edit' | 'preview'>('edit');
  const { notice, told } = useBriefMessage();
  const entryOf = (key: DocumentKey) => query.data?.find((entry) => entry.doc_key === key);
  const change = (changes: Partial<typeof form>) => setForm((now) => ({ ...now, ...changes }));

  const save = useAdminAction(
    (key: DocumentKey) => documentsApi.update(key, form).catch(logBreakdown('保存失败:')),
    {
      success: '文档已保存',
      reportSuccess: told.reportSuccess,
      failure: (error) => refusal(error, '保存失败', '保存失败'),
      reloads: [listKey],
    },
  );

  function select(key: DocumentKey) {
    const { title, content, status } = entryOf(key) ?? { title: documentKinds[key].label };
    setSelected(key);
    setForm({ title: title || '', content: content || '', status: status || 'active' });
    setTab('edit');
  }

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
              const isActive = entryOf(key)?.status === 'active';
              return (
                <button
                  key={key}
                  type="button"
                  aria-pressed={key === selected}
                  // What isn't loaded can't be edited: an empty text would take its place.
                  disabled={!query.data}
                  onClick={() => select(key)}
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
              <>
                <div className="flex flex-wrap items-center gap-2">
                  <Input
                    compact
                    aria-label="文档标题"
                    placeholder="文档标题"
                    value={form.title}
                    onChange={({ target }) => change({ title: target.value })}
                    className="w-auto min-w-48 flex-1"
                  />
                  <SmallSelect
                    aria-label="状态"
                    options={statuses}
                    value={form.status}
                    onChange={({ target }) => change({ status: target.value })}
                  />
                  <Button size="sm" disabled={save.busy} onClick={() => save.run(selected)}>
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
                    value={form.content}
                    onChange={({ target }) => change({ content: target.value })}
                    className="font-mono text-[13px]"
                  />
                ) : (
                  <article
                    className="flex flex-col gap-3 text-sm wrap-anywhere [&_:is(h1,h2,h3)+br]:hidden [&_a]:underline"
                    // biome-ignore lint/security/noDangerouslySetInnerHtml: the typed text is escaped before it gets markup
                    dangerouslySetInnerHTML={{ __html: previewMarkdown(form.content) }}
                  />
                )}
              </>
            ) : (
              <p className="p-8 text-center text-sm text-kv-muted">请选择一个文档类型进行编辑</p>
            )}
          </section>
        </div>
      </AdminPage>
    </LoadingCover>
  );
}
