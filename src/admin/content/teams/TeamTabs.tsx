/*
 * Shows the contents of one space behind five tabs. Four of the lists come whole through
 * `useRows`, while the messages are paged and searched by the server through `useAdminList`. The
 * chosen tab is the only state held here directly; choosing one also triggers the load of its
 * list. The counts on the buttons come from the same query results that the tabs draw, so they
 * change along with them.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { logFailure } from '../../../core/api/logFailure';
import { path } from '../../../core/api/path';
import { recordsIn } from '../../../core/records';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { ChoiceButtons } from '../../../core/ui/controls/ChoiceButtons';
import { GrowingList } from '../../../core/ui/lists/GrowingList';
import { AdminTable } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { Loaded } from '../../kit/Loaded';
import { useAdminList } from '../../kit/useAdminList';
import { MemoryCard, RelationshipCard } from './MemoryCards';
import { MessageList } from './MessageList';
import { commitmentColumns, memberColumns } from './memberColumns';
import type {
  AdminTeamCommitment,
  AdminTeamMember,
  AdminTeamMemory,
  AdminTeamMessage,
  TeamRelationship,
} from './records';

/**
 * Each key is more than a name for a tab: `useRows` puts it into the address and reads the field
 * of that name from the answer. The order here is also the order of the buttons.
 */
const labels = {
  members: '成员列表',
  memories: '团队记忆',
  commitments: '承诺列表',
  relationships: '关系图',
  messages: '聊天记录',
};

type Tab = keyof typeof labels;

/** What the browser's console reads before the error of a failed load. */
const failures: Record<Tab, string> = {
  members: '获取成员失败:',
  memories: '获取记忆失败:',
  commitments: '获取承诺失败:',
  relationships: '获取关系失败:',
  messages: '获取消息失败:',
};

/** One of the space's lists. It loads when its tab is chosen, and keeps what it has meanwhile. */
const useRows = <Row extends object>(id: string, part: Tab, atOnce = false) =>
  useQuery({
    queryKey: ['console team lists', id, part],
    enabled: atOnce,
    // For id 7 and the part `memories` this asks for `/teams/7/memories` and takes
    // `data.memories`. The part is appended outside the `path` tag, which is fine for the fixed
    // keys of `Tab` but would not do for free text.
    queryFn: async () => {
      const { data } = await adminClient
        .get<Partial<Record<Tab, unknown>> | null>(`${path`/teams/${id}`}/${part}`)
        .catch(logFailure(failures[part]));
      // An empty body or a missing field reaches `recordsIn` as undefined.
      return recordsIn<Row>(data?.[part]);
    },
  });

/** What is in a space: each list behind its tab, with the number of entries that are known by now. */
export function TeamTabs({ id }: { id: string }) {
  const [tab, setTab] = useState<Tab>('members');
  // The members load at once because theirs is the first tab. The other three queries are disabled
  // and stay without data until `choose` calls their `refetch`, which works on disabled queries as
  // well.
  const members = useRows<AdminTeamMember>(id, 'members', true);
  const memories = useRows<AdminTeamMemory>(id, 'memories');
  const commitments = useRows<AdminTeamCommitment>(id, 'commitments');
  const relationships = useRows<TeamRelationship>(id, 'relationships');
  const lists = { members, memories, commitments, relationships };
  // The hook lives here and not in `MessageList`, so that the total stays available for the button
  // while another tab is open. `paused` holds the list back until its own tab is chosen.
  const messages = useAdminList({
    load: (params) =>
      adminClient
        .get<{ messages?: AdminTeamMessage[]; pagination?: { total?: number } } | null>(
          path`/teams/${id}/messages`,
          { params },
        )
        .catch(logFailure(failures.messages)),
    // Rows may be undefined when the body is null. A missing total counts as 0.
    read: (data) => ({ rows: data?.messages, total: data?.pagination?.total ?? 0 }),
    filters: { search: '' },
    wait: ['search'],
    limit: 50,
    paused: tab !== 'messages',
  });

  // Every choice loads again, also for a tab that was open before. The messages go back to page 1,
  // while the other lists keep their old rows on screen until the new ones arrive.
  function choose(chosen: Tab) {
    setTab(chosen);
    if (chosen === 'messages') messages.open(1);
    else void lists[chosen].refetch();
  }

  // The `??` applies to the result of the whole choice in brackets. A list that was never loaded
  // has no data and shows "-", whereas a loaded but empty one shows 0.
  const countOf = (name: Tab) => (name === 'messages' ? messages.total : lists[name].data?.length) ?? '-';

  return (
    <>
      <ChoiceButtons
        options={(Object.keys(labels) as Tab[]).map((name) => [name, `${labels[name]} (${countOf(name)})`])}
        value={tab}
        onChange={choose}
      />
      {tab === 'members' && <AdminTable of={members} keeps="rows" columns={memberColumns} empty="暂无成员" />}
      {tab === 'memories' && (
        <Cards of={memories} empty="暂无记忆">
          {(memory) => <MemoryCard memory={memory} />}
        </Cards>
      )}
      {tab === 'commitments' && (
        <AdminTable of={commitments} keeps="rows" columns={commitmentColumns} empty="暂无承诺" />
      )}
      {tab === 'relationships' && (
        <Cards of={relationships} empty="暂无关系数据">
          {(relationship) => <RelationshipCard relationship={relationship} />}
        </Cards>
      )}
      {tab === 'messages' && <MessageList list={messages} />}
    </>
  );
}

/**
 * `children` is a function from one row to its card; `Cards` adds the list item and the key around
 * it.
 */
interface CardsProps<Row> {
  of: UseQueryResult<Row[]>;
  empty: string;
  children: (row: Row) => ReactNode;
}

/**
 * Rows need a numeric `id` because it becomes the React key. The empty case is settled before
 * `GrowingList`, so that component gets at least one item here.
 */
const Cards = <Row extends { id: number }>({ of, empty, children }: CardsProps<Row>) => (
  <Loaded of={of}>
    {(all) =>
      all.length === 0 ? (
        <p className="p-8 text-center text-[13px] text-kv-muted">{empty}</p>
      ) : (
        <GrowingList items={all}>
          {(rows) => (
            <ul className="grid gap-3 lg:grid-cols-2">
              {drawEach(rows, (row) => (
                <li key={row.id} className="min-w-0 rounded-2xl border border-kv-line bg-white p-4 text-sm">
                  {children(row)}
                </li>
              ))}
            </ul>
          )}
        </GrowingList>
      )
    }
  </Loaded>
);
