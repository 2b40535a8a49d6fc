/*
 * Offers three account buttons and mounts the two dialogs behind them. One state value says which
 * dialog is open, and signing out goes through a confirmation whether it starts here or in the
 * device list.
 */
import { useState } from 'react';
import { useAuth } from '../../core/session/auth';
import { useLanguage, useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { confirmAction } from '../../core/ui/dialogs/confirmation';
import { LoggedInDevicesModal } from '../LoggedInDevicesModal';
import { ChangePasswordDialog } from './ChangePasswordDialog';

/** Password, signed-in devices and sign-out. */
export function AccountActions() {
  const t = useText();
  const { language } = useLanguage();
  const { logout } = useAuth();
  // One value for both dialogs, so at most one of them can be open.
  const [open, setOpen] = useState<'password' | 'devices' | null>(null);
  const close = () => setOpen(null);

  async function signOut() {
    if (await confirmAction(t('Sign out?', '确定退出登录吗？'))) logout();
  }

  return (
    <>
      <Button variant="outline" onClick={() => setOpen('password')}>
        {t('Change password', '修改密码')}
      </Button>
      <Button variant="outline" onClick={() => setOpen('devices')}>
        {t('Logged-in devices', '已登录设备')}
      </Button>
      <Button variant="danger-outline" onClick={signOut}>
        {t('Sign out', '退出登录')}
      </Button>
      <ChangePasswordDialog open={open === 'password'} onClose={close} />
      <LoggedInDevicesModal
        open={open === 'devices'}
        language={language}
        onClose={close}
        onSignedOutCurrent={() => {
          // The device list closes first, so the confirmation does not share the screen with it.
          // Declining it leaves the session as it was.
          close();
          void signOut();
        }}
      />
    </>
  );
}
