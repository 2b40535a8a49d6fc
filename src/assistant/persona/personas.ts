/*
 * Holds the personas on offer and derives from the onboarding state which one is in force and how
 * its latest change stands. The status line works with raw keys; the visible name is looked up
 * from its label afterwards. A change replaces the earlier persona only once it counts as applied,
 * so until then, and after a failure, the earlier one is still named.
 */
import type { OnboardingState, PersonaV2State } from '../../chat/channel/onboarding';
import { type Language, type TextPair, textIn } from '../../core/session/texts';

interface PersonaStyle {
  key: string;
  label: TextPair;
  description: TextPair;
}

/**
 * The rest parameter is typed as a pair, so the last two arguments are the English and Chinese
 * description.
 */
const style = (key: string, label: TextPair, ...description: TextPair): PersonaStyle => ({
  key,
  label,
  description,
});

/** The ways in which the assistant can talk, in the order in which they are offered. */
export const PERSONA_STYLES: readonly PersonaStyle[] = [
  style('lively', ['Lively', '活泼型'], 'Bright, playful, energetic.', '明亮、有趣、充满活力。'),
  style('warm', ['Warm', '温暖型'], 'Gentle, caring, emotionally attentive.', '体贴、柔和、善解人意。'),
  style('companion', ['Companion', '情侣型'], 'Close, supportive, warmly caring.', '亲密、陪伴、温柔关心。'),
  style('cool', ['Cool', '酷酷型'], 'Sharp, concise, stylish.', '干脆、利落、有个性。'),
  style(
    'reserved',
    ['Reserved', '高冷型'],
    'Restrained, calm, with healthy distance.',
    '克制、冷静、有距离感。',
  ),
  style(
    'passionate',
    ['Passionate', '激情型'],
    'Motivating, energetic, action-oriented.',
    '热血、鼓舞、推动行动。',
  ),
  style('humorous', ['Humorous', '幽默型'], 'Light, witty, fun.', '轻松、机智、有趣。'),
  style('rational', ['Rational', '理性型'], 'Clear, objective, logic-first.', '清晰、客观、逻辑优先。'),
];

/**
 * A noop counts as applied as well: its persona is in force without further work.
 */
const isApplied = ({ status }: PersonaV2State) => status === 'applied' || status === 'noop';

/** The persona that the channel had before its latest change. */
export const earlierKey = (state: OnboardingState | undefined) =>
  state?.selectedPersonaKey || state?.personaKey || '';

/**
 * Empty when there is no change, when it isn't applied yet, or when it carries no key; callers
 * needn't tell these apart.
 */
export const appliedKey = (state: OnboardingState | undefined) =>
  (state?.silentSoul && isApplied(state.silentSoul) && state.silentSoul.personaKey) || '';

interface PersonaStatus {
  label: string;
  sublabel: string;
  retry: boolean;
}

/** How far the latest change of the persona has come, and which persona holds until then. */
export function personaStatusLine(
  change: PersonaV2State | null | undefined,
  earlier: string,
  language: Language = 'zh',
): PersonaStatus {
  const t = textIn(language);
  // An empty earlier key falls back to translated text, so a label can be a key or a finished
  // phrase.
  const label = earlier || t('Default persona', '默认人格');
  if (!change) return { label, sublabel: '', retry: false };
  // Has to come before the repair check: a noop with needsManualRepair set reads as active and
  // offers no retry.
  if (isApplied(change))
    return { label: change.personaKey || label, sublabel: t('Active', '已生效'), retry: false };
  // Checked before the status, so a queued change that needs a repair offers a retry instead of
  // reading as processing.
  if (change.needsManualRepair) {
    const sublabel = t(
      'Active in Agent; platform confirmation pending repair',
      '已在 Agent 生效，平台确认待恢复',
    );
    return { label, sublabel, retry: true };
  }
  // Any status not handled above counts as processing, including one this code doesn't know.
  if (change.status !== 'failed') return { label, sublabel: t('Processing…', '处理中…'), retry: false };
  const code = change.errorCode || 'unknown';
  return { label, sublabel: t(`Failed: ${code}`, `失败：${code}`), retry: true };
}

/** The persona by its name, wherever the program speaks of it. */
export function personaLabel(state: OnboardingState | undefined, language: Language) {
  const { label } = personaStatusLine(state?.silentSoul, earlierKey(state), language);
  // Only a known key finds a style: cool becomes Cool, while old_friend or the default text passes
  // through unchanged.
  const known = PERSONA_STYLES.find(({ key }) => key === label);
  return known ? textIn(language)(...known.label) : label;
}
