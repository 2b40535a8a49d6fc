/*
 * Loads the payment settings into a form, lets an operator edit them provider by provider and puts
 * the whole set back in one request. Typed secrets live in a state of their own, apart from the
 * loaded values, and the two are merged only for drawing and for sending. After a successful save
 * the form is loaded again, and what was saved fills the gaps in that answer.
 */
import { type FormEvent, useRef, useState } from 'react';
import { reason } from '../../core/api/errors';
import { isRecord } from '../../core/records';
import { drawEach } from '../../core/ui/Boundary';
import { Button } from '../../core/ui/Button';
import { InSight } from '../../core/ui/InSight';
import { Notice } from '../../core/ui/Notice';
import { useAction } from '../../core/ui/useAction';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { createSaves } from '../kit/createSaves';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { useLoadedForm } from '../kit/useLoadedForm';
import { WaitingPage } from '../kit/WaitingPage';
import { PaymentProviderSection } from './PaymentProviderSection';
import {
  noSecrets,
  type PaymentForm,
  type PaymentProviderSettings,
  type PaymentSecrets,
  paymentDefaults,
  providers,
} from './paymentProviders';

const address = '/payment-settings';

interface Message {
  tone: 'success' | 'error';
  text: string;
  /** The operator goes on editing: it no longer lies over the form. */
  isRead?: boolean;
}

/**
 * One object for all mounts of the page. The save hands its request to it and the form gets the
 * same object, so a page that is opened again shares it with a save begun earlier.
 */
const saves = createSaves();

const notes = [
  '支付宝和微信支付需要商户账号才能使用',
  'Airwallex提供嵌入式支付，支持信用卡、Apple Pay、Google Pay、WeChat Pay、Alipay',
  '私钥和API密钥请妥善保管，切勿泄露',
  '生产环境请确保使用HTTPS加密传输',
  '沙箱模式仅用于测试，切换到生产环境时请关闭',
];

/** The providers through which people pay. Nothing is saved over settings that weren't loaded. */
export function PaymentSettings() {
  // What the server leaves out of its next answer stays as it was saved.
  const saved = useRef<Partial<PaymentProviderSettings>>({});
  const form = useLoadedForm({
    load: async () => {
      const { data } = await adminClient.get<Partial<PaymentProviderSettings>>(address);
      // The later spread wins: with {a: 1, b: 2} saved and {b: 3} answered, the form gets {a: 1,
      // b: 3}. An answer that is no record is passed on unmerged, so the saved values can't make
      // it look like settings.
      return isRecord(data) ? { ...saved.current, ...data } : data;
    },
    defaults: paymentDefaults,
    saves,
  });
  const [secrets, setSecrets] = useState(noSecrets);
  const [message, setMessage] = useState<Message>();

  const save = useAction(
    async () => {
      try {
        await saves.follow(adminClient.put(address, { ...form.values, ...secrets }));
      } finally {
        // This runs after a failed save as well, so secrets have to be typed again before the next
        // try.
        setSecrets(noSecrets);
      }
      // Has to be set before the reload, whose `load` reads it. Typed secrets aren't in it,
      // because `change` keeps them out of the form.
      saved.current = form.values;
      setMessage({ tone: 'success', text: '保存成功' });
      await form.reload();
    },
    {
      failure: (error) => reason(error, '保存失败'),
      report: (text) => setMessage({ tone: 'error', text }),
    },
  );

  function change(changes: Partial<PaymentForm>) {
    setMessage((now) => now && { ...now, isRead: true });
    // A change goes to one side as a whole: a single secret name sends all its fields to the
    // secrets. A caller must not mix both kinds in one change.
    const isSecret = Object.keys(changes).some((name) => name in noSecrets);
    if (isSecret) setSecrets((now) => ({ ...now, ...(changes as Partial<PaymentSecrets>) }));
    else form.change(changes);
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    // Before the settings are loaded the form has only defaults to send, and during a save a
    // second request would overlap the first.
    if (!form.ready || save.busy) return;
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
      <form noValidate onSubmit={submit} className="flex flex-col gap-4">
        {drawEach(providers, (provider) => (
          <PaymentProviderSection
            key={provider.id}
            provider={provider}
            values={{ ...form.values, ...secrets }}
            onChange={change}
            closed={!form.ready}
            saving={save.busy}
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
