/*
 * Shows one occupation in a modal, to be written, changed, reset or deleted. The record form holds
 * one draft for all three tabs, so what is typed on one is kept while another is shown. draftOf
 * turns the template into editable texts, and templateOf turns them back into lists when the form
 * is sent. Saving, resetting and deleting go through one shared action, so they also share its
 * busy state, its error text and the reload of the library.
 */
import { useState } from 'react';
import { path } from '../../../core/api/path';
import { Button } from '../../../core/ui/controls/Button';
import { ChoiceButtons } from '../../../core/ui/controls/ChoiceButtons';
import { Notice } from '../../../core/ui/controls/Notice';
import { useAction } from '../../../core/ui/controls/useAction';
import { ask } from '../../../core/ui/dialogs/browserDialogs';
import { DialogActions, Modal } from '../../../core/ui/dialogs/Dialog';
import { adminClient } from '../../kit/adminClient';
import { ConsoleUnsavedNote } from '../../kit/ConsoleUnsavedNote';
import { useRecordForm } from '../../kit/useRecordForm';
import { BasicTab } from './BasicTab';
import { draftOf, newTemplate, templateOf } from './draft';
import { LanguageTab } from './LanguageTab';
import { libraryKey, type OccupationLibrary, type OccupationTemplate, readTemplate, told } from './templates';

/**
 * The first text of an entry is the value of the tab state, the second what its button reads. Both
 * zh and en lead to LanguageTab, which has the tab as its key, so a switch between them mounts it
 * afresh.
 */
const tabs = [
  ['basic', '1. 基本信息与绑定技能'],
  ['zh', '2. 中文标准、红线与教案（国内/跨境）'],
  ['en', '3. 英文标准、红线与教案（US / Global）'],
] as const;

interface Step {
  /**
   * The text to confirm first. A reset and a deletion set it; a save leaves it out.
   */
  question?: string;
  work: () => Promise<unknown>;
}

interface OccupationEditorProps {
  /** None for a new one. */
  template: OccupationTemplate | undefined;
  library: OccupationLibrary;
  /** Hears of a save, a reset and a deletion, also of one that ends after the editor was closed. */
  onSaved: () => void;
  onClose: () => void;
}

/** An occupation with all that an assistant gets to know about it. */
export function OccupationEditor({ template, library, onSaved, onClose }: OccupationEditorProps) {
  const [tab, setTab] = useState<'basic' | 'zh' | 'en'>('basic');
  const form = useRecordForm({
    place: template ? `occupation ${template.slug}` : 'new occupation',
    shown: draftOf(template ?? newTemplate),
    // Gives the stored template in the shape of a draft, or undefined when the library no longer
    // has the slug. A new occupation has nothing stored, so the blank template is used.
    async read() {
      const now = template ? await readTemplate(template.slug) : newTemplate;
      return now && draftOf(now);
    },
    // The slug in the address comes from the template that was opened, not from the draft, so
    // typing can't turn the save towards another record.
    send: (draft) =>
      template
        ? adminClient.put(path`/pac-occupations/${template.slug}`, templateOf(draft))
        : adminClient.act('/pac-occupations', templateOf(draft)),
  });
  const { values: draft, change } = form;

  const { run, busy, error } = useAction(
    async (step: Step) => {
      await step.work();
      // Reached only after the work has succeeded; a rejection skips it.
      onSaved();
    },
    {
      ask: (step) => step.question,
      confirm: ask,
      failure: (error) => `保存失败：${told(error)}`,
      doneAtOnce: true,
      reloads: [libraryKey],
      done: close,
    },
  );

  /** A save that goes on may still fail, and then nothing that was typed is lost. */
  function close() {
    if (!busy) form.forget();
    onClose();
  }

  // A null or empty Chinese title gives way to the slug. For a new occupation this is undefined,
  // and the texts that use it are then not shown.
  const name = template?.titleZh || template?.slug;
  // Takes the template as an argument because the prop may be undefined; the button that calls it
  // is drawn only after that check.
  const reset = ({ slug }: OccupationTemplate) =>
    run({
      question: `确认将「${name}」恢复为系统默认权威模板？当前人工修改将被覆盖。`,
      work: () => adminClient.act(path`/pac-occupations/${slug}/reset-default`),
    });

  const remove = ({ slug }: OccupationTemplate) =>
    run({
      question: `确认删除职业模板「${name}」？已选择该职业的用户不会丢失历史数据。`,
      work: () => adminClient.delete(path`/pac-occupations/${slug}`),
    });

  // Reset is offered for a customized template that has a default, deletion for one that has none,
  // so the two never stand together. A new occupation gets neither.
  return (
    <Modal
      title={template ? `编辑职业模板：${name}` : '新增职业与调教模板'}
      closeLabel="关闭"
      size="xl"
      dismiss="buttons"
      onClose={close}
    >
      <p className="text-[13px] text-kv-muted">
        {template
          ? `${template.titleEn || name} · slug: ${template.slug} · ${template.isCustomized ? '已人工定制' : '默认内置模板'}`
          : '新职业保存后立即生效，可供用户选择与 Observer 调教使用'}
      </p>
      <ConsoleUnsavedNote of={form} />
      <ChoiceButtons look="tabs" options={tabs} value={tab} onChange={setTab} className="mt-3" />
      <fieldset disabled={busy} className="mt-5 flex min-w-0 flex-col gap-5">
        {tab === 'basic' ? (
          <BasicTab draft={draft} isNew={!template} library={library} onChange={change} />
        ) : (
          <LanguageTab key={tab} language={tab} draft={draft} onChange={change} />
        )}
      </fieldset>
      <div className="sticky -bottom-6 z-10 -mx-6 mt-6 -mb-6 border-t border-kv-line bg-white px-6 pb-6">
        {error && <Notice className="mt-4">{error}</Notice>}
        <DialogActions className="mt-4">
          {template?.hasDefaultTemplate && template.isCustomized && (
            <Button variant="outline" disabled={busy} className="mr-auto" onClick={() => reset(template)}>
              恢复默认权威模板
            </Button>
          )}
          {template && !template.hasDefaultTemplate && (
            <Button
              variant="danger-outline"
              disabled={busy}
              className="mr-auto"
              onClick={() => remove(template)}
            >
              删除该职业
            </Button>
          )}
          <Button variant="outline" disabled={busy} onClick={close}>
            取消
          </Button>
          <Button loading={busy} disabled={busy} onClick={() => run({ work: form.save })}>
            {busy ? '保存中…' : '保存并立即生效'}
          </Button>
        </DialogActions>
      </div>
    </Modal>
  );
}
