import { buttonClasses } from '../core/ui/controls/Button';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { ScreenLink } from '../core/ui/controls/ScreenLink';

interface MyListEmptyStateProps {
  /** An emoji. */
  icon: string;
  title: string;
  desc: string;
  /** Where the list can be filled. */
  to: string;
}

/** Stands in the place of an empty list of the user's own things. */
export const MyListEmptyState = ({ icon, title, desc, to }: MyListEmptyStateProps) => (
  <EmptyState
    sign={icon}
    title={title}
    description={desc}
    action={
      <ScreenLink to={to} className={buttonClasses()}>
        Go to
      </ScreenLink>
    }
  />
);
