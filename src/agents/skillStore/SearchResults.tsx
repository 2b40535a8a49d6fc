/*
 * Shows one search answer as two shelves, reviewed skills first and ClawHub below. The reviewed
 * shelf is left out when it is empty, while the ClawHub shelf stays and says that it is
 * unreachable or has no results. Both give their items to `StoreItems` with the same shelf props,
 * so an item can be checked from here just as from the catalogue.
 */
import type { ReactNode } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { StoreItems, type StoreShelf } from './StoreItems';
import type { SkillSearchResults } from './skills';

interface SearchResultsProps extends StoreShelf {
  results: SkillSearchResults;
  /**
   * Called by the button that leads back to the catalogue; the owner of `results` has to clear
   * them.
   */
  onLeave: () => void;
}

/** What was found among the reviewed skills and in the registry. */
export function SearchResults({
  results: { kovalo, clawhub, clawhubError },
  onLeave,
  ...shelf
}: SearchResultsProps) {
  const t = useChatText();
  return (
    <div className="flex flex-col gap-4">
      <p className="flex flex-wrap justify-between gap-x-4 gap-y-1">
        <span role="status" className="font-medium">
          {t('Search results', '搜索结果')}
        </span>
        <button type="button" onClick={onLeave} className="font-medium underline underline-offset-4">
          {t('Back to official catalog', '返回官方目录')}
        </button>
      </p>
      {kovalo.length > 0 && (
        <Shelf title={t('Kovalo reviewed', 'Kovalo 已审核')}>
          <StoreItems items={kovalo} {...shelf} />
        </Shelf>
      )}
      <Shelf title="ClawHub">
        {clawhubError ? (
          <p className="py-2 text-kv-muted">
            {t('ClawHub is not reachable right now.', 'ClawHub 暂时无法访问。')}
          </p>
        ) : (
          !clawhub.length && <p className="py-2 text-kv-muted">{t('No results.', '没有结果。')}</p>
        )}
        <StoreItems items={clawhub} {...shelf} />
      </Shelf>
    </div>
  );
}

/**
 * The title is both the visible heading and the name that assistive technology gives to the
 * section.
 */
const Shelf = ({ title, children }: { title: string; children: ReactNode }) => (
  <section aria-label={title}>
    <h5 className="text-[15px] font-semibold">{title}</h5>
    {children}
  </section>
);
