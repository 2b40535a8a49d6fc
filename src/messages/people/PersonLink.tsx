import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { path } from '../../core/api/path';
import { useSession } from '../../core/session/session';
import { UserCard } from './UserCard';
import type { CardUser } from './UserCardContent';

interface PersonLinkProps {
  user: CardUser | null | undefined;
  className?: string;
  /** The name or the picture. */
  children: ReactNode;
}

/** Somebody's name or picture, which leads to their profile: guests sign in on the way. */
export const ProfileLink = ({ user, ...rest }: PersonLinkProps) =>
  user?.id ? <Link to={path`/user/${user.id}`} {...rest} /> : <span {...rest} />;

/**
 * Somebody's name or picture, which shows their card. Guests get no more; users get to the profile, too, as the keyboard
 * has no pointer.
 */
export function PersonLink({ user, ...rest }: PersonLinkProps) {
  const isSignedIn = useSession((state) => state.user !== null);
  return (
    <UserCard user={user}>{isSignedIn ? <ProfileLink user={user} {...rest} /> : <span {...rest} />}</UserCard>
  );
}
