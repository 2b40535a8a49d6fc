/*
 * Edits the name and description of one space in place of its display. The typed text lives in a
 * waiting form; a save sends it to the server, patches the cached list of spaces and only then
 * forgets the draft. Success and cancelling both end in `onClose`, while a failure is notified and
 * leaves the form open.
 */
import type { FormEvent } from 'react';
import type { TeamGroup } from '../../chat/model/records';
import { apiClient } from '../../core/api/clients';
import { reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { useText } from '../../core/session/language';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { Input, Textarea } from '../../core/ui/controls/fields';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { spacesKey } from './spaces';

export function RenameSpace({ space, onClose }: { space: TeamGroup; onClose: () => void }) {
  const t = useText();
  const { name, description } = space;
  // The id in the key gives each space its own draft, so text typed for one doesn't turn up in
  // another.
  const waiting = useWaitingForm(`name of space ${space.id}`, { name, description });
  const { form, change, forget } = waiting;
  const saving = useAction(
    async () => {
      // Only the name is trimmed: " Lab " is saved as "Lab", while the description goes out as
      // typed. The same object patches the cache below, so both hold the same text.
      const changes = { ...form, name: form.name.trim() };
      await apiClient.put(path`/team-groups/${space.id}`, changes);
      // Replaces just the matching space, so its new name shows without waiting for the reload. If
      // no list is cached, it stays undefined.
      await apply<TeamGroup[]>(spacesKey, (spaces) =>
        spaces?.map((one) => (one.id === space.id ? { ...one, ...changes } : one)),
      );
      // Comes after the request, so a rejected save keeps what was typed.
      forget();
    },
    {
      failure: (error) => reason(error, t('Could not save the name.', '无法保存名称。')),
      report: notify,
      reloads: [spacesKey],
      done: onClose,
    },
  );

  function submit(event: FormEvent) {
    event.preventDefault();
    // A blank name sends nothing, and the form stays open.
    if (form.name.trim()) void saving.run();
  }

  function cancel() {
    // Without this the dropped text would still be waiting when the form is opened again.
    forget();
    onClose();
  }

  return (
    <form onSubmit={submit} className="flex min-w-0 flex-1 flex-col gap-2">
      <UnsavedNote of={waiting} />
      <Input
        autoFocus
        aria-label={t('Space name', '空间名称')}
        value={form.name}
        onChange={(event) => change({ name: event.target.value })}
      />
      <Textarea
        rows={2}
        aria-label={t('Description', '描述')}
        placeholder={t('Description (optional)', '描述（选填）')}
        value={form.description}
        onChange={(event) => change({ description: event.target.value })}
      />
      <div className="flex gap-2">
        <Button type="submit" size="sm" loading={saving.busy} disabled={saving.busy}>
          {t('Save', '保存')}
        </Button>
        <Button variant="outline" size="sm" disabled={saving.busy} onClick={cancel}>
          {t('Cancel', '取消')}
        </Button>
      </div>
    </form>
  );
}
