/*
 * Writes the messages that a space already contains when it is first opened. seedHistory picks the
 * script for the space, either a group talk with fixed speakers or question and answer pairs with
 * the assistant, and dates everything backwards from the given time. Each pair is built by
 * exchange, which joins the question, its finished run and the reply through one event id. The
 * results have no message ids yet; whoever stores them assigns those in list order, so the order
 * here must be from old to new.
 */
import { createHash } from 'node:crypto';
import type { Person, Space } from '../store.ts';
import type { NewMessage, Run } from './chatMessages.ts';
import { chineseTalk, exchanges, newestTalk, type Talk, things } from './chatSamples.ts';
import { spoken } from './mediaSamples.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

/** A key as the platform makes them: the same line of the same run always has the same one. */
export const lineKey = (eventId: string, text: string) =>
  createHash('sha256').update(`${eventId}\n${text}`).digest('hex');

/** The first letters and digits of a run's id link its reply to it. */
const connectorId = (eventId: string) => `ck_${eventId.replace(/[^A-Za-z0-9]/g, '').slice(0, 24)}_1`;

/**
 * These UTC strings have a fixed width, so comparing them as text also compares their times; the
 * unread count depends on that.
 */
const iso = (time: number) => new Date(time).toISOString();

/**
 * Without a person the message is still valid, but has a null senderId and an empty name, and so
 * belongs to nobody.
 */
const said = (person: Person | undefined, content: string, time: number): NewMessage => ({
  content,
  senderType: 'human',
  senderId: person?.id ?? null,
  senderAgentsId: null,
  senderName: person?.username ?? '',
  sender: {
    id: person?.id,
    username: person?.username,
    avatar: person?.avatar ?? null,
    accountType: 'human',
  },
  created_at: iso(time),
});

export const replied = (space: Space, content: string, eventId: string, created_at: string): NewMessage => ({
  content,
  senderType: 'agent',
  senderId: null,
  senderAgentsId: 'agent_weni',
  senderName: 'Weni',
  agentPersonaName: space.agentDisplayName ?? 'Weni',
  eventId,
  connectorMessageId: connectorId(eventId),
  eventFinalized: true,
  created_at,
});

/**
 * Returns only the field to be spread over a message, so that messages without a picture have no
 * such field.
 */
export const withPicture = (attachmentId: string) => ({
  mediaAttachments: [{ attachmentId, kind: 'image' }],
});

/**
 * Shared by the runs of all spaces, so that no two seeded progress lines in this process get the
 * same id.
 */
let lastLine = 0;

function finishedRun(eventId: string, steps: readonly string[], time: number): Run {
  // Steps are four seconds apart, and the run ends four seconds after the last. Three steps appear
  // after 4, 8 and 12 seconds and the end comes at 16; without steps it comes at 4.
  const end = time + steps.length * 4000 + 4000;
  return {
    eventId,
    agentRunStatus: 'replied',
    statusText: null,
    statusUpdatedAt: iso(end),
    startedAt: iso(time + 1000),
    finishedAt: iso(end),
    error: null,
    hasAgentReply: true,
    hasQuestions: false,
    progressMessages: steps.map((text, index) => {
      lastLine += 1;
      return {
        id: lastLine,
        messageKey: lineKey(eventId, text),
        text,
        createdAt: iso(time + (index + 1) * 4000),
      };
    }),
  };
}

function exchange(space: Space, owner: Person | undefined, talk: Talk, time: number, index: number) {
  const eventId = `evt-${space.id}-${String(index).padStart(20, '0')}`;
  const run = finishedRun(eventId, talk.steps ?? [], time);
  const question = said(owner, talk.question, time);
  // The reply is dated at the end of the run, which puts it after the question and all progress
  // lines.
  const reply = replied(space, talk.reply, eventId, run.finishedAt ?? '');
  return [
    { ...question, ...(talk.picture && withPicture(talk.picture)), privateEvent: run },
    { ...reply, ...(talk.aloud && spoken(eventId, talk.reply)) },
  ];
}

/** A year with the assistant: long enough to scroll for a while. */
const LONG_HISTORY = 1496;

/**
 * Keyed by space id. The names must equal usernames in the store, otherwise a line loses its
 * sender.
 */
