import { useEffect } from 'react';
import { refuseConfirmations } from '../../core/ui/dialogs/ConfirmHost';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { SignInForm } from './SignInForm';

/** Lies over the page when the session has ended. The page stays as it was, but for passwords and keys. */
export function SessionIsOver() {
  useEffect(() => {
    refuseConfirmations();
    forgetSecrets();
  }, []);
  return (
    <Modal title="登录已过期" size="sm" dismiss="buttons" onClose={() => {}}>
      <p className="mb-5 text-sm text-kv-muted">请重新登录，然后在当前页面继续操作。</p>
      <SignInForm />
    </Modal>
  );
}

/** Empties the fields as somebody would who deletes what stands there: so the page that holds it hears of it. */
function forgetSecrets() {
  const fields = document.querySelectorAll('[type=password], [autocomplete=new-password]');
  for (const field of fields) {
    // React has put a setter of its own before the element's, and would take this for old news.
    Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value')?.set?.call(field, '');
    field.dispatchEvent(new Event('input', { bubbles: true }));
  }
}
