/*
 * Shows the support form inside the shared information frame and turns what the user enters into
 * an email draft. Topic and message are held by the waiting form under the name 'message to
 * support', and each field reports its edits through change. On submit both values go to
 * draftToSupport, after which a notice appears below the form. The page itself sends nothing: the
 * user finishes the job in their mail program.
 */
import { type FormEvent, useState } from 'react';
import { useLanguage, useText } from '../core/session/language';
import type { TextPair } from '../core/session/texts';
import { useWaitingForm } from '../core/session/useWaitingForm';
import { Button } from '../core/ui/controls/Button';
import { FieldLabel, Select, Textarea } from '../core/ui/controls/fields';
import { Notice } from '../core/ui/controls/Notice';
import { KovaloInfoPage } from './KovaloInfoPage';
import { draftNote, draftToSupport, unlessBlank } from './support';
import { contact } from './texts/contact';

/**
 * The English half of each pair is also the option's key and value, so the draft gets the English
 * topic in either language: somebody who picks '隐私请求' submits 'Privacy request'. The English
 * halves must therefore differ from each other. The first pair supplies the starting topic.
 */
const contactTopics: readonly TextPair[] = [
  ['Connection & plugin', '连接与插件'],
  ['Memory & documents', '记忆与文档'],
  ['Account & access', '账户与访问'],
  ['Usage & payments', '用量与支付'],
  ['Privacy request', '隐私请求'],
];

/** How to reach support, with a form that prepares the mail. */
export function ContactPage() {
  const t = useText(useLanguage().language);
  // Nobody learns whether the mail is sent: the text stays.
  const { form, change } = useWaitingForm('message to support', {
    topic: contactTopics[0]?.[0] ?? '',
    message: '',
  });
  const { topic, message } = form;
  // Records that a draft was asked for, not that one was opened or sent. Nothing sets it back to
  // false, so the notice stays through later edits until the page unmounts.
  const [isDrafted, setDrafted] = useState(false);

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and navigate, which would drop the
    // page's state.
    event.preventDefault();
    draftToSupport(topic, message);
    setDrafted(true);
  }

  return (
    <KovaloInfoPage {...contact}>
      <section className="kovalo-info-section border-t border-kv-line py-8">
        <h2>{t('Prepare an email', '准备邮件')}</h2>
        <form onSubmit={submit} className="kovalo-support-form mt-5 flex max-w-xl flex-col gap-5">
          <FieldLabel>
            {t('Topic', '主题')}
            <Select
              id="kovalo-support-topic"
              value={topic}
              onChange={({ target }) => change({ topic: target.value })}
            >
              {contactTopics.map((label) => (
                <option key={label[0]} value={label[0]}>
                  {t(...label)}
                </option>
              ))}
            </Select>
          </FieldLabel>
          <FieldLabel>
            {t('What happened?', '问题描述')}
            <Textarea
              id="kovalo-support-message"
              required
              rows={6}
              maxLength={5000}
              placeholder={t(
                'Describe the issue, time and steps. Do not paste credentials.',
                '描述问题、时间和步骤，不要粘贴密钥。',
              )}
              value={message}
              onChange={({ target }) => change({ message: unlessBlank(target.value) })}
            />
          </FieldLabel>
          <Button type="submit" className="kovalo-info-button self-start">
            {t('Open email app', '打开邮件应用')}
          </Button>
          <small className="text-[13px] text-kv-muted">{t(...draftNote)}</small>
        </form>
        {isDrafted && (
          <Notice tone="success" className="mt-5 max-w-xl">
            {t(
              'Email draft requested. Review and send it in your email app.',
              '已尝试打开邮件草稿，请在邮件应用中确认并发送。',
            )}
          </Notice>
        )}
      </section>
    </KovaloInfoPage>
  );
}
