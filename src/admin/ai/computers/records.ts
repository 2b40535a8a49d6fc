import { isRecord, partOf, recordsIn, textsOf, withoutNulls } from '../../../core/records';

type Id = string | number;

/** What one provider answered, or a day, a month: tokens, calls and their estimated cost in yuan. */
export interface PacProviderUsage {
  /** A key, perhaps with the number of the provider key used: "minimax#2". */
  provider?: string;
  calls?: number;
  input?: number;
  output?: number;
  cacheRead?: number;
  cacheWrite?: number;
  counted?: number;
  costCny?: number;
}

interface PeriodUsage extends PacProviderUsage {
  providers: PacProviderUsage[];
}

export interface PacUsageSummary {
  activity: { level?: string; label?: string };
  /** The day in Beijing. */
  today: PeriodUsage;
  /** The quota's month. */
  month: PeriodUsage & { quota?: number; percent?: number };
  last7: { averageDaily?: number; dailySharePercent?: number; activeDays?: number };
  /** The last 30 days; only the page of one computer gets them. */
  days: (PeriodUsage & { day?: string })[];
  /** Units of each paid capability used this month. */
  capabilities: Record<string, unknown>;
  installed: {
    /** What comes with the machine image. */
    plugins: string[];
    builtInSkills: string[];
    skills: { name?: string; version?: string; risk?: string }[];
    skillsReportedAt?: string;
    email?: { provider?: string; status?: string };
    /** Models with keys of the owner's own. */
    customModels: { capability?: string; provider?: string; model?: string; status?: string }[];
  };
}

/** The tokens that a computer may use for the analysis of its memories. */
export interface MemoryTokenBudget {
  used?: number;
  quota?: number;
  percent?: number;
  /** It is used up, and the analysis has stopped. Chats go on. */
  capped?: boolean;
}

export interface PacPricing {
  /** Prices of a million tokens, by provider. */
  prices?: Record<string, { currency?: string; input?: number; output?: number; cacheRead?: number }>;
  usdCny?: number;
}

export interface Versions {
  image?: string;
  openclaw?: string;
  plugin?: string;
}

/** An AI computer as operators see it. */
export interface AdminPersonalAiComputer {
  teamId: Id;
  name?: string;
  ownerId?: Id;
  ownerName?: string;
  ownerEmail?: string;
  plan?: string;
  /** The plan that the owner chose for the time after the next renewal. */
  pendingPlan?: string;
  /** "manual": set up by hand. */
  provisioning?: string;
  state?: string;
  failureCode?: string;
  suspendReason?: string;
  deleteAfter?: string;
  cloudInstanceId?: string;
  /** Every server that it gets is a new generation. */
  generation?: number;
  online?: boolean;
  lastHeartbeatAt?: string;
  versions?: Versions;
  readyAt?: string;
  readyBy?: string;
  endsAt?: string;
  autoRenew?: boolean;
  resizeState?: string;
  resizeRequestedAt?: string;
  resizeDueAt?: string;
  resizeOverdue?: boolean;
  memoryTokens?: MemoryTokenBudget;
  usage?: PacUsageSummary;
}

/** A server that somebody has to delete or to switch in the cloud's own console. */
export interface ServerTask extends AdminPersonalAiComputer {
  instanceId: Id;
  /** "stop", else it has to be started. */
  action?: string;
}

export interface PacFleetTodo {
  resize: AdminPersonalAiComputer[];
  memoryTokens: AdminPersonalAiComputer[];
  pendingManual: AdminPersonalAiComputer[];
  expiring: AdminPersonalAiComputer[];
  abnormal: AdminPersonalAiComputer[];
  manualDeletions: ServerTask[];
  manualPower: ServerTask[];
}

/** A server of a computer, as long as it lived. */
export interface PacInstance {
  id: Id;
  generation?: number;
  /** "simulated", or how the cloud provides it. */
  provider?: string;
  cloudInstanceId?: string;
  state?: string;
  bootstrapExpiresAt?: string;
  bootstrapConsumedAt?: string;
  versions?: Versions;
  readyAt?: string;
  lastHeartbeatAt?: string;
}

export interface PacEvent {
  id: Id;
  createdAt?: string;
  type?: string;
  detail?: unknown;
}

/** What the computer's own page knows besides: its servers, its events and the prices of its models. */
export interface ComputerDetail extends AdminPersonalAiComputer {
  attempt?: number;
  createdAt?: string;
  suspendedAt?: string;
  deletedAt?: string;
  resizeStartedAt?: string;
  resizeDoneAt?: string;
  instances: PacInstance[];
  events: PacEvent[];
  pricing?: PacPricing;
}

const periodOf = (value: unknown): PeriodUsage => ({
  ...partOf(value),
  providers: recordsIn(partOf(value).providers),
});

function readUsage(usage: unknown): PacUsageSummary | undefined {
  if (!isRecord(usage)) return undefined;
  const installed = partOf(usage.installed);
  const builtIn = partOf(installed.builtIn);
  return {
    activity: partOf(usage.activity),
    today: periodOf(usage.today),
    month: periodOf(usage.month),
    last7: partOf(usage.last7),
    days: recordsIn(usage.days).map(periodOf),
    capabilities: partOf(usage.capabilities),
    installed: {
      ...installed,
      plugins: textsOf(builtIn.plugins),
      builtInSkills: textsOf(builtIn.skills),
      skills: recordsIn(installed.skills),
      customModels: recordsIn(installed.customModels),
    },
  };
}

const readComputer = <Computer extends AdminPersonalAiComputer>(computer: Computer): Computer => ({
  ...computer,
  usage: readUsage(computer.usage),
});

export function readDetail(answer: unknown): ComputerDetail {
  if (!isRecord(answer)) throw new Error('服务器没有返回数据');
  // What an event tells is shown as it came, with its nulls.
  const { events, ...computer } = answer;
  const detail = readComputer(withoutNulls(computer) as unknown as ComputerDetail);
  return { ...detail, instances: recordsIn(detail.instances), events: recordsIn(events) };
}

/** The whole fleet; whatever the answer leaves out is empty. */
export function readFleet(answer: unknown) {
  if (!isRecord(answer)) throw new Error('服务器没有返回数据');
  const { todo, computers, pricing } = partOf(withoutNulls(answer));
  const waiting = partOf(todo);
  const list = <Item extends AdminPersonalAiComputer>(value: unknown) =>
    recordsIn<Item>(value).filter(({ teamId }) => teamId);
  return {
    todo: {
      resize: list(waiting.resize),
      memoryTokens: list(waiting.memoryTokens),
      pendingManual: list(waiting.pendingManual),
      expiring: list(waiting.expiring),
      abnormal: list(waiting.abnormal),
      manualDeletions: list(waiting.manualDeletions),
      manualPower: list(waiting.manualPower),
    } as PacFleetTodo,
    computers: list(computers).map(readComputer),
    pricing: isRecord(pricing) ? (pricing as PacPricing) : undefined,
  };
}
