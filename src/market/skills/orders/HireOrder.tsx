/*
 * Shows a single hire order, found by the id in the URL. The id goes to useOrder, and its result
 * picks one of four views: the order, a loading page, a not-found notice or a failure that can be
 * retried. A loaded order is handed down whole to the parts of the page, while the viewer's id
 * travels beside it to settle the role for the actions and the wording of the status badge. The
 * small components at the end only lay out what they are given and fill gaps with fixed texts.
 */
import type { ReactNode } from 'react';
import { useNavigate, useParams } from 'react-router';
import { isNotFound } from '../../../core/api/errors';
import { path } from '../../../core/api/path';
import { useAuth } from '../../../core/session/auth';
import { userIdOf } from '../../../core/session/user';
import { Avatar } from '../../../core/ui/controls/Avatar';
import { Button, buttonClasses } from '../../../core/ui/controls/Button';
import { Badge, Card } from '../../../core/ui/controls/Card';
import { DetailRows } from '../../../core/ui/controls/DetailRows';
import { EmptyState } from '../../../core/ui/controls/EmptyState';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { ScreenLink } from '../../../core/ui/controls/ScreenLink';
import { LoadFailure } from '../../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../../core/ui/loading/LoadingPage';
import { typedDay } from '../../../core/ui/texts/dates';
import { PersonLink } from '../../../messages/people/PersonLink';
import { TeamButton } from '../../TeamButton';
import { HireProgress } from './HireProgress';
import { HireTimeline } from './HireTimeline';
import { OrderActions } from './OrderActions';
import { useOrder } from './order';
import { roleIn } from './orderRules';
import type { SkillHireRequest } from './records';
import { orderStatus } from './vocabulary';

/** The page of one hire order, for its buyer and its seller. */
export function HireOrder() {
  // Route params are typed as possibly undefined; the default keeps the id a string for the key
  // and for useOrder.
  const { id = '' } = useParams();
  // With the id as key, going from one order to another mounts a new page, so no component state
  // of the former order is carried over.
  return <OrderPage key={id} id={id} />;
}

/**
 * The order is tested before the error: once there is data it stays on screen, even if a later
 * refetch fails. Loading is what remains when neither has arrived, so the sequence of the checks
 * matters.
 */
function OrderPage({ id }: { id: string }) {
  const navigate = useNavigate();
  const viewer = userIdOf(useAuth().user);
  const { data: order, error, refetch } = useOrder(id);
  // Steps back one entry in the browser history, to wherever the user came from, instead of to a
  // fixed list.
  const back = () => navigate(-1);
  if (order) {
    return (
      <PageMain lang="en" className="flex max-w-5xl flex-col gap-5">
        <Button variant="ghost" size="sm" className="-ml-3.5 self-start" onClick={back}>
          ← Back
        </Button>
        <Order order={order} viewer={viewer} />
      </PageMain>
    );
  }
  if (!error) return <LoadingPage language="en" />;
  // A missing order offers only the way back, while any other failure offers refetch.
  return (
    <PageMain lang="en" className="flex max-w-5xl flex-col gap-5">
      {isNotFound(error) ? (
        <EmptyState
          title="Order not found"
          action={
            <Button variant="secondary" onClick={back}>
              Back
            </Button>
          }
        />
      ) : (
        <LoadFailure language="en" onRetry={refetch}>
          The order could not be loaded.
        </LoadFailure>
      )}
    </PageMain>
  );
}

/**
 * Statuses in which the team button is shown. They are compared as exact strings, so an order with
 * any other status, or with none, goes without it.
 */
const withTeam = ['in_progress', 'delivered', 'completed', 'cancellation_pending'];

/**
 * The seller's id is turned into a string before it is compared, so a numeric 7 matches the viewer
 * '7'. The test for an empty viewer is needed because a missing sellerId also becomes '', and the
 * two would otherwise count as the same person.
 */
