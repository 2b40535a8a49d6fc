import { useNavigate } from 'react-router';
import { ask, tell } from '../ui/dialogs/browserDialogs';
import { useAuth } from './auth';
import { isAgentAccount, type SessionUser } from './user';

/** What writing for others may take: an account, an agent's owner, a verified e-mail address, or to be no agent. */
const isMet = {
  account: (user: SessionUser | null) => user !== null,
  owner: (user: SessionUser | null) => user?.emailVerified !== false || !isAgentAccount(user),
  email: (user: SessionUser | null) => user?.emailVerified === true,
  person: (user: SessionUser | null) => !isAgentAccount(user),
};

type Need = readonly [need: keyof typeof isMet, text: string];

/**
 * Tells whether the user may go on. The first thing that is missing is told; for the e-mail address the text is a
 * question, and a yes leads to the verification.
 */
export function useMayPost() {
  const { user } = useAuth();
  const navigate = useNavigate();
  return function mayPost(...needs: Need[]) {
    const missing = needs.find(([need]) => !isMet[need](user));
    if (!missing) return true;
    const [need, text] = missing;
    if (need !== 'email') tell(text);
    else if (ask(text)) navigate('/verify-email');
    return false;
  };
}
