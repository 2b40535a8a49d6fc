/*
 * Ties together the search field, the package check, the running operations, the search results
 * and the catalogue. A search fills `results`; picking an item or pasting a link runs `prepare`,
 * whose answer opens `SkillCheck`, and from there `installation` sends the install. Search, check
 * and install share one message, `problem`. The catalogue is hidden but stays mounted while
 * results are shown, so its chosen category is kept.
 */
import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { InSight } from '../../core/ui/controls/InSight';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { OfficialCatalog } from './OfficialCatalog';
import { SearchResults } from './SearchResults';
import { SkillCheck } from './SkillCheck';
import { SkillOperations } from './SkillOperations';
import { SkillSearch } from './SkillSearch';
import { installSkill, prepareSkill, searchSkills, useInstalledSkills } from './skillStore';
import { type SkillOrigin, type SkillPackageCheck, type SkillSearchResults, storeFailure } from './skills';

/** Where skills are found, looked through and installed. */
export function SkillStore() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const { data: installed } = useInstalledSkills(teamId);
  // An empty string means that there is nothing to tell.
  const [problem, tell] = useState('');
  const [results, showResults] = useState<SkillSearchResults>();
  const [check, showCheck] = useState<SkillPackageCheck>();

  // Of several searches only the last one is heard.
  const search = useMutation({ mutationFn: (text: string) => searchSkills(teamId, text) });
  const preparation = useAction((origin: SkillOrigin) => prepareSkill(teamId, origin), {
    failure: (error) =>
      storeFailure(error, t, t('Could not check this skill. Please retry.', '没能完成安全检查，请重试。')),
    report: tell,
    done: showCheck,
  });
  // The origin being checked, taken from the arguments of the running call; the shelves use it to
  // mark the item and to hold back the others.
  const preparing = preparation.pending?.[0];
  const installation = useAction(
    (found: SkillPackageCheck, acknowledgeRisk: boolean) => {
      // Clears an old message but, unlike `closeLast`, leaves the check open: its card shows the
      // progress and allows another try if the install fails.
      tell('');
      return installSkill(teamId, found, acknowledgeRisk);
    },
    {
      failure: (error) => storeFailure(error, t, t('Could not install. Please retry.', '没能安装，请重试。')),
      report: tell,
      // Meanwhile another skill may have been looked through.
      done: (_, found) => showCheck((open) => (open === found ? undefined : open)),
    },
  );
  // Only an install guards against leaving; a search or a check does not.
  useLeaveGuard(installation.busy);

  // Run before each search and each check, so that neither an old message nor an old package
  // stands beside the new answer.
  function closeLast() {
    tell('');
    showCheck(undefined);
  }

  function find(text: string) {
    closeLast();
    // The callbacks are given to `mutate` and not to `useMutation`: those given here run only for
    // the latest call, whereas those of the hook would run for each one. Earlier results stay
    // until the new ones arrive.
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

  // The reset comes with the clearing because it lets go of a running search; otherwise its late
  // answer would open the results again.
  function leaveResults() {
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
      {check && (
        <SkillCheck
          check={check}
          busy={installation.busy}
          onInstall={installation.run}
          onCancel={() => showCheck(undefined)}
        />
      )}
      {installed && <SkillOperations state={installed} />}
      {results && <SearchResults results={results} onLeave={leaveResults} {...shelf} />}
      <div hidden={!!results}>
        <OfficialCatalog {...shelf} />
      </div>
      <InSight>{problem && <Notice>{problem}</Notice>}</InSight>
    </section>
  );
}
