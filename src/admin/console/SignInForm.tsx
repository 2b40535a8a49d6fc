/*
 * Asks an operator for name and password and signs in with them. `useAction` runs the request and
 * gives back `busy`, which locks the fields and the button, and `error`, which is shown above
 * them.
 */
import { type FormEvent, useState } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { signInOperator } from '../kit/account';
import { refusal } from '../kit/refusal';

/**
 * `onDone` may be left out, as the dialog for an ended session does.
 */
export function SignInForm({ onDone }: { onDone?: () => void }) {
  const [username, setUsername] = useState('');
  const [password, setPassword] = useState('');
  // Without a `report` the failure comes back as `error`. What was typed stays in the state, so a
  // refused operator can correct it.
  const { run, busy, error } = useAction(signInOperator, {
    failure: (cause) => refusal(cause, '登录失败', '网络错误，请稍后重试'),
    done: onDone,
  });

  // Keeps the browser from loading the page anew. `required` has already stopped empty fields.
  function submit(event: FormEvent) {
    event.preventDefault();
    void run(username, password);
  }

  return (
    <form onSubmit={submit} className="flex flex-col gap-5">
      {error && <Notice>{error}</Notice>}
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
  );
}
