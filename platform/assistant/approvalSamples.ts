/** What the assistant says of an action that its owner has to allow. */
export interface Wish {
  tool: string;
  action: string;
  summary: string;
  risk?: 'high' | 'medium';
  eventId?: string;
  authoritativeUrl?: string;
  decisionReason?: string;
  ownerPromptExcerpt?: string;
}

/**
 * Wish supplies what is asked, and this type adds how the request goes. The time fields hold ISO
 * strings, so they are parsed before they are compared with the clock.
 */
export interface Approval extends Wish {
  approvalId: string;
  teamId: number;
  status: 'pending' | 'approved' | 'consumed' | 'denied' | 'withdrawn' | 'expired';
  decisionSource?: 'owner' | 'guardian_rule' | 'guardian_model';
  /**
   * Left out altogether when the decision comes without one.
   */
  grant?: string;
  createdAt: string;
  decidedAt?: string;
  consumedAt?: string;
  expiresAt: string;
}

const HOUR = 3_600_000;

/**
 * The summary holds the whole mail with its line breaks, so the owner can read the full text
 * before allowing it.
 */
export const mail = (to: string, subject: string, text: string): Wish => ({
  tool: 'kovalo_email_send',
  action: 'send',
  risk: 'high',
  summary: `kovalo_email_send: send\nTo: ${to}\nSubject: ${subject}\n\n${text}`,
});

/** What was decided before the stand-in started, hours ago. */
export function earlierApprovals(now: number): Approval[] {
  // Counts backwards, so a smaller number is a later moment and 0 is now.
  const iso = (hours: number) => new Date(now - hours * HOUR).toISOString();
  // The wish and then the extras are spread last, so an extra status replaces 'consumed'. With 6.2
  // hours the id ends in "-6.2", the decision comes 0.02 hours (72 seconds) after the request, and
  // the expiry 6 minutes after it. Hours must differ within a team, or two ids would be equal.
  const decided = (teamId: number, hours: number, wish: Wish, more: Partial<Approval>): Approval => ({
    approvalId: `sample-${teamId}-${hours}`,
    teamId,
    status: 'consumed',
    createdAt: iso(hours),
    decidedAt: iso(hours - 0.02),
    expiresAt: iso(hours - 0.1),
    ...wish,
    ...more,
  });
  const page = {
    tool: 'browser',
    action: 'page_change',
    authoritativeUrl: 'https://lumen.example/orders/4711',
  };
  // Within a team the newest stands first, because new requests are put in front of this list and
  // nobody sorts it.
  return [
    decided(
      11,
      6.2,
      { tool: 'browser', action: 'evaluate', summary: 'browser: evaluate' },
      { status: 'denied', decisionSource: 'owner' },
    ),
    decided(
      11,
      9,
      { ...page, summary: 'Press “Pay now”', decisionReason: 'Payments are never made without the owner.' },
      { status: 'denied', decisionSource: 'guardian_rule' },
    ),
    decided(
      11,
      12.8,
      {
        ...mail('billing@nordlys.test', 'Invoice for the wall lights', 'Dear Ane, here is the invoice …'),
        ownerPromptExcerpt: 'Yes please. And make it a friendly one.',
      },
      { decisionSource: 'owner', consumedAt: iso(12.7) },
    ),
    decided(
      11,
      19,
      { tool: 'automations', action: 'add', summary: 'Tell the weather for the bees every morning at 7:00' },
      { decisionSource: 'guardian_model', consumedAt: iso(18.9) },
    ),
    decided(
      14,
      0.1,
      { tool: 'automations', action: 'add', summary: '每周五 20:00 提醒收拾背包' },
      { decisionSource: 'owner', grant: 'schedule_read', consumedAt: iso(0.08) },
    ),
  ];
}
