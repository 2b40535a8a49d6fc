import { type Context, Hono } from 'hono';
import { cors } from 'hono/cors';
import { accounts } from './accounts/accounts.ts';
import { computers } from './accounts/computers.ts';
import { createIdentities } from './accounts/identities.ts';
import { invitations } from './accounts/invitations.ts';
import { people } from './accounts/people.ts';
import { profile } from './accounts/profile.ts';
import { session } from './accounts/session.ts';
import { spaces } from './accounts/spaces.ts';
import { balanceRanking } from './admin/balanceRanking.ts';
import { communityConsole } from './admin/communityConsole.ts';
import { communityReview } from './admin/communityReview.ts';
import { consoleFrame } from './admin/console.ts';
import { consoleIdentities } from './admin/consoleIdentities.ts';
import { consoleInvites } from './admin/consoleInvites.ts';
import { consoleOperators } from './admin/consoleOperators.ts';
import { consoleSpaces } from './admin/consoleSpaces.ts';
import { consoleUsers } from './admin/consoleUsers.ts';
import { credentialCatalogue } from './admin/credentialCatalogue.ts';
import { createFigures } from './admin/figures.ts';
import { fleetBackups } from './admin/fleet/backups.ts';
import { fleetOperations } from './admin/fleet/operators.ts';
import { createFleet } from './admin/fleet/records.ts';
import { fleetReleases } from './admin/fleet/releases.ts';
import { createRollout } from './admin/fleet/rollout.ts';
import { keyRotation } from './admin/keyRotation.ts';
import { consoleModeration } from './admin/moderation/console.ts';
import { createModeration } from './admin/moderation/moderation.ts';
import { consoleReports, createReports } from './admin/moderation/reports.ts';
import { createSuspensions } from './admin/moderation/suspensions.ts';
import { moneyAlerts } from './admin/moneyAlerts.ts';
import { notificationSettings } from './admin/notificationSettings.ts';
import { observer } from './admin/observer.ts';
import type { Operator } from './admin/operators.ts';
import { createPaymentSettings, paymentSettings } from './admin/paymentSettings.ts';
import { payoutReview } from './admin/payoutReview.ts';
import { createSiteDocuments, siteDocuments } from './admin/siteDocuments.ts';
import { createSkillCatalogue } from './admin/skillCatalogue.ts';
import { createFreezes, userCredits } from './admin/userCredits.ts';
import { agentAccount } from './agents/agentAccount.ts';
import { agentManagement, createAgentAccounts } from './agents/agentAccounts.ts';
import { agentBinding } from './agents/agentBinding.ts';
import { agentDirectory } from './agents/agentDirectory.ts';
import { pluginDownloads } from './agents/pluginDownloads.ts';
import { runtimeCatalogue } from './agents/runtimeCatalogue.ts';
import { skillReviews } from './agents/skillReviews.ts';
import { createSkillShelves } from './agents/skillShelves.ts';
import { skillStore } from './agents/skillStore.ts';
import { refuse } from './answers.ts';
import { approvals, createApprovals } from './assistant/approvals.ts';
import type { Errand } from './assistant/assistant.ts';
import { channels } from './assistant/channels.ts';
import { deviceActivities } from './assistant/deviceActivities.ts';
import { devices } from './assistant/devices.ts';
import { doctor } from './assistant/doctor.ts';
import { goals } from './assistant/goals.ts';
import { createOccupationLibrary, occupationTemplates } from './assistant/occupationLibrary.ts';
import { occupations } from './assistant/occupations.ts';
import { personas } from './assistant/personas.ts';
import { schedules } from './assistant/schedules.ts';
import { updates } from './assistant/updates.ts';
import { createVmSettings, vmSettings } from './assistant/vmSettings.ts';
import { createBrowsers } from './capabilities/browser/takeovers.ts';
import { capabilities } from './capabilities/capabilities.ts';
import { createGateway } from './capabilities/gateway.ts';
import { gatewayConsole } from './capabilities/gatewayConsole.ts';
import { chat } from './chat/chat.ts';
import { createChatStore } from './chat/chatStore.ts';
import { media } from './chat/media.ts';
import { community } from './community/community.ts';
import { createCommunity } from './community/communityRecords.ts';
import { createLive } from './live.ts';
import { arbitrationFund } from './market/arbitrationFund.ts';
import { createTaskComments, taskComments } from './market/comments.ts';
import { disputeConsole } from './market/disputeConsole.ts';
import { hireConsole } from './market/hireConsole.ts';
import { createHireMarket } from './market/hireMarket.ts';
import { hires } from './market/hires.ts';
import { listingConsole } from './market/listingConsole.ts';
import { createListings } from './market/listingSamples.ts';
import { listings } from './market/listings.ts';
import { withHireNews, withTaskNews } from './market/marketNews.ts';
import { packageConsole } from './market/packageConsole.ts';
import { createSkillPackages, packageStore } from './market/packages.ts';
import { taskConsole } from './market/taskConsole.ts';
import { createTaskMarket } from './market/taskMarket.ts';
import { tasks } from './market/tasks.ts';
import { teamContexts } from './market/teamContexts.ts';
import { templateConsole } from './market/templateConsole.ts';
import { createTemplates, templates } from './market/templates.ts';
import { memoryArchive } from './memory/archive.ts';
import { memoryCards } from './memory/cards.ts';
import { coreMemory } from './memory/coreMemory.ts';
import { documents } from './memory/documents.ts';
import { ledgers } from './memory/ledgers.ts';
import { memories } from './memory/memories.ts';
import { memoryPlans } from './memory/plans.ts';
import { createConversations, messages } from './messages/messages.ts';
import { createNews } from './messages/news.ts';
import { createNotifications, notifications } from './messages/notifications.ts';
import { createStore, type Person, type Space } from './store.ts';
import { createTokens } from './tokens.ts';
import { rechargeCampaigns } from './wallet/campaigns.ts';
import { credits } from './wallet/credits.ts';
import { createCrowd } from './wallet/crowd.ts';
import { crowdMovements } from './wallet/crowdMovements.ts';
import { deposits } from './wallet/deposits.ts';
import { leaderboard } from './wallet/leaderboard.ts';
import { ledger } from './wallet/ledger.ts';
import { createPayouts } from './wallet/payouts.ts';
import { createReferrals, referrals } from './wallet/referrals.ts';
import { createStandings, standing } from './wallet/standings.ts';
import { transactions } from './wallet/transactions.ts';
import { createWallets, wallet } from './wallet/wallet.ts';
import { withdrawals } from './wallet/withdrawals.ts';

