import { useMutation } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { ChoiceButtons } from '../../core/ui/ChoiceButtons';
import { InSight } from '../../core/ui/InSight';
import { LoadFailure } from '../../core/ui/LoadFailure';
import { LoadingLine } from '../../core/ui/LoadingLine';
import { Notice } from '../../core/ui/Notice';
import { useAction } from '../../core/ui/useAction';
import { useHeldFocus } from '../../core/ui/useHeldFocus';
import { SkillCheck } from './SkillCheck';
import { SkillOperations } from './SkillOperations';
import { SkillSearch } from './SkillSearch';
import { StoreItems, type StoreShelf } from './StoreItems';
import { prepareSkill, searchSkills, useInstalledSkills, useSkillCatalog } from './skillStore';
import { type SkillOrigin, type SkillPackageCheck, type SkillSearchResults, storeFailure } from './skills';

/** Where skills are found, looked through and installed. */
export function SkillStore() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const { data: installed } = useInstalledSkills(teamId);
  const [problem, tell] = useState('');
  const [results, showResults] = useState<SkillSearchResults>();
  const [check, showCheck] = useState<SkillPackageCheck>();
  const holdForCheck = useHeldFocus(check !== undefined);
  const holdForResults = useHeldFocus(results !== undefined);

  // Of several searches only the last one is heard.
  const search = useMutation({ mutationFn: (text: string) => searchSkills(teamId, text) });
  const preparation = useAction((origin: SkillOrigin) => prepareSkill(teamId, origin), {
    failure: (error) =>
      storeFailure(error, t, t('Could not check this skill. Please retry.', '没能完成安全检查，请重试。')),
    report: tell,
    done(found) {
      holdForCheck();
      showCheck(found);
    },
  });
  const preparing = preparation.pending?.[0];

  function closeLast() {
    tell('');
    showCheck(undefined);
  }

  function find(text: string) {
    closeLast();
    search.mutate(text, {
      onSuccess: showResults,
      onError: (error) =>
        tell(storeFailure(error, t, t('Search failed. Please retry.', '搜索失败，请重试。'))),
    });
  }

  function prepare(origin: SkillOrigin) {
    closeLast();
    void preparation.run(origin);
  }

  function leaveResults() {
    holdForResults();
    search.reset();
    showResults(undefined);
  }

  const shelf = { installed, preparing, onPrepare: prepare };
  return (
    <section className="flex flex-col gap-5 text-sm">
      <div>
        <h4 className="text-base font-semibold">{t('Skill store', '技能商店')}</h4>
        <p className="mt-1 max-w-[75ch] text-kv-body">
          {t(
            'Search Kovalo’s reviewed skills and ClawHub. Before anything is installed, Kovalo downloads it and checks it; skills that fail the check cannot be installed. A passed check is not a guarantee: install only what you need.',
            '搜索 Kovalo 已审核的技能和 ClawHub。安装前 Kovalo 会先下载并做安全检查，没通过的不能安装。检查通过不等于绝对安全，只装你需要的。',
          )}
        </p>
      </div>
      <SkillSearch
        isSearching={search.isPending}
        isPreparing={!!preparing}
        onSearch={find}
        onLink={prepare}
      />
      {check && <SkillCheck check={check} tell={tell} onClose={() => showCheck(undefined)} />}
      {installed && <SkillOperations state={installed} />}
      {results ? <Results results={results} onLeave={leaveResults} {...shelf} /> : <Catalog {...shelf} />}
      <InSight>{problem && <Notice>{problem}</Notice>}</InSight>
    </section>
  );
}

interface ResultsProps extends StoreShelf {
  results: SkillSearchResults;
  onLeave: () => void;
}

function Results({ results: { kovalo, clawhub, clawhubError }, onLeave, ...shelf }: ResultsProps) {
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

const Shelf = ({ title, children }: { title: string; children: ReactNode }) => (
  <section aria-label={title}>
    <h5 className="text-[15px] font-semibold">{title}</h5>
    {children}
  </section>
);

/** What the platform has reviewed, by category. */
function Catalog(shelf: StoreShelf) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  const { data, isError, refetch } = useSkillCatalog(teamId);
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
