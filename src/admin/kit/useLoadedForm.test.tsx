import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { type Field, FieldTable } from '../../core/ui/FieldTable';
import { fails, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { adminClient } from './adminClient';
import { FirstLoadFailure } from './FirstLoadFailure';
import { secretField } from './secretField';
import { useAdminAction } from './useAdminAction';
import { useLoadedForm } from './useLoadedForm';

const address = '/mail-settings';

const defaults = { host: '', port: 465 as number | string, pass: '', pass_configured: false, secure: true };

function MailSettings() {
  const form = useLoadedForm({
    load: async () => (await adminClient.get<Partial<typeof defaults>>(address)).data,
    defaults,
  });
  const { values, ready } = form;
  const save = useAdminAction(
    async () => {
      await adminClient.put(address, values);
      await form.reload();
    },
    { failure: '保存失败' },
  );
  const fields: Field<keyof typeof defaults>[] = [
    { name: 'host', label: '服务器' },
    { name: 'port', label: '端口', kind: 'number', disabled: values.host === '' },
    secretField({ name: 'pass', label: '密码', placeholder: '填写密码' }, values.pass_configured),
  ];
  return (
    <>
      <FirstLoadFailure of={form} />
      <FieldTable fields={fields} values={values} onChange={form.change} disabled={!ready || save.busy} />
      <button type="button" disabled={!ready} onClick={() => save.run()}>
        保存
      </button>
    </>
  );
}

test('a form saves only what was loaded, with the fields that it does not know', async () => {
  const stored = { host: 'mail.example', pass_configured: true, region: 'eu' };
  const saved = vi.fn();
  server.use(fails(`/admin${address}`, 200, { success: true, data: null }));
  const { user } = showInConsole(<MailSettings />, '/admin/settings');
  await screen.findByText('加载失败');
  const field = (name: string) => screen.getByLabelText<HTMLInputElement>(name);
  const save = screen.getByRole<HTMLButtonElement>('button', { name: '保存' });
  expect([save.disabled, field('服务器').disabled]).toEqual([true, true]);

  server.use(
    http.get(`*/api/admin${address}`, () => HttpResponse.json({ success: true, data: stored })),
    http.put(`*/api/admin${address}`, async ({ request }) => {
      const body = (await request.json()) as typeof stored & { pass: string };
      saved(body);
      Object.assign(stored, body, { pass: undefined });
      return HttpResponse.json({ success: true });
    }),
  );
  await user.click(screen.getByRole('button', { name: '重试' }));
  await waitFor(() => expect(field('服务器').value).toBe('mail.example'));
  expect(field('密码').placeholder).toContain('已配置');
  await user.type(field('密码'), 'new');
  await user.clear(field('服务器'));
  expect(field('端口').disabled).toBe(true);
  await user.type(field('服务器'), 'm.example');
  await user.click(save);
  await waitFor(() => expect(field('密码').value).toBe(''));
  expect(saved).toHaveBeenCalledWith({ ...defaults, ...stored, host: 'm.example', pass: 'new' });
  expect(field('服务器').value).toBe('m.example');
});