export interface PlatformOptions {
  /** The clock, for tests that move it. */
  now?: () => number;
  /** What has to be sent before the signing keys are replaced; the program's build settings name it, too. */
  keyRotationPhrase?: string | undefined;
}

/** What every feature gets: the shared records, the tokens, the live channel and who is asking. */
export function createContext({
  now = Date.now,
  keyRotationPhrase = 'ROTATE_ACCESS_AND_REFRESH_SIGNING_KEYS',
}: PlatformOptions) {
  const store = createStore();
  const tokens = createTokens(now);
  const live = createLive((token) => tokens.read('access', token));
  const crowd = createCrowd(now());
  const wallets = createWallets(now, crowdMovements(crowd, now()));
  const fleet = createFleet(store, wallets, now);
  const notifications = createNotifications(store, live, now);
  const news = createNews(store, notifications);
  const conversations = createConversations(now);
  const files = new Map<string, File>();
  const taskMarket = withTaskNews(
    createTaskMarket({ store, wallets, files, now }),
    news.announce,
    conversations,
  );
  const taskComments = createTaskComments(taskMarket, now);
  const listings = createListings(now);
  const hireMarket = withHireNews(createHireMarket({ store, wallets, files, listings, now }), news.announce);
  const community = createCommunity(now);
  const figures = createFigures({ crowd, taskMarket, taskComments, hireMarket, listings, community });
  const standings = createStandings(store, figures, now);
  const suspensions = createSuspensions(live, now);

  const bearer = (c: Context) => c.req.header('Authorization')?.replace(/^Bearer /, '');

  /** The signed-in person of a request; anybody else is refused. */
  function me(c: Context): Person {
    const id = tokens.read('access', bearer(c));
    const person =
      store.people.find((person) => person.id === id && !person.isDeleted) ??
      refuse(401, 'Your session has expired. Please sign in again.', 'TOKEN_EXPIRED');
    // Pages ask for these when they open, where a suspension ends the session. Whoever is in the chat first reads why.
    const isOpening = ['/api/auth/profile', '/api/kovalo/preferences'].includes(c.req.path);
    suspensions.refuse(person, isOpening ? 401 : 403);
    return person;
  }

  /** Who is asking, and the space that the address names; strangers learn nothing about it. */
  function enter(c: Context, spaceId = c.req.param('space')): { me: Person; space: Space } {
    const person = me(c);
    const space = store.spaces.find(({ id }) => id === Number(spaceId));
    if (!space?.memberIds.includes(person.id)) refuse(404, 'This space does not exist.');
    return { me: person, space };
  }

  /** The space of a request about its AI computer, which is its owner's alone. */
  function enterComputer(c: Context): Space {
    const { me, space } = enter(c);
    if (space.runtimeKind !== 'managed_vm') refuse(404, 'This space has no AI computer.');
    return space.ownerId === me.id ? space : refuse(403, 'Only the owner may see this.');
  }

  const skillCatalogue = createSkillCatalogue(now);
  return {
    store,
    tokens,
    live,
    now,
    keyRotationPhrase,
    /** Accounts that only fill lists. */
    crowd,
    agentAccounts: createAgentAccounts(store, crowd),
    /** Who may not use the service now. */
    suspensions,
    /** What the safety check has found. */
    moderation: createModeration({ crowd, live, suspensions, now }),
    reports: createReports(crowd, now),
    wallets,
    /** The AI computers. */
    fleet,
    rollout: createRollout(fleet, now),
    payouts: createPayouts({ crowd, wallets, notifications, now }),
    /** What people have done, in numbers. */
    figures,
    standings,
    taskMarket,
    /** What is written below the tasks. */
    taskComments,
    /** The services for hire. */
    listings,
    /** What the store of agent skills offers. */
    skillPackages: createSkillPackages(now),
    hireMarket,
    templates: createTemplates(now),
    /** The forum's posts with all that belongs to them. */
    community,
    identities: createIdentities(notifications, store, standings, now),
    referrals: createReferrals(store, now),
    occupationLibrary: createOccupationLibrary(),
    notifications,
    /** What people hear of each other. */
    news,
    conversations,
    freezes: createFreezes(wallets, now),
    paymentSettings: createPaymentSettings(),
    /** What was written in the spaces. */
    history: createChatStore(store, now),
    /** What the AI computers' browsers show, and who looks at them. */
    browsers: createBrowsers(live, now),
    /** The models, quotas and reset cards of all AI computers. */
    gateway: createGateway(store, now),
    approvals: createApprovals(live, now),
    vmSettings: createVmSettings(now()),
    siteDocuments: createSiteDocuments(now),
    /** The skills that operators have reviewed. */
    skillCatalogue,
    skillShelves: createSkillShelves(skillCatalogue, now),
    /** The runs in which an assistant works. */
    atWork: new Set<{ space: Space }>(),
    /** What was uploaded, by its address. */
    files,
    /** What devices answered, by the id of their job. */
    deviceJobResults: {} as Record<string, unknown>,
    /** What features do in the assistant's runs. */
    errands: [] as Errand[],
    /** The token of a request. */
    bearer,
    me,
    enter,
    enterComputer,
    /** The operator of a console request; anybody else is refused, and so is one without the permission. */
    operator(c: Context, permission?: string) {
      const id = tokens.read('operator', bearer(c));
      const operator =
        store.operators.find((one) => one.id === id && one.status === 'active') ??
        refuse(401, '登录已过期', 'TOKEN_EXPIRED');
      const role = store.operatorRoles.find((one) => one.id === operator.roleId);
      if (permission && !role?.permissionKeys.includes(permission)) refuse(403, '权限不足');
      return operator;
    },
    /** Writes into the audit log what an operator did, and to which record. */
    audit(admin: Operator, action: string, [targetType, targetId]: [string, number], details: object = {}) {
      const id = (store.auditLog[0]?.id ?? 0) + 1;
      const createdAt = new Date(now()).toISOString();
      const record = { id, action, targetType, targetId, admin, ip: '203.0.113.7', createdAt, details };
      store.auditLog.unshift(record);
    },
  };
}

