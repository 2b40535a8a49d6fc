/*
 * Shows a dialog with the user's own or the public templates, from which one is picked for a form.
 * TemplateModal owns the shelf, the search text and the selection; Templates fetches the matching
 * list and draws one TemplateChoice for each entry. A click on an entry only stores it as the
 * selection. The button at the bottom hands it to the caller and closes the dialog.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { logFailure } from '../../core/api/logFailure';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { Input } from '../../core/ui/controls/fields';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { KovaloSpinner } from '../../core/ui/loading/Spinner';
import type { TaskTemplate } from './records';
import { getTemplates, type TemplateShelf } from './templates';
import { difficultyOf } from './vocabulary';

/**
 * The first of each pair is the shelf name that reaches getTemplates and picks the text from
 * nothingOn.
 */
const shelves = [
  ['my', '📁 My Templates'],
  ['public', '🌍 Public Templates'],
] as const;

const nothingOn = {
  my: 'Save a task as template when creating',
  public: 'No public templates available',
};

interface TemplateModalProps {
  isOpen: boolean;
  onClose: () => void;
  /**
   * Called on "Use This Template", not when an entry is clicked, and before onClose.
   */
  onSelect: (template: TaskTemplate) => void;
  /** Which form the template is for. */
  templateType?: 'task' | 'skill';
  title?: string;
}

/** Lets the user pick a template. While it is closed it keeps what was searched and chosen. */
export function TemplateModal({
  isOpen,
  onClose,
  onSelect,
  templateType = 'task',
  title = 'Select Template',
}: TemplateModalProps) {
  const [shelf, setShelf] = useState<TemplateShelf>('my');
  const [search, setSearch] = useState('');
  // Holds the whole template rather than its id, because the list on show may no longer contain it
  // after another search or shelf.
  const [selected, setSelected] = useState<TaskTemplate>();
  // Has to stand below the useState calls: React needs the same hooks on each render, and this
  // component stays mounted while closed, which is what keeps the three values. Templates is
  // unmounted meanwhile.
  if (!isOpen) return null;

  // Leaves the selection in place, so the next opening starts with the same template chosen.
  function use(template: TaskTemplate) {
    onSelect(template);
    onClose();
  }

  return (
    <Modal
      title={title}
      lang="en"
      closeLabel="Close"
      size="lg"
      onClose={onClose}
      className="scroll-pt-20 scroll-pb-24"
    >
      <div className="flex flex-col items-start gap-3">
        <ChoiceButtons label="Templates" options={shelves} value={shelf} onChange={setShelf} />
        <Input
          aria-label="Search templates......"
          placeholder="Search templates......"
          value={search}
          onChange={({ target }) => setSearch(target.value)}
        />
      </div>
      <Templates
        shelf={shelf}
        type={templateType}
        search={search}
        selected={selected}
        onSelect={setSelected}
      />
      <DialogActions className="sticky -bottom-6 -mx-6 -mb-6 bg-white px-6 py-4">
        <Button variant="ghost" onClick={onClose}>
          Cancel
        </Button>
        <Button disabled={!selected} onClick={() => selected && use(selected)}>
          Use This Template
        </Button>
      </DialogActions>
    </Modal>
  );
}

interface TemplatesProps {
  shelf: TemplateShelf;
  type: string;
  search: string;
  /**
   * May be a template that is not in the current list; then no entry is marked, but it can still
   * be used.
   */
  selected: TaskTemplate | undefined;
  onSelect: (template: TaskTemplate) => void;
}

function Templates({ shelf, type, search, selected, onSelect }: TemplatesProps) {
  // A search of nothing but spaces becomes '' and counts as no search. Otherwise the text goes out
  // as typed: ' web' keeps its leading space.
  const words = search.trim() && search;
  // Everything the request depends on is in the key, so a new type, shelf or search text gets a
  // result of its own and a late answer to an earlier search cannot replace the current one.
  const { data, isFetching, refetch } = useQuery({
    queryKey: ['templates to pick', type, shelf, words],
    // Asks for at most 50 entries. Spreading an empty words adds no search parameter.
    queryFn: () =>
      getTemplates(shelf, type, { limit: 50, ...(words && { search: words }) }).catch(
        logFailure('Failed to load templates:'),
      ),
  });
  // Fetching comes first: the spinner replaces the list even when older data is being refreshed.
  // Once it ends, having no data means failure, while an empty array means that the shelf has
  // nothing to offer.
  return (
    <div className="mt-4 min-h-72">
      {isFetching && (
        <div role="status" aria-label="Loading..." className="flex justify-center py-20">
          <KovaloSpinner size={36} />
        </div>
      )}
      {!isFetching && !data && (
        <LoadFailure language="en" onRetry={refetch}>
          The templates could not be loaded.
        </LoadFailure>
      )}
      {!isFetching && data?.length === 0 && (
        <EmptyState sign="📄" title="No templates yet" description={nothingOn[shelf]} />
      )}
      {!isFetching && data && (
        <ul className="grid gap-3 sm:grid-cols-2">
          {drawEach(data, (template) => (
            <li key={template.id} className="min-w-0">
              <TemplateChoice
                template={template}
                isSelected={template.id === selected?.id}
                onSelect={() => onSelect(template)}
              />
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}

interface TemplateChoiceProps {
  template: TaskTemplate;
  isSelected: boolean;
  /**
   * Takes no argument, as Templates has already bound the entry's template to it.
   */
  onSelect: () => void;
}

function TemplateChoice({ template, isSelected, onSelect }: TemplateChoiceProps) {
  const { usageCount = 0, difficulty, category } = template;
  // Uses ||, so an empty descriptionTemplate also falls back to the description.
  const text = template.descriptionTemplate || template.description;
  // Missing facts are filtered out before joining: a task with a difficulty unknown to
  // difficultyOf and no deadline reads 'Task · Hard'. Any type other than 'task' is shown as
  // 'Skill'.
  const facts = [
    template.type && (template.type === 'task' ? 'Task' : 'Skill'),
    difficulty && (difficultyOf(difficulty)?.text ?? 'Hard'),
    template.deadline,
  ];
  // aria-pressed tells assistive technology about the choice and also switches the styling through
  // the aria-pressed: classes, so the two cannot drift apart.
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      onClick={onSelect}
      className={mergeClasses(
        'flex h-full w-full flex-col items-start gap-2 rounded-2xl border border-kv-line p-4 text-left text-sm',
        'transition-colors hover:bg-kv-soft aria-pressed:border-kv-ink aria-pressed:bg-kv-soft aria-pressed:ring-1 aria-pressed:ring-kv-ink',
      )}
    >
      <span className="flex w-full gap-3">
        <span className="min-w-0 flex-1 font-semibold wrap-anywhere">
          {template.titleTemplate || template.title || '无标题'}
        </span>
        {usageCount > 0 && <span className="shrink-0 text-kv-muted">⭐ {usageCount}</span>}
      </span>
      {text && <span className="line-clamp-2 wrap-anywhere text-kv-body">{text}</span>}
      <span className="text-[13px] text-kv-muted">{facts.filter(Boolean).join(' · ')}</span>
      {category && <Badge className="mt-auto">{category}</Badge>}
    </button>
  );
}
