/*
 * Shows a user's four social links, either as plain text or as inputs, and saves them through the
 * shared profile editor. The form text, the edit state and the cancel and close calls come from
 * the `links` part of the editor, so the card holds no text of its own. A submit runs
 * `editor.save()`, which sends the whole profile, including whatever is typed in the basic form,
 * and then forgets both drafts.
 */
import { logFailure } from '../../core/api/logFailure';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import type { SocialLinks } from './profile';
import { EditBar, Section } from './Section';
import type { ProfileEditor } from './useProfileEditor';

export function SocialLinksCard({ editor, editable }: { editor: ProfileEditor; editable: boolean }) {
  const t = useText();
  const { form, isEdited, change, edit, close, cancel } = editor.links;
  const save = useAction(
    async () => {
      // `editor.save()` has to finish before the card closes; a rejection that reaches `useAction`
      // skips `close()`, and the inputs stay open with their text.
      await editor.save().catch(logFailure('UpdateSocial LinksFailed:'));
      close();
    },
    {
      success: t('Social links updated.', '社交链接已更新。'),
      failure: t('Update failed. Please try again.', '更新失败，请重试。'),
      report: notify,
    },
  );
  // Each name serves as the key into `form`, as the field passed to `change` and as the React key.
  // The array order is the order on screen.
  const services: [name: keyof SocialLinks, label: string, placeholder: string][] = [
    ['github', 'GitHub', 'https://github.com/username'],
    ['linkedin', 'LinkedIn', 'https://linkedin.com/in/username'],
    ['twitter', 'Twitter', 'https://twitter.com/username'],
    ['blog', t('Blog', '个人博客'), 'https://blog.example.com'],
  ];
  return (
    <Section
      title={t('Social links', '社交链接')}
      action={
        editable && (
          <Button variant="outline" size="sm" disabled={editor.saving} onClick={isEdited ? cancel : edit}>
            {isEdited ? t('Cancel editing', '取消编辑') : t('Edit', '编辑')}
          </Button>
        )
      }
    >
      <UnsavedNote of={editor.links} className="mb-5" />
      <form
        noValidate
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load a page. `noValidate`
          // switches off its check of the url inputs, so "github.com/name" without a scheme is
          // submitted too.
          event.preventDefault();
          void save.run();
        }}
      >
        <div className="grid gap-x-6 gap-y-5 sm:grid-cols-2">
          {services.map(([name, label, placeholder]) =>
            isEdited ? (
              <FieldLabel key={name}>
                {label}
                <Input
                  type="url"
                  placeholder={placeholder}
                  value={form[name]}
                  onChange={(event) => change({ [name]: event.target.value })}
                />
              </FieldLabel>
            ) : (
              <div key={name} className="min-w-0">
                <p className="text-[13px] font-medium text-kv-muted">{label}</p>
                <p className="mt-1 break-words">{form[name] || t('Not set', '未设置')}</p>
              </div>
            ),
          )}
        </div>
        {isEdited && <EditBar cancel={t('Cancel', '取消')} saving={editor.saving} onCancel={cancel} />}
      </form>
    </Section>
  );
}
