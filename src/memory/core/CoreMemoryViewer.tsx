/*
 * Puts together the page on the core memory: when it was updated, a failure to load it, the
 * assistant's identity, the icebreaker card and the sections. One query feeds all of them but the
 * icebreaker card, which loads its own record. The error and the memory are checked apart, so a
 * failure takes nothing away that is there. The sentence that nothing is recorded needs a loaded
 * memory, because a failed request must not look like an empty one.
 */
import { useCoreMemory } from '../../chat/channel/coreMemory';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { reason } from '../../core/api/errors';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { formatDateTime } from '../../core/ui/texts/dates';
import { AssistantIdentity } from './AssistantIdentity';
import { CoreMemorySectionCard } from './CoreMemorySectionCard';
import { coreMemoryFailure } from './coreMemoryFailure';
import { coreMemorySections, isNothingRecorded } from './coreMemorySections';
import { IcebreakerCard } from './IcebreakerCard';

/** What the assistant knows about its owner, about their work together, and about itself. */
export function CoreMemoryViewer() {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  // Without a memory the identity is drawn from an empty record, so it shows the default name. A
  // failure is worded by coreMemoryFailure, which also knows the code fetch_failed given to reason
  // here.
  const { data: memory, error, isPending, refetch } = useCoreMemory(teamId);
  // Waits only for the first answer; from then on the page stands, with an error or without.
  if (isPending) return <LoadingLine>{t('Loading...', '加载中…')}</LoadingLine>;
  return (
    <section className="flex flex-col gap-5">
      <p className="text-[13px] text-kv-muted">
        {t('Kept by your AI as you talk. Read-only.', '由 AI 在对话中记录，只读。')}
        {memory?.updatedAt && ` · ${t('Updated', '更新于')} ${formatDateTime(memory.updatedAt, language)}`}
      </p>
      {error && (
        <LoadFailure language={language} onRetry={refetch}>
          {coreMemoryFailure(reason(error, 'fetch_failed'), t)}
        </LoadFailure>
      )}
      <AssistantIdentity content={memory?.content ?? {}} />
      <IcebreakerCard />
      {memory && isNothingRecorded(memory.content) && (
        <p className="max-w-[75ch] text-sm text-kv-body">
          {t(
            'Your AI has not recorded anything yet. As you chat, it remembers your name, preferences, projects and the rules you agree on, and they appear here.',
            'AI 还没有记录内容。随着对话，它会记住你的名字、偏好、项目和你们约定的规则，并显示在这里。',
          )}
        </p>
      )}
      {memory && (
        <div className="grid items-start gap-4 lg:grid-cols-2">
          {coreMemorySections.map((section) => (
            <CoreMemorySectionCard key={section.title[0]} section={section} content={memory.content} />
          ))}
        </div>
      )}
    </section>
  );
}
