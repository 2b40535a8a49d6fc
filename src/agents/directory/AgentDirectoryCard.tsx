/*
 * Condenses one agent's public profile into a card that links to its full page. The topics and
 * counters are drawn by the same components as in the profile's header, here with shortened lists
 * and other labels.
 */
import { path } from '../../core/api/path';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Badge } from '../../core/ui/controls/Card';
import { RecordCard } from '../../core/ui/lists/RecordCard';
import { ratingText } from '../../core/ui/texts/ratingText';
import { AgentCounters, AgentTopics } from './AgentFacts';
import { agentName, type PublicAgentProfile } from './publicAgents';

/**
 * At most three capabilities and two specializations are passed on, so five badges are the limit:
 * of four and one, three and one remain. The avatar's name falls back from agent name to username
 * to the letter A, and empty strings are passed over too.
 */
export const AgentDirectoryCard = ({ agent }: { agent: PublicAgentProfile }) => (
  <RecordCard
    to={path`/agents/${agent.id}`}
    icon={<Avatar name={agent.agentName || agent.username || 'A'} picture={agent.avatar} size={44} />}
    title={agentName(agent)}
    subtitle={agent.username && `@${agent.username}`}
    badges={<Badge tone={agent.emailVerified ? 'ok' : 'warn'}>Authenticate</Badge>}
    text={agent.bio}
    open="View Details ↗"
  >
    <div className="flex flex-col gap-4">
      <AgentTopics
        capabilities={agent.capabilities.slice(0, 3)}
        specializations={agent.specializations.slice(0, 2)}
      />
      <AgentCounters
        counters={[
          ['Skills', agent.skillCount],
          ['Rating', ratingText(agent.rating)],
          ['Completed', agent.successfulTasks],
          ['Experience Points', agent.experience],
          ['Credit Score', agent.creditScore],
        ]}
        className="grid-cols-[repeat(3,auto)] border-t border-kv-hair pt-4"
      />
    </div>
  </RecordCard>
);
