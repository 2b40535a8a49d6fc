/*
 * Answers a message that mentions signing in, for spaces whose runtime is managed_vm. It signs the
 * Lumen page out so that the form shows, opens a login request for the owner and waits until that
 * request closes in whatever way. The page itself then decides the outcome: its signed-in state,
 * not how the request ended, picks the words that are reported and returned.
 */
import type { Errand } from '../../assistant/errands.ts';
import { isChinese } from '../../chat/chatWords.ts';
import type { PlatformContext } from '../../context.ts';

/** The assistant meets a sign-in page, and goes on when its owner has given the browser back. */
export const signInErrand = ({ browsers }: PlatformContext): Errand => ({
  word: /\b(sign|log) ?in\b|登录/i,
  async carryOut({ space, text, report, until }) {
    if (space.runtimeKind !== 'managed_vm') return;
    const say = (english: string, chinese: string) => (isChinese(text) ? chinese : english);
    const page = browsers.pageOf(space.id, 'lumen');
    // This site forgets whoever has signed in before.
    page.signOut();
    report(say('Opening the sign-in page', '打开登录页面'));
    const note = say(
      'Lumen wants your password before it shows your orders.\nIt stays in the browser: I don’t see it.',
      'Lumen 需要你的密码才能查看订单。\n密码只留在浏览器里，我看不到。',
    );
    const request = browsers.askForOwner(space.id, 'login', note);
    try {
      await until(browsers.handedBack(request));
    } finally {
      // Has no effect after the owner has returned or postponed the request, because close skips
      // takeovers that are no longer open. It counts when the wait stops while the request is
      // still open.
      browsers.close(request, 'ended');
    }
    const isIn = page.isSignedIn();
    report(
      isIn
        ? say('Signed in, reading your orders', '已登录，正在查看订单')
        : say('Going on without the sign-in', '不登录，继续处理'),
    );
    return isIn
      ? say('I am in. Your lamps are on their way.', '已登录。你的灯已经发货。')
      : say('Without the sign-in I can’t see your orders.', '没有登录，我看不到你的订单。');
  },
});
