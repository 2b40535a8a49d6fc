/*
 * Serves the plain memories of a space, its daily reports, and the dates and texts of its chat.
 * The memory routes go through the local enter, which fills `kept` from samples on first use and
 * hands out the live list. Reports, dates and the message search call platform.enter directly and
 * read the shared history instead. Their days and times follow the reader's clock, so two people
 * may find one message under different dates.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { ChatMessage } from '../chat/chatMessages.ts';
import type { Feature } from '../context.ts';
import type { Person, Space } from '../store.ts';
import { dailyReports, plainMemories } from './samples.ts';

const day = 86_400_000;

/**
 * memoryTags is an array or a text: samples at even positions have their tags encoded as JSON
 * twice, so it takes two parses to get the list back. created_at is an ISO time in UTC.
 */
interface Memory {
  id: number;
  content: string;
  importance?: number | undefined;
  isPinned: 0 | 1;
  memoryTags: string[] | string;
  created_at: string;
}

const tagsOf = (index: number) => [
  ['decision', 'technical', 'general', 'commitment'][index % 4] ?? '',
  'studio',
];

const senderTypes = { human: 'user', agent: 'assistant', system: 'system' };

/** Part `page` of a list. */
const pageOf = <T>(list: readonly T[], page: string, size: string) =>
  list.slice((Number(page) - 1) * Number(size), Number(page) * Number(size));

/** The memories of spaces without cards, the daily reports, and the search in all that was written. */
export const memories: Feature = (api, platform) => {
  const { now, history, clocks } = platform;
  const kept = new Map<number, Memory[]>();
  let lastId = 0;
  const iso = (daysAgo = 0) => new Date(now() - daysAgo * day).toISOString();

  // `more` is spread last, so what it brings wins over the defaults.
  function memory(content: string, more: Partial<Memory>): Memory {
    lastId += 1;
    return { id: lastId, content, isPinned: 0, memoryTags: [], created_at: iso(), ...more };
  }

  /** The platform has written tags in more than one way, and not everything has an importance. */
  const sample = (content: string, index: number) =>
    memory(content, {
      importance: index % 5 === 4 ? undefined : 10 - (index % 9),
      isPinned: index ? 0 : 1,
      memoryTags: index % 2 ? tagsOf(index) : JSON.stringify(JSON.stringify(tagsOf(index))),
      created_at: iso(index / 2),
    });

  function enter(c: Context) {
    const { space } = platform.enter(c);
    // Samples are dated half a day apart, counting back from this first request. Of 47, the last
    // is 23 days old, so all of them fall within the default 30 days of the list route.
    const list = kept.get(space.id) ?? (plainMemories[space.id] ?? []).map(sample);
    kept.set(space.id, list);
    return { space, list };
  }

  api.get('/team-memories/:space', (c) => {
    const { limit = '50', page = '1', days = '30' } = c.req.query();
    // ISO texts in UTC sort as their times do, so comparing them as text is enough. The total
    // counts these before paging; page 2 with a limit of 20 shows the 21st to the 40th.
    const recent = enter(c).list.filter(({ created_at }) => created_at >= iso(Number(days)));
    return c.json({ success: true, memories: pageOf(recent, page, limit), total: recent.length });
  });

  api.post('/team-memories/:space', async (c) => {
    const { list } = enter(c);
    const { content = '', importance } = await bodyOf<Memory>(c);
    if (!content.trim()) refuse(400, 'A memory needs a text.');
    // Changes the very array that `kept` holds, so nothing has to be stored again, and list[0] is
    // the new memory.
    list.unshift(memory(content, { importance }));
    return done(c, list[0]);
  });

  api.delete('/team-memories/:space/:memory', (c) => {
    const { space, list } = enter(c);
    const others = list.filter(({ id }) => id !== Number(c.req.param('memory')));
    // The filter made a new array, so without this line the deletion would be lost. An id that is
    // not in the list removes nothing and is still answered as done.
    kept.set(space.id, others);
    return done(c);
  });

  /** When something was written, on the clock of who reads it. */
  const timeFor =
    ({ id }: Person) =>
    ({ created_at }: ChatMessage) =>
      clocks.of(id).read(new Date(created_at));

  /** The days on which something was written, the latest first, each with its number of messages. */
  function daysOf({ me, space }: { me: Person; space: Space }) {
    // A Map keeps the order in which dates first came up. The reversal at the end therefore gives
    // the latest day first as long as messagesOf lists the oldest message first.
    const counts = new Map<string, number>();
    for (const time of history.messagesOf(space).map(timeFor(me))) {
      const date = time.slice(0, 10);
      counts.set(date, (counts.get(date) ?? 0) + 1);
    }
    return [...counts].map(([date, count]) => ({ date, count })).reverse();
  }

  /** A day's report is written on the next one. */
  api.get('/team-memories/:space/summaries', (c) => {
    const entered = platform.enter(c);
    const reports = dailyReports[entered.space.id] ?? [];
    const today = clocks.of(entered.me.id).read(now()).slice(0, 10);
    // Today is left out by comparing dates as text. Without reports there are no days either,
    // which also keeps the remainder below from dividing by zero. With three reports, the fourth
    // day shows the first text again.
    const days = reports.length ? daysOf(entered).filter(({ date }) => date < today) : [];
    return done(
      c,
      days.slice(0, 14).map(({ date, count }, index) => ({
        ...{ id: date, summary_date: date, message_count: count },
        ...reports[index % reports.length],
      })),
    );
  });

  api.get('/team-memories/:space/chat-message-dates', (c) =>
    c.json({ success: true, dates: daysOf(platform.enter(c)) }),
  );

  api.get('/team-memories/:space/chat-messages', (c) => {
    const { me, space } = platform.enter(c);
    const { page = '1', page_size = '20', search = '', date = '' } = c.req.query();
    const timeOf = timeFor(me);
    // Both filters let everything through when their parameter is missing. The date is matched as
    // a prefix of the reader's time. filter returns a new array, so reversing it leaves the
    // history in order.
    const found = history
      .visibleTo(me, space)
      .filter((message) => !date || timeOf(message).startsWith(date))
      .filter(({ content }) => content.toLowerCase().includes(search.toLowerCase()))
      .reverse();
    const items = pageOf(found, page, page_size).map((message) => ({
      ...{ id: message.id, content: message.content, sender_name: message.senderName },
      ...{ sender_type: senderTypes[message.senderType], created_at: timeOf(message).slice(0, 16) },
    }));
    return c.json({ success: true, items, total: found.length });
  });
};
