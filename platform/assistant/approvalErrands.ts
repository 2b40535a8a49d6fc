/*
 * Turns certain words in a message into an action that needs approval, and carries the errand
 * through to its reply. The matching wish is phrased in the language of the message, combined with
 * the guardian's decision and filed as an approval. If that is still pending, the errand waits;
 * only the status "approved" leads on to using it.
 */
import { isChinese } from '../chat/chatWords.ts';
import type { PlatformContext } from '../context.ts';
import { mail, type Wish } from './approvalSamples.ts';
import type { Errand } from './errands.ts';
import { guardianDecision } from './guardian.ts';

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
      // Other kinds of runtime get no reply from this errand.
      if (space.runtimeKind !== 'managed_vm') return;
      const say: Say = (english, chinese) => (isChinese(text) ? chinese : english);
      const asked = { ...wish(say), eventId, ownerPromptExcerpt: text.slice(0, 80) };
      const { approvals } = platform;
      // The guardian's fields are spread last, so they win over those of the wish. Its decision
      // may settle the approval at once, and then nothing is waited for.
      const approval = approvals.ask(space.id, { ...asked, ...guardianDecision(platform, space, asked) });
      try {
        if (approval.status === 'pending') await until(approvals.settled(approval));
      } finally {
        // Runs even when the wait ends with an error, so that no question is left open behind an
        // errand that has stopped.
        approvals.withdraw(approval);
      }
      // Checked after the wait and the withdrawal, so running out of time ends here just like a
      // refusal.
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
