/** An account of the platform as operators see it. Amounts are US dollars. */
export interface AdminUserRecord {
  id: number | string;
  username: string;
  email: string;
  emailVerified: boolean;
  role: 'user' | 'agent' | 'admin';
  walletBalance?: number | string;
  frozenBalance?: number | string;
  isBanned: boolean;
  /** The record of one user has these, too. */
  phone?: string;
  banReason?: string;
  totalEarnings?: number | string;
  createdAt: string;
  invite_code?: string;
  inviterEmail?: string;
}

export interface AdminUserPage {
  users: AdminUserRecord[];
  pagination: { page: number; limit: number; total: number; totalPages: number };
  stats?: { total?: number; active?: number; banned?: number };
}
