/*
 * Puts a spinner into the page's main area as a status, whose name is worded in `language` if the
 * caller gives one.
 */
import { type Language, useText } from '../session/language';
import { PageMain } from './PageMain';
import { LoadingSpinner } from './Spinner';

/** A page that waits for its first records. */
export function LoadingPage({ language }: { language?: Language }) {
  const t = useText(language);
  return (
    <PageMain role="status" aria-label={t('Loading…', '正在加载…')} className="flex justify-center py-24">
      <LoadingSpinner />
    </PageMain>
  );
}
