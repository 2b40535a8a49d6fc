/*
 * Greets the owner by the assistant's name and offers three setup steps and a list of prompts to
 * start from. The steps take their done state from the hooks for persona, occupation and accounts,
 * and a press on one opens its category of the settings. The prompts go the other way: a press
 * writes into the composer of the open conversation and leaves the sending to the user. Texts are
 * pairs of English and Chinese that are spread into the translating function.
 */
import { BriefcaseBusiness, CircleCheck, Link2, Sparkles } from 'lucide-react';
import { useSettingsLink } from '../../chat/channel/places';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { TextPair } from '../../core/session/texts';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { hasConnections } from './accountNudges';
import { STARTER_PROMPTS, withPrompt } from './starterPrompts';
import { useAccounts, useHasOccupation, useHasPersona } from './useSetup';

/** In the empty chat with a new AI computer: who the assistant is, what to set up and what to ask. */
export function SetupCard() {
  const t = useChatText();
  const { assistantName, assistantAvatar } = useOpenChat().channel;
  return (
    <div className="@container w-full max-w-[840px] text-kv-ink">
      <img
        src={assistantAvatar || '/kovalo/weni-default-portrait.png'}
        alt={assistantName}
        className="mx-auto size-16 rounded-full bg-kv-ai-bg object-cover"
      />
      <h2 className="mt-3 text-[22px] wrap-anywhere">
        {t(`Hi, I’m ${assistantName}`, `你好，我是 ${assistantName}`)}
      </h2>
      <p className="mx-auto mt-1.5 max-w-[520px] text-kv-body">
        {t(
          'Your Personal AI Computer is ready to research, manage email, schedule reminders, and work across your devices.',
          '你的专属 AI 电脑已就绪，可以帮你查资料、管邮箱、设提醒，并在电脑与手机间协同工作。',
        )}
      </p>
      <SetupSteps />
      <StarterPrompts />
    </div>
  );
}

/**
 * Brings together the done state of the three steps, while Step itself only draws what it is told.
 * The occupation is compared with true, so an answer that is still missing leaves the step open
 * instead of done.
 */
function SetupSteps() {
  const t = useChatText();
  // Undefined until the accounts are read. The check for that has to stand before hasConnections,
  // because hasMailbox answers true when nothing is known, and the step would be marked as
  // completed too early.
  const { data: accounts } = useAccounts();
  return (
    <section className="mt-6 rounded-3xl bg-kv-soft p-4 text-left text-pretty">
      <h3>{t('Quick 3-step setup', '3 步快速上手')}</h3>
      <ol className="mt-3 grid gap-3 @xl:grid-cols-3">
        <Step
          Icon={Sparkles}
          title={['Language & persona', '确认语言与人格']}
          text={['Choose language and companion style', '调整回复语言与相处风格']}
          category="persona"
          other={['general', ['Language', '切换语言']]}
          isDone={useHasPersona()}
        />
        <Step
          Icon={BriefcaseBusiness}
          title={['Choose your occupation', '选择你的职业角色']}
          text={['Auto-configure role standards and skills', '自动配齐行业工作标准与技能']}
          category="occupation"
          isDone={useHasOccupation() === true}
        />
        <Step
          Icon={Link2}
          title={['Connect email or devices', '连接邮箱或多设备联动']}
          text={['Let AI check email or work across devices', '让 AI 代办收发邮件或访问本机文件夹']}
          category="accounts"
          other={['devices', ['Devices', '多设备联动']]}
          isDone={!!accounts && hasConnections(accounts)}
        />
      </ol>
    </section>
  );
}

interface StepProps {
  Icon: typeof Sparkles;
  title: TextPair;
  text: TextPair;
  /** The categories of the settings that the step leads to: the main one, and another with its name. */
  category: string;
  /**
   * A step without it has a single button. The steps for persona and accounts use it to reach the
   * general and the devices settings.
   */
  other?: readonly [category: string, label: TextPair];
  /**
   * Changes the colours and adds the check mark, but doesn't disable the button.
   */
  isDone: boolean;
}

/** Leads to the same place when it is done. */
function Step({ Icon, title, text, category, other, isDone }: StepProps) {
  const t = useChatText();
  // Without a link to the main category the whole step is left out of the list, its second button
  // included.
  const open = useSettingsLink(category);
  // Hooks must run in the same order at each render, so this one is also called when there is no
  // other category. Its result doesn't matter then, because the second button is drawn only if
  // "other" is given as well. That button stands beside the main one, since HTML allows no button
  // inside another.
  const openOther = useSettingsLink(other?.[0] ?? '');
  return (
    open && (
      <li
        className={mergeClasses(
          'relative flex flex-col items-start rounded-2xl border transition-colors',
          isDone
            ? 'border-kv-ok/25 bg-kv-ok-bg hover:border-kv-ok/60'
            : 'border-kv-line bg-white hover:border-kv-faint',
        )}
      >
        <button
          type="button"
          onClick={() => open()}
          className="flex w-full flex-1 gap-3 rounded-2xl p-3.5 text-left outline-offset-[-2px]! @xl:flex-col @xl:gap-2"
        >
          <Icon
            aria-hidden="true"
            className={mergeClasses('size-5 shrink-0', isDone ? 'text-kv-ok' : 'text-kv-accent')}
          />
          <span>
            <span className="block pr-6 font-medium @xl:pr-0">{t(...title)}</span>
            <span className="mt-0.5 block text-[13px] text-kv-muted">{t(...text)}</span>
          </span>
          {isDone && (
            <CircleCheck
              role="img"
              aria-label={t('Completed', '已完成')}
              className="absolute top-3.5 right-3.5 size-5 text-kv-ok"
            />
          )}
        </button>
        {other && openOther && (
          <button
            type="button"
            onClick={() => openOther()}
            className="kovalo-reach mb-3 ml-[46px] text-[13px] font-medium underline underline-offset-4 @xl:ml-3.5"
          >
            {t(...other[1])}
          </button>
        )}
      </li>
    )
  );
}

/**
 * The prompt that is shown is also the one that is inserted, in the language of the chat. The
 * English title serves as the key, so it stays the same when the language changes.
 */
function StarterPrompts() {
  const t = useChatText();
  const { composer } = useOpenChat().conversation;

  // Reads the text at the moment of the press, so typing doesn't render the list again. With "And
  // quickly!" in the box, a first prompt is put on a line above it, and a second prompt takes the
  // place of the first while the user's words stay.
  function pick(prompt: string) {
    composer.insert(withPrompt(composer.store.getState().text, prompt), 'replace');
    // Comes after the insertion, so the user can go on editing right away.
    composer.focus();
  }
  return (
    <section className="mt-5 text-left text-pretty">
      <h3 className="text-sm font-medium text-kv-muted">
        {t('Try asking (click to prefill):', '试试直接对它说（点击填入输入框）：')}
      </h3>
      <ul className="mt-2 grid gap-2.5 @xl:grid-cols-2">
        {STARTER_PROMPTS.map(({ title, prompt }) => (
          <li key={title[0]}>
            <button
              type="button"
              onClick={() => pick(t(...prompt))}
              className="flex size-full flex-col rounded-2xl border border-kv-line px-4 py-2.5 text-left hover:bg-kv-soft"
            >
              <span className="font-medium">{t(...title)}</span>
              <span className="mt-0.5 line-clamp-2 text-[13px] text-kv-muted">{t(...prompt)}</span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}
