/*
 * Shows one space for reading: its particulars, a line of counts and the tabs with its contents.
 * The id from the route selects the record, `loadTeam` fetches the space together with its counts,
 * and the page hands both to the parts that draw them. The tabs get just the id.
 */
import type { ReactNode } from 'react';
import { useParams } from 'react-router';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { adminClient } from '../kit/adminClient';
import { shanghaiTime } from '../kit/formats';
import { RecordPage } from '../kit/RecordPage';
import { SmallLine } from '../kit/SmallLine';
import { StatLine } from '../kit/StatLine';
import type { AdminTeamRecord } from './teams/records';
import { DismissTime, SourceBadge, StateBadge } from './teams/TeamBadges';
import { TeamTabs } from './teams/TeamTabs';

/**
 * Any count may be absent from an answer. The names are the ones that the stat line below asks
 * for.
 */
type TeamDetailStats = Partial<
  Record<
    'messageCount' | 'shortTermMemoryCount' | 'longTermMemoryCount' | 'commitmentCount' | 'relationshipCount',
    number
  >
>;

/** One space of the chat with everything that is in it, for reading only. */
export function TeamDetail() {
  // The key mounts a new page for each id, so state kept below, such as the chosen tab, doesn't
  // pass from one space to another.
  const { id = '' } = useParams();
  return <DetailOf key={id} id={id} />;
}

/**
 * Joins the two halves of the answer into one record. With a null body, or one without a team, the
 * result is empty rather than an object, which lets the page show its `missing` text. Absent
 * counts become an empty object and don't stand in the way of the space itself.
 */
async function loadTeam(id: string) {
  const { data } = await adminClient
    .get<{ team?: AdminTeamRecord; stats?: TeamDetailStats } | null>(path`/teams/${id}`)
    .catch(logFailure('获取团队详情失败:'));
  const { team, stats = {} } = data ?? {};
  return team && { team, stats };
}

/**
 * The id is part of the query key, so the cached record of one space isn't shown for another.
 */
const DetailOf = ({ id }: { id: string }) => (
  <RecordPage
    title="团队详情"
    back={{ to: '/admin/teams', label: '← 返回团队列表' }}
    missing="团队不存在"
    queryKey={['console team', id]}
    load={() => loadTeam(id)}
  >
    {({ team, stats }) => (
      <>
        <Particulars team={team} />
        <StatLine
          of={stats}
          stats={[
            ['消息数', 'messageCount'],
            ['短期记忆', 'shortTermMemoryCount'],
            ['长期记忆', 'longTermMemoryCount'],
            ['承诺', 'commitmentCount'],
            ['关系', 'relationshipCount'],
          ]}
        />
        <TeamTabs id={id} />
      </>
    )}
  </RecordPage>
);

function Particulars({ team }: { team: AdminTeamRecord }) {
  const { name, owner, memberCount, maxMembers, createdAt, taskId, hireId } = team;
  // The labels double as React keys below and must stay distinct. A missing member count reads as
  // 0 but a missing limit as a dash: 3 members without a limit give '3 / -'.
  const values: [label: string, value: ReactNode][] = [
    ['群名称', name],
    ['团队来源', <SourceBadge key="source" of={team} />],
    ['状态', <StateBadge key="state" of={team} />],
    [
      '群主',
      <div key="owner">
        {owner?.username || '-'}
        {owner?.email && <SmallLine>{owner.email}</SmallLine>}
      </div>,
    ],
    ['成员数', `${memberCount ?? 0} / ${maxMembers ?? '-'}`],
    ['自动解散时间', <DismissTime key="end" of={team} />],
    ['创建时间', shanghaiTime(createdAt) || '-'],
  ];
  // These two rows exist only for a space that came from a task or a hire; others get no empty
  // row.
  if (taskId) values.push(['关联任务', `任务 #${taskId}`]);
  if (hireId) values.push(['关联雇佣', `雇佣单 #${hireId}`]);
  return (
    <dl className="grid grid-cols-2 gap-x-6 gap-y-4 rounded-2xl border border-kv-line bg-white p-4 text-sm sm:p-5 md:grid-cols-4">
      {values.map(([label, value]) => (
        <div key={label} className="min-w-0">
          <dt className="mb-1 text-[13px] text-kv-muted">{label}</dt>
          <dd className="break-words">{value}</dd>
        </div>
      ))}
    </dl>
  );
}
