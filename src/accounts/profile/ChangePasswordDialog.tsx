/*
 * Asks for the current password and a new one typed twice, checks the new one locally and sends
 * the change. Failures are split by whether the server's answer arrived, because a lost answer
 * leaves open which password now holds. That doubt is remembered across attempts until one
 * succeeds.
 */
import { type FormEvent, useState } from 'react';
import { isAnswerLost } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { authAPI } from '../../core/api/services';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { mayBeChanged } from '../newPassword';

const empty = { currentPassword: '', newPassword: '', confirmPassword: '' };
/**
 * Used by the check in submit and by minLength on the two new password inputs. The message in
 * submit has the 6 written out.
 */
const shortest = 6;

export function ChangePasswordDialog({ open, onClose }: { open: boolean; onClose: () => void }) {
  const t = useText();
  const [form, setForm] = useState(empty);
  const { currentPassword, newPassword, confirmPassword } = form;
  // Set once an answer was lost. It outlives closing the dialog, as the parent keeps the component
  // mounted and only the content below goes away.
  const [isUnclear, setUnclear] = useState(false);
  const change = useAction(
    () => authAPI.changePassword({ currentPassword, newPassword }).catch(logFailure('EditPasswordFailed:')),
    {
      // Say the first request loses its answer and the second is refused: the refusal may only
      // mean that the first one worked. Blaming the current password would then mislead, so that
      // message is kept for refusals with no lost answer before them.
      failure(error) {
        if (isAnswerLost(error)) setUnclear(true);
        else if (!isUnclear) {
          return t(
            'Could not change the password. Check your current password.',
            '修改密码失败，请检查当前密码是否正确。',
          );
        }
        return t(...mayBeChanged);
      },
      success: t('Password changed.', '密码已修改。'),
      report: notify,
      done() {
        setForm(empty);
        setUnclear(false);
        onClose();
      },
    },
  );

  function submit(event: FormEvent) {
    event.preventDefault();
    // The comparison comes first, so "abc" and "abd" are reported as different, and "abc" twice as
    // too short. Six characters are enough.
    if (newPassword !== confirmPassword)
      notify(t('The two passwords do not match.', '两次输入的密码不一致。'), 'error');
    else if (newPassword.length < shortest)
      notify(t('The new password must be at least 6 characters.', '新密码至少需要 6 位。'), 'error');
    else void change.run();
  }

  const field = (name: keyof typeof empty, label: string) => (
    <FieldLabel>
      {label}
      <Input
        type="password"
        required
        autoFocus={name === 'currentPassword'}
        minLength={name === 'currentPassword' ? undefined : shortest}
        autoComplete={name === 'currentPassword' ? 'current-password' : 'new-password'}
        value={form[name]}
        onChange={({ target }) => setForm({ ...form, [name]: target.value })}
      />
    </FieldLabel>
  );

  // Returning early is possible only here, after the hooks, which must run in the same order on
  // every render.
  if (!open) return null;
  return (
    <Modal
      title={t('Change password', '修改密码')}
      closeLabel={t('Close', '关闭')}
      size="sm"
      dismiss="escape"
      onClose={onClose}
    >
      <form onSubmit={submit} className="flex flex-col gap-4">
        {field('currentPassword', t('Current password', '当前密码'))}
        {field('newPassword', t('New password', '新密码'))}
        {field('confirmPassword', t('Confirm new password', '确认新密码'))}
        <DialogActions className="mt-2">
          <Button variant="secondary" onClick={onClose}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" disabled={change.busy} loading={change.busy}>
            {change.busy ? t('Saving…', '保存中…') : t('Confirm', '确认')}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}
