import { type FormEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { Button } from '../../core/ui/Button';
import { Card } from '../../core/ui/Card';
import { FieldLabel, Input } from '../../core/ui/fields';
import { Notice } from '../../core/ui/Notice';
import { BrandSymbol } from '../../core/ui/pictures';
import { useAction } from '../../core/ui/useAction';
import { authApi } from '../kit/adminServices';
import { refusal } from '../kit/refusal';

export function AdminLogin() {
  const navigate = useNavigate();
  const [username, setUsername] = useState('');
  const [password, setPassword] = useState('');
  const { run, busy, error } = useAction(authApi.login, {
    failure: (cause) => refusal(cause, '登录失败', '网络错误，请稍后重试'),
    done: () => navigate('/admin/dashboard'),
  });

  function submit(event: FormEvent) {
    event.preventDefault();
    void run(username, password);
  }

  return (
    <main className="flex min-h-dvh flex-col items-center justify-center gap-6 bg-kv-soft px-4 py-10">
      <Card className="flex w-full max-w-[420px] flex-col gap-5">
        <header>
          <BrandSymbol size={40} />
          <h1 className="mt-4 text-xl">Admin 后台管理系统</h1>
          <p className="mt-1 text-sm text-kv-muted">请登录以继续</p>
        </header>
        {error && <Notice>{error}</Notice>}
        <form onSubmit={submit} className="flex flex-col gap-5">
          <FieldLabel>
            用户名
            <Input
              name="username"
              autoComplete="username"
              placeholder="请输入管理员用户名"
              required
              disabled={busy}
              value={username}
              onChange={(event) => setUsername(event.target.value)}
            />
          </FieldLabel>
          <FieldLabel>
            密码
            <Input
              type="password"
              name="password"
              autoComplete="current-password"
              placeholder="请输入密码"
              required
              disabled={busy}
              value={password}
              onChange={(event) => setPassword(event.target.value)}
            />
          </FieldLabel>
          <Button type="submit" size="lg" loading={busy} disabled={busy}>
            {busy ? '登录中...' : '登录'}
          </Button>
        </form>
      </Card>
      <a href="/" className="kovalo-reach text-sm text-kv-muted hover:text-kv-ink">
        返回首页
      </a>
    </main>
  );
}
