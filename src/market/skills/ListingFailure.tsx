import { isNotFound } from '../../core/api/errors';
import { buttonClasses } from '../../core/ui/controls/Button';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { PageMain } from '../../core/ui/controls/PageMain';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';

export const BackToSkills = () => (
  <ScreenLink to="/skills" className={buttonClasses('secondary')}>
    BackSkillsList
  </ScreenLink>
);

interface ListingFailureProps {
  error: unknown;
  /** What a page says of a listing that doesn't exist. */
  missing: string;
  onRetry: () => unknown;
}

/** Stands in the place of a page whose listing isn't there, or can't be loaded now. */
export const ListingFailure = ({ error, missing, onRetry }: ListingFailureProps) => (
  <PageMain lang="en" className="max-w-3xl">
    {isNotFound(error) ? (
      <EmptyState title={missing} action={<BackToSkills />} />
    ) : (
      <LoadFailure language="en" onRetry={onRetry}>
        The skill could not be loaded.
      </LoadFailure>
    )}
  </PageMain>
);
