/*
 * Shows the reviewed skills of the catalogue with a row of category chips above them. The record
 * from `useSkillCatalog` gives both the items and the categories; the chosen chip is kept here and
 * filters the items before `StoreItems` draws them. The shelf props are passed through untouched.
 */
import { useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { StoreItems, type StoreShelf } from './StoreItems';
import { useSkillCatalog } from './skillStore';

/** What the platform has reviewed, by category. */
export function OfficialCatalog(shelf: StoreShelf) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  const { data, isError, refetch } = useSkillCatalog(teamId);
  // 'all' is the value of the extra first chip and switches the filter off, so no category may use
  // it as its id. The count in the heading is of all items, whatever is chosen.
  const [category, choose] = useState('all');
  if (!data) {
    if (!isError) return <LoadingLine>{t('Loading…', '读取中…')}</LoadingLine>;
    return (
      <LoadFailure language={language} onRetry={refetch}>
        {t('Could not load the official catalog.', '没能读取官方目录。')}
      </LoadFailure>
    );
  }
  const { items, categories } = data;
  // An empty catalogue draws nothing at all, neither heading nor chips.
  if (!items.length) return null;
  return (
    <section className="flex flex-col gap-3">
      <div>
        <h5 className="text-[15px] font-semibold">
          {t('Kovalo Official Production Skills', 'Kovalo 官方生产级技能库')}
        </h5>
        <p className="mt-0.5 text-[13px] text-kv-muted">
          {t(`${items.length} reviewed skills`, `共 ${items.length} 个已审核技能`)}
        </p>
      </div>
      <ChoiceButtons
        label={t('Category', '分类')}
        look="chips"
        options={[['all', t('All', '全部')], ...categories.map(({ id, en, zh }) => [id, t(en, zh)] as const)]}
        value={category}
        onChange={choose}
      />
      <StoreItems
        items={category === 'all' ? items : items.filter((item) => item.category === category)}
        {...shelf}
      />
    </section>
  );
}
