import { queryOptions } from '@tanstack/react-query';
import { adminClient, frameKey } from './adminClient';

/** What the safety check has found, in figures, and its policy. Figures may come as texts. */
export interface ModerationSummary {
  pendingCount?: number | string;
  pendingHighCount?: number | string;
  /** Of the sidebar's badge. */
  pendingRepeatCount?: number | string;
  /** Of the page's card. */
  repeatUsersCount?: number | string;
  settings?: ModerationSettings | null;
}

export interface ModerationSettings {
  enabled: boolean;
  l2Enabled: boolean;
  autoProtectEnabled: boolean;
  enforcementMode: string;
  /** A text while somebody types. */
  autoProtectHigh1hThreshold: number | string;
  autoProtectHigh24hThreshold: number | string;
  autoProtectDuration: string;
}

export const loadModerationSummary = async () =>
  (await adminClient.get<ModerationSummary | null>('/moderation/summary')).data ?? {};

/** The summary that the sidebar's badge counts. A page that knows a newer one hands it on with `apply`. */
export const moderationSummary = queryOptions({
  queryKey: [...frameKey, 'moderation'],
  queryFn: loadModerationSummary,
});
