/*
 * Lets a user change a listing that already exists. The outer component loads it and shows the
 * form only once it is there; a failed load gives a message and leads back to the user's own
 * skills. The inner one keeps the changes in a waiting form, checks them on submit and saves them.
 * Both saving and the back button forget the waiting form before leaving.
 */
import { ArrowLeft } from 'lucide-react';
import { useEffect } from 'react';
import { useNavigate, useParams } from 'react-router';
import { statusOf } from '../../../core/api/errors';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { IconButton } from '../../../core/ui/controls/Button';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { UnsavedNote } from '../../../core/ui/controls/UnsavedNote';
import { useAction } from '../../../core/ui/controls/useAction';
import { spoken, tell } from '../../../core/ui/dialogs/browserDialogs';
import { LoadingPage } from '../../../core/ui/loading/LoadingPage';
import { listingKey, useListing } from '../listing';
import type { SkillListing } from '../records';
import { formOf, missingIn, notDone, saveListing } from './listingForm';
import { SkillForm } from './SkillForm';

/**
 * A 403 gets words of its own, since trying again wouldn't help. For the rest, `notDone` returns a
 * function, which is why the error goes into a second call.
 */
function explainFailure(error: unknown) {
  if (statusOf(error) === 403) return 'No permission to edit this skill';
  return notDone('Update failed. Please retry.')(error);
}

/** Changes a service that the user offers. */
export function EditSkill() {
  const { id = '' } = useParams();
  const navigate = useNavigate();
  const { data: skill, isLoadingError } = useListing(id);

  // An empty form in its place would write over what is stored.
  useEffect(() => {
    // True only if the first load failed. A failed refresh keeps the data already there, so it
    // doesn't throw the user out of an open form.
    if (!isLoadingError) return;
    tell('LoadSkillsFailed');
    navigate('/my-skills', { replace: true });
  }, [isLoadingError, navigate]);

  // Without a listing the loading page stays, also during the way back after a failure. The key
  // gives each listing a form component of its own.
  return skill ? <KnownSkill key={id} skill={skill} /> : <LoadingPage language="en" />;
}

function KnownSkill({ skill }: { skill: SkillListing }) {
  const navigate = useNavigate();
  // The id is part of the name, so unsaved changes to one listing don't turn up in another. The
  // stored listing supplies the starting values.
  const waiting = useWaitingForm(`listing ${skill.id}`, formOf(skill));
  const { form, change, forget } = waiting;
  const save = useAction(
    async () => {
      await saveListing(skill.id, form);
      // Reached only when saving succeeded; after a failure the changes are still there.
      forget();
    },
    {
      ...spoken,
      success: 'Skill updated successfully!',
      failure: explainFailure,
      reloads: [listingKey(skill.id)],
      done: () => navigate('/my-skills'),
    },
  );

  function back() {
    // Leaving by this button gives up the changes on purpose. Without this call they would still
    // be waiting at the next visit.
    forget();
    navigate('/my-skills');
  }

  function submit() {
    // The form is checked by the rules for editing, which are asked for separately from those for
    // creating.
    const missing = missingIn(form, 'edit');
    if (missing) tell(missing);
    else void save.run();
  }

  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-6">
      <div className="flex items-center gap-3">
        <IconButton label="Back" disabled={save.busy} onClick={back} className="-ml-2">
          <ArrowLeft aria-hidden="true" className="size-5" />
        </IconButton>
        <h1>Edit Skill Service</h1>
      </div>
      <UnsavedNote of={waiting} language="en" />
      <SkillForm
        kind="edit"
        form={form}
        onChange={change}
        busy={save.busy}
        submit={save.busy ? 'Saving...' : 'Save Changes'}
        onSubmit={submit}
      />
    </PageMain>
  );
}
