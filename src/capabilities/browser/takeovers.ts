import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { readList } from '../../core/records';

/** Somebody looks at the browser of an AI computer: its owner, or the owner because the assistant asked. */
export interface BrowserTakeover {
  takeoverId: string;
  /** "owner": the owner opened the view; else the assistant asked for it. */
  origin?: string;
  /** "view": nothing that is pressed or typed reaches the browser. */
  mode?: string;
  reason?: string;
  note?: string;
  status?: string;
  expiresAt?: string;
  openedAt?: string;
  createdAt?: string;
  activeAt?: string;
  controlAt?: string;
  lastInputAt?: string;
  endReason?: string;
}

/** What the server answers when it opens a view: the record, and the token of one socket. */
export interface TakeoverViewerAccess extends BrowserTakeover {
  viewerToken: string;
  tokenExpiresAt?: string;
  takeoverExpiresAt?: string;
}

/** The record in an answer. The token stays out of it. */
export function normalizeTakeover(answer: BrowserTakeover | TakeoverViewerAccess): BrowserTakeover {
  const { viewerToken, tokenExpiresAt, takeoverExpiresAt, ...takeover } = answer as TakeoverViewerAccess;
  return { ...takeover, expiresAt: takeoverExpiresAt || takeover.expiresAt };
}

export const isOwnerView = ({ origin }: BrowserTakeover) => origin === 'owner';

const closedStatuses = ['returned', 'later', 'expired', 'ended'];
export const isClosed = ({ status = '' }: BrowserTakeover) => closedStatuses.includes(status);

export const takeoverPath = (teamId: string, takeoverId: string) =>
  path`/personal-ai/${teamId}/takeovers/${takeoverId}`;

/** An answer without a record is none. */
function recordIn<T extends BrowserTakeover>(data: T | null | undefined): T {
  if (!data?.takeoverId) throw new Error('The answer has no takeover in it.');
  return data;
}

export async function loadTakeovers(teamId: string, signal?: AbortSignal) {
  const { data } = await apiClient.get(path`/personal-ai/${teamId}/takeovers`, { signal });
  return readList<BrowserTakeover>(data).map(normalizeTakeover);
}

export async function loadTakeover(teamId: string, takeoverId: string, signal?: AbortSignal) {
  const { data } = await apiClient.get<BrowserTakeover>(takeoverPath(teamId, takeoverId), { signal });
  return normalizeTakeover(recordIn(data));
}

/** Opens a view for the owner, at the sign-in page of a site if one is named. */
export async function requestOwnerView(teamId: string, siteId?: string) {
  const address = path`/personal-ai/${teamId}/takeovers/owner-view`;
  const { data } = await apiClient.act<TakeoverViewerAccess>(address, siteId && { siteId });
  return recordIn(data);
}

/** Gets a token for one more socket. */
export const openTakeover = async (teamId: string, takeoverId: string) =>
  (await apiClient.act<TakeoverViewerAccess>(`${takeoverPath(teamId, takeoverId)}/open`)).data;

export const endTakeover = (teamId: string, takeoverId: string) =>
  apiClient.act(`${takeoverPath(teamId, takeoverId)}/end`);

/** The assistant has to go on without its owner for now. */
export const postponeTakeover = (teamId: string, takeoverId: string) =>
  apiClient.act(`${takeoverPath(teamId, takeoverId)}/later`);
