/*
 * Lists the skills of the catalogue, with buttons to edit, list or unlist, and delete each one.
 * The plain columns are fixed; the column of actions is added at render, because it needs the
 * caller's callbacks. Each row has its own EntryActions and so its own busy states, while failures
 * go up through report to one place outside the table.
 */
import { useAction } from '../../../core/ui/controls/useAction';
import { ask } from '../../../core/ui/dialogs/browserDialogs';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { RowButton } from '../../kit/RowButton';
import { SmallLine } from '../../kit/SmallLine';
import { type CatalogSkill, catalogErrorText, deleteSkill, readSkill, saveSkill, textsFor } from './catalog';
import { RiskBadge } from './RiskBadge';

const columns: Column<CatalogSkill>[] = [
  {
    head: '技能',
    cell: ({ name, slug, category, summaryZh }) => (
      <>
        <strong className="font-semibold">{name}</strong>
        <SmallLine>
          {slug}
          {category && ` · ${category}`}
        </SmallLine>
        {summaryZh && (
          <small className="line-clamp-2 text-xs whitespace-normal text-kv-muted">{summaryZh}</small>
        )}
      </>
    ),
  },
  {
    head: '来源与版本',
    // Twelve characters of the digest are enough to compare by eye. An entry without one shows
    // just the ellipsis.
    cell: ({ ref, version, sha256 }) => (
      <>
        {ref}
        {version && ` · v${version}`}
        <SmallLine>
          <code>{sha256?.slice(0, 12)}…</code>
        </SmallLine>
      </>
    ),
  },
  { head: '风险', cell: ({ risk }) => <RiskBadge risk={risk} /> },
  {
    head: '状态',
    cell: ({ listed }) =>
      listed ? <span className="text-kv-ok">已上架</span> : <span className="text-kv-muted">未上架</span>,
  },
  { head: '安装次数', figure: true, cell: ({ installs }) => installs },
  { head: '更新', cell: ({ updatedAt }) => updatedAt?.slice(0, 10) },
];

interface CatalogTableProps {
  entries: CatalogSkill[];
  onEdit: (entry: CatalogSkill) => void;
  onDeleted: (entry: CatalogSkill) => void;
  /** Hears of failures, and with an empty text of every new try. */
  report: (text: string) => void;
}

export const CatalogTable = ({ entries, ...actions }: CatalogTableProps) => (
  <AdminTable
    rows={entries}
    rowKey={({ slug }) => slug}
    columns={[...columns, { head: '操作', cell: (entry) => <EntryActions entry={entry} {...actions} /> }]}
  />
);

type EntryActionsProps = Omit<CatalogTableProps, 'entries'> & { entry: CatalogSkill };

/**
 * Listing and deleting are separate actions, so each button shows only its own progress.
 */
function EntryActions({ entry, onEdit, onDeleted, report }: EntryActionsProps) {
  const toggle = useAction(
    async () => {
      // Clears the message of an earlier failure before the new try starts.
      report('');
      // The texts are read anew before saving, because the save sends all of them and an outdated
      // row would overwrite a colleague's edits.
      const texts = textsFor(entry, await readSkill(entry.slug, entry));
      // The new state is the opposite of what the row shows, not of what was just read. The click
      // thus does what its button said, even if someone else has switched it meanwhile.
      return saveSkill(entry, { ...texts, listed: !entry.listed });
    },
    { failure: catalogErrorText, report: (text) => report(text) },
  );
  const remove = useAction(
    () => {
      report('');
      return deleteSkill(entry);
    },
    {
      ask: () => `从目录删除「${entry.name}」？已经装了它的用户不受影响。`,
      confirm: ask,
      failure: catalogErrorText,
      report: (text) => report(text),
      // Runs once the deletion has succeeded, and tells the caller which entry is gone.
      done: () => onDeleted(entry),
    },
  );
  return (
    <>
      <RowButton onClick={() => onEdit(entry)}>编辑 / 看文件</RowButton>
      <RowButton aria-busy={toggle.busy} onClick={() => toggle.run()}>
        {entry.listed ? '下架' : '上架'}
      </RowButton>
      <RowButton variant="danger-outline" aria-busy={remove.busy} onClick={() => remove.run()}>
        删除
      </RowButton>
    </>
  );
}
