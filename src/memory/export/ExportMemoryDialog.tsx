/*
 * Asks what an export of the assistant's memory shall contain and in which format, then has
 * exportMemory fetch and save it. The choices live in a small store per chat page and outlast the
 * dialog, while the passwords live in component state and are gone when it closes. Submitting
 * checks the passwords first if encryption is chosen, and starts the export if nothing is wrong. A
 * successful export closes the dialog; a failed one leaves it open with a message.
 */
import { type FormEvent, useState } from 'react';
import { useStore } from 'zustand';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { PasswordField } from '../../accounts/PasswordField';
import { useChatPage } from '../../chat/channel/chatPageContext';
import type { ChatPage } from '../../chat/engine/chatPage';
import { once } from '../../chat/model/lists';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { reason } from '../../core/api/errors';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { type ExportChoices, exportMemory, passwordProblem } from './memoryExport';

/** What was chosen last on a page. */
const choicesOf = once<ChatPage, StoreApi<ExportChoices>>(() =>
  createStore(() => ({ includeChatHistory: false, encrypted: false })),
);

/** Hands the owner everything that the assistant remembers, as one archive. */
export function ExportMemoryDialog({ onClose }: { onClose: () => void }) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // The store is looked up by the page object, so a dialog opened again on the same page finds the
  // earlier choices, and another page starts with both switched off.
  const choices = choicesOf(useChatPage());
  const chosen = useStore(choices);
  const { includeChatHistory, encrypted } = chosen;
  // Kept out of the store on purpose of its lifetime: after the dialog was closed and opened
  // again, both password fields are empty.
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  const [isShown, setShown] = useState(false);
  // Holds what is wrong with the passwords, found before any request; failures of the export
  // itself arrive in error.
  const [problem, setProblem] = useState<string>();
  // The password is handed over in either format; with encryption off the request carries an empty
  // one.
  const { run, busy, error, clearError } = useAction(() => exportMemory(teamId, chosen, password), {
    failure: (cause) => reason(cause, t('Export failed. Please try again.', '导出失败，请稍后重试。')),
    done: onClose,
  });
  useLeaveGuard(busy);
  // A password problem hides an older export error, so one message shows at a time.
  const message = problem || error;

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    // A standard archive skips the check, so whatever is left in the password fields can't block
    // it.
    const found = encrypted ? passwordProblem(password, repeated, t) : undefined;
    // Set on every submit, also to undefined, so that an earlier refusal vanishes once the
    // passwords are right.
    setProblem(found);
    if (!found) void run();
  }

  // Shared by both password fields. With required off, the browser doesn't stop an empty field,
  // and passwordProblem gives the message instead. Both follow isShown, so the one toggle, on the
  // first field, reveals or hides the two together.
  const field = { autoComplete: 'new-password', required: false, disabled: busy, shown: isShown };
  return (
    <Modal
      title={t('Export Memory', '导出记忆')}
      closeLabel={t('Close', '关闭')}
      busy={busy}
      onClose={onClose}
      className="text-sm"
    >
      <form onSubmit={submit} className="flex flex-col gap-5">
        <div className="rounded-2xl bg-kv-soft p-4">
          <p className="font-medium">{t('Included by default:', '默认导出内容：')}</p>
          <ul className="mt-1.5 list-disc space-y-1 pl-5 text-kv-body">
            <li>{t('Memory cards (active and history)', '新版结构化记忆卡（当前生效与历史版本）')}</li>
            <li>
              {t(
                'Identity & core docs (SOUL.md, USER.md, MEMORY.md)',
                'AI 身份与核心文档（SOUL.md、USER.md、MEMORY.md）',
              )}
            </li>
            <li>
              {t(
                'Daily memory notes (memory/) and accounting files (accounting/)',
                '每日记忆笔记（memory/）与个人账本目录（accounting/）',
              )}
            </li>
          </ul>
        </div>
        <label className="flex items-start gap-2.5">
          <input
            type="checkbox"
            className="mt-0.5"
            checked={includeChatHistory}
            disabled={busy}
            onChange={({ target }) => choices.setState({ includeChatHistory: target.checked })}
          />
          <span>
            {t('Also include chat history (text only)', '同时导出聊天记录（纯文本）')}
            <span className="block text-[13px] text-kv-muted">
              {t(
                'Unchecked by default for faster download; includes chat-history.md and JSON (excludes heavy media files).',
                '不勾更快更轻；勾选后将附加 chat-history.md 与 JSON（不含大媒体附件）。',
              )}
            </span>
          </span>
        </label>
        <div>
          <p className="mb-2 text-[13px] font-medium text-kv-body">{t('Export format', '导出文件格式')}</p>
          <ChoiceButtons
            label={t('Export format', '导出文件格式')}
            options={[
              ['zip', t('Standard ZIP', '普通 ZIP')],
              ['encrypted', t('Encrypted ZIP (AES-256)', '加密保护 ZIP (AES-256)')],
            ]}
            value={encrypted ? 'encrypted' : 'zip'}
            onChange={(format) => {
              // setState merges into the store, so the choice about the chat history is kept.
              choices.setState({ encrypted: format === 'encrypted' });
              // Both kinds of message are cleared, since each may concern the format that was just
              // left: a complaint about passwords would make no sense beside a standard ZIP, where
              // the fields aren't even drawn.
              setProblem(undefined);
              clearError();
            }}
            disabled={busy}
          />
        </div>
        {encrypted && (
          <>
            <PasswordField
              {...field}
              label={t('Encryption password (min 6 chars)', '设置解压口令（至少 6 位）')}
              placeholder={t('Enter export password', '输入导出密码')}
              onToggle={() => setShown(!isShown)}
              skipsToggle
              value={password}
              onChange={({ target }) => setPassword(target.value)}
            />
            <PasswordField
              {...field}
              label={t('Confirm password', '确认口令')}
              placeholder={t('Re-enter export password', '再次输入导出密码')}
              value={repeated}
              onChange={({ target }) => setRepeated(target.value)}
            />
            <p className="-mt-2 text-[13px] text-kv-muted">
              {t(
                'Used only for this AES-256 archive. Never saved on the server; cannot be recovered if lost.',
                '口令仅用于本次 AES-256 打包加密，服务器不会保存；丢失后无法找回。',
              )}
            </p>
          </>
        )}
        {message && <Notice>{message}</Notice>}
        <DialogActions className="mt-0">
          <Button variant="secondary" disabled={busy} onClick={onClose}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" loading={busy} disabled={busy}>
            {busy ? t('Exporting…', '正在打包导出…') : t('Download ZIP', '开始导出')}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}
