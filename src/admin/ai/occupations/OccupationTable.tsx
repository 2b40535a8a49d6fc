/*
 * Lists occupation templates, with a button to open each one and another to switch it on or off.
 * The rows come in already chosen by the caller, and the library serves to name categories and to
 * tell loading from an empty result. Opening goes back to the caller through onOpen, while the
 * switch sends its own request and reloads the library. Since memo compares props by identity, the
 * caller has to pass the same rows, library and callbacks again to spare a redraw.
 */
import { memo } from 'react';
import { path } from '../../../core/api/path';
import { listOf, textsOf } from '../../../core/records';
import { Badge } from '../../../core/ui/controls/Card';
import { useAction } from '../../../core/ui/controls/useAction';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { RowButton } from '../../kit/RowButton';
import { SmallLine } from '../../kit/SmallLine';
import {
  drillsOf,
  libraryKey,
  marketOf,
  type OccupationLibrary,
  type OccupationTemplate,
  told,
} from './templates';

/**
 * Takes report over from the row button, which gets it handed through; the template is left out
 * because each row supplies its own.
 */
interface OccupationTableProps extends Omit<ActiveButtonProps, 'template'> {
  /**
   * Undefined until the library has been read; the empty table then says that it is loading.
   */
  library: OccupationLibrary | undefined;
  rows: OccupationTemplate[];
  onOpen: (template: OccupationTemplate) => void;
}

/** Drawn anew only when its rows change, and not with each letter of a search. */
export const OccupationTable = memo(({ library, rows, onOpen, report }: OccupationTableProps) => {
  // An id that the library doesn't list, or any id before it has loaded, is shown as it is.
  const categoryOf = (id: string) => library?.categories.find((category) => category.id === id)?.zh ?? id;

  const columns: Column<OccupationTemplate>[] = [
    {
      head: '职业名称（中/英）与编码',
      cell: ({ titleZh, titleEn, slug, socCode, cnCode, isCustomized }) => (
        <div className="w-64 whitespace-normal max-sm:w-32">
          <strong className="font-semibold">{titleZh}</strong>
          {isCustomized && (
            <Badge tone="warn" className="ml-2">
              已定制
            </Badge>
          )}
          <p className="text-kv-body">{titleEn}</p>
          <code className="text-xs break-words text-kv-muted">
            {slug}
            {socCode && ` · US:${socCode}`}
            {cnCode && ` · CN:${cnCode}`}
          </code>
        </div>
      ),
    },
    {
      head: '行业大类与市场',
      cell: ({ category, market }) => {
        const { text, look } = marketOf(market);
        return (
          <>
            <span className="mb-1 block">{categoryOf(category)}</span>
            <Badge className={look}>{text}</Badge>
          </>
        );
      },
    },
    {
      head: '自动装入的官方技能',
      whole: true,
      cell: ({ skillSlugs }) => (
        <span className="flex flex-wrap gap-1">
          {textsOf(skillSlugs).map((slug) => (
            <Badge key={slug}>{slug}</Badge>
          ))}
        </span>
      ),
    },
    {
      head: '调教教案',
      // A plan that is null or has no drills counts as 0, so the cell can be drawn for an
      // incomplete record.
      cell: ({ coachingPlanZh, coachingPlanEn, redLinesZh }) => (
        <>
          中 {drillsOf(coachingPlanZh).length} 节 / 英 {drillsOf(coachingPlanEn).length} 节
          <SmallLine>红线 {listOf(redLinesZh).length} 条</SmallLine>
        </>
      ),
    },
    {
      head: '状态',
      cell: ({ isActive }) => (isActive ? <Badge tone="ok">已启用</Badge> : <Badge>已停用</Badge>),
    },
    {
      head: '操作',
      cell: (template) => (
        <>
          <RowButton onClick={() => onOpen(template)}>查看/编辑</RowButton>
          <ActiveButton template={template} report={report} />
        </>
      ),
    },
  ];

  return (
    <AdminTable
      rows={rows}
      columns={columns}
      rowKey={({ slug }) => slug}
      empty={library ? '暂无数据' : '加载职业模板库中…'}
    />
  );
});

interface ActiveButtonProps {
  template: OccupationTemplate;
  /** Takes the text of a failure; an empty one ends what stood there. */
  report: (text: string) => void;
}

/** Offers the template to people, or takes it back. */
function ActiveButton({ template: { slug, isActive }, report }: ActiveButtonProps) {
  // Each row has an action of its own, so a request marks just the button that was pressed as
  // busy.
  const { run, busy } = useAction(
    () => {
      // Clears the failure of an earlier press before the new request starts.
      report('');
      // Sends the wanted state and not a bare "switch": a row drawn as active sends false. A
      // second press before the reload therefore asks for the same state again.
      return adminClient.patch(path`/pac-occupations/${slug}/active`, { isActive: !isActive });
    },
    { failure: told, report, reloads: [libraryKey] },
  );
  return (
    <RowButton aria-busy={busy} onClick={() => run()}>
      {isActive ? '停用' : '启用'}
    </RowButton>
  );
}
