import { useNavigate } from 'react-router';
import { statusOf } from '../../core/api/errors';
import { removeAdminTokens } from './adminClient';

/** For pages whose main load ends the session when it is answered with 401. */
export function useLeaveOnRefusal() {
  const navigate = useNavigate();
  return (error: unknown) => {
    if (statusOf(error) !== 401) return;
    removeAdminTokens();
    navigate('/admin/login');
  };
}
