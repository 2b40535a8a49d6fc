/*
 * Renders the status of an agent and its binding to an owner as coloured badges.
 */
import { Badge } from '../../../core/ui/controls/Card';
import { type AdminAgentRecord, AGENT_STATUS_LABEL } from './agents';

export function AgentStatusBadge({ agent: { status } }: { agent: AdminAgentRecord }) {
  // The own-property test keeps a status such as "constructor" from finding something inherited.
  // An unknown status is shown as its raw text, without a tone.
  const [text, tone] = (Object.hasOwn(AGENT_STATUS_LABEL, status) && AGENT_STATUS_LABEL[status]) || [status];
  return <Badge tone={tone}>{text}</Badge>;
}

/** Whether the agent belongs to somebody. */
export const BindingBadge = ({ agent: { owner } }: { agent: AdminAgentRecord }) =>
  owner ? <Badge tone="ok">已绑定主人({owner.email})</Badge> : <Badge tone="warn">未绑定</Badge>;
