/*
 * Draws one section of the core memory as a card: its heading and hint, then single values as a
 * description list, then each list with its number of texts. The section says which places to look
 * at, and recordedIn fetches what the content holds there. Since recordedIn leaves out blank
 * entries, the card draws what it gets without further checks, and two empty results mean that the
 * hint to tell the assistant something is shown instead.
 */
import { ClampedText } from '../../chat/view/ClampedText';
import { useChatText } from '../../chat/view/openChat';
import type { Raw } from '../../core/records';
import { Card } from '../../core/ui/controls/Card';
import { BulletList } from './BulletList';
import { type CoreMemorySection, recordedIn } from './coreMemorySections';

interface CoreMemorySectionCardProps {
  section: CoreMemorySection;
  content: Raw;
}

/** A part of what the assistant knows, with everything that was recorded there. */
export function CoreMemorySectionCard({ section, content }: CoreMemorySectionCardProps) {
  const t = useChatText();
  // The capital letter matters: JSX would take a lowercase icon for an HTML tag.
  const { icon: Icon, title, hint } = section;
  // A field's text is a pair that still goes through t, while the texts of a list are plain
  // strings shown as they were recorded.
  const { fields, lists } = recordedIn(section, content);
  return (
    <Card className="flex min-w-0 flex-col gap-4 text-sm">
      <div>
        <h4 className="flex items-center gap-2 text-[15px] font-semibold">
          <Icon aria-hidden="true" className="size-[18px] text-kv-muted" />
          {t(...title)}
        </h4>
        <p className="mt-1 text-[13px] text-kv-muted">{t(...hint)}</p>
      </div>
      {fields.length > 0 && (
        <dl className="flex flex-col gap-3">
          {fields.map(({ place, label, text }) => (
            <div key={place}>
              <dt className="text-[13px] text-kv-muted">{t(...label)}</dt>
              <dd>
                <ClampedText text={t(...text)} />
              </dd>
            </div>
          ))}
        </dl>
      )}
      {lists.map(({ place, label, texts }) => (
        <div key={place}>
          <p className="text-[13px] text-kv-muted">
            {t(...label)} <span className="tabular-nums">({texts.length})</span>
          </p>
          <BulletList texts={texts} />
        </div>
      ))}
      {fields.length === 0 && lists.length === 0 && (
        <p className="text-kv-muted">
          {t(
            'Nothing yet. Tell your AI in the chat and it will remember.',
            '暂时没有。在对话里告诉 AI，它会记下来。',
          )}
        </p>
      )}
    </Card>
  );
}
