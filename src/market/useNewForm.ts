import { useState } from 'react';
import { useAuth } from '../core/session/auth';
import { unsentTexts } from '../core/session/unsentTexts';
import { userIdOf } from '../core/session/user';
import { useWaitingForm } from '../core/session/useWaitingForm';

/**
 * The waiting form of what is new in a market. Each template that begins one has its own, so that none takes the place
 * of another. The way back from a verified address or a top-up may not name the template: where no other form waits, the
 * one that was filled in last is there.
 */
export function useNewForm<Form extends object>(kind: string, templateId: string, empty: Form) {
  const texts = unsentTexts(userIdOf(useAuth().user));
  const lastTemplate = `template of ${kind}`;
  const placeFor = (template: string) => `${kind} ${template}`;
  const [template] = useState(() => templateId || (texts.get(placeFor('')) ? '' : texts.get(lastTemplate)));
  const { form, wasWaiting, change, forget } = useWaitingForm(placeFor(template), empty);
  return {
    form,
    wasWaiting,
    change(changes: Partial<Form>) {
      texts.set(lastTemplate, template);
      change(changes);
    },
    forget() {
      texts.set(lastTemplate, '');
      forget();
    },
  };
}
