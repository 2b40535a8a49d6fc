/*
 * Checks which accounts are offered below which reply, by calling accountActions with small
 * made-up conversations. The first table tries the patterns of the rules, the second the search
 * for the question behind a reply, and the last test the effect of the account states.
 */
import { expect, test } from 'vitest';
import { readCapabilities } from '../../capabilities/records';
import { message, reply } from '../../testing/chatSamples';
import { accountActions } from './accountNudges';

const nothing = readCapabilities({});

/**
 * Gives the offered ids in the order of the rules, or an empty text for none. Null is passed on as
 * it is, since a default value only replaces undefined.
 */
const offeredAfter = (content: string, accounts: typeof nothing | null = nothing) =>
  [...accountActions([message(1, { content }), reply(2)], accounts).values()]
    .flat()
    .map(({ id }) => id)
    .join(' ');

// Distances explain some of the less obvious rows. In "帮我连接 Gmail 和 Google 日历" 9 characters stand
// between "接" and "Google", one more than the 8 allowed, so only the mailbox is offered.
test.each([
  ['帮我连一下 Gmail', 'email'],
  ['Can you check my inbox?', 'email'],
  ['帮我看看邮件', 'email'],
  ['Outlook 邮箱怎么连', 'email'],
  ['set up email', 'email'],
  ['setup email', 'email'],
  ['set  up email', ''],
  ['my outlook has no integration', 'email'],
  ['connect my Google Calendar', 'google_calendar'],
  ['connecting my google calendar', ''],
  ["what's on my Google Calendar today", ''],
  ['add to googlecalendar', 'google_calendar'],
  ['连 Google 日历，再连 Notion', 'google_calendar notion'],
  ['帮我连接 Gmail 和 Google 日历', 'email'],
  ['notions', ''],
  ['存到阿里云盘', 'aliyun_drive'],
  ['飞书文档', 'feishu'],
  ['search lark', 'feishu'],
  ['淘宝怎么登录', 'taobao'],
  ['Sign in to Taobao', 'taobao'],
  ['login to amazon', 'amazon'],
  ['log  in to amazon', ''],
  ['登录X', 'x'],
  ['登录 x 账号', 'x'],
  ['我在玩Xbox', ''],
  ['登录 x 光机', ''],
  ['how to link twitter', 'x'],
  ['x.com account', 'x'],
  ['xxcom account', ''],
  ['sign in to my meta account', 'meta'],
  ['sign in to my metaaccount', ''],
  ['连接\n淘宝', ''],
  ['  ', ''],
])('after "%s" is offered: %s', (content, ids) => {
  expect(offeredAfter(content)).toBe(ids);
});

const question = message(1, { content: 'connect Slack' });
/**
 * A notice is passed over in the search but still uses up one of its 3 places.
 */
const notice = (id: number) => message(id, { senderType: 'system' });

// Behind three notices the reply has index 4, so the search covers 3, 2 and 1 and never gets to
// the question at 0. With two notices it ends exactly there.
test.each([
  ['two notices', [question, notice(2), notice(3), reply(4)], ['4']],
  ['three notices', [question, notice(2), notice(3), notice(4), reply(5)], []],
  ['another reply', [question, reply(2), reply(3)], ['2']],
  ['another question', [question, message(2), reply(3)], []],
])('a question counts for a reply behind %s', (_, messages, replies) => {
  expect([...accountActions(messages, nothing).keys()]).toEqual(replies);
});

test('an account is offered until the assistant can use it', () => {
  const content =
    'check my email, connect Google Calendar, connect Notion, sign in to Taobao, login to Amazon';
  // The mailbox counts as connected by its address, although it is pending. A revoked or expired
  // account is offered again.
  const accounts = readCapabilities({
    email: { account: { address: 'mira@kovalo.test', status: 'pending' } },
    oauthAccounts: { google_calendar: { status: 'ok' }, notion: { status: 'revoked' } },
    browserAccounts: { taobao: { status: 'logged_in' }, amazon: { status: 'expired' } },
  });
  expect(offeredAfter(content)).toBe('email google_calendar notion taobao amazon');
  expect(offeredAfter(content, accounts)).toBe('notion amazon');
  // With nothing known a mailbox is assumed, but no other account.
  expect(offeredAfter(content, null)).toBe('google_calendar notion taobao amazon');
});
