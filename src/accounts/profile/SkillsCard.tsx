import { Plus, X } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { isAnswerLost } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { useText } from '../../core/session/language';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { Section } from './Section';
import type { ProfileEditor } from './useProfileEditor';

interface SkillsCardProps {
  skills: string[];
  /** Missing where the skills can't be changed. */
  editor: ProfileEditor | undefined;
}

export function SkillsCard({ skills, editor }: SkillsCardProps) {
  const t = useText();
  const [adding, setAdding] = useState(false);
  return (
    <Section
      title={t('Skills & interests', '技能与兴趣')}
      action={
        editor && (
          <Button variant="outline" size="sm" onClick={() => setAdding(true)}>
            <Plus aria-hidden="true" className="size-4" />
            {t('Add skill', '添加技能')}
          </Button>
        )
      }
    >
      {skills.length > 0 ? (
        <ul className="flex flex-wrap gap-2">
          {skills.map((skill, index) => (
            <li
              // biome-ignore lint/suspicious/noArrayIndexKey: a list may name a skill twice
              key={index}
              className="inline-flex min-h-9 max-w-full items-center gap-1 rounded-[18px] bg-kv-chip px-3.5 py-1.5 text-sm"
            >
              <span className="min-w-0 break-words">{skill}</span>
              {editor && <DeleteSkill skill={skill} skills={skills} editor={editor} />}
            </li>
          ))}
        </ul>
      ) : (
        <p className="text-sm text-kv-muted">{t('No skills yet.', '还没有技能标签。')}</p>
      )}
      {editor && (
        <AddSkillDialog open={adding} onClose={() => setAdding(false)} skills={skills} editor={editor} />
      )}
    </Section>
  );
}

interface SkillActionProps {
  skills: string[];
  editor: ProfileEditor;
}

function DeleteSkill({ skill, skills, editor }: SkillActionProps & { skill: string }) {
  const t = useText();
  const remove = useAction(
    () => editor.save(skills.filter((one) => one !== skill)).catch(logFailure('Delete SkillFailed:')),
    {
      ask: () => t(`Delete the skill "${skill}"?`, `确定删除技能“${skill}”吗？`),
      failure: t('Could not delete the skill. Please try again.', '删除技能失败，请重试。'),
      success: t('Skill deleted.', '技能已删除。'),
      report: notify,
    },
  );
  const label = t('Delete skill', '删除技能');
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      disabled={editor.saving}
      onClick={remove.run}
      className="-mr-2 inline-flex size-7 shrink-0 items-center justify-center rounded-full text-kv-muted hover:bg-kv-chip-hover hover:text-kv-ink disabled:opacity-50"
    >
      <X aria-hidden="true" className="size-3.5" />
    </button>
  );
}

function AddSkillDialog({
  open,
  onClose,
  skills,
  editor,
}: SkillActionProps & { open: boolean; onClose: () => void }) {
  const t = useText();
  const { form, change, forget } = useWaitingForm('new skill of the profile', {
    skill: '',
    // How often it should be there by now, if no answer came.
    unanswered: { skill: '', times: 0 },
  });
  const add = useAction(
    async (skill: string) => {
      const times = skills.filter((one) => one === skill).length;
      const isThere = skill === form.unanswered.skill && times >= form.unanswered.times;
      await editor.save(isThere ? skills : [...skills, skill]).catch((error) => {
        if (isAnswerLost(error) && !isThere) change({ unanswered: { skill, times: times + 1 } });
        return logFailure('Add SkillFailed:')(error);
      });
      forget();
    },
    {
      failure: t('Could not add the skill. Please try again.', '添加技能失败，请重试。'),
      success: t('Skill added.', '技能已添加。'),
      report: notify,
      done() {
        onClose();
      },
    },
  );

  function submit(event: FormEvent) {
    event.preventDefault();
    const skill = form.skill.trim();
    if (skill) void add.run(skill);
  }

  if (!open) return null;
  return (
    <Modal
      title={t('Add skill', '添加技能')}
      closeLabel={t('Close', '关闭')}
      size="sm"
      dismiss="escape"
      onClose={onClose}
    >
      <form onSubmit={submit}>
        <FieldLabel>
          {t('Skill name', '技能名称')}
          <Input
            autoFocus
            required
            placeholder={t('e.g. Photography, Python, Writing', '例如：摄影、Python、写作')}
            value={form.skill}
            onChange={(event) => change({ skill: event.target.value })}
          />
        </FieldLabel>
        <DialogActions>
          <Button variant="secondary" onClick={onClose}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" disabled={editor.saving} loading={add.busy}>
            {add.busy ? t('Adding…', '添加中…') : t('Add', '添加')}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}