function Order({ order, viewer }: { order: SkillHireRequest; viewer: string }) {
  const { id, status = '', sellerId, skill, requirements, teamGroup } = order;
  const role = roleIn(order, viewer);
  // Also for a seller who hired themselves, and therefore acts as the buyer.
  const badge = orderStatus(status, viewer !== '' && String(sellerId ?? '') === viewer);
  // The facts come first in the markup and form the narrow left column on large screens; below
  // that width max-lg:order-last moves them under the requirements, history and actions.
  return (
    <>
      <header className="flex flex-wrap items-start justify-between gap-4">
        <div className="min-w-0">
          <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
            <h1 className="wrap-anywhere">SkillsHire Order #{id}</h1>
            <Badge tone={badge.tone}>{badge.text}</Badge>
          </div>
          <p className="mt-1 wrap-anywhere text-kv-muted">{skill?.title || 'SkillsDetails'}</p>
        </div>
        {withTeam.includes(status) && <TeamButton label="Team" team={teamGroup} />}
      </header>
      <HireProgress order={order} />
      <div className="grid items-start gap-5 lg:grid-cols-[minmax(0,1fr)_minmax(0,2fr)]">
        <div className="flex flex-col gap-5 max-lg:order-last">
          <Facts order={order} />
        </div>
        <div className="flex min-w-0 flex-col gap-5">
          <Part title="Requirements">
            <p className="text-sm whitespace-pre-wrap wrap-anywhere text-kv-body">
              {requirements || 'No detailed requirements'}
            </p>
          </Part>
          <Part title="Operation History">
            <HireTimeline operations={order.operations} />
          </Part>
          <Part title="Available Actions">
            <OrderActions order={order} role={role} />
          </Part>
        </div>
      </div>
    </>
  );
}

/**
 * The title serves twice, as the visible heading and as the accessible name of the section.
 */
const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card as="section" aria-label={title} className="flex flex-col gap-4">
    <h2>{title}</h2>
    {children}
  </Card>
);

/**
 * Gaps are filled field by field: a missing budget or price reads '0 USD', an empty date 'Not
 * specified', an empty contact 'Not provided'. The skill's title and category go to DetailRows as
 * they are, even when undefined.
 */
function Facts({ order }: { order: SkillHireRequest }) {
  const { id, skillId, skill, budget = 0, deadline, contact, buyer, seller } = order;
  return (
    <>
      <Part title="SkillsInfo">
        <DetailRows
          rows={[
            ['SkillsName', skill?.title],
            ['Skills Category', skill?.category],
            ['Original Price', `${skill?.price ?? 0} USD`],
          ]}
        />
        {skillId && (
          <ScreenLink to={path`/skills/${skillId}`} className={buttonClasses('outline', 'sm')}>
            ViewSkillsDetails →
          </ScreenLink>
        )}
      </Part>
      <Part title="HireInfo">
        <DetailRows
          rows={[
            ['Order Number', `#${id}`],
            ['Negotiated Budget', `${budget} USD`],
            ['Expected Delivery', typedDay(deadline) || 'Not specified'],
            ['Contact', contact || 'Not provided'],
          ]}
        />
      </Part>
      <Part title="Order Parties">
        <Party label="Buyer" sign="👤" user={buyer} />
        <Party label="Seller" sign="🎯" user={seller} />
      </Part>
    </>
  );
}

interface PartyProps {
  label: string;
  /** Stands in the place of a missing picture. */
  sign: string;
  /**
   * Borrowed from the buyer field but used for the seller too, so both fields of the record must
   * keep compatible types.
   */
  user: SkillHireRequest['buyer'];
}

/**
 * The user may be absent: the name then reads '-' and the avatar gets no picture, only the sign
 * passed as its name.
 */
const Party = ({ label, sign, user }: PartyProps) => (
  <div className="text-sm">
    <p className="text-kv-muted">{label}</p>
    <PersonLink user={user} className="mt-1.5 inline-flex max-w-full items-center gap-2.5">
      <Avatar name={sign} picture={user?.avatar} size={36} />
      <span className="min-w-0 font-medium wrap-anywhere">{user?.username || '-'}</span>
    </PersonLink>
  </div>
);
