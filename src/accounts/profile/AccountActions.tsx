import { useState } from 'react';
import { authAPI } from '../../core/api/services';
import { useAuth } from '../../core/session/auth';
import { useLanguage, useText } from '../../core/session/language';
import { Button } from '../../core/ui/Button';
import { useAction } from '../../core/ui/useAction';
import { LoggedInDevicesModal } from '../LoggedInDevicesModal';
import { ChangePasswordDialog } from './ChangePasswordDialog';

/** Password, signed-in devices and sign-out. */
export function AccountActions() {
  const t = useText();
  const { language } = useLanguage();
  const { logout } = useAuth();
  const [open, setOpen] = useState<'password' | 'devices' | null>(null);
  const close = () => setOpen(null);

  const signOut = useAction(
    async (endedByServer: boolean) => {
      if (!endedByServer)
        await authAPI.logout().catch((error) => console.error('LogoutLogin failed:', error));
      logout();
    },
    { ask: () => t('Sign out?', '确定退出登录吗？'), failure: '' },
  );

  return (
    <>
      <Button variant="outline" onClick={() => setOpen('password')}>
        {t('Change password', '修改密码')}
      </Button>
      <Button variant="outline" onClick={() => setOpen('devices')}>
        {t('Logged-in devices', '已登录设备')}
      </Button>
      <Button
        variant="danger-outline"
        loading={signOut.busy}
        disabled={signOut.busy}
        onClick={() => signOut.run(false)}
      >
        {t('Sign out', '退出登录')}
      </Button>
      <ChangePasswordDialog open={open === 'password'} onClose={close} />
      <LoggedInDevicesModal
        open={open === 'devices'}
        language={language}
        onClose={close}
        onSignedOutCurrent={() => {
          close();
          void signOut.run(true);
        }}
      />
    </>
  );
}
