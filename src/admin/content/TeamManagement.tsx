/*
 * Lists the spaces of the chat with number cards, filters and a pager. `useAdminList` holds the
 * filters and the page, while `change` passes a new filter to it and mirrors status and source
 * into the address. The address in turn supplies the first filters of a visit. `TeamManagement`
 * decides when a new visit begins, and `TeamList` lives as long as that visit.
 */
import { useLocation, useSearchParams } from 'react-router';
import { logFailure } from '../../core/api/logFailure';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, FilterButtons, type FilterField } from '../kit/FilterBar';
import { shanghaiTime } from '../kit/formats';
import { NumberCards } from '../kit/NumberCards';
import { RowLink } from '../kit/RowButton';
import { SmallLine } from '../kit/SmallLine';
import type { Tone } from '../kit/tones';
import { useAdminList } from '../kit/useAdminList';
import { type AdminTeamRecord, sources } from './teams/records';
import { DismissTime, SourceBadge, StateBadge } from './teams/TeamBadges';

interface TeamPage {
  teams?: AdminTeamRecord[];
  stats?: TeamListStats;
  pagination?: { page: number; pages: number; total: number };
}

type TeamListStats = Partial<
  Record<'total' | 'active' | 'archived' | 'taskTeams' | 'hireTeams' | 'normalTeams', number>
>;

/**
 * The keys type the names in `fields` and in `change`. 'all' is a real value that is sent with the
 * request, not an absent one.
 */
const filters = { status: 'all', teamSource: 'all', sortBy: 'createdAt', sortOrder: 'desc', search: '' };

/** The filters that stand in the address, too. */
const addressed = ['status', 'teamSource'] as const;

/**
 * `held` keeps typed search text back until it is submitted; the selects take effect at once.
 */
const fields: FilterField<typeof filters>[] = [
  { name: 'teamSource', label: '来源', options: { all: '所有来源', ...sources } },
  {
    name: 'sortBy',
    label: '排序',
    options: { createdAt: '创建时间', name: '群名称', memberCount: '成员数', teamSource: '来源' },
  },
  { name: 'sortOrder', label: '顺序', options: { desc: '降序', asc: '升序' } },
  { name: 'search', label: '搜索群名称/群主用户名/群主邮箱', held: true },
];

/** Each card counts what its two filters find. */
const cards: [keyof TeamListStats, label: string, status: string, teamSource: string, tone?: Tone][] = [
  ['total', '总团队数', 'all', 'all'],
  ['active', '活跃', 'active', 'all', 'ok'],
  ['archived', '已解散', 'archived', 'all'],
  ['taskTeams', sources.task, 'all', 'task', 'info'],
  ['hireTeams', sources.hire, 'all', 'hire', 'accent'],
  ['normalTeams', sources.normal, 'all', 'normal'],
];

const columns: Column<AdminTeamRecord>[] = [
  { head: 'ID', cell: ({ id }) => id },
  {
    head: '群名称',
    cell: ({ name, description }) => (
      <div className="max-w-44 truncate">
        {name}
        {description && <SmallLine>{description}</SmallLine>}
      </div>
    ),
  },
  { head: '来源', cell: (team) => <SourceBadge of={team} /> },
  { head: '状态', cell: (team) => <StateBadge of={team} /> },
  {
    head: '群主',
    // A space may have no owner, which gives a dash instead of an empty cell.
    cell: ({ owner }) =>
      owner ? (
        <>
          {owner.username}
          <SmallLine>{owner.email}</SmallLine>
        </>
      ) : (
        '-'
      ),
  },
  { head: '成员数', figure: true, cell: ({ memberCount }) => memberCount },
  { head: '自动解散时间', cell: (team) => <DismissTime of={team} /> },
  { head: '创建时间', cell: ({ createdAt }) => shanghaiTime(createdAt) || '-' },
  { head: '操作', cell: ({ id }) => <RowLink to={`/admin/teams/${id}`}>查看详情</RowLink> },
];

/** Every space of the chat. Who comes here again by a link begins anew, with the filters of the address. */
export function TeamManagement() {
  // Each navigation gets a new location key, even one that only replaces the address. If a visit
  // opens under key A and a filter replaces it with key B, the state still says A and the list
  // stays mounted. A plain link brings key C without that state, so the list is built anew.
  const { key, state } = useLocation();
  // What the list itself writes into the address names the visit that it belongs to.
  const visit = (state as { visit?: string } | null)?.visit ?? key;
  return <TeamList key={visit} visit={visit} />;
}

function TeamList({ visit }: { visit: string }) {
  const [params, setParams] = useSearchParams();
  const list = useAdminList({
    load: (query) =>
      adminClient.get<TeamPage | null>('/teams', { params: query }).catch(logFailure('获取团队列表失败:')),
    // The server's `pages` is handed over as `totalPages`. A null body leaves each of these
    // undefined.
    read: (data) => ({
      rows: data?.teams,
      page: data?.pagination?.page,
      total: data?.pagination?.total,
      totalPages: data?.pagination?.pages,
      stats: data?.stats,
    }),
    filters: {
      ...filters,
      status: params.get('status') || 'all',
      teamSource: params.get('teamSource') || 'all',
      search: params.get('search') ?? '',
    },
  });
  const { page, pages, total } = list;

  // Stands in for the list's own `change` wherever a filter is set, so that the address follows. A
  // filter missing from `changes` keeps its parameter: `{ status: 'all' }` on
  // '?status=active&teamSource=task' leaves '?teamSource=task'.
  function change(changes: Partial<typeof filters>) {
    list.change(changes);
    // A copy, because the comparison at the end needs the old parameters unchanged.
    const next = new URLSearchParams(params);
    for (const name of addressed) {
      const value = changes[name];
      // The default is written as no parameter at all, which reads back as 'all'.
      if (value === 'all') next.delete(name);
      else if (value) next.set(name, value);
    }
    // Searches aren't written there, but a link may have brought one.
    if (changes.search !== undefined && changes.search !== next.get('search')) next.delete('search');
    // Sorting leaves the address alone, so it causes no navigation. Replacing adds no step to the
    // browser's history, and without the visit in the state `TeamList` would be mounted again,
    // losing its page and any text not yet submitted.
    if (String(next) !== String(params)) setParams(next, { replace: true, state: { visit } });
  }

  // Both filter controls get the wrapped `change`. The pager gets the plain list, since the page
  // number isn't kept in the address.
  return (
    <AdminPage title="团队管理">
      <NumberCards
        of={list.stats}
        cards={cards.map(([name, label, status, teamSource, tone]) => ({
          label,
          // A count missing from the answer is shown as 0.
          figure: (stats: TeamListStats) => stats[name] ?? 0,
          tone,
          // Both filters are set together, so a card's number and the list agree on them. Pressing
          // '已解散' also clears a chosen source. The search isn't named here and goes on narrowing
          // the list.
          onPress: () => change({ status, teamSource }),
        }))}
      />
      <FilterButtons
        list={{ ...list, change }}
        name="status"
        options={{ all: '全部', active: '活跃', archived: '已解散' }}
      />
      <FilterBar list={{ ...list, change }} fields={fields} button="搜索" />
      <AdminTable columns={columns} of={list} empty="暂无数据">
        {pages > 1 && <ConsolePager list={list} position={`第 ${page} / ${pages} 页，共 ${total} 条`} />}
      </AdminTable>
    </AdminPage>
  );
}
