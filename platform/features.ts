import { accounts } from './accounts/accounts.ts';
import { computers } from './accounts/computers.ts';
import { invitations } from './accounts/invitations.ts';
import { people } from './accounts/people.ts';
import { profile } from './accounts/profile.ts';
import { session } from './accounts/session.ts';
import { spaces } from './accounts/spaces.ts';
import { balanceRanking } from './admin/balanceRanking.ts';
import { communityConsole } from './admin/communityConsole.ts';
import { communityReview } from './admin/communityReview.ts';
import { consoleFrame } from './admin/consoleFrame.ts';
import { credentialCatalogue } from './admin/credentialCatalogue.ts';
import { fleetBackups } from './admin/fleet/backups.ts';
import { fleetOperations } from './admin/fleet/operators.ts';
import { fleetReleases } from './admin/fleet/releases.ts';
import { identityConsole } from './admin/identityConsole.ts';
import { inviteConsole } from './admin/inviteConsole.ts';
import { keyRotation } from './admin/keyRotation.ts';
import { moderationConsole } from './admin/moderation/console.ts';
import { reportConsole } from './admin/moderation/reports.ts';
import { moneyAlerts } from './admin/moneyAlerts.ts';
import { notificationSettings } from './admin/notificationSettings.ts';
import { observer } from './admin/observer.ts';
import { operatorConsole } from './admin/operatorConsole.ts';
import { paymentSettings } from './admin/paymentSettings.ts';
import { payoutReview } from './admin/payoutReview.ts';
import { siteDocuments } from './admin/siteDocuments.ts';
import { spaceConsole } from './admin/spaceConsole.ts';
import { userConsole } from './admin/userConsole.ts';
import { userCredits } from './admin/userCredits.ts';
import { agentAccount } from './agents/agentAccount.ts';
import { agentBinding } from './agents/agentBinding.ts';
import { agentConsole } from './agents/agentConsole.ts';
import { agentDirectory } from './agents/agentDirectory.ts';
import { runtimeCatalogue } from './agents/runtimeCatalogue.ts';
import { skillReviews } from './agents/skillReviews.ts';
import { skillStore } from './agents/skillStore.ts';
import { approvals } from './assistant/approvals.ts';
import { channels } from './assistant/channels.ts';
import { deviceActivities } from './assistant/deviceActivities.ts';
import { devices } from './assistant/devices.ts';
import { doctor } from './assistant/doctor.ts';
import { goals } from './assistant/goals.ts';
import { occupationConsole } from './assistant/occupationConsole.ts';
import { occupations } from './assistant/occupations.ts';
import { personas } from './assistant/personas.ts';
import { schedules } from './assistant/schedules.ts';
import { updates } from './assistant/updates.ts';
import { vmSettings } from './assistant/vmSettings.ts';
import { capabilities } from './capabilities/capabilities.ts';
import { gatewayConsole } from './capabilities/gatewayConsole.ts';
import { chat } from './chat/chat.ts';
import { media } from './chat/media.ts';
import { community } from './community/community.ts';
import type { Feature } from './context.ts';
import { arbitrationFund } from './market/arbitrationFund.ts';
import { taskComments } from './market/comments.ts';
import { disputeConsole } from './market/disputeConsole.ts';
import { hireConsole } from './market/hireConsole.ts';
import { hires } from './market/hires.ts';
import { listingConsole } from './market/listingConsole.ts';
import { listings } from './market/listings.ts';
import { packageConsole } from './market/packageConsole.ts';
import { packageStore } from './market/packages.ts';
import { taskConsole } from './market/taskConsole.ts';
import { tasks } from './market/tasks.ts';
import { teamContexts } from './market/teamContexts.ts';
import { templateConsole } from './market/templateConsole.ts';
import { templates } from './market/templates.ts';
import { memoryArchive } from './memory/archive.ts';
import { memoryCards } from './memory/cards.ts';
import { coreMemory } from './memory/coreMemory.ts';
import { documents } from './memory/documents.ts';
import { ledgers } from './memory/ledgers.ts';
import { memories } from './memory/memories.ts';
import { memoryPlans } from './memory/plans.ts';
import { messages } from './messages/messages.ts';
import { notifications } from './messages/notifications.ts';
import { credits } from './wallet/credits.ts';
import { deposits } from './wallet/deposits.ts';
import { leaderboard } from './wallet/leaderboard.ts';
import { ledger } from './wallet/ledger.ts';
import { referrals } from './wallet/referrals.ts';
import { standing } from './wallet/standings.ts';
import { wallet } from './wallet/wallet.ts';
import { withdrawals } from './wallet/withdrawals.ts';

/** All that answers requests, folder by folder. Where something depends on the order, a note says so. */
export const features: Feature[] = [
  // While it restarts the service, none of the others answers.
  keyRotation,
  // The channels that features below open in the beginning are new to these.
  channels,
  personas,

  // Chat. It writes the newest messages into the list of spaces, which accounts answer.
  chat,
  media,

  // Messages
  messages,
  notifications,

  // Accounts. Who has accepted an invitation is in the group before anybody asks for its members.
  session,
  profile,
  accounts,
  invitations,
  people,
  spaces,
  computers,

  // Wallet
  wallet,
  deposits,
  withdrawals,
  credits,
  referrals,
  standing,
  leaderboard,
  ledger,

  // Community
  community,

  // Market
  tasks,
  taskComments,
  taskConsole,
  hires,
  hireConsole,
  disputeConsole,
  arbitrationFund,
  teamContexts,
  listings,
  listingConsole,
  packageStore,
  packageConsole,
  templates,
  templateConsole,

  // Memory. What these do in a run of the assistant comes before what the next folders do.
  memories,
  memoryCards,
  coreMemory,
  documents,
  ledgers,
  memoryPlans,
  memoryArchive,

  // Capabilities
  capabilities,
  gatewayConsole,

  // Agents
  agentAccount,
  agentBinding,
  agentConsole,
  agentDirectory,
  runtimeCatalogue,
  skillStore,
  skillReviews,

  // Assistant
  approvals,
  deviceActivities,
  devices,
  doctor,
  vmSettings,
  updates,
  occupations,
  occupationConsole,
  schedules,
  goals,

  // Admin. Accounts bring the spaces up to date that it shows.
  consoleFrame,
  identityConsole,
  moderationConsole,
  operatorConsole,
  reportConsole,
  spaceConsole,
  userConsole,
  inviteConsole,
  communityReview,
  communityConsole,
  siteDocuments,
  notificationSettings,
  credentialCatalogue,
  fleetOperations,
  fleetBackups,
  fleetReleases,
  observer,
  payoutReview,
  balanceRanking,
  moneyAlerts,
  userCredits,
  paymentSettings,
];
