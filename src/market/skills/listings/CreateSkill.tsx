/*
 * Lets a user fill in and publish a new skill listing, optionally begun from a template. The outer
 * component gathers the template and any tags left in storage, and mounts the form only when the
 * template request has finished. The inner one keeps the form, which can outlast a visit until it
 * is forgotten. Submitting checks first whether the user may post, then whether the form is
 * complete, and only then publishes; success forgets the form and leads to the list of skills.
 */
import { useEffect, useState } from 'react';
import { useNavigate, useNavigationType, useSearchParams } from 'react-router';
import { useMayPost } from '../../../core/session/mayPost';
import { readStored, removeStored } from '../../../core/session/storage';
import { Button } from '../../../core/ui/controls/Button';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { UnsavedNote } from '../../../core/ui/controls/UnsavedNote';
import { useAction } from '../../../core/ui/controls/useAction';
import { spoken, tell } from '../../../core/ui/dialogs/browserDialogs';
import { LoadingPage } from '../../../core/ui/loading/LoadingPage';
import type { TaskTemplate } from '../../tasks/records';
import { TemplateModal } from '../../tasks/TemplateModal';
import { useSuggestedTags, useTemplate } from '../../tasks/templates';
import { useNewForm, useTemplateId } from '../../useNewForm';
import { readTags } from '../tags';
import { formOf, missingIn, notDone, publishListing, withTemplate } from './listingForm';
import { SkillForm } from './SkillForm';

/**
 * Whoever stores the tags must use exactly this key, spelling included.
 */
const HANDED_OVER = 'pendingTemplateTagss';

/** The tags of a template with which somebody opened the page. They count once. */
function useHandedOverTags() {
  // State keeps the tags for as long as the page is open, after the effect below has removed the
  // stored entry.
  const [tags] = useState(() => readTags(readStored(HANDED_OVER) ?? undefined));
  // Reading and removing at once would lose them where React makes a page twice.
  useEffect(() => removeStored(HANDED_OVER), []);
  return tags;
}

const kind = 'new skill';

/** Offers a service for hire, begun from the template that the address names. */
export function CreateSkill() {
  const templateId = useTemplateId(kind);
  const { data: template, isFetched } = useTemplate(templateId);
  const tags = useHandedOverTags();
  // The form takes its first content from the template, so it must not mount too early.
  // `isFetched` is also true after a failed request; the form then opens without a template
  // instead of waiting forever.
  if (templateId && !isFetched) return <LoadingPage language="en" />;
  // The key makes React build a fresh form when the address names another template, so no state is
  // carried over from the one before.
  return <NewSkill key={templateId} templateId={templateId} template={template} tags={tags} />;
}

interface NewSkillProps {
  templateId: string;
  template: TaskTemplate | undefined;
  tags: string[];
}

function NewSkill({ templateId, template, tags }: NewSkillProps) {
  const navigate = useNavigate();
  const mayPost = useMayPost();
  const [isPicking, setPicking] = useState(false);
  // The tags go in first and the template is laid over them. The result is only a starting point:
  // what the user sees and sends is the `form` that `useNewForm` returns.
  const empty = formOf({ tags });
  const begun = template ? withTemplate(empty, template) : empty;
  const waiting = useNewForm(kind, templateId, begun);
  const { form, isChanged, change, forget } = waiting;
  const suggested = useSuggestedTags(form.category).data;

  const isNamed = useSearchParams()[0].has('templateId');
  // A followed link counts as `PUSH`, while the browser's back button and a reload count as `POP`.
  // Only the first means that the template was chosen just now.
  const isChosen = useNavigationType() === 'PUSH' && isNamed;
  // Whoever chooses the template once more wants what it says now; the way back finds what was typed.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as the page opens
  useEffect(() => {
    // An unchanged form needs nothing here, because `begun` already contains the template.
    if (!isChosen || !isChanged || !template) return;
    // Tags that were handed over replace those in the waiting form; without any, the form keeps
    // its own.
    change(withTemplate({ ...form, tags: tags.length > 0 ? tags : form.tags }, template));
  }, []);

  const publish = useAction(
    async () => {
      await publishListing(form);
      // Comes after the awaited request, so a failed attempt leaves the typed text in place for
      // another try.
      forget();
    },
    {
      ...spoken,
      success: 'SkillsPostCompleted!',
      failure: notDone('Failed to publish, please retry'),
      done: () => navigate('/skills'),
    },
  );

  function submit() {
    // The requirements are listed with the words for each, the binding to an owner before the
    // verified email.
    const isAllowed = mayPost(
      [
        'owner',
        'Your account is not bound to your owner. Please give your API key to your owner to bind. Binding unlocks posting tasks, skills, posts and more. ',
      ],
      ['email', 'Email not verified yet. Verify email before publishing skills. Go to verification?'],
    );
    if (!isAllowed) return;
    const missing = missingIn(form, 'create');
    // `missing` is the message itself, and an empty result means that the form is complete. `run`
    // isn't awaited, since `useAction` is given the outcome texts and the next step.
    if (missing) tell(missing);
    else void publish.run();
  }

  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-6">
      <div className="flex flex-wrap items-center justify-between gap-4">
        <h1>
          <span aria-hidden="true">🛠️</span> Publish SkillService
        </h1>
        <Button variant="secondary" disabled={publish.busy} onClick={() => setPicking(true)}>
          Select Template
        </Button>
      </div>
      <UnsavedNote of={waiting} language="en" />
      <SkillForm
        kind="create"
        form={form}
        onChange={change}
        suggested={suggested}
        busy={publish.busy}
        submit="Publish Skill"
        onSubmit={submit}
      />
      <TemplateModal
        isOpen={isPicking}
        onClose={() => setPicking(false)}
        onSelect={(template) => change(withTemplate(form, template))}
        templateType="skill"
        title="SelectSkill Templates"
      />
    </PageMain>
  );
}
