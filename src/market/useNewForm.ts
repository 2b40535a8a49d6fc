import { useState } from 'react';
import { useSearchParams } from 'react-router';
import { useWaitingForm, type WithoutSecrets } from '../core/session/useWaitingForm';

/** Each template has a form of its own, so that none takes the place of another. */
const placeOf = (kind: string, templateId: string) => `${kind} ${templateId}`;

const useLastTemplate = (kind: string) => useWaitingForm(`template of ${kind}`, { templateId: '' });

/**
 * The template with which something new begins, as the address names it. The way back from a verified address or a
 * top-up may not: where no form without a template waits, it is then that of the one that was filled in last.
 */
export function useTemplateId(kind: string) {
  const { templateId } = useLastTemplate(kind).form;
  const { isChanged } = useWaitingForm(placeOf(kind, ''), {});
  const [last] = useState(isChanged ? '' : templateId);
  return useSearchParams()[0].get('templateId') ?? last;
}

/** The waiting form of what is new in a market. */
export function useNewForm<Form extends object>(
  kind: string,
  templateId: string,
  empty: Form & WithoutSecrets<Form>,
) {
  const last = useLastTemplate(kind);
  const { change, forget, forgetFound, ...rest } = useWaitingForm<Form>(placeOf(kind, templateId), empty);
  return {
    ...rest,
    change(changes: Partial<Form>) {
      last.change({ templateId });
      change(changes);
    },
    forget() {
      last.forget();
      forget();
    },
    forgetFound() {
      last.forget();
      forgetFound();
    },
  };
}
