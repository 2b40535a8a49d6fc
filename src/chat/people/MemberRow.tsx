/*
 * Draws one member of a space as a list item: a person with a role badge, or an agent with its
 * topics. Both kinds hand their avatar, name and controls to the same `Row`, which settles the
 * layout. What can be pressed depends on whether the viewer owns the space. Removal is not done
 * here but passed to the `removal` object that the caller gives to its rows.
 */
import type { ReactNode } from 'react';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import type { TeamMember } from '../model/records';
import { useChatText, useOpenChat } from '../view/openChat';
import { agentName, personName, topicLabel, useRolePresets } from './members';
import type { Removal } from './useRemoval';

export function PersonRow({ person, removal }: { person: TeamMember; removal: Removal }) {
  const t = useChatText();
  // `isOwner` is about the viewer, `person.role` about the member in this row. An owner thus sees
  // Remove beside admins and plain members but not beside an owner, and other viewers see badges
  // only.
  const { isOwner } = useOpenChat().channel;
  const name = personName(person);
  return (
    <Row avatar={<Avatar name={name} picture={person.avatar} />} name={name}>
      {person.role === 'owner' && <Badge tone="warn">👑 {t('Owner', '群主')}</Badge>}
      {person.role === 'admin' && <Badge tone="info">⚡ {t('Admin', '管理员')}</Badge>}
      {isOwner && person.role !== 'owner' && <RemoveButton member={person} removal={removal} />}
    </Row>
  );
}

interface AgentRowProps {
  agent: TeamMember;
  /**
   * Changes the edit button from Role to Focus topics and takes Remove away, so an embedded agent
   * can be edited but not removed from here.
   */
  embedded: boolean;
  removal: Removal;
  onEdit: () => void;
}

export function AgentRow({ agent, embedded, removal, onEdit }: AgentRowProps) {
  const t = useChatText();
  const { isOwner, isPrivate, assistantName } = useOpenChat().channel;
  // The row does not wait for the presets. Until they arrive the list is empty, and `topicLabel`
  // is called with nothing to look the topic up in.
  const { data: presets = [] } = useRolePresets();
  // The assistant's name is handed over in a private channel only; elsewhere `agentName` has just
  // the member record to go by.
  const name = agentName(agent, isPrivate ? assistantName : undefined);
  return (
    <Row
      avatar={<Avatar name={name} isAgent />}
      name={name}
      detail={
        <>
          {!isPrivate && <p className="text-xs wrap-anywhere text-kv-muted">{agent.agentId}</p>}
          <p className="mt-1 flex flex-wrap gap-1 empty:hidden">
            {agent.focusTopics.map((topic) => (
              <Badge key={topic}>{topicLabel(presets, topic)}</Badge>
            ))}
          </p>
        </>
      }
    >
      {isOwner && (
        <Button variant="outline" size="sm" onClick={onEdit}>
          {embedded ? t('Focus topics', '关注主题') : t('Role', '角色')}
        </Button>
      )}
      {isOwner && !embedded && <RemoveButton member={agent} removal={removal} />}
    </Row>
  );
}

interface RowProps {
  avatar: ReactNode;
  name: string;
  /**
   * Goes under the name within the same column. It may hold paragraphs, so it is not placed inside
   * the name's own `<p>`.
   */
  detail?: ReactNode;
  /** Stands beside the name, or below where it is narrow. */
  children: ReactNode;
}

/**
 * Renders an `<li>`, so the caller has to put it in a list.
 */
function Row({ avatar, name, detail, children }: RowProps) {
  return (
    <li className="flex gap-3 py-2.5">
      {avatar}
      <div className="flex min-h-8 min-w-0 flex-1 flex-wrap items-center gap-x-2 gap-y-1.5">
        <div className="min-w-24 flex-1">
          <p className="font-medium wrap-anywhere">{name}</p>
          {detail}
        </div>
        <div className="flex items-center gap-1">{children}</div>
      </div>
    </li>
  );
}

/**
 * While a removal runs, the buttons that share this `removal` are all disabled, but only the row
 * whose id was passed to `run` shows the spinner. Removing member 3 blocks the button of member 4
 * without making it spin.
 */
function RemoveButton({ member, removal }: { member: TeamMember; removal: Removal }) {
  const t = useChatText();
  return (
    <Button
      variant="ghost"
      size="sm"
      disabled={removal.busy}
      loading={removal.pending?.[0] === member.id}
      onClick={() => removal.run(member.id)}
    >
      {t('Remove', '移除')}
    </Button>
  );
}
