/*
 * Checks that typical messages in both languages reach the intended branch of planFor, and that
 * messages it has no words for get no reply.
 */
import { expect, test } from 'vitest';
import { planFor } from './chatWords.ts';

/**
 * Passes no answers, as none of these messages leads to questions. A plan without a reply gives
 * undefined, which is what the last test looks for.
 */
const replyTo = (text: string) => planFor(text).reply?.([]);

test.each([
  ['My name is Nora and I love rowing', /Nora/],
  ['我叫小林，喜欢划船', /小林！/],
  ['Good morning!', /^Hello/],
  ['你好', /^你好/],
  ['No, thanks.', /^All right/],
  ['不用了，谢谢', /^好的/],
  // What the welcome page suggests; its reminder is an errand.
  ['Find the top 3 tech news stories today and summarize them in a clean table', /^Three stories/],
  ['帮我查一下今天最值得关注的 3 条科技新闻，整理成简洁表格', /^三条新闻/],
  ['What can you help me do on this AI computer?', /I can:/],
  ['介绍一下你现在能帮我做哪些事情？', /可以：/],
  ['Generate a calm, minimalist desktop wallpaper for me', /^Here it is/],
  ['帮我画一张极简治愈风格的桌面壁纸', /^画好了/],
])('"%s" gets a reply of its own', (text, reply) => expect(replyTo(text)).toMatch(reply));

test('what is no question for the sample is left to the errands, or to a word about what it is', () => {
  const others = [
    'How tall is the Eiffel Tower?',
    'Set a daily 9:00 AM reminder to review my top priorities',
  ];
  expect(others.map(replyTo)).toEqual([undefined, undefined]);
});
