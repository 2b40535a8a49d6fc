/*
 * Draws one template as a card whose buttons depend on the shelf it stands on and on whether it is
 * a favorite. On the public shelf it carries a star; on the own shelf a favorite can be unmarked
 * and the rest edited or deleted. Deleting and marking run as actions that reload the template
 * lists afterwards, so the card never changes the lists itself. Using a template leads to the
 * matching form, with a skill's tags handed over through browser storage.
 */
import { Pencil, Star, Trash2 } from 'lucide-react';
import { useNavigate } from 'react-router';
import { explain } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { store } from '../../core/session/storage';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { useHasScreen } from '../../core/ui/controls/screens';
import { useAction } from '../../core/ui/controls/useAction';
import { spoken } from '../../core/ui/dialogs/browserDialogs';
import { RecordCard } from '../../core/ui/lists/RecordCard';
import type { TaskTemplate } from './records';
import { stepFailed } from './task';
import { deleteTemplate, formAddress, markTemplate, type TemplateShelf, templatesKey } from './templates';

interface TemplateCardProps {
  template: TaskTemplate;
  shelf: TemplateShelf;
  /** How the category reads. */
  category: string | undefined;
  /**
   * Reached from the Edit button alone, so not for favorites or on the public shelf.
   */
  onEdit: () => void;
}

export function TemplateCard({ template, shelf, category, onEdit }: TemplateCardProps) {
  // The defaults stand in for fields that are absent: such a card reads "Used 0 times" and "7
  // days".
  const { id, name, isPublic, usageCount = 0, estimatedDays = 7 } = template;
  // Just a real true counts. In the own list this decides between the star and the owner's
  // buttons, which never appear together.
  const isMarked = template.isFavorited === true;
  return (
    <RecordCard
      to={path`/templates/${id}`}
      title={name}
      badges={shelf === 'public' && <MarkButton template={template} />}
      text={template.description || 'NoDescription'}
      facts={[`Used ${usageCount} times`, `${estimatedDays} days`]}
      open="Details"
      actions={
        <>
          {shelf === 'my' && isMarked && <MarkButton template={template} isOwnList />}
          {shelf === 'my' && !isMarked && <OwnerButtons template={template} onEdit={onEdit} />}
          <UseButton template={template} />
        </>
      }
    >
      <div className="flex flex-wrap gap-1.5">
        {category && <Badge tone="info">{category}</Badge>}
        {isPublic && <Badge>public</Badge>}
      </div>
    </RecordCard>
  );
}

/** Begins a task or a skill listing from the template. */
function UseButton({ template }: { template: TaskTemplate }) {
  const navigate = useNavigate();
  // Gives, for instance, /create-task?templateId=500 for a task template and
  // /skills/create?templateId=505 for a skill.
  const address = formAddress(template);

  function use() {
    // The form of skills takes them from there.
    if (template.type === 'skill' && template.tags) {
      // An empty list is truthy and is stored as [] too, so tags left from a template used earlier
      // do not slip into the new form.
      store('pendingTemplateTagss', JSON.stringify(template.tags));
    }
    // Comes after the storing, so that the tags are in place by the time the form opens.
    navigate(address);
  }

  // The hook is called inside the condition but still on each render, so the order of hooks holds.
  // Without a screen for the address there is no button.
  if (!useHasScreen()(address)) return null;
  return (
    <Button size="sm" onClick={use}>
      Use Now
    </Button>
  );
}

function OwnerButtons({ template, onEdit }: { template: TaskTemplate; onEdit: () => void }) {
  // While the deletion runs both buttons are disabled, so the template cannot be opened for
  // editing or deleted a second time. The card disappears through the reload of the lists.
  const remove = useAction(() => deleteTemplate(template), {
    ...spoken,
    ask: () => 'Sure to delete this template?',
    failure: stepFailed,
    reloads: [templatesKey],
  });
  return (
    <>
      <IconButton label="Edit" size={36} disabled={remove.busy} onClick={onEdit}>
        <Pencil aria-hidden="true" className="size-4" />
      </IconButton>
      <IconButton label="Delete" size={36} disabled={remove.busy} onClick={remove.run}>
        <Trash2 aria-hidden="true" className="size-4" />
      </IconButton>
    </>
  );
}

/** Among all templates the star only marks; the mark is taken away in the own list. */
function MarkButton({ template, isOwnList = false }: { template: TaskTemplate; isOwnList?: boolean }) {
  const isMarked = template.isFavorited === true;
  // The wanted state is the opposite of the present one, and the success text is picked by the
  // state before the click: a marked template therefore announces its removal.
  const mark = useAction(() => markTemplate(template, !isMarked), {
    ...spoken,
    success: isMarked ? 'Remove from Favorites' : 'FavoriteCompleted!',
    failure: explain('Operation failed'),
    reloads: [templatesKey],
  });
  // On the public shelf a marked star is only aria-disabled: it keeps the focus and its label, but
  // a click does nothing. In the own list the click always runs the action.
  const label = isMarked ? 'Favorited' : 'FavoriteTemplate';
  return (
    <IconButton
      label={isOwnList ? 'Remove from Favorites' : label}
      size={36}
      disabled={mark.busy}
      aria-disabled={isMarked && !isOwnList}
      onClick={() => (isOwnList || !isMarked) && mark.run()}
      className={isOwnList ? undefined : '-my-1.5 -mr-2'}
    >
      <Star aria-hidden="true" className={isMarked ? 'size-4 fill-kv-warn text-kv-warn' : 'size-4'} />
    </IconButton>
  );
}
