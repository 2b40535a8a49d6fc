/*
 * Offers the role presets as chips that switch topics on and off. The choice itself belongs to the
 * caller's `choice` object; the chips only show its topics and pass presses on to its `toggle`.
 */
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { useChatText, useOpenChat } from '../view/openChat';
import { useRolePresets } from './members';
import type { TopicChoice } from './useTopicChoice';

/** The focus topics to choose from. */
export function TopicChips({ choice, label }: { choice: TopicChoice; label: string }) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  // While the presets load there are simply no chips, and a failed load offers a retry.
  const { data: presets = [], isLoadingError, refetch } = useRolePresets();
  if (isLoadingError) {
    return (
      <LoadFailure language={language} onRetry={refetch}>
        {t('The topics could not be loaded.', '关注主题加载失败。')}
      </LoadFailure>
    );
  }
  // A chosen topic without a preset gets no chip, yet nothing here removes it from the choice. The
  // chips are disabled during a save, so the choice can't change through them while it is being
  // sent.
  return (
    <ChoiceButtons
      look="chips"
      label={label}
      options={presets.map((preset) => [preset.value, preset.label])}
      value={choice.topics}
      onChange={choice.toggle}
      disabled={choice.save.busy}
    />
  );
}
