/*
 * Shows one opened skill: its name at once, and its text as soon as the request for it has an
 * answer. The outer component needs a revision before it mounts `Body`, which does the loading and
 * chooses between failure, waiting, withheld and text. Only a text that really came reaches the
 * Markdown renderer, with the limits set there.
 */
import Markdown from 'react-markdown';
import remarkGfm from 'remark-gfm';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { statusOf } from '../../core/api/errors';
import { Button } from '../../core/ui/controls/Button';
import { Notice } from '../../core/ui/controls/Notice';
import { useArrival } from '../../core/ui/focus/useArrival';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { markdownElements } from '../../core/ui/markdown/markdownElements';
import { useSkillText } from './skillText';
import type { RuntimeCatalogItem } from './snapshot';

interface SkillTextProps {
  skill: RuntimeCatalogItem;
  /** The revision of the list that it stands in; without one there is no text to ask for. */
  revision: string | null | undefined;
  onClose: () => void;
}

/** What a skill tells the assistant to do. */
export function SkillText({ skill, revision, onClose }: SkillTextProps) {
  const t = useChatText();
  const place = useArrival<HTMLElement>(skill);
  const { id, name } = skill;
  return (
    <article
      ref={place}
      tabIndex={-1}
      aria-label={name}
      // High enough to come to the top before its text is there.
      className="flex min-h-dvh scroll-mt-3 flex-col items-start gap-4 outline-none"
    >
      <Button variant="ghost" size="sm" onClick={onClose} className="-ml-3">
        {t('← Back to list', '← 返回列表')}
      </Button>
      <h4 className="text-base font-semibold wrap-anywhere">{name}</h4>
      {revision && <Body skillId={id} revision={revision} />}
    </article>
  );
}

/**
 * Mounted only with a revision, so the request names both the skill and the state of the list it
 * was chosen from.
 */
function Body({ skillId, revision }: { skillId: string; revision: string }) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  const { data: text, error, refetch } = useSkillText(skillId, revision);
  // Failure is looked at first, so it wins even if a text is still at hand. On 409 the list has
  // moved on: trying again with the same revision can't help, so the words send the reader to the
  // list.
  if (error) {
    return (
      <LoadFailure language={language} onRetry={refetch}>
        {statusOf(error) === 409
          ? t('Snapshot changed. Refresh the list.', '快照已变化，请刷新列表。')
          : t('Could not load details.', '详情读取失败。')}
      </LoadFailure>
    );
  }
  // `undefined` means no answer yet, while `null` is an answer: the text is withheld. The two must
  // stay apart, or a withheld text would seem to load forever.
  if (text === undefined) return <LoadingLine>{t('Loading details…', '读取详情…')}</LoadingLine>;
  if (text === null) {
    return (
      <Notice tone="info">
        {t(
          'Original text withheld due to read restrictions or content safety checks.',
          '原文未提供：读取限制或内容安全检查未通过。',
        )}
      </Notice>
    );
  }
  return <ForeignText text={text} />;
}

/**
 * Made once outside the component, so each drawing hands over the same array.
 */
const remarkPlugins = [remarkGfm];

/** A text from outside: HTML and pictures are left out, and links are words. */
const ForeignText = ({ text }: { text: string }) => (
  <div className="w-full max-w-[75ch] leading-[1.7] wrap-anywhere">
    <Markdown
      skipHtml
      disallowedElements={['a', 'img']}
      unwrapDisallowed
      remarkPlugins={remarkPlugins}
      components={markdownElements}
    >
      {text}
    </Markdown>
  </div>
);
