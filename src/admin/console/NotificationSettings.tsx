/*
 * Lets an operator edit mail, SMS and event settings on three tabs and save them together.
 * `useNotificationGroups` holds the values above the tabs, so what is typed on one survives a look
 * at another. Saving and sending a test mail are separate actions, but both report into the same
 * `message`. A success message goes by itself, while an error stays and is merely marked as read
 * once the operator edits the form.
 */
import { Bell, Mail, MessageSquare, Save, Send } from 'lucide-react';
import { type FormEvent, useEffect, useState } from 'react';
import { isFromPlatform, reason } from '../../core/api/errors';
import { logBreakdown } from '../../core/api/logFailure';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { FieldTable } from '../../core/ui/controls/FieldTable';
import { Input } from '../../core/ui/controls/fields';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { ConsoleUnsavedNote } from '../kit/ConsoleUnsavedNote';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { FormSection } from '../kit/FormSection';
import { WaitingPage } from '../kit/WaitingPage';
import { EventChannels } from './EventChannels';
import { emailFields, smsFields, useNotificationGroups } from './notificationGroups';

type Tab = 'email' | 'sms' | 'events';

/**
 * Built once, outside the component, as nothing in it depends on state. The return type keeps each
 * entry a pair of value and label; without it TypeScript would widen the pair to an array.
 */
const tabs = (
  [
    ['email', Mail, '邮件通知'],
    ['sms', MessageSquare, '短信通知'],
    ['events', Bell, '事件类型'],
  ] as const
).map(([tab, Icon, label]): [Tab, React.ReactNode] => [
  tab,
  <span key={tab} className="inline-flex items-center gap-2">
    <Icon aria-hidden="true" className="size-4" />
    {label}
  </span>,
]);

/**
 * What the last action came to. There is one at a time, so a newer message takes the place of an
 * older one.
 */
interface Message {
  tone: 'success' | 'error';
  text: string;
  /** The operator goes on editing: it no longer lies over the form. */
  isRead?: boolean;
}

/** How the server tells its users what happens: by mail and by SMS, each event in its own way. */
export function NotificationSettings() {
  const groups = useNotificationGroups();
  const { email, sms, events } = groups;
  // Decides which fields are drawn and nothing else: saving takes in the groups of the hidden tabs
  // too.
  const [tab, setTab] = useState<Tab>('email');
  const [testAddress, setTestAddress] = useState('');
  const [message, setMessage] = useState<Message>();
  const report = (text: string, tone: Message['tone']) => setMessage({ tone, text });

  // `groups.save` does the work for the three groups at once, and `groups.keys` names what is to
  // be loaded afresh afterwards.
  const save = useAction(groups.save, {
    failure: (error) => reason(error, '保存设置失败'),
    success: '设置已保存',
    report,
    reloads: groups.keys,
  });
  // Sends the address and nothing more, so settings that are typed but not yet saved don't go with
  // the request. The error has to travel on past the `catch`, because `failure` still has to word
  // it: one text for an error the platform reported, another for a request that broke down.
  const test = useAction(
    (address: string) =>
      adminClient
        .act('/notification-settings/test-email', { email: address })
        .catch(logBreakdown('发送测试邮件失败:', isFromPlatform)),
    {
      failure: (error) => reason(error, isFromPlatform(error) ? '发送失败' : '发送测试邮件失败'),
      success: '测试邮件已发送',
      report,
    },
  );

  // Takes a success away after 3 seconds. The cleanup stops the old timer whenever the message
  // changes: with successes at 0 and 2 seconds, the second stays until 5 and isn't cut off at 3.
  useEffect(() => {
    if (message?.tone !== 'success') return;
    const timer = setTimeout(() => setMessage(undefined), 3000);
    return () => clearTimeout(timer);
  }, [message]);

  function submit(event: FormEvent) {
    event.preventDefault();
    // The same condition as the button's `disabled`, held here too, so that a submit that comes
    // another way can't start a second save or one before the groups are ready.
    if (!groups.ready || save.busy) return;
    setMessage(undefined);
    void save.run();
  }

  // Reached by the button alone, as Enter in the address field submits the form and saves. Here an
  // address is checked for being empty; whether it is valid is for the server to say.
  function sendTest() {
    if (!testAddress) return report('请输入测试邮箱地址', 'error');
    setMessage(undefined);
    void test.run(testAddress);
  }

  // Must stay below the hooks, which React needs to be called in the same order at each drawing.
  if (groups.opening) return <WaitingPage />;
  return (
    <AdminPage title="通知设置" line="配置邮件、短信通知和事件类型">
      <InSight className={message?.isRead ? 'static' : undefined}>
        {message && <Notice tone={message.tone}>{message.text}</Notice>}
      </InSight>
      <FirstLoadFailure of={groups}>加载设置失败</FirstLoadFailure>
      <ConsoleUnsavedNote of={groups} />
      <ChoiceButtons label="设置" options={tabs} value={tab} onChange={setTab} />
      {/* Without the browser's checks: a test address that is half typed would hold back the save. */}
      <form
        noValidate
        onSubmit={submit}
        onChange={() => setMessage((now) => (now?.tone === 'error' ? { ...now, isRead: true } : now))}
        className="flex flex-col gap-4"
      >
        {tab === 'email' && (
          <FormSection title="SMTP 邮件设置">
            <FieldTable
              fields={emailFields(email.values)}
              values={{ ...email.values, smtp_port: email.values.smtp_port || '' }}
              onChange={email.change}
              disabled={!email.ready || save.busy}
            />
            <h3 className="border-t border-kv-line pt-4 text-sm">测试邮件发送</h3>
            <div className="flex flex-wrap gap-2">
              <Input
                type="email"
                aria-label="输入测试邮箱地址"
                placeholder="输入测试邮箱地址"
                value={testAddress}
                onChange={(event) => setTestAddress(event.target.value)}
                className="max-w-sm flex-1 basis-56"
              />
              <Button variant="outline" loading={test.busy} disabled={test.busy} onClick={sendTest}>
                {!test.busy && <Send aria-hidden="true" className="size-4" />}
                {test.busy ? '发送中...' : '发送测试邮件'}
              </Button>
            </div>
          </FormSection>
        )}
        {tab === 'sms' && (
          <FormSection title="短信通知设置">
            <FieldTable
              fields={smsFields(sms.values)}
              values={sms.values}
              onChange={sms.change}
              disabled={!sms.ready || save.busy}
            />
            <Notice tone="info">
              <h3 className="text-sm">短信通知说明</h3>
              <p>短信通知需要配置相应的云服务商的 SMS 服务，并确保账户有足够的balance。</p>
            </Notice>
          </FormSection>
        )}
        {tab === 'events' && (
          <EventChannels
            values={events.values}
            onChange={events.change}
            disabled={!events.ready || save.busy}
          />
        )}
        <Button
          type="submit"
          loading={save.busy}
          disabled={!groups.ready || save.busy}
          className="self-start"
        >
          {!save.busy && <Save aria-hidden="true" className="size-4" />}
          {save.busy ? '保存中...' : '保存设置'}
        </Button>
      </form>
    </AdminPage>
  );
}