const groupTalk: Record<number, readonly (readonly [person: string, text: string, picture?: string])[]> = {
  12: [
    ['Mira', 'Welcome to the studio space. Orders, sketches and deliveries go here.'],
    ['Theo', 'The first brass fittings arrived. 40 pieces, two with scratches.'],
    ['Jun', 'I can polish those two. Don’t send them back.'],
    ['Mira', 'Perfect. The workshop in Lisbon wants six of the arc lamps by the end of the month.'],
    ['Theo', 'Six is fine if the shades come on time. Four in linen, two in smoked glass.'],
    ['Jun', 'Glass is the slow one. I’ll call them tomorrow morning.'],
    ['Mira', 'Thanks! Here is the sketch for the wall version.', 'sample-wall-light'],
    ['Jun', 'Called. They ship on Thursday.'],
    ['Theo', 'Packing list is done. Who drives?'],
    ['Mira', 'I do, with the van from next door.'],
    ['Jun', 'Then I’ll load the night before. The crates are labelled A to F.'],
    ['Theo', 'One more thing: the customer asked for dimmers that work with 0–10 V. Ours do.'],
  ],
  15: [
    ['Jun', '这周六去云居山怎么样？单程大约 9 公里。'],
    ['Mira', 'Count me in. What time is the train?'],
    ['Jun', '早上 7:40，东站集合。记得带水和防晒。'],
    ['Mira', 'I’ll bring sandwiches for everyone 🥪'],
    ['Jun', '太好了！路线图我晚点发出来。'],
  ],
};

/** What was said in a space before the stand-in started, the newest a few minutes ago. */
export function seedHistory(space: Space, people: readonly Person[], now: number): NewMessage[] {
  const owner = people.find((person) => person.id === space.ownerId);
  const group = groupTalk[space.id];
  if (group) {
    // Counts back from the last line, which is always 12 minutes old. Twelve lines, five hours
    // apart, make the first one 55 hours and 12 minutes old.
    const start = now - 12 * MINUTE - (group.length - 1) * 5 * HOUR;
    return group.map(([name, text, picture], index) => {
      const person = people.find(({ username }) => username === name);
      const message = said(person, text, start + index * 5 * HOUR);
      return { ...message, ...(picture && withPicture(picture)) };
    });
  }
  if (space.conversationMode !== 'private_agent') return [];

  const newest = owner?.language === 'zh' ? chineseTalk : newestTalk;
  const hasLongHistory = space.id === 11;
  if (!hasLongHistory && space.id !== 14) return [];
  const older = hasLongHistory ? LONG_HISTORY : 0;
  const recentStart = now - 26 * HOUR;
  const messages: NewMessage[] = [];
  for (let index = 0; index < older; index += 1) {
    // Varies the talks without chance, so each start gives the same history. Index 9 takes
    // exchange 63 % 8 = 7 and thing (45 + 1) % 11 = 2. The step of 7 reaches all eight exchanges
    // because the two numbers share no factor; with 14 exchanges only two would ever appear.
    const talk = exchanges[(index * 7) % exchanges.length];
    const thing = things[(index * 5 + Math.floor(index / 9)) % things.length] ?? '';
    const fill = (text: string) => text.replaceAll('{it}', thing);
    if (!talk) continue;
    // Only the question and the reply get their {it} replaced. Steps are passed on unchanged, and
    // a picture or aloud on one of these talks is dropped.
    const filled = { question: fill(talk.question), steps: talk.steps, reply: fill(talk.reply) };
    // The pairs lie five hours apart. The last is 5 hours before recentStart, the first 1496 × 5 =
    // 7480 hours, or about 312 days.
    messages.push(...exchange(space, owner, filled, recentStart - (older - index) * 5 * HOUR, index));
  }
  // Spreads these talks evenly over the last 26 hours, with the final question 8 minutes ago. Four
  // talks are 6.5 hours apart. Indexes continue after the older ones to keep the event ids
  // distinct.
  newest.forEach((talk, index) => {
    const share = (index + 1) / newest.length;
    const time = recentStart + share * 26 * HOUR - 8 * MINUTE;
    messages.push(...exchange(space, owner, talk, time, older + index));
  });
  return messages;
}
