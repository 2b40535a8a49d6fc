/*
 * Shows the assistant's picture, name, emoji and traits, and beside them a card with its
 * personality. The texts come from identityIn, which reads them out of the core memory, while the
 * picture comes from the open channel. Parts without a text are left out one by one, and the
 * personality card appears as soon as there is a title, a summary or one rule.
 */
import { ClampedText } from '../../chat/view/ClampedText';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { Raw } from '../../core/records';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Badge, Card } from '../../core/ui/controls/Card';
import { BulletList } from './BulletList';
import { identityIn } from './coreMemorySections';

/** Who the assistant is: its picture and name, and its personality where it has one. */
export function AssistantIdentity({ content }: { content: Raw }) {
  const t = useChatText();
  const { assistantAvatar } = useOpenChat().channel;
  const identity = identityIn(content);
  const { emoji, traits, title, summary, rules } = identity;
  // A name that was not recorded is an empty string and not undefined, so this needs || where ??
  // would leave the heading blank. The same name goes to the avatar.
  const name = identity.name || t('Your AI', '你的 AI');
  return (
    <div className="flex flex-col gap-4 lg:flex-row lg:items-start lg:gap-6">
      <div className="flex min-w-0 items-center gap-4 lg:w-64 lg:shrink-0">
        <Avatar name={name} picture={assistantAvatar} isAgent size={64} />
        <div className="min-w-0">
          <p className="text-[17px] font-semibold wrap-anywhere">
            {name} {emoji}
          </p>
          {traits.length > 0 && (
            <p className="mt-1.5 flex flex-wrap gap-1.5">
              {traits.map((trait) => (
                <Badge key={trait}>{trait}</Badge>
              ))}
            </p>
          )}
        </div>
      </div>
      {(title || summary || rules.length > 0) && (
        <Card className="min-w-0 flex-1 text-sm">
          <h4 className="text-[13px] text-kv-muted">{t('Personality', '人格')}</h4>
          {title && <p className="mt-1 font-semibold">{title}</p>}
          {summary && <ClampedText text={summary} />}
          <BulletList texts={rules} />
        </Card>
      )}
    </div>
  );
}
