/*
 * Shows the user's hires in two tabs, one for those made and one for those received. Each tab
 * object bundles its loader, card, empty state and failure text, and RecordTabs works from these.
 * Both draw the same card and differ in the party they name: the seller for hires made, the buyer
 * for hires received.
 */
import { logFailure } from '../../../core/api/logFailure';
import { path } from '../../../core/api/path';
import { Badge } from '../../../core/ui/controls/Card';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { RecordCard } from '../../../core/ui/lists/RecordCard';
import { type RecordTab, RecordTabs } from '../../../core/ui/lists/RecordTabs';
import { formatDay } from '../../../core/ui/texts/dates';
import { formatAmount } from '../../../wallet/money';
import { MyListEmptyState } from '../../MyListEmptyState';
import { getReceivedHires, getSentHires } from './hireRequest';
import type { ListedHire } from './records';
import { listedStatus } from './vocabulary';

/**
 * One handler for both loaders, so failures of either list are logged under the same prefix.
 */
const logged = logFailure('loadData error:');

const sent: RecordTab<ListedHire> = {
  key: 'sent',
  label: 'Hires I Made',
  load: async () => ({ rows: await getSentHires().catch(logged) }),
  card: (hire) => (
    <HireListCard hire={hire} party={`👉 Other party: ${nameOf(hire.seller ?? hire.sellerUser)}`} />
  ),
  empty: (
    <MyListEmptyState
      icon="📨"
      title="No Development Output Hired"
      desc="Skill Details of development Hired Apply"
      to="/skills"
    />
  ),
  failure: 'Your hires could not be loaded.',
};

/**
 * Mirrors the sent tab; its own key and loader keep the two lists apart.
 */
const received: RecordTab<ListedHire> = {
  key: 'received',
  label: 'Hires I Received',
  load: async () => ({ rows: await getReceivedHires().catch(logged) }),
  card: (hire) => <HireListCard hire={hire} party={`👤 Buyer: ${nameOf(hire.buyer ?? hire.buyerUser)}`} />,
  empty: (
    <MyListEmptyState
      icon="📥"
      title="No Received Hired"
      desc="Waiting Apply for You Skill Services"
      to="/skills"
    />
  ),
  failure: 'Your hires could not be loaded.',
};

/** The orders in which the user buys, and those in which they sell. */
export const MyHires = () => (
  <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
    <header>
      <h1>My Hires</h1>
      <p className="mt-1 text-kv-muted">View development output received from Skills you hired</p>
    </header>
    <RecordTabs tabs={[sent, received]} />
  </PageMain>
);

/** Nobody's whole address is shown. */
const nameOf = (party: ListedHire['buyer']) =>
  (party?.username || party?.email || 'UnknownUser').split('@')[0];

/**
 * An amount that is 0, missing or not a number gives way to the skill's price: '30' shows as 30,
 * while 0 with a price of 20 shows as 20. A skill that is gone leaves the title 'Skill deleted',
 * yet the card still links to the order.
 */
function HireListCard({ hire, party }: { hire: ListedHire; party: string }) {
  const { id, status, skill, message, amount, createdAt } = hire;
  const { text, tone } = listedStatus(status);
  return (
    <RecordCard
      to={path`/hire-order/${id}`}
      title={skill?.title || 'Skill deleted'}
      badges={<Badge tone={tone}>{text}</Badge>}
      text={message || 'No message'}
      facts={[
        party,
        `💰 US$${formatAmount(Number(amount) || skill?.price)}`,
        `🕒 ${formatDay(createdAt, 'en')}`,
      ]}
      open="View"
    />
  );
}
