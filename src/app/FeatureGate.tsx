/*
 * Checks the current path against the feature switches before any route is rendered. An open path
 * passes its children through; a closed one gets a full-page notice, and the children are never
 * mounted.
 */
import type { ReactNode } from 'react';
import { Link, useLocation } from 'react-router';
import { featureGateFor } from '../core/features';
import { buttonClasses } from '../core/ui/controls/Button';

/** Shows a notice in place of every address that belongs to a switched-off feature. */
export function FeatureGate({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();
  if (!featureGateFor(pathname)) return children;
  // The way back depends on the side: /admin/users would lead to /admin/dashboard, /profile to
  // /dashboard.
  return (
    <main
      lang="zh-CN"
      className="flex min-h-dvh flex-col items-center justify-center gap-3 bg-white px-6 text-center"
    >
      <img src="/kovalo/logo-icon.png" alt="Kovalo" width={56} height={56} />
      <h1 className="mt-3">此功能暂未开放</h1>
      <p className="text-kv-body">Kovalo 当前专注于你的 AI、记忆和空间。</p>
      <Link
        to={pathname.startsWith('/admin/') ? '/admin/dashboard' : '/dashboard'}
        className={`${buttonClasses('secondary')} mt-4`}
      >
        返回管理中心
      </Link>
    </main>
  );
}
