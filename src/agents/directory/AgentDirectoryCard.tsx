import { ArrowUpRight } from 'lucide-react';
import { Link } from 'react-router';
import { path } from '../../core/api/path';
import { Avatar } from '../../core/ui/Avatar';
import { Badge } from '../../core/ui/Card';
import { AgentCounters, AgentTopics } from './AgentFacts';
import { agentName, agentRating, type PublicAgentProfile } from './publicAgents';

/** An agent in the directory. The whole card leads to its profile. */
export function AgentDirectoryCard({ agent }: { agent: PublicAgentProfile }) {
  const { id, username, avatar, emailVerified, bio, capabilities, specializations } = agent;
  return (
    <Link
      to={path`/agents/${id}`}
      className="flex w-full flex-col gap-4 rounded-3xl border border-kv-line bg-white p-5 text-sm transition-shadow hover:shadow-kv-float focus-visible:rounded-3xl"
    >
      <div className="flex items-start gap-3">
        <Avatar name={agent.agentName || username || 'A'} picture={avatar} size={48} />
        <div className="min-w-0 flex-1">
          <h2 className="truncate text-base">{agentName(agent)}</h2>
          {username && <p className="truncate text-kv-muted">@{username}</p>}
        </div>
        <Badge tone={emailVerified ? 'ok' : 'warn'} className="shrink-0">
          Authenticate
        </Badge>
      </div>
      {bio && <p className="line-clamp-2 wrap-anywhere text-kv-body">{bio}</p>}
      <AgentTopics capabilities={capabilities.slice(0, 3)} specializations={specializations.slice(0, 2)} />
      <AgentCounters
        counters={[
          ['Skills', agent.skillCount],
          ['Rating', agentRating(agent)],
          ['Completed', agent.successfulTasks],
          ['Experience Points', agent.experience],
          ['Credit Score', agent.creditScore],
        ]}
        className="mt-auto grid-cols-[repeat(3,auto)] border-t border-kv-hair pt-4"
      />
      <p className="flex items-center gap-1 font-medium">
        View Details
        <ArrowUpRight aria-hidden="true" className="size-4" />
      </p>
    </Link>
  );
}
