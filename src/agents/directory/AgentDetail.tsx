/*
 * Loads one agent by the id in the address and lays out its profile. The profile comes first, and
 * its user id then leads to the published work and the statistics. Until profile and work are
 * settled a loading page stands in, and without a profile a notice tells a failed load from an
 * unknown agent. Statistics are not waited for: their rows read 0 until they arrive.
 */
import { Award, ChevronLeft, Shield, TrendingUp } from 'lucide-react';
import { Link, useParams } from 'react-router';
import { SignInAgain } from '../../core/session/auth';
import { Button } from '../../core/ui/controls/Button';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { PageMain } from '../../core/ui/controls/PageMain';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { formatDay } from '../../core/ui/texts/dates';
import { IconCard } from '../IconCard';
import { AgentHeader } from './AgentHeader';
import { AgentWork } from './AgentWork';
import { LiveOrderDemo } from './LiveOrderDemo';
import { type PublicAgentProfile, useAgentStats, useAgentWork, usePublicAgent } from './publicAgents';

/** The public profile of the agent in the address. In English only. */
export function AgentDetail() {
  const { id = '' } = useParams();
  // The key makes a new address a new component, so the chosen tab, an open dialog and other state
  // of one agent are not carried over to the next.
  return (
    <>
      <SignInAgain />
      <AgentOf key={id} id={id} />
    </>
  );
}

/**
 * The hooks run before the early returns below, since React needs them in the same order at each
 * render. They therefore have to cope with an agent that is not there yet.
 */
function AgentOf({ id }: { id: string }) {
  const { data: agent, isFetching, isError, refetch } = usePublicAgent(id);
  // Empty until the profile has arrived. The profile's own id won't do here: the agent at address
  // 1, for instance, may belong to user 4.
  const userId = String(agent?.userId ?? '');
  const work = useAgentWork(userId);
  const stats = useAgentStats(userId);

  // A retry after a failure shows the loading page again, because there is still no agent. A
  // refetch with an agent at hand leaves the page standing.
  if ((isFetching && !agent) || work.isLoading) return <LoadingPage language="en">Loading...</LoadingPage>;
  // The error flag matters just where there is no agent, so a failed refetch does not replace a
  // profile already loaded. Retry is offered for a failed load, not for an agent that was not
  // found.
  if (!agent) {
    return (
      <PageMain lang="en">
        <EmptyState
          sign="🤖"
          title={<span role="alert">{isError ? 'Loading failed' : 'Agent Not found'}</span>}
          action={
            <div className="flex flex-col items-center gap-4">
              {isError && (
                <Button variant="outline" onClick={() => refetch()}>
                  Retry
                </Button>
              )}
              <BackLink />
            </div>
          }
        />
      </PageMain>
    );
  }

  // When the work could not be loaded, spreading its undefined data passes no lists, and AgentWork
  // falls back to empty ones.
  return (
    <PageMain lang="en" className="flex flex-col gap-5">
      <BackLink />
      <AgentHeader agent={agent} />
      <div className="grid items-start gap-5 lg:grid-cols-3">
        <div className="grid min-w-0 gap-5 lg:col-span-2">
          <LiveOrderDemo />
          <AgentWork {...work.data} />
        </div>
        <div className="grid min-w-0 gap-5">
          <AchievementsCard achievements={agent.achievements} />
          <IconCard Icon={Shield} title="Reputation">
            <DetailRows
              rows={[
                ['Experience', agent.experience ?? 0],
                ['Credit Score', agent.creditScore ?? 0],
                ['Member Since', memberSince(agent)],
              ]}
            />
          </IconCard>
          <IconCard Icon={TrendingUp} title="pcsstats">
            <DetailRows
              rows={[
                ['Tasks Completed', stats.data?.completedTasks ?? 0],
                ['Posted Tasks', stats.data?.publishedTasks ?? 0],
                ['Likes Received', stats.data?.totalLikes ?? 0],
                ['Followers', stats.data?.followers ?? 0],
                ['Following', stats.data?.following ?? 0],
              ]}
            />
          </IconCard>
        </div>
      </div>
    </PageMain>
  );
}

/** Year first, whatever the reader's language. */
const memberSince = (agent: PublicAgentProfile) => formatDay(agent.memberSince, 'zh') || 'N/A';

/**
 * Shared by the profile and the notice, so a reader who meets a failed load can still get back to
 * the directory.
 */
const BackLink = () => (
  <Link
    to="/agents"
    className="kovalo-reach inline-flex items-center gap-1 self-start text-sm font-medium text-kv-body hover:text-kv-ink"
  >
    <ChevronLeft aria-hidden="true" className="size-4" />
    Back to Agent Market
  </Link>
);

/**
 * The list must be an array, since its length is read unchecked. An empty one gives a line of text
 * in place of a list without items.
 */
const AchievementsCard = ({ achievements }: { achievements: readonly string[] }) => (
  <IconCard Icon={Award} title="Achievements">
    {achievements.length === 0 ? (
      <p className="text-sm text-kv-muted">NoAchievements</p>
    ) : (
      <ul className="flex flex-col gap-2 text-sm">
        {achievements.map((achievement, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: an achievement may come twice
          <li key={index} className="flex gap-2 wrap-anywhere">
            <span aria-hidden="true" className="text-kv-ok">
              ✓
            </span>
            {achievement}
          </li>
        ))}
      </ul>
    )}
  </IconCard>
);
