/*
 * Keeps the list of safety events, seeds it with 46 past ones and checks chat messages against
 * word patterns. A hit is recorded first and then leads to a block, a warning or a suspension,
 * depending on the policy. The events and the policy are handed out as live objects, so changes
 * made by a caller take effect in the next check, count or summary.
 */
import type { Live } from '../../live.ts';
import type { Person, Space } from '../../store.ts';
import { categories, eventSamples, findings, type Severity } from './samples.ts';
import type { createSuspensions } from './suspensions.ts';

const hour = 3_600_000;

/** Something that the safety check has found in a message. */
export interface SafetyEvent {
  id: number;
  userId: number;
  teamId?: number | undefined;
  severity: Severity;
  category: string;
  detectionStage: string;
  riskScore: number;
  excerpt: string;
  l2Reason?: string | undefined;
  reviewStatus: 'pending' | 'confirmed' | 'false_positive' | 'suspended';
  actionTaken: string;
  createdAt: string;
}

interface Tools {
  crowd: readonly Person[];
  live: Live;
  suspensions: ReturnType<typeof createSuspensions>;
  now: () => number;
}

const isUrgent = ({ severity }: Pick<SafetyEvent, 'severity'>) =>
  severity === 'high' || severity === 'critical';

/** What the safety check has found in the chats, the newest first, and the policy by which it acts. */
export function createModeration({ crowd, live, suspensions, now }: Tools) {
  const policy = {
    enabled: true,
    l2Enabled: true,
    autoProtectEnabled: false,
    enforcementMode: 'shadow_warn',
    autoProtectHigh1hThreshold: 3,
    autoProtectHigh24hThreshold: 10,
    autoProtectDuration: '24h',
    policyVersion: 4,
  };
  const events: SafetyEvent[] = [];

  function add(event: Omit<SafetyEvent, 'id' | 'reviewStatus' | 'createdAt'>, createdAt = now()) {
    // Relies on the newest event standing first: an empty list gives 1, and after the seeding the
    // next id is 47.
    const id = (events[0]?.id ?? 0) + 1;
    const added: SafetyEvent = {
      ...{ id, reviewStatus: 'pending', createdAt: new Date(createdAt).toISOString() },
      ...event,
    };
    events.unshift(added);
    return added;
  }

  // An event exactly as old as the window no longer counts.
  const since = (userId: number, hours: number) =>
    events.filter((one) => one.userId === userId && now() - Date.parse(one.createdAt) < hours * hour);

  function repeatFlag(userId: number) {
    // The longer window is tested first, so four events within a week give 'frequent_7d' even if
    // all are from today. Three within 72 hours give 'repeat_72h', and the empty string means no
    // flag.
    if (since(userId, 168).length >= 4) return 'frequent_7d';
    return since(userId, 72).length >= 2 ? 'repeat_72h' : '';
  }

  const count = 46;
  for (let index = 0; index < count; index += 1) {
    const { score, ...sample } = eventSamples[index % eventSamples.length] as (typeof eventSamples)[number];
    // Every fifth event goes to the same person, crowd[3], which gives that person enough recent
    // events for 'frequent_7d'.
    const person = crowd[index % 5 === 4 ? 3 : (index * 7) % crowd.length];
    const event = add(
      {
        ...sample,
        userId: person?.id ?? 0,
        teamId: index % 4 === 2 ? undefined : 12,
        detectionStage: sample.l2Reason ? 'L2_semantic' : 'L1_rule',
        riskScore: score,
        actionTaken: 'warned',
      },
      now() - (count - index) * 5 * hour,
    );
    // Indexes 0 to 36 are settled and the last nine stay pending. The object returned by add is
    // the one in the list, so setting its status here is enough.
    if (index < count - 9) event.reviewStatus = index % 3 ? 'confirmed' : 'false_positive';
  }

  /** The message is blocked, or its writer warned; a policy may suspend whoever goes on. */
  function check(person: Person, space: Space, text: string): { blocked?: object } {
    // The first matching pattern decides: a text with both "malware" and "jailbreak" counts as
    // cyber_hacking. The patterns have no g flag, so test keeps no position between messages.
    const found = policy.enabled && findings.find(([word]) => word.test(text));
    if (!found) return {};
    const [, { category, severity, score }] = found;
    const blocks = policy.enforcementMode === 'block_high' && isUrgent({ severity });
    // Recorded before the counting below, so the current message counts too: with a threshold of
    // 3, the third urgent one within an hour suspends its writer.
    add({
      ...{ userId: person.id, teamId: space.id, severity, category, riskScore: score, excerpt: text },
      detectionStage: policy.l2Enabled ? 'L2_semantic' : 'L1_rule',
      l2Reason: policy.l2Enabled ? '内容与该类别的描述相符。' : undefined,
      actionTaken: blocks ? 'blocked' : 'warned',
    });
    const notice = { category, categoryLabel: categories[category]?.[person.language === 'zh' ? 1 : 0] };
    const urgent = (hours: number) => since(person.id, hours).filter(isUrgent).length;
    // Looks at the writer's urgent events and not at this message's severity, so a medium finding
    // can also set off the suspension.
    const goesOn =
      urgent(1) >= policy.autoProtectHigh1hThreshold || urgent(24) >= policy.autoProtectHigh24hThreshold;
    if (policy.autoProtectEnabled && goesOn) {
      const more = { ...notice, autoSuspended: true };
      // Takes the place of the warning, since begin sends its own message with the category added
      // to it.
      suspensions.begin(person.id, notice.categoryLabel, policy.autoProtectDuration, more);
    } else if (!blocks) {
      live.send(`user:${person.id}`, 'moderation:warning', notice);
    }
    return blocks ? { blocked: notice } : {};
  }

  return {
    events,
    policy,
    check,
    since,
    repeatFlag,
    summary() {
      const pending = events.filter((one) => one.reviewStatus === 'pending');
      // Counts people and not events, and includes those whose events are all settled.
      const repeating = new Set(events.filter((one) => repeatFlag(one.userId)).map((one) => one.userId));
      return {
        pendingCount: pending.length,
        pendingHighCount: pending.filter(isUrgent).length,
        pendingRepeatCount: pending.filter((one) => !isUrgent(one) && repeatFlag(one.userId)).length,
        repeatUsersCount: repeating.size,
        settings: policy,
      };
    },
  };
}
