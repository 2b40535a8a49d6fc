/*
 * Loads and changes the record of whether the assistant asks its owner questions, and words it for
 * the card. channelRecord makes the hook and the cache key from the loader; changeIcebreaker hands
 * the record from the server's answer to apply under that same key, so a change can show without
 * another read. icebreakerTexts then derives title and description from the status, the two
 * pending flags and the number of things learned.
 */
import { channelRecord } from '../../chat/channel/channelRecord';
import { shellClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import type { Text, TextPair } from '../../core/session/texts';

/** Whether the assistant asks its owner questions to get to know them. A change counts from the next conversation. */
export interface Icebreaker {
  available?: boolean;
  /** "active", "done", or anything else where it is off. */
  status?: string;
  /**
   * A pending change goes before the status in the card's description, and its button is hidden
   * meanwhile.
   */
  startPending?: boolean;
  stopPending?: boolean;
  /** How many things it has learned that way. */
  learned?: unknown;
}

interface IcebreakerAnswer {
  icebreaker?: Icebreaker | null;
}

const addressOf = (teamId: string) => path`/private-agent-channels/${teamId}/icebreaker`;

async function loadIcebreaker(teamId: string, signal: AbortSignal) {
  const { icebreaker } = await shellClient.get<unknown, IcebreakerAnswer>(addressOf(teamId), { signal });
  // A channel without a record gives null, whether the answer leaves it out or says null.
  return icebreaker ?? null;
}

export const [useIcebreaker, icebreakerKey] = channelRecord('icebreaker', loadIcebreaker);

/**
 * The change is the last part of the address, so its two words must stay those that the server
 * knows.
 */
export async function changeIcebreaker(teamId: string, change: 'start' | 'stop') {
  const address = `${addressOf(teamId)}/${change}`;
  const { icebreaker } = await shellClient.act<unknown, IcebreakerAnswer>(address);
  // An answer without a record applies nothing here; the reload that the card asks for has to
  // bring the new state.
  if (icebreaker) await apply(icebreakerKey(teamId), icebreaker);
}

interface Words {
  title: TextPair;
  state: TextPair;
  about: TextPair;
}

/**
 * Shared by "done" and "off", since both invite the owner to start.
 */
const invitation: TextPair = ['Getting to know you', '让 AI 更了解你'];

const words: Record<'active' | 'done' | 'off', Words> = {
  active: {
    title: ['Your AI is getting to know you', 'AI 正在慢慢了解你'],
    state: ['In progress', '进行中'],
    about: [
      'Now and then it asks a question when the moment fits. You can always skip one.',
      '聊天中时机合适时，它会偶尔问你一个问题，不想回答随时可以跳过。',
    ],
  },
  done: {
    title: invitation,
    state: ['Current questions handled', '当前问题已处理完'],
    about: [
      'All current questions have been handled. Learned items stay saved, and you can start again anytime.',
      '当前问题已处理完；已了解的记录仍保留，随时可重新开启。',
    ],
  },
  off: {
    title: invitation,
    state: ['Temporarily off', '暂时关闭'],
    about: [
      'Let your AI ask you a few questions now and then as you chat, so it knows you better. Existing learned progress stays saved.',
      '已暂时关闭；已了解的记录仍保留，开启后 AI 会在聊天中偶尔问你几个问题，更好地了解你。',
    ],
  },
};

const stopping: TextPair = [
  'Your AI will stop asking from your next conversation.',
  '已通知 AI，接下来的对话里就不再提问。',
];
const starting: TextPair = [
  'Your AI will start in your next conversations.',
  '已通知 AI，接下来的对话里就会开始。',
];

/** What the card says of it. */
export function icebreakerTexts({ status, startPending, stopPending, learned }: Icebreaker, t: Text) {
  // Any status but the two known ones, and a missing one too, falls back to "off", so there are
  // words for each record.
  const { title, state, about } = words[status === 'active' || status === 'done' ? status : 'off'];
  // The count comes untyped: "3" gives 3, while undefined, text that is no number and negative
  // numbers give 0.
  const count = Math.max(0, Number(learned) || 0);
  const things = t(`${count} ${count === 1 ? 'thing' : 'things'} learned`, `已了解 ${count} 项`);
  // A start that is pending no longer matters once the status is "active"; the usual description
  // is shown then.
  const isStarting = startPending && status !== 'active';
  // An active record with 3 learned things is titled "Your AI is getting to know you · In progress
  // · 3 things learned". If both changes are pending, the text for stopping wins.
  return {
    title: [t(...title), t(...state), things].join(' · '),
    about: t(...(stopPending ? stopping : isStarting ? starting : about)),
  };
}
