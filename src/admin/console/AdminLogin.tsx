/*
 * The page on which operators sign in. The query of its address does two things: its presence
 * brings the notice that the session has expired, and returnPath reads from it where to go after
 * the sign-in, with the dashboard as the fallback.
 */
import { useLocation, useNavigate } from 'react-router';
import { returnPath } from '../../core/session/returnPath';
import { Card } from '../../core/ui/controls/Card';
import { Notice } from '../../core/ui/controls/Notice';
import { BrandSymbol } from '../../core/ui/controls/pictures';
import { SignInForm } from './SignInForm';

export function AdminLogin() {
  const navigate = useNavigate();
  // A query of whatever kind brings the notice, so links to this page for first-time visitors must
  // carry none.
  const { search } = useLocation();
  return (
    <main className="flex min-h-dvh flex-col items-center justify-center gap-6 bg-kv-soft px-4 py-10">
      <Card className="flex w-full max-w-[420px] flex-col gap-5">
        <header>
          <BrandSymbol size={40} />
          <h1 className="mt-4 text-xl">Admin 后台管理系统</h1>
          <p className="mt-1 text-sm text-kv-muted">请登录以继续</p>
        </header>
        {/* Only whoever had a session is led back. */}
        {search && <Notice tone="info">登录已过期</Notice>}
        <SignInForm onDone={() => navigate(returnPath(search, '/admin/dashboard'))} />
      </Card>
      <a href="/" className="kovalo-reach text-sm text-kv-muted hover:text-kv-ink">
        返回首页
      </a>
    </main>
  );
}