export type PlatformContext = ReturnType<typeof createContext>;

/** A feature adds its addresses below /api and keeps its own records. */
export type Feature = (api: Hono, platform: PlatformContext) => void;

const features: Feature[] = [
  // While it restarts the service, none of the others answers.
  keyRotation,
  session,
  profile,
  messages,
  chat,
  channels,
  personas,
  accounts,
  agentBinding,
  devices,
  invitations,
  referrals,
  notifications,
  people,
  spaces,
  computers,
  consoleFrame,
  consoleIdentities,
  consoleModeration,
  consoleOperators,
  consoleReports,
  consoleSpaces,
  consoleUsers,
  consoleInvites,
  ledger,
  payoutReview,
  balanceRanking,
  moneyAlerts,
  userCredits,
  paymentSettings,
  siteDocuments,
  credentialCatalogue,
  notificationSettings,
  fleetOperations,
  fleetBackups,
  fleetReleases,
  observer,
  media,
  memories,
  memoryCards,
  coreMemory,
  documents,
  ledgers,
  memoryPlans,
  memoryArchive,
  wallet,
  deposits,
  transactions,
  withdrawals,
  rechargeCampaigns,
  credits,
  standing,
  leaderboard,
  capabilities,
  gatewayConsole,
  approvals,
  deviceActivities,
  doctor,
  vmSettings,
  updates,
  occupations,
  occupationTemplates,
  schedules,
  goals,
  runtimeCatalogue,
  skillStore,
  skillReviews,
  tasks,
  taskComments,
  taskConsole,
  hireConsole,
  disputeConsole,
  listings,
  listingConsole,
  hires,
  packageStore,
  packageConsole,
  teamContexts,
  arbitrationFund,
  agentDirectory,
  agentAccount,
  templates,
  templateConsole,
  community,
  communityReview,
  communityConsole,
  agentManagement,
];

