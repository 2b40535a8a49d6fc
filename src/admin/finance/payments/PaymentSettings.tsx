/*
 * Loads the payment settings into one form, draws a section per provider and saves the whole
 * record at once. `useLoadedForm` holds the values, and `useAction` runs its save, reports the
 * outcome and loads the settings again. Around them the page keeps the last known settings, to
 * fill gaps in later answers, and the names of secrets whose save is unconfirmed. Secret values
 * leave the form after each attempt, whatever its outcome.
 */
import { type FormEvent, useRef, useState } from 'react';
import { reason } from '../../../core/api/errors';
import { isRecord } from '../../../core/records';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Button } from '../../../core/ui/controls/Button';
import { InSight } from '../../../core/ui/controls/InSight';
import { Notice } from '../../../core/ui/controls/Notice';
import { useAction } from '../../../core/ui/controls/useAction';
import { AdminPage } from '../../kit/AdminPage';
import { adminClient } from '../../kit/adminClient';
import { ConsoleUnsavedNote } from '../../kit/ConsoleUnsavedNote';
import { FirstLoadFailure } from '../../kit/FirstLoadFailure';
import { useLoadedForm } from '../../kit/useLoadedForm';
import { WaitingPage } from '../../kit/WaitingPage';
import { PaymentProviderSection } from './PaymentProviderSection';
import { noSecrets, type PaymentForm, paymentDefaults, providers } from './paymentProviders';

const address = '/payment-settings';

interface Message {
  tone: 'success' | 'error';
  text: string;
  /** The operator goes on editing: it no longer lies over the form. */
  isRead?: boolean;
}

const notes = [
  '支付宝和微信支付需要商户账号才能使用',
  'Airwallex提供嵌入式支付，支持信用卡、Apple Pay、Google Pay、WeChat Pay、Alipay',
  '私钥和API密钥请妥善保管，切勿泄露',
  '生产环境请确保使用HTTPS加密传输',
  '沙箱模式仅用于测试，切换到生产环境时请关闭',
];

/** The providers through which people pay. Nothing is saved over settings that weren't loaded. */
export function PaymentSettings() {
  // What the server leaves out of a later answer stays as it was.
  const known = useRef<Partial<PaymentForm>>({});
  // The names of secrets that were sent, and for all we know not saved. The form has emptied them.
  const unsaved = useWaitingForm('payment secrets to type again', { names: [] as string[] });
  const form = useLoadedForm({
    place: 'payment settings',
    load: async () => {
      const { data } = await adminClient.get<Partial<PaymentForm> | null>(address);
      // What is no record is handed on unmerged, so `known` keeps its last good settings.
      if (!isRecord(data)) return data;
      // The newer answer wins field by field. If it holds only `wechat_enabled`, the merchant
      // number stays as it was.
      known.current = { ...known.current, ...data };
      return known.current;
    },
    defaults: { ...paymentDefaults, ...noSecrets },
    // The order matters: names are noted before the request and cleared only after it succeeded.
    async send(settings) {
      // Only secrets that were filled in count, so a save without any adds no warning.
      const sent = Object.keys(noSecrets).filter((name) => settings[name as keyof PaymentForm]);
      unsaved.change(({ names }) => ({ names: [...names, ...sent] }));
      // `finally` empties the secrets after success and failure alike. A failure is still thrown,
      // which skips the two steps below and leaves the names noted.
      await adminClient.put(address, settings).finally(form.forgetSecrets);
      // Takes away only what this save carried. A secret lost in an earlier attempt stays listed
      // until it is sent again.
      unsaved.change(({ names }) => ({ names: names.filter((name) => !sent.includes(name)) }));
      known.current = { ...settings, ...noSecrets };
    },
  });
  const [message, setMessage] = useState<Message>();

  const save = useAction(form.save, {
    failure: (error) => reason(error, '保存失败'),
    success: '保存成功',
    report: (text, tone) => setMessage({ tone, text }),
    reloads: [form.key],
  });

  function submit(event: FormEvent) {
    event.preventDefault();
    // Until the settings are loaded the form holds defaults, and sending those would replace the
    // live ones. A second submit during a save is dropped as well.
    if (!form.ready || save.busy) return;
    // Takes the last outcome away, so that it isn't read as the result of this save.
    setMessage(undefined);
    void save.run();
  }

  if (form.opening) return <WaitingPage />;
  return (
    <AdminPage title="支付方式配置" line="配置支付宝、微信支付和Airwallex支付参数">
      <InSight className={message?.isRead ? 'static' : undefined}>
        {message && <Notice tone={message.tone}>{message.text}</Notice>}
      </InSight>
      <FirstLoadFailure of={form} />
      <ConsoleUnsavedNote of={form} />
      <form noValidate onSubmit={submit} className="flex flex-col gap-4">
        {drawEach(providers, (provider) => (
          <PaymentProviderSection
            key={provider.id}
            provider={provider}
            values={form.values}
            onChange={(...change) => {
              // An edit keeps the message but marks it as read, which makes its frame static.
              // Without a message nothing is created.
              setMessage((now) => now && { ...now, isRead: true });
              form.change(...change);
            }}
            closed={!form.ready}
            saving={save.busy}
            unsaved={unsaved.form.names}
          />
        ))}
        <Button type="submit" loading={save.busy} disabled={!form.ready || save.busy} className="self-start">
          {save.busy ? '保存中...' : '保存配置'}
        </Button>
      </form>
      <Notice tone="info">
        <h2 className="text-sm">💡 配置说明：</h2>
        <ul className="mt-1 list-disc pl-4">
          {notes.map((note) => (
            <li key={note}>{note}</li>
          ))}
        </ul>
      </Notice>
    </AdminPage>
  );
}
