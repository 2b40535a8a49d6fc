/*
 * Lists the occupation templates with filters and figures, and opens one of them, or a new one, in
 * an editor. The library comes from one query; rows are filtered from it here and never stored.
 * The table, the editor and the synchronisation report into the same notice and error, which stand
 * above the list. opened has three states: undefined is closed, null is a new template, a record
 * is that template. The editor is keyed by the slug that was opened, so another occupation starts
 * a fresh editor while a reload of the same one doesn't.
 */
import { useDeferredValue, useMemo, useState } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { Input } from '../../core/ui/controls/fields';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { FailedLoad } from '../kit/FailedLoad';
import { figureIn } from '../kit/figures';
import { type NumberCard, NumberCards } from '../kit/NumberCards';
import { OccupationEditor } from './occupations/OccupationEditor';
import { OccupationTable } from './occupations/OccupationTable';
import {
  findTemplates,
  libraryKey,
  markets,
  type OccupationLibrary,
  type OccupationTemplate,
  told,
  useOccupationLibrary,
} from './occupations/templates';

/**
 * What the synchronisation reports. Each count may be absent and is then shown as 0.
 */
interface Synchronised {
  inserted?: number;
  updated?: number;
  skippedCustomized?: number;
}

/**
 * One shared array, so that items stays the same object while there is no library. A new [] at
 * each render would make useMemo below filter again each time.
 */
const noItems: OccupationTemplate[] = [];

/**
 * Each figure falls back to 0 when its count is absent. The cards as a whole appear only once
 * stats has arrived.
 */
const cards: NumberCard<NonNullable<OccupationLibrary['stats']>>[] = [
  { label: '职业总数', figure: ({ total = 0 }) => total },
  { label: '已启用', figure: ({ activeCount = 0 }) => activeCount, tone: 'ok' },
  { label: '中美通用', figure: ({ bothCount = 0 }) => bothCount },
  { label: '美国特色', figure: ({ usCount = 0 }) => usCount },
  { label: '中国/跨境', figure: ({ cnCount = 0 }) => cnCount },
  { label: '已人工定制', figure: ({ customizedCount = 0 }) => customizedCount },
];

/** The library of occupations that people give their assistants. */
export function PacOccupations() {
  // data and isError are used independently: when a load fails, the failure is shown above
  // whatever the library still holds.
  const { data: library, isError, error: loadError, refetch } = useOccupationLibrary();
  // An empty text means no restriction, which is why the choices for all markets and all
  // categories have '' as their value.
  const [filter, setFilter] = useState({ search: '', category: '', market: '' });
  // The fields show filter at once, while the rows follow this deferred copy. Typing stays quick
  // even when filtering and drawing the table take longer.
  const shown = useDeferredValue(filter);
  /** The template in the editor; null for a new one. */
  const [opened, setOpened] = useState<OccupationTemplate | null>();
  // Success and failure are kept apart, so each action has to clear the one that no longer holds.
  const [notice, setNotice] = useState('');
  const [error, setError] = useState('');

  const synchronise = useAction(
    async () => {
      // Both are cleared before the request, so a message from an earlier action can't be taken
      // for the result of this one.
      setNotice('');
      setError('');
      return adminClient.act<Synchronised | null>('/pac-occupations/seed-defaults', { force: false });
    },
    {
      failure: told,
      report: setError,
      reloads: [libraryKey],
      // An answer without data still counts as success and is reported with three zeros.
      done: ({ data }) => {
        const { inserted = 0, updated = 0, skippedCustomized = 0 } = data ?? {};
        setNotice(
          `同步完成：新增 ${inserted} 个、更新 ${updated} 个、保留人工定制 ${skippedCustomized} 个。`,
        );
      },
    },
  );

  // Before the first load library is undefined, and these defaults let the filters and the table
  // render anyway. stats gets none, since its absence is what hides the cards.
  const { items = noItems, categories = [], stats } = library ?? {};
  // The record of now: a save may have ended since its row was pressed.
  const template = opened && (items.find(({ slug }) => slug === opened.slug) ?? opened);
  // Depends on the deferred filter, so a keystroke doesn't filter until the deferred value catches
  // up.
  const rows = useMemo(() => findTemplates(items, shown), [items, shown]);

  return (
    <AdminPage
      title="职业与调教模板管理"
      line="基于美国 O*NET / BLS 与中国《国家职业分类大典》+ 数字/跨境新职业构建的中英文双语模板库。所有工作标准、红线、绑定技能与 Observer 调教教案均可在此随时修改并即时生效。"
      actions={
        <div className="flex flex-wrap gap-2">
          <Button variant="outline" size="sm" disabled={synchronise.busy} onClick={() => synchronise.run()}>
            {synchronise.busy ? '同步中…' : '同步默认库（不覆盖定制）'}
          </Button>
          <Button size="sm" disabled={!library} onClick={() => setOpened(null)}>
            + 新增职业模板
          </Button>
        </div>
      }
    >
      {stats && <NumberCards of={stats} cards={cards} />}
      <InSight>
        {notice && <Notice tone="success">{notice}</Notice>}
        {error && <Notice>{error}</Notice>}
        {isError && (
          <FailedLoad
            of={{
              error: loadError,
              // Wraps the query's own refetch so that a retry also removes the error of an earlier
              // action.
              refetch: () => {
                setError('');
                return refetch();
              },
            }}
          >
            {told(loadError)}
          </FailedLoad>
        )}
      </InSight>
      <section className="flex flex-col gap-3 rounded-2xl border border-kv-line bg-white p-4 text-[13px]">
        <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
          <Input
            type="search"
            compact
            aria-label="搜索"
            placeholder="搜索中英文职业名、slug、SOC 编码或绑定技能…"
            value={filter.search}
            onChange={({ target }) => setFilter({ ...filter, search: target.value })}
            className="sm:w-96"
          />
          <ChoiceButtons
            label="市场"
            look="chips"
            options={[
              ['', '全部市场'],
              ...Object.entries(markets).map(([id, { text }]) => [id, text] as const),
            ]}
            value={filter.market}
            onChange={(market) => setFilter({ ...filter, market })}
            className="text-[13px]"
          />
          <span role="status" className="text-kv-muted">
            当前显示 {figureIn(library, () => `${rows.length} / ${items.length}`)} 个职业
          </span>
        </div>
        <ChoiceButtons
          label="行业大类"
          look="chips"
          options={[
            ['', `全部大类（${figureIn(library, () => items.length)}）`],
            ...categories.map(({ id, zh, count }) => [id, `${zh}（${count}）`] as const),
          ]}
          value={filter.category}
          onChange={(category) => setFilter({ ...filter, category })}
          className="text-[13px]"
        />
      </section>
      <OccupationTable library={library} rows={rows} onOpen={setOpened} report={setError} />
      {library && opened !== undefined && (
        <OccupationEditor
          key={opened?.slug ?? ''}
          template={template ?? undefined}
          library={library}
          onSaved={() => {
            // A save that worked ends the earlier failure. The notice belongs to the page, not the
            // editor, so it remains readable after the editor closes.
            setError('');
            setNotice('职业模板已保存并立即生效。');
          }}
          onClose={() => setOpened(undefined)}
        />
      )}
    </AdminPage>
  );
}
