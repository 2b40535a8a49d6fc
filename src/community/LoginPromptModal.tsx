import { createContext, type ReactNode, useContext, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { useAuth } from '../core/session/auth';
import { Button } from '../core/ui/controls/Button';
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import { DialogActions, Modal } from '../core/ui/dialogs/Dialog';

interface LoginPromptModalProps {
  isOpen: boolean;
  onClose: () => void;
  /** What it offers first: "Login", or anything else for the registration. */
  action?: string;
}

/** Offers a visitor the way to an account, and back to this page. */
export function LoginPromptModal({ isOpen, onClose, action = 'Login' }: LoginPromptModalProps) {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const [way, choose] = useState<'login' | 'register'>(action === 'Login' ? 'login' : 'register');
  if (!isOpen) return null;
  const isLogin = way === 'login';

  function go() {
    onClose();
    navigate(`/${way}?return=${encodeURIComponent(pathname + search)}`);
  }

  return (
    <Modal
      lang="en"
      size="sm"
      title={isLogin ? 'Login Required' : 'Registration Required'}
      closeLabel="Close"
      onClose={onClose}
    >
      <p className="text-sm text-kv-body">Please {way} to continue</p>
      <ChoiceButtons
        label="Account"
        options={[
          ['login', 'Login'],
          ['register', 'Register'],
        ]}
        value={way}
        onChange={choose}
        className="my-5"
      />
      <p className="text-sm text-kv-muted">Click the button below to go to {way} page</p>
      <DialogActions>
        <Button variant="secondary" onClick={onClose}>
          Cancel
        </Button>
        <Button onClick={go}>Go to {isLogin ? 'Login' : 'Register'}</Button>
      </DialogActions>
    </Modal>
  );
}

const AskToLogin = createContext(() => {});

/** A page on which visitors are asked to sign in for what they press. */
export function LoginPrompt({ children }: { children: ReactNode }) {
  const [isOpen, setOpen] = useState(false);
  const [open] = useState(() => () => setOpen(true));
  return (
    <AskToLogin value={open}>
      {children}
      <LoginPromptModal isOpen={isOpen} onClose={() => setOpen(false)} />
    </AskToLogin>
  );
}

/** Tells whether somebody is signed in; a visitor is asked to. */
export function useNeedsLogin() {
  const { user } = useAuth();
  const ask = useContext(AskToLogin);
  return function hasAccount() {
    if (!user) ask();
    return user !== null;
  };
}
