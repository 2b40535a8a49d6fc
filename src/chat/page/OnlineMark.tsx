/*
 * Shows whether a space's assistant can be reached, as a coloured dot or as a pill with a word in
 * it. Both take the same props and the caller's text function, hold no state, and draw nothing
 * while the state is unknown.
 */
import type { Text } from '../../core/session/language';
import { mergeClasses } from '../../core/ui/mergeClasses';

interface OnlineProps {
  /** Unknown for spaces without an assistant: then nothing is drawn. */
  online: boolean | undefined;
  t: Text;
}

/** A dot on the assistant's picture. */
export function OnlineDot({ online, t }: OnlineProps) {
  // Compared with undefined and not just tested for falsehood: false is a known state and must
  // still draw the offline dot.
  if (online === undefined) return null;
  // The dot differs by colour alone, so this label carries its meaning to the tooltip and to
  // screen readers.
  const label = online ? t('Agent online', 'Agent 在线') : t('Agent offline', 'Agent 离线');
  return (
    <span
      role="img"
      title={label}
      aria-label={label}
      className={mergeClasses(
        'absolute right-0 bottom-0 size-3 rounded-full border-2 border-white',
        online ? 'bg-kv-ok' : 'bg-kv-faint',
      )}
    />
  );
}

/** In words, for the header. */
export function OnlinePill({ online, t }: OnlineProps) {
  if (online === undefined) return null;
  return (
    <span
      className={mergeClasses(
        'flex h-6 shrink-0 items-center gap-1.5 rounded-full px-2.5 text-xs font-medium',
        online ? 'bg-kv-ok-bg text-kv-ok' : 'bg-kv-neutral-bg text-kv-neutral',
      )}
    >
      <span aria-hidden="true" className="size-1.5 rounded-full bg-current" />
      {online ? t('Online', '在线') : t('Offline', '离线')}
    </span>
  );
}
