/*
 * Exercises a small settings form, from its first load to its save, against request handlers that
 * answer from one plain object. A test plays the other operator by changing that object after the
 * form has loaded, since a save reads it again before it sends. Bodies that were sent are
 * collected in a list, so an empty list proves that a save stopped before its request. Whatever
 * should replace a handler or `window.alert` has to be in place before the click that needs it.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import type { Raw } from '../../core/records';
import { type Field, FieldTable } from '../../core/ui/controls/FieldTable';
import { fails, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { adminClient } from './adminClient';
import { authApi } from './adminServices';
import { ConsoleUnsavedNote } from './ConsoleUnsavedNote';
import { FirstLoadFailure } from './FirstLoadFailure';
import { secretField } from './secretField';
import { useAdminAction } from './useAdminAction';
import { useLoadedForm } from './useLoadedForm';

const address = '/mail-settings';

/**
 * Lies under whatever was loaded, so a field that the stored record lacks is still sent. The port
 * may be text, because an edited one goes out as it was typed.
 */
const defaults = {
  host: '',
  port: 465 as number | string,
  login_token: '',
  token_configured: false,
  secure: true,
};

function MailSettings() {
  const form = useLoadedForm({
    place: 'mail settings',
    load: async () => (await adminClient.get<Partial<typeof defaults>>(address)).data,
    defaults,
    send: (settings) => adminClient.put(address, settings),
  });
  const { values, ready } = form;
  // The form keeps its secrets after sending. Only `forgetSecrets`, run when the action is done,
  // empties the password field.
  const save = useAdminAction(form.save, {
    failure: '保存失败',
    reloads: [form.key],
    done: form.forgetSecrets,
  });
  // As the port is required, a blank one fails the number check too, instead of being let through
  // as empty.
  const fields: Field<keyof typeof defaults>[] = [
    { name: 'host', label: '服务器' },
    { name: 'port', label: '端口', kind: 'number', required: true, disabled: values.host === '' },
    { name: 'secure', label: '加密', kind: 'checkbox' },
    secretField({ name: 'login_token', label: '密码', placeholder: '填写密码' }, values.token_configured),
  ];
  return (
    <>
      <FirstLoadFailure of={form} />
      <ConsoleUnsavedNote of={form} />
      <FieldTable fields={fields} values={values} onChange={form.change} disabled={!ready || save.busy} />
      <button type="button" disabled={!ready || save.busy} onClick={() => save.run()}>
        保存
      </button>
    </>
  );
}

/** What the server keeps. Another operator changes it by hand. */
function keep(stored: Raw) {
  const saved: Raw[] = [];
  // Both handlers share `stored` by reference: a read gives whatever it holds at that moment,
  // including what a test has just assigned.
  server.use(
    http.get(`*/api/admin${address}`, () => HttpResponse.json({ success: true, data: stored })),
    http.put(`*/api/admin${address}`, async ({ request }) => {
      const body = (await request.json()) as Raw;
      saved.push(body);
      // JSON leaves out undefined, so later reads carry no password, even after one was saved.
      Object.assign(stored, body, { login_token: undefined });
      return HttpResponse.json({ success: true });
    }),
  );
  return saved;
}

const field = (name: string) => screen.getByLabelText<HTMLInputElement>(new RegExp(`^${name}`));
const save = () => screen.getByRole<HTMLButtonElement>('button', { name: '保存' });

/**
 * Unmounts the earlier form first, so a second call in the same test is a second visit, with the
 * session storage left as it was. Save becomes enabled only after the load, and until then the
 * fields are disabled as well.
 */
async function open() {
  cleanup();
  const { user } = showInConsole(<MailSettings />, '/admin/settings');
  await waitFor(() => expect(save().disabled).toBe(false));
  return user;
}

test('a form saves only what was loaded, with the fields that it does not know', async () => {
  const stored = { host: 'mail.example', token_configured: true, region: 'eu' };
  server.use(fails(`/admin${address}`, 200, { success: true, data: null }));
  const { user } = showInConsole(<MailSettings />, '/admin/settings');
  await screen.findByText('加载失败');
  expect([save().disabled, field('服务器').disabled]).toEqual([true, true]);

  const saved = keep(stored);
  await user.click(screen.getByRole('button', { name: '重试' }));
  await waitFor(() => expect(field('服务器').value).toBe('mail.example'));
  expect(field('密码').placeholder).toContain('已配置');
  await user.type(field('密码'), 'new');
  // `login_token` matches none of the name patterns for secrets, so this depends on the field's
  // `autoComplete` reaching `change`.
  expect(sessionStorage).toHaveLength(0);
  await user.clear(field('服务器'));
  expect(field('端口').disabled).toBe(true);
  await user.type(field('服务器'), 'm.example');
  await user.click(save());
  await waitFor(() => expect(field('密码').value).toBe(''));
  // `region` goes back although the form has no such field, while port 465 comes from the
  // defaults.
  expect(saved).toEqual([{ ...defaults, ...stored, host: 'm.example', login_token: 'new' }]);
  expect(field('服务器').value).toBe('m.example');
  expect(sessionStorage).toHaveLength(0);
});

