import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { apply } from '../../core/api/queries';
import { setUser } from '../../core/session/session';
import { userIdOf } from '../../core/session/user';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import {
  type BasicForm,
  basicFormOf,
  linkFormOf,
  type SocialLinks,
  saveProfile,
  type UserProfile,
} from './profile';

interface Edits {
  basicEdits: Partial<BasicForm> | null;
  linkEdits: Partial<SocialLinks> | null;
}

/**
 * Editing of the own profile. Every save sends the whole profile: what is shown, with what has been typed so far.
 * `basicEdits` and `linkEdits` hold only what was typed and are null outside their edit modes.
 */
export function useProfileEditor(key: QueryKey, user: UserProfile) {
  const { form: edits, change } = useWaitingForm<Edits>(`profile ${userIdOf(user)}`, {
    basicEdits: null,
    linkEdits: null,
  });
  const { basicEdits, linkEdits } = edits;
  const [saving, setSaving] = useState(false);
  const basic = { ...basicFormOf(user), ...basicEdits };
  const links = { ...linkFormOf(user), ...linkEdits };

  /** Sends changes, then shows the saved profile here and wherever the signed-in user appears. */
  async function send(changes: object) {
    const saved = await saveProfile(changes);
    await apply<{ user?: UserProfile }>(key, (loaded) => ({ ...loaded, user: saved }));
    setUser(saved);
  }

  return {
    basic,
    basicEdits,
    editBasic: (basicEdits: Edits['basicEdits']) => change({ basicEdits }),
    links,
    linkEdits,
    editLinks: (linkEdits: Edits['linkEdits']) => change({ linkEdits }),
    /** A whole save is on its way; no other may start. */
    saving,
    async save(skills = user.skills ?? []) {
      setSaving(true);
      try {
        await send({ ...basic, skills, socialLinks: links });
      } finally {
        setSaving(false);
      }
    },
    saveAvatar: (avatar: string) => send({ avatar }),
  };
}

export type ProfileEditor = ReturnType<typeof useProfileEditor>;
