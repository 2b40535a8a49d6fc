import type { Person, Store } from '../store.ts';

/** What anybody may know of a person, for the card that opens at their name. */
export function publicProfile({ people }: Store, id: number | undefined) {
  const person = people.find((one) => one.id === id) as (Person & { skills?: string[] }) | undefined;
  if (!person) return undefined;
  const { username, avatar, userType, gender, skills } = person as Person & Record<string, unknown>;
  return { id, username, avatar, userType, gender, skills };
}