/** Whatever people have uploaded is shown, and no script in it runs. */
const harmless = {
  'Content-Security-Policy':
    "default-src 'none'; img-src 'self'; media-src 'self'; style-src 'unsafe-inline'",
  'X-Content-Type-Options': 'nosniff',
};

/** A platform with records of its own. */
export function createPlatform(options: PlatformOptions = {}) {
  const context = createContext(options);
  const unknown: string[] = [];

  const server = new Hono();
  server.get('/uploads/*', (c) => {
    // As the address was written, but for brackets, which are the same either way.
    const address = new URL(c.req.url).pathname.replace(/%2[89]/g, decodeURIComponent);
    const file = context.files.get(address);
    return file ? new Response(file, { headers: { ...harmless, 'Content-Type': file.type } }) : c.notFound();
  });
  pluginDownloads(server);
  const api = server.basePath('/api');
  const exposeHeaders = ['Content-Disposition', 'Date'];
  api.use(cors({ origin: (origin) => origin, credentials: true, exposeHeaders }));
  api.use(async (c, next) => {
    await next();
    c.header('Date', new Date(context.now()).toUTCString());
  });
  for (const feature of features) feature(api, context);
  server.notFound((c) => {
    const address = `${c.req.method} ${c.req.path}`;
    unknown.push(address);
    console.error(`[platform] nothing answers ${address}`);
    return c.json({ success: false, message: 'Not found' }, 404);
  });

  const [user] = context.store.people;
  const [operator] = context.store.operators;
  return {
    ...context,
    /** For the terminal of whoever has started it. */
    welcome: `Sign in as ${user?.email}, or at /admin as ${operator?.username}, with the password ${user?.password}`,
    /** The requests that no feature knows; a test that caused one fails. */
    unknown,
    fetch: (request: Request): Response | Promise<Response> => server.fetch(request),
  };
}

export type Platform = ReturnType<typeof createPlatform>;
