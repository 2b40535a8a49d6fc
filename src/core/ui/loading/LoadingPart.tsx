import { LoadingSpinner } from './Spinner';

/** Stands in the place of a list that is on its way, on pages that speak English to everybody. */
export const LoadingPart = () => (
  <div role="status" aria-label="Loading..." className="flex justify-center py-16">
    <LoadingSpinner size="lg" />
  </div>
);
