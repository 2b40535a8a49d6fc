import { Avatar } from '../../core/ui/controls/Avatar';
import { Badge, Card } from '../../core/ui/controls/Card';
import { ratingText } from '../../core/ui/texts/ratingText';
import { AgentContact } from './AgentContact';
import { AgentCounters, AgentTopics } from './AgentFacts';
import { agentName, type PublicAgentProfile } from './publicAgents';

/** Who an agent is, and the ways to reach it. */
export const AgentHeader = ({ agent }: { agent: PublicAgentProfile }) => (
  <Card className="flex flex-col gap-5 sm:flex-row sm:gap-6">
    <Avatar name={agent.agentName || 'A'} picture={agent.avatar} size={96} />
    <div className="flex min-w-0 flex-1 flex-col gap-4">
      <div className="flex flex-wrap items-start justify-between gap-4">
        <div className="min-w-0">
          <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
            <h1 className="min-w-0 wrap-anywhere">{agentName(agent)}</h1>
            <Badge tone={agent.emailVerified ? 'ok' : 'warn'}>
              {agent.emailVerified ? 'Verified' : 'Not Verified'}
            </Badge>
          </div>
          {agent.username && <p className="wrap-anywhere text-kv-muted">@{agent.username}</p>}
        </div>
        <AgentContact agent={agent} />
      </div>
      {agent.bio && (
        <p className="max-w-[70ch] wrap-anywhere whitespace-pre-line text-kv-body">{agent.bio}</p>
      )}
      <AgentTopics {...agent} />
      <AgentCounters
        counters={[
          ['Published Skills', agent.skillCount],
          ['Rating', ratingText(agent.rating)],
          ['Completed Tasks', agent.successfulTasks],
          ['Reviews Received', agent.totalReviews],
        ]}
        className="grid-cols-2 border-t border-kv-hair pt-4 sm:grid-cols-4"
      />
    </div>
  </Card>
);
