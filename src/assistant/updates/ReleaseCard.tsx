/*
 * Draws one release with its version, components, notes and terms, and a consent checkbox when the
 * terms ask for one. It keeps no state: the tick comes in as isAccepted and each change goes out
 * through onAccept, so the parent decides what an acceptance is valid for.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Badge, Card } from '../../core/ui/controls/Card';
import { componentsOf, releaseTerms } from './releases';
import type { UpdateTarget } from './updates';

interface ReleaseCardProps {
  target: UpdateTarget;
  isAccepted: boolean;
  disabled: boolean;
  onAccept: (isAccepted: boolean) => void;
}

/** A release: what it contains, what it means for the assistant's work, and the owner's consent to a large one. */
export function ReleaseCard({ target, isAccepted, disabled, onAccept }: ReleaseCardProps) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  // badge and consent are undefined unless the level is C or D, and then neither the badge nor the
  // checkbox is drawn.
  const { text, badge, consent } = releaseTerms(target, t);
  // Listed only from two components up; a release with a single one shows no such line.
  const components = componentsOf(target, t);
  // Chinese notes are used when the channel speaks Chinese and the release has them. Otherwise the
  // English ones stand in, also in a Chinese channel.
  const notes = (language === 'zh' && target.notesZh) || target.notesEn;
  return (
    <Card tone="soft" className="flex flex-col gap-3 text-sm">
      <p className="flex flex-wrap items-center gap-x-3 gap-y-1 text-base font-semibold">
        {target.version}
        {badge && <Badge tone="info">{badge}</Badge>}
      </p>
      {components.length > 1 && (
        <p className="text-kv-muted">
          {t('Includes: ', '包含组件：')}
          {components.join(' · ')}
        </p>
      )}
      {notes && <p className="whitespace-pre-line wrap-anywhere">{notes}</p>}
      <p className="text-kv-body">{text}</p>
      {consent && (
        <label className="flex items-start gap-3">
          <input
            type="checkbox"
            checked={isAccepted}
            disabled={disabled}
            onChange={(event) => onAccept(event.target.checked)}
            className="mt-0.5"
          />
          {consent}
        </label>
      )}
    </Card>
  );
}
