import { isChinese } from '../chat/chatWords.ts';
import type { PlatformContext } from '../platform.ts';
import type { Approval, Wish } from './approvals.ts';
import type { Errand } from './assistant.ts';
import { guardianDecision } from './guardian.ts';

const HOUR = 3_600_000;

const mail = (to: string, subject: string, text: string): Wish => ({
  tool: 'kovalo_email_send',
  action: 'send',
  risk: 'high',
  summary: `kovalo_email_send: send\nTo: ${to}\nSubject: ${subject}\n\n${text}`,
});

/** What was decided before the stand-in started, hours ago. */
export function earlierApprovals(now: number): Approval[] {
  const iso = (hours: number) => new Date(now - hours * HOUR).toISOString();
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

type Say = (english: string, chinese: string) => string;

/** What the assistant wants to do when it reads one of these words. */
const wishes: readonly (readonly [word: RegExp, wish: (say: Say) => Wish])[] = [
  [
    /\be-?mail\b|邮件/i,
    (say) =>
      mail(
        'hello@atelier-sol.test',
        say('Six linen shades', '六个亚麻灯罩'),
        say(
          'Hello Inês,\nwe would like six shades in linen, 40 cm, by the end of the month.\nMany thanks!',
          '您好，\n我们想订六个 40 厘米的亚麻灯罩，月底前需要。\n谢谢！',
        ),
      ),
  ],
  [
    /\bremind(er)?\b|提醒/i,
    (say) => ({
      tool: 'automations',
      action: 'add',
      summary: say('Every day at 9:00: remind you of your top priorities', '每天 9:00：提醒你今天的重点待办'),
    }),
  ],
  [
    /\bform\b|表单/i,
    (say) => ({
      tool: 'browser',
      action: 'page_change',
      authoritativeUrl: 'https://lumen.example/returns/new?order=4711',
      decisionReason: say('The page sends what is typed there.', '该网页会提交填写的内容。'),
      summary: say('Type the order number and press “Request return”', '填写订单号并点击“申请退货”'),
    }),
  ],
];

/** The assistant asks before it acts, and goes on when the guardian or its owner has decided, or the time has passed. */
export const approvalErrands = (platform: PlatformContext): Errand[] =>
  wishes.map(([word, wish]) => ({
    word,
    async carryOut({ space, text, eventId, report, until, pause }) {
      if (space.runtimeKind !== 'managed_vm') return;
      const say: Say = (english, chinese) => (isChinese(text) ? chinese : english);
      const asked = { ...wish(say), eventId, ownerPromptExcerpt: text.slice(0, 80) };
      const { approvals } = platform;
      const approval = approvals.ask(space.id, { ...asked, ...guardianDecision(platform, space, asked) });
      try {
        if (approval.status === 'pending') await until(approvals.settled(approval));
      } finally {
        approvals.withdraw(approval);
      }
      if (approval.status !== 'approved') {
        report(say('You did not allow it, so I leave it', '你没有批准，所以我不执行'));
        return say('All right, I didn’t do it.', '好的，我没有执行。');
      }
      await pause();
      approvals.use(approval);
      report(say('Done, as you allowed', '已按你的批准执行'));
      return say('That is done.', '已经完成。');
    },
  }));
