/*
 * Draws two cards of pending group invitations, one for those sent and one for those received,
 * each gone when its list is empty. Both read through useInvitations and share the same card and
 * row; they differ in the line below the group's name and in what stands at the row's end.
 * Received rows end in two buttons, and an answer takes its invitation out of the cached list that
 * the card is drawn from.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { useNavigate } from 'react-router';
import { apiClient } from '../../core/api/clients';
import { causeOf, wasDeclined } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { recordsIn } from '../../core/records';
import { chatAddress } from '../../core/session/chatAddress';
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import type { SpaceId } from './spaces';

/**
 * Only id is certain, and the rows cope with the rest missing. A sent invitation falls back from
 * agentName to agentId and then to nothing; a received one without an inviter's name says Unknown.
 */
interface PendingGroupInvitation {
  id: string | number;
  group?: { name?: string; description?: string };
  inviter?: { username?: string };
  agentInfo?: { agentName?: string };
  agentId?: string;
  expired?: boolean;
}

/**
 * Shared by the query and by the update after an answer. With two different keys an answered
 * invitation would stay on the screen.
 */
const receivedKey = ['invitations', 'received'];
/**
 * Loads the list as it stands, and takes an answer with the id appended: invitation 7 is answered
 * at /team-members/agent/pending-invitations/7.
 */
const receivedPath = '/team-members/agent/pending-invitations';

/** Invitations that can't be loaded are none: nothing waits for them, and nothing is said. */
const useInvitations = (queryKey: string[], address: string) =>
  useQuery({
    queryKey,
    queryFn: async () => recordsIn<PendingGroupInvitation>((await apiClient.get(address)).data),
  }).data ?? [];

/** Agents that the user asked into a group and that haven't answered. */
export function SentInvitations() {
  const t = useText();
  // Empty during the first load too, so the card appears only once there is something to show.
  const invitations = useInvitations(['invitations', 'sent'], '/team-members/owner/pending-invitations');
  if (invitations.length === 0) return null;
  return (
    <InvitationCard title={t('Agent invitations waiting for confirmation', '等待 Agent 确认的邀请')}>
      {drawEach(invitations, (invitation) => (
        <InvitationRow
          key={invitation.id}
          invitation={invitation}
          line={`Agent: ${invitation.agentInfo?.agentName || invitation.agentId || ''}`}
        >
          <Badge tone="warn">{t('Waiting for the other party to confirm', '等待对方确认')}</Badge>
        </InvitationRow>
      ))}
    </InvitationCard>
  );
}

/** Groups that wait for the user's answer. */
export function ReceivedInvitations() {
  const t = useText();
  const invitations = useInvitations(receivedKey, receivedPath);
  if (invitations.length === 0) return null;
  // Expired invitations are counted as well, though they can't be answered here.
  const count = invitations.length;
  return (
    <InvitationCard title={t(`Pending group invitations (${count})`, `待处理的群邀请（${count}）`)}>
      {drawEach(invitations, (invitation) => (
        <InvitationRow
          key={invitation.id}
          invitation={invitation}
          line={`${t('From', '邀请人')}: ${invitation.inviter?.username || t('Unknown', '未知')}`}
        >
          <Answers invitation={invitation} />
        </InvitationRow>
      ))}
    </InvitationCard>
  );
}

function InvitationCard({ title, children }: { title: string; children: ReactNode }) {
  return (
    <Card as="section">
      <h2>{title}</h2>
      <ul className="mt-2 -mb-3 divide-y divide-kv-hair">{children}</ul>
    </Card>
  );
}

interface InvitationRowProps {
  invitation: PendingGroupInvitation;
  line: string;
  children: ReactNode;
}

/**
 * An expired invitation is greyed, and a badge takes the place of children. For a received one
 * this means that Answers isn't mounted, so no answer can be sent.
 */
function InvitationRow({ invitation: { group, expired }, line, children }: InvitationRowProps) {
  const t = useText();
  return (
    <li className={mergeClasses('flex flex-wrap items-center gap-3 py-3', expired && 'text-kv-muted')}>
      <div className="min-w-48 flex-1">
        <p className="font-medium break-words">{group?.name}</p>
        <p className="text-[13px] break-words text-kv-muted">
          {line}
          {group?.description && ` · ${group.description}`}
        </p>
      </div>
      {expired ? <Badge tone="error">{t('Invitation expired', '邀请已失效')}</Badge> : children}
    </li>
  );
}

/**
 * These words are sent to the server as the action and also stand in the question, so renaming one
 * changes both.
 */
type Answer = 'accept' | 'reject';

function Answers({ invitation: { id } }: { invitation: PendingGroupInvitation }) {
  const t = useText();
  const navigate = useNavigate();
  // One action serves both buttons, so busy disables the two together: an invitation can't be
  // accepted while its refusal is under way.
  const { run, busy } = useAction(
    (action: Answer) =>
      apiClient.act<{ teamId?: SpaceId } | undefined>(`${receivedPath}${path`/${id}`}`, { action }),
    {
      ask: (action) => `OK to ${action} this group invite?`,
      // A refusal in a good answer changes nothing and says nothing.
      failure: (error, action) =>
        wasDeclined(error) ? '' : `${action === 'accept' ? 'Accept' : 'Reject'}Failed: ${causeOf(error, t)}`,
      report: notify,
      done({ data }, action) {
        // A rejected invitation leaves the list just as an accepted one does. With nothing cached,
        // all is undefined and stays so. The update isn't awaited, so opening the chat doesn't
        // wait for it.
        void apply<PendingGroupInvitation[]>(receivedKey, (all) => all?.filter((one) => one.id !== id));
        // An accepted invitation leads to the chat only if the answer names the group; otherwise
        // the user stays here.
        if (action === 'accept' && data?.teamId) navigate(chatAddress(data.teamId));
      },
    },
  );
  return (
    <div className="flex gap-2">
      <Button variant="outline" size="sm" disabled={busy} onClick={() => run('reject')}>
        {t('Reject', '拒绝')}
      </Button>
      <Button size="sm" disabled={busy} onClick={() => run('accept')}>
        {busy ? t('Processing…', '处理中…') : t('Accept', '接受')}
      </Button>
    </div>
  );
}
