import type { ReactNode } from 'react';
import { useAdminAuth } from '../admin/kit/account';
import { signInAsOperator } from './platform';
import { show } from './show';

/** Shows a page of the console as its frame does: once the operator's account is there. */
export function showInConsole(page: ReactNode, at: string, operator = 'admin') {
  signInAsOperator(operator);
  return show(<SignedIn>{page}</SignedIn>, { at });
}

const SignedIn = ({ children }: { children: ReactNode }) => useAdminAuth().isAuthenticated && children;
