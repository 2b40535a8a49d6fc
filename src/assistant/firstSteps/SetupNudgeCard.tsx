/*
 * Suggests one thing to set up, a persona or an occupation, in a card below the latest reply. The
 * row names the kind of suggestion, which picks the texts and also the category of the settings to
 * open. Accepting only opens the settings, whereas declining records the decision through
 * dismissSetupNudge. The conversation's store tells whether the user has written, and the card
 * carries that as a data attribute.
 */
import { ArrowRight, BriefcaseBusiness, Sparkles } from 'lucide-react';
import { useStore } from 'zustand';
import { useSettingsLink } from '../../chat/channel/places';
import { useFocusHeir } from '../../chat/view/composer/useFocusHeir';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { TextPair } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { dismissSetupNudge } from './nudgeState';
import type { SetupNudge } from './setupNudges';

/**
 * The pairs hold English first and Chinese second, as they are spread into the translating
 * function.
 */
interface NudgeTexts {
  Icon: typeof Sparkles;
  title: TextPair;
  text: TextPair;
  action: TextPair;
}

/**
 * The Record type asks for an entry for each kind, so a new kind of suggestion doesn't compile
 * until it has its texts here.
 */
const nudges: Record<SetupNudge['kind'], NudgeTexts> = {
  persona: {
    Icon: Sparkles,
    title: ['Tune how your Weni talks', '挑选你喜欢的交流人格'],
    text: [
      'Want to tune my vibe? Pick a communication style (Warm, Rational, Humorous, and more) — you can change it anytime.',
      '想让我更合你心意吗？可以挑一种喜欢的交流风格（温暖、理性、幽默等 8 种人格），随时都能换。',
    ],
    action: ['Choose persona', '挑选人格'],
  },
  occupation: {
    Icon: BriefcaseBusiness,
    title: ['Give your AI computer a role', '为你的 AI 电脑配置专属职业'],
    text: [
      'Tell me what you do and I’ll equip the right professional skills and work standards in the background — without changing my personality.',
      '告诉我你平时做什么工作，我可以自动配齐该岗位的专业技能和工作标准，帮你更高效地干活（不会改变我现在的性格）。',
    ],
    action: ['Choose occupation', '选择职业'],
  },
};

/**
 * The kind is a fixed literal that marks the row as one for this card, while "nudge" says which
 * suggestion it shows.
 */
export interface SetupNudgeRow {
  kind: 'setup-nudge';
  key: string;
  nudge: SetupNudge['kind'];
}

/** Below the latest reply: something to set up that makes the assistant more useful. */
export function SetupNudgeCard({ row: { nudge } }: { row: SetupNudgeRow }) {
  const t = useChatText();
  const { conversation } = useOpenChat();
  // This works because the kinds "persona" and "occupation" are also categories of the settings,
  // the same that SetupCard links to. Without a link the card isn't drawn.
  const openSettings = useSettingsLink(nudge);
  const heir = useFocusHeir();
  // Whoever has written reads the answer, which this doesn't push away.
  const waits = useStore(conversation.store, ({ writtenId }) => writtenId !== undefined);
  // The icon needs a capital letter here, or JSX would take it for an HTML element.
  const { Icon, title, text, action } = nudges[nudge];

  return (
    openSettings && (
      <section {...heir} data-waits={waits || undefined} aria-label={t(...title)} className="pt-4 pl-[42px]">
        <div className="flex w-fit max-w-full gap-3 rounded-2xl border border-kv-line bg-kv-soft p-4 text-sm md:max-w-[70%]">
          <Icon aria-hidden="true" className="mt-px size-[18px] shrink-0 text-kv-accent" />
          <div className="min-w-0">
            <p className="font-semibold">{t(...title)}</p>
            <p className="mt-1 text-kv-body">{t(...text)}</p>
            <div className="mt-3 flex flex-wrap gap-2">
              <Button size="sm" onClick={() => openSettings()}>
                {t(...action)}
                <ArrowRight aria-hidden="true" className="size-3.5" />
              </Button>
              <Button variant="ghost" size="sm" onClick={() => dismissSetupNudge(conversation, nudge)}>
                {t('Not now', '暂不需要')}
              </Button>
            </div>
          </div>
        </div>
      </section>
    )
  );
}
