import { useNavigate } from 'react-router';
import { confirmAction } from '../ui/dialogs/confirmation';
import { useAuth } from './auth';

/**
 * For what needs a verified e-mail address: tells whether the user may go on. Who has none is asked the question, and
 * a yes leads to the verification.
 */
export function useEmailGate() {
  const { user } = useAuth();
  const navigate = useNavigate();
  return async (question: string) => {
    if (user?.emailVerified === true) return true;
    if (await confirmAction(question)) navigate('/verify-email');
    return false;
  };
}
