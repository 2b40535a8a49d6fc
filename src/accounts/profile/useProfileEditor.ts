import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { apply } from '../../core/api/queries';
import { setUser } from '../../core/session/session';
import { userIdOf } from '../../core/session/user';
import { useWaitingForm, type WithoutSecrets } from '../../core/session/useWaitingForm';
import { basicFormOf, linkFormOf, saveProfile, type UserProfile } from './profile';

/** A card that shows what is stored, until somebody edits it. */
function useCardForm<Form extends object>(place: string, stored: Form & WithoutSecrets<Form>) {
  const waiting = useWaitingForm<Form>(place, stored);
  const [isOpen, setOpen] = useState(waiting.isChanged);
  return {
    ...waiting,
    /** What was typed while a save was on its way keeps the card open. */
    isEdited: isOpen || waiting.isChanged,
    edit: () => setOpen(true),
    close: () => setOpen(false),
    cancel() {
      waiting.forget();
      setOpen(false);
    },
  };
}

/** Editing of the own profile. Every save sends the whole profile: what is shown, with what has been typed so far. */
export function useProfileEditor(key: QueryKey, user: UserProfile) {
  const id = userIdOf(user);
  const basic = useCardForm(`basic information of user ${id}`, basicFormOf(user));
  const links = useCardForm(`social links of user ${id}`, linkFormOf(user));
  const [saving, setSaving] = useState(false);

  /** Sends changes, then shows the saved profile here and wherever the signed-in user appears. */
  async function send(changes: object) {
    const saved = await saveProfile(changes);
    await apply<{ user?: UserProfile }>(key, (loaded) => ({ ...loaded, user: saved }));
    setUser(saved);
  }

  return {
    basic,
    links,
    /** A whole save is on its way; no other may start. */
    saving,
    async save(skills = user.skills ?? []) {
      setSaving(true);
      try {
        await send({ ...basic.form, skills, socialLinks: links.form });
        basic.forget();
        links.forget();
      } finally {
        setSaving(false);
      }
    },
    saveAvatar: (avatar: string) => send({ avatar }),
  };
}

export type ProfileEditor = ReturnType<typeof useProfileEditor>;
