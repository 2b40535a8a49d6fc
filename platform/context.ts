import type { Context, Hono } from 'hono';
import { getCookie } from 'hono/cookie';
import { createIdentities } from './accounts/identityRecords.ts';
import { createDecisionNews } from './admin/decisionNews.ts';
import { createFigures } from './admin/figures.ts';
import { createFleet } from './admin/fleet/records.ts';
import { createRollout } from './admin/fleet/releaseRecords.ts';
import { createModeration } from './admin/moderation/records.ts';
import { createReports } from './admin/moderation/reportRecords.ts';
import { createSuspensions } from './admin/moderation/suspensions.ts';
import type { Operator } from './admin/operatorRecords.ts';
import { createPaymentSettings } from './admin/paymentSettingRecords.ts';
import { createSiteDocuments } from './admin/siteDocumentRecords.ts';
import { createSkillCatalogue } from './admin/skillCatalogue.ts';
import { createFreezes } from './admin/userCreditRecords.ts';
import { createAgentAccounts } from './agents/agentAccountRecords.ts';
import { createSkillShelves } from './agents/skillShelves.ts';
import { refuse } from './answers.ts';
import { createApprovals } from './assistant/approvalRecords.ts';
import type { Errand } from './assistant/errands.ts';
import { createOccupationLibrary } from './assistant/occupationRecords.ts';
import { createVmSettings } from './assistant/vmSettingRecords.ts';
import { createBrowsers } from './capabilities/browser/takeoverRecords.ts';
import { createGateway } from './capabilities/gatewayRecords.ts';
import { createChatStore } from './chat/chatRecords.ts';
import { createClocks, ZONE_COOKIE } from './clocks.ts';
import { createCommunity } from './community/communityRecords.ts';
import { createLive } from './live.ts';
import { createTaskComments } from './market/commentRecords.ts';
import { createHireMarket } from './market/hireRecords.ts';
import { createListings } from './market/listingSamples.ts';
import { withHireNews, withTaskNews } from './market/marketNews.ts';
import { createSkillPackages } from './market/packageRecords.ts';
import { createTaskMarket } from './market/taskRecords.ts';
import { createTemplates } from './market/templateSamples.ts';
import { createConversations } from './messages/messageRecords.ts';
import { createNews } from './messages/news.ts';
import { createNotifications } from './messages/notificationRecords.ts';
import { createStore, type Person, type Space } from './store.ts';
import { createTokens } from './tokens.ts';
import { createCrowd } from './wallet/crowd.ts';
import { crowdMovements } from './wallet/crowdMovements.ts';
import { createPayouts } from './wallet/payoutRecords.ts';
import { createReferrals } from './wallet/referralRecords.ts';
import { createStandings } from './wallet/standingRecords.ts';
import { createWallets } from './wallet/walletRecords.ts';

export interface PlatformOptions {
  /** The clock, for tests that move it. */
  now?: () => number;
  /** What has to be sent before the signing keys are replaced; the program's build settings name it, too. */
  keyRotationPhrase?: string | undefined;
  /** Where people find it; else a request tells, though anybody can send one with another host. */
  origin?: string | undefined;
}

/** What every feature gets: the shared records, the tokens, the live channel and who is asking. */
export function createContext({
  now = Date.now,
  keyRotationPhrase = 'ROTATE_ACCESS_AND_REFRESH_SIGNING_KEYS',
  origin,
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
  const templates = createTemplates(now);
  const agentAccounts = createAgentAccounts(store, crowd);
  const reports = createReports(crowd, now);
  const tellDecision = createDecisionNews(
    { store, community, taskComments, listings, templates, agentAccounts, reports },
    news.announce,
  );
  const figures = createFigures({ crowd, taskMarket, taskComments, hireMarket, listings, community });
  const standings = createStandings(store, figures, now);
  const suspensions = createSuspensions(live, now);
  const clocks = createClocks();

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
    clocks.set(person.id, getCookie(c, ZONE_COOKIE));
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
  const gateway = createGateway(store, notifications, now);
  return {
    store,
    tokens,
    live,
    now,
    clocks,
    keyRotationPhrase,
    origin,
    /** Accounts that only fill lists. */
    crowd,
    agentAccounts,
    /** Who may not use the service now. */
    suspensions,
    /** What the safety check has found. */
    moderation: createModeration({ crowd, live, suspensions, now }),
    reports,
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
    templates,
    /** The forum's posts with all that belongs to them. */
    community,
    identities: createIdentities(notifications, store, standings, now),
    referrals: createReferrals({ store, gateway, notifications, now }),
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
    gateway,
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
    /** Writes into the audit log what an operator did, and to which record. Whoever it concerns hears of it. */
    logAndTell(
      admin: Operator,
      action: string,
      [targetType, targetId]: [string, number],
      details: object = {},
    ) {
      const id = (store.auditLog[0]?.id ?? 0) + 1;
      const createdAt = new Date(now()).toISOString();
      const record = { id, action, targetType, targetId, admin, ip: '203.0.113.7', createdAt, details };
      store.auditLog.unshift(record);
      tellDecision(action, [targetType, targetId], details);
    },
  };
}

export type PlatformContext = ReturnType<typeof createContext>;

/** A feature adds its addresses below /api. It keeps its records itself, unless another one needs them, too. */
export type Feature = (api: Hono, platform: PlatformContext) => void;
