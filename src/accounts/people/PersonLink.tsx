import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { path } from '../../core/api/path';
import { useSession } from '../../core/session/session';
import { UserCard } from './UserCard';
import type { CardUser } from './UserCardContent';

interface PersonLinkProps {
  user: CardUser | null | undefined;
  className?: string;
  /** Guests get to the profile, too, after they have signed in. */
  forGuests?: boolean;
  /** The name or the picture. */
  children: ReactNode;
}

/** Somebody's name or picture, which opens their card. Users get to the profile, too: the keyboard has no pointer. */
export function PersonLink({ user, className, forGuests = false, children }: PersonLinkProps) {
  const isSignedIn = useSession((state) => state.user !== null);
  const isLink = (isSignedIn || forGuests) && Boolean(user?.id);
  return (
    <UserCard user={user}>
      {isLink ? (
        <Link to={path`/user/${user?.id ?? ''}`} className={className}>
          {children}
        </Link>
      ) : (
        <span className={className}>{children}</span>
      )}
    </UserCard>
  );
}