test.each(['five', ' '])('"%s" is not saved for a number, and the failure names its field', async (typed) => {
  const saved = keep({ host: 'mail.example' });
  const user = await open();
  const told = new Promise((resolve) => (window.alert = resolve));
  await user.clear(field('端口'));
  await user.type(field('端口'), typed);
  await user.click(save());
  expect(await told).toBe('端口: Please enter a number like 1250');
  expect(saved).toEqual([]);
});

test('a save leaves alone what a colleague has changed meanwhile', async () => {
  const stored: Raw = { host: 'mail.example', secure: true };
  const saved = keep(stored);
  const user = await open();
  await user.type(field('服务器'), '.org');
  // Only the host is an edit here, so the save takes `secure: false` from its fresh read and lays
  // the new host over it.
  stored.secure = false;
  await user.click(save());
  await waitFor(() => expect(saved).toHaveLength(1));
  expect(stored).toMatchObject({ host: 'mail.example.org', secure: false });
  await waitFor(() => expect(field('加密').checked).toBe(false));
});

test.each([
  ['Use mine', 'mine.example'],
  ['Keep theirs', 'theirs.example'],
  ['Cancel', undefined],
])('where both have changed the same, the operator decides: %s', async (answer, host) => {
  const stored: Raw = { host: 'mail.example', port: 25 };
  const saved = keep(stored);
  const user = await open();
  await user.clear(field('服务器'));
  await user.type(field('服务器'), 'mine.example');
  // Typed behind 25, this makes the text "251". The stored port stays 25, so it clashes with
  // nothing and is sent whichever side wins the host.
  await user.type(field('端口'), '1');
  stored.host = 'theirs.example';
  await user.click(save());
  await screen.findByText(/服务器 Now: theirs\.example Yours: mine\.example$/);
  await user.click(screen.getByRole('button', { name: answer }));
  await waitFor(() => expect(save().disabled).toBe(false));
  expect(saved).toMatchObject(host ? [{ host, port: '251' }] : []);
  expect(field('服务器').value).toBe(host ?? 'mine.example');
});

test('a number that was saved, though the answer got lost, is nobody else’s change', async () => {
  const stored: Raw = { host: 'mail.example', port: '25.00' };
  const saved = keep(stored);
  const user = await open();
  await user.clear(field('端口'));
  await user.type(field('端口'), '12.50');
  // The edit began from "25.00" and the server now has 12.5. Unless that counts as equal to the
  // typed "12.50", the save would wait for a decision and send nothing.
  stored.port = 12.5;
  await user.click(save());
  await waitFor(() => expect(saved).toHaveLength(1));
});

test('changes wait for the operator, but no password, until they are given up or somebody signs out', async () => {
  keep({ host: 'mail.example' });
  const first = await open();
  await first.type(field('服务器'), '.org');
  await first.type(field('密码'), 'secret');
  // The host edit comes back from session storage, whereas the password lived only in the state of
  // the unmounted form.
  const second = await open();
  expect([field('服务器').value, field('密码').value]).toEqual(['mail.example.org', '']);
  await second.click(screen.getByRole('button', { name: '放弃修改' }));
  expect(field('服务器').value).toBe('mail.example');
  await second.type(field('服务器'), '!');
  expect(sessionStorage).toHaveLength(1);
  authApi.logout();
  expect(sessionStorage).toHaveLength(0);
});

test('a record that has gone is not saved, and says so', async () => {
  const saved = keep({ host: 'mail.example' });
  const user = await open();
  await user.type(field('服务器'), '.org');
  // Handlers added later are asked first, so the read before the save gets the 404 and nothing is
  // sent.
  server.use(http.get(`*/api/admin${address}`, () => HttpResponse.json({}, { status: 404 })));
  const told = new Promise((resolve) => (window.alert = resolve));
  await user.click(save());
  expect(await told).toBe('This has been deleted meanwhile.');
  expect(saved).toEqual([]);
});
