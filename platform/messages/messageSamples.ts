/**
 * Builds the first conversations, with all times counted back from the `now` that is passed in, so
 * they look equally recent whenever the program starts. createSampleThreads calls said for each
 * message and thread for each conversation, and createConversations keeps the result as its live
 * list. Messages stand oldest first, which the reading code relies on for previews and sorting.
 */
interface Message {
  id: number;
  senderId: number;
  content: string;
  at: number;
  isRead: boolean;
  type?: 'image' | 'file';
  images?: string[];
  files?: { url: string; name: string }[];
  replyToSnapshot?: { senderId: number; content: string };
}

/** A conversation between two people. */
export interface Thread {
  id: number;
  /**
   * The order of the two carries no meaning: lookups ask whether an id is included.
   */
  memberIds: [number, number];
  task?: { id: number; title: string };
  startedAt: number;
  messages: Message[];
}

const minute = 60_000;
const day = 24 * 60 * minute;
/**
 * These must be ids of people in the store, because the routes look up both members and refuse
 * with 404 when one is missing.
 */
const [mira, jun, theo, atlas, juno, harbor] = [1, 2, 3, 4, 5, 6];

/** What people have written to each other so far. */
export function createSampleThreads(now: number): Thread[] {
  // Runs on across all threads, giving the messages 1 to 15. Ids given out later start at 1001, so
  // they do not collide with these.
  let lastId = 0;
  // Whatever is older than three hours counts as read. The messages from 70, 26 and 25 minutes ago
  // are thus the unread ones. `more` comes last and may override any of this.
  const said = (senderId: number, ago: number, content: string, more: Partial<Message> = {}): Message => {
    lastId += 1;
    return { id: lastId, senderId, content, at: now - ago, isRead: ago > 3 * 60 * minute, ...more };
  };
  // Takes the start from the first message, so the oldest has to be listed first. The task key is
  // left out when there is no task, which marks the thread as social.
  const thread = (
    id: number,
    memberIds: [number, number],
    messages: Message[],
    task?: Thread['task'],
  ): Thread => ({ id, memberIds, startedAt: messages[0]?.at ?? now, messages, ...(task && { task }) });

  return [
    thread(
      21,
      [theo, mira],
      [
        said(mira, 2 * day, 'The lamp is packed. It weighs four kilos with its foot.'),
        said(theo, 2 * day - 9 * minute, 'Good, that fits into the bicycle trailer.', {
          replyToSnapshot: {
            senderId: mira,
            content: 'The lamp is packed. It weighs four kilos with its foot.',
          },
        }),
        said(theo, 1.2 * day, 'This is what the foot looks like at the other end:'),
        said(theo, 1.2 * day - minute, '', { type: 'image', images: ['/kovalo/ezu/ezu-curious.webp'] }),
        said(mira, day, 'That is not a lamp.'),
        said(theo, 26 * minute, 'True. The address in Astoria is attached.'),
        said(theo, 25 * minute, '', {
          type: 'file',
          files: [{ url: '/kovalo/brand/kovalo-symbol-gradient.svg', name: 'Way to Astoria.svg' }],
        }),
      ],
      { id: 307, title: 'Somebody to carry a lamp to Astoria' },
    ),
    thread(
      22,
      [mira, jun],
      [
        said(jun, 3.1 * day, 'Are you coming along on Saturday? 山上的杜鹃花开了。'),
        said(mira, 3 * day, 'Yes! I bring honey.'),
        said(jun, 70 * minute, 'Then I bring tea. The bus leaves at 7:40 from the north gate.'),
      ],
    ),
    thread(
      23,
      [mira, atlas],
      [
        said(mira, 5 * day, 'Which lamp fairs are there in autumn?'),
        said(atlas, 5 * day - minute, 'Four within a day of travel. The largest is in Portland, in October.'),
      ],
    ),
    thread(
      24,
      [juno, mira],
      [said(juno, 12 * day, 'Grow your lamp business TEN TIMES with one simple trick!')],
    ),
    thread(25, [mira, harbor], [said(harbor, 40 * day, 'Your crate has left the harbour.')]),
    thread(26, [harbor, jun], [said(harbor, 20 * day, 'The postcards of 1910 are on their way to you.')]),
  ];
}
