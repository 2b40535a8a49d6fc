/*
 * Loads the members of the open space, splits them into people and agents, and draws a group for
 * each kind that has anybody in it. One `useRemoval` serves all rows, and one piece of state says
 * which agent is being edited. The `embedded` form leaves out people, the total and removal, and
 * edits topics with another editor. Loading and failure are settled first, so the lists and the
 * total are drawn only from members that are really there.
 */
import { Bot, type LucideIcon, UserRound } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import { drawEach } from '../../core/ui/controls/Boundary';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { useMembers } from '../channel/useMembers';
import type { TeamMember } from '../model/records';
import { useChatText, useOpenChat } from '../view/openChat';
import { AgentRoleDialog } from './AgentRoleDialog';
import { AgentRow, PersonRow } from './MemberRow';
import { TopicsEditor } from './TopicsEditor';
import { useRemoval } from './useRemoval';

/**
 * Who belongs to the open space. Its owner removes members and chooses what each agent watches. In the settings of a
 * private channel, where it is `embedded`, it shows the agent alone.
 */
export function MembersPanel({ embedded = false }: { embedded?: boolean }) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  // A failed first load has nothing to show and gives way to the retry message. When a later
  // reload fails, the members already loaded stay on the screen.
  const { data: members, isLoadingError, refetch } = useMembers(teamId);
  // Created here and not in the rows, so that a running removal disables the other Remove buttons
  // as well.
  const removal = useRemoval(teamId);
  // Holds the agent whose editor is open; undefined means that none is. The editor is keyed by
  // this agent's id, so another agent starts with a fresh editor and not with the choice made for
  // the last one.
  const [edited, edit] = useState<TeamMember>();

  if (isLoadingError) {
    return (
      <LoadFailure language={language} onRetry={refetch}>
        {t('The members could not be loaded.', '成员列表加载失败。')}
      </LoadFailure>
    );
  }
  // Has to come after the error check: a failed first load has no members either and would read as
  // loading for good.
  if (!members) return <LoadingLine>{t('Loading...', '加载中…')}</LoadingLine>;
  const people = members.list.filter(({ memberType }) => memberType === 'human');
  const agents = members.list.filter(({ memberType }) => memberType === 'agent');
  // The two editors are interchangeable here, as both take just `agent` and `onClose`.
  const Editor = embedded ? TopicsEditor : AgentRoleDialog;
  return (
    <div className="flex flex-col gap-6">
      {!embedded && people.length > 0 && (
        <Group icon={UserRound} title={`${t('Human', '成员')} (${people.length})`}>
          {drawEach(people, (person) => (
            <PersonRow key={person.id} person={person} removal={removal} />
          ))}
        </Group>
      )}
      {agents.length > 0 && (
        <Group icon={Bot} title={`Agents (${agents.length})`}>
          {drawEach(agents, (agent) => (
            <AgentRow
              key={agent.id}
              agent={agent}
              embedded={embedded}
              removal={removal}
              onEdit={() => edit(agent)}
            />
          ))}
        </Group>
      )}
      {edited && <Editor key={edited.id} agent={edited} onClose={() => edit(undefined)} />}
      {!embedded && (
        <p className="text-[13px] text-kv-muted">
          {t(`Total ${members.total} people`, `共 ${members.total} 人`)}
        </p>
      )}
    </div>
  );
}

function Group({ icon: Icon, title, children }: { icon: LucideIcon; title: string; children: ReactNode }) {
  // Gives each group an id of its own, so the list takes its accessible name from the right title
  // when two groups stand on one page.
  const titleId = useId();
  return (
    <section>
      <p id={titleId} className="flex items-center gap-1.5 text-[13px] font-medium text-kv-muted">
        <Icon aria-hidden="true" className="size-4" />
        {title}
      </p>
      <ul aria-labelledby={titleId} className="mt-1 divide-y divide-kv-hair">
        {children}
      </ul>
    </section>
  );
}
