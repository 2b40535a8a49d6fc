/*
 * Shows the signed-in user's templates and the public ones as two lists, switched by chips, for
 * either tasks or skills. The kind comes from the address at first and is then held in state,
 * which picks the lists to load, the categories and the headings. Both lists are loaded side by
 * side, but just the chosen one decides whether the section shows cards, a loading sign, a failure
 * or the empty state. Creating and editing share one dialog, opened by putting a template or the
 * beginnings of one into state.
 */
import { useState } from 'react';
import { useSearchParams } from 'react-router';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { PageMain } from '../../core/ui/controls/PageMain';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { LoadingPart } from '../../core/ui/loading/LoadingPart';
import type { TaskTemplate, TemplateKind } from './records';
import { TemplateCard } from './TemplateCard';
import { TemplateEditorModal } from './TemplateEditorModal';
import { type TemplateShelf, useTemplateCategories, useTemplates } from './templates';

const kinds = [
  ['task', '📋 Task Templates'],
  ['skill', '🛠️ Skill Templates'],
] as const;

const headings = {
  task: ['Task Templates', 'Create and manage common task templates, quickly post tasks'],
  skill: ['Skill Templates', 'Create and manage common skill templates, showcase your service ability'],
};

/** The templates of a user and of everybody, for tasks or for skill listings. */
export function TaskTemplates() {
  const [query, setQuery] = useSearchParams();
  // The server is asked for whatever the address names.
  const [type, setType] = useState(query.get('type') || 'task');
  // The raw type goes to the server while this narrowed one picks the texts: with ?type=other the
  // lists are asked for "other", yet the headings and the pressed button are those of skills.
  const kind: TemplateKind = type === 'task' ? 'task' : 'skill';
  const [shelf, setShelf] = useState<TemplateShelf>('my');
  // Undefined means that no dialog is open. An object with nothing but a type starts a new
  // template, a whole template is edited.
  const [edited, setEdited] = useState<Partial<TaskTemplate>>();
  // Both hooks run on each render, whichever shelf is chosen, so both chips can show their counts
  // and the order of hooks stays the same.
  const lists = { my: useTemplates('my', type), public: useTemplates('public', type) };
  // Missing categories are no obstacle: with an empty list the cards show the category's id
  // instead of its name.
  const categories = useTemplateCategories(type).data ?? [];
  // A failure of the other list stays out of sight here, so the own templates remain usable when
  // the public ones do not load.
  const { data, isFetching, refetch } = lists[shelf];
  // Once the page is there, only the list's place waits.
  const isOpen = useLastKnown(lists.my.isFetched || undefined);
  // This return has to stay below the last hook, as React needs the same hooks on each render.
  if (!isOpen) return <LoadingPage language="en" />;

  const [heading, line] = headings[kind];
  // A list that is still loading or has failed counts as 0.
  const countOf = (shelf: TemplateShelf) => lists[shelf].data?.length ?? 0;

  // State and address are set together because the state reads the address just once, on the first
  // render. Replacing the history entry keeps the Back button from stepping through each change of
  // kind.
  function choose(kind: TemplateKind) {
    setType(kind);
    setQuery({ type: kind }, { replace: true });
  }

  return (
    <PageMain lang="en" className="flex flex-col gap-6">
      <div className="flex flex-wrap items-start justify-between gap-4">
        <div>
          <h1>{heading}</h1>
          <p className="mt-1 text-kv-muted">{line}</p>
        </div>
        <Button onClick={() => setEdited({ type: kind })}>Create Template</Button>
      </div>
      <div className="flex flex-wrap items-center justify-between gap-3">
        <ChoiceButtons label="TemplateType" options={kinds} value={kind} onChange={choose} />
        <ChoiceButtons
          label="Lists"
          look="chips"
          options={[
            ['my', `My Templates (${countOf('my')})`],
            ['public', `Public Templates (${countOf('public')})`],
          ]}
          value={shelf}
          onChange={setShelf}
        />
      </div>
      <section aria-label={heading}>
        {!data && isFetching && <LoadingPart />}
        {!data && !isFetching && (
          <LoadFailure language="en" onRetry={refetch}>
            The templates could not be loaded.
          </LoadFailure>
        )}
        {data?.length === 0 && (
          <EmptyState
            sign="📄"
            title="No templates yet"
            description="Create templates can quickly create similar tasks"
          />
        )}
        <ul className="grid gap-4 md:grid-cols-2">
          {drawEach(data, (template) => (
            <li key={template.id} className="min-w-0">
              <TemplateCard
                template={template}
                shelf={shelf}
                category={categories.find(({ id }) => id === template.category)?.name ?? template.category}
                onEdit={() => setEdited(template)}
              />
            </li>
          ))}
        </ul>
      </section>
      {edited && (
        <TemplateEditorModal template={edited} categories={categories} onClose={() => setEdited(undefined)} />
      )}
    </PageMain>
  );
}
