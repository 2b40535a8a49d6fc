import { type FormEvent, useState } from 'react';
import type { TeamGroup } from '../../chat/model/records';
import { apiClient } from '../../core/api/clients';
import { reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { Input, Textarea } from '../../core/ui/controls/fields';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { spacesKey } from './spaces';

export function RenameSpace({ space, onClose }: { space: TeamGroup; onClose: () => void }) {
  const t = useText();
  const [name, setName] = useState(space.name);
  const [description, setDescription] = useState(space.description);
  const saving = useAction(
    async () => {
      const changes = { name: name.trim(), description };
      await apiClient.put(path`/team-groups/${space.id}`, changes);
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
    if (name.trim()) void saving.run();
  }

  return (
    <form onSubmit={submit} className="flex min-w-0 flex-1 flex-col gap-2">
      <Input
        autoFocus
        aria-label={t('Space name', '空间名称')}
        value={name}
        onChange={(event) => setName(event.target.value)}
      />
      <Textarea
        rows={2}
        aria-label={t('Description', '描述')}
        placeholder={t('Description (optional)', '描述（选填）')}
        value={description}
        onChange={(event) => setDescription(event.target.value)}
      />
      <div className="flex gap-2">
        <Button type="submit" size="sm" loading={saving.busy} disabled={saving.busy}>
          {t('Save', '保存')}
        </Button>
        <Button variant="outline" size="sm" disabled={saving.busy} onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
      </div>
    </form>
  );
}
