import { insertText, removeText } from '../../chat/model/composerInput';
import type { TextPair } from '../../core/session/texts';

interface StarterPrompt {
  title: TextPair;
  prompt: TextPair;
}

/** What somebody can ask a new assistant. */
export const STARTER_PROMPTS: readonly StarterPrompt[] = [
  {
    title: ['Summarize today’s top news', '整理今日热点表格'],
    prompt: [
      'Find the top 3 tech news stories today and summarize them in a clean table',
      '帮我查一下今天最值得关注的 3 条科技新闻，整理成简洁表格',
    ],
  },
  {
    title: ['Set a daily reminder', '创建每天提醒'],
    prompt: [
      'Set a daily 9:00 AM reminder to review my top priorities',
      '帮我设一个每天早上 9 点的提醒，提醒我看今天的重点待办',
    ],
  },
  {
    title: ['Explore capabilities', '了解我能做什么'],
    prompt: ['What can you help me do on this AI computer?', '介绍一下你现在能帮我做哪些事情？'],
  },
  {
    title: ['Create minimalist wallpaper', '生成一张极简壁纸'],
    prompt: ['Generate a calm, minimalist desktop wallpaper for me', '帮我画一张极简治愈风格的桌面壁纸'],
  },
];

const prompts = STARTER_PROMPTS.flatMap(({ prompt }) => prompt);

/** A prompt takes the place of the one before it. What the owner has written or changed stays, behind it. */
export function withPrompt(text: string, prompt: string) {
  const rests = prompts.map((known) => removeText(text, known));
  return insertText(rests.find((rest) => rest !== undefined) ?? text, prompt, 'before');
}
