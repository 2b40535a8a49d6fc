import type { Raw } from '../core/records';
import { createFakeServer, lost, refused } from './fakeChatServer';

const later = () => new Promise((resolve) => setTimeout(resolve, 6000));

/** What becomes of a request on a bad line. `work` is what the server does for it, and gives the answer. */
const fates = {
  'is answered': async (work: () => Raw) => work(),
  async 'is answered late'(work: () => Raw) {
    const answer = work();
    await later();
    return answer;
  },
  'gets no answer': (work: () => Raw) => work() && lost(),
  'waits in vain': (work: () => Raw) => work() && later().then(lost),
  'gets an empty answer': async (work: () => Raw) => work() && {},
  'is refused': () => refused(409, { code: 'attachment_not_ready' }),
  'never arrives': lost,
  'is answered by somebody else': async () => ({}),
  'arrives late': (work: () => Raw) => later().then(work),
} satisfies Record<string, (work: () => Raw) => Promise<Raw>>;

export type Fate = keyof typeof fates;
export const allFates = Object.keys(fates) as Fate[];

/**
 * A server whose messages come and go over a bad line: each request meets the next one of these fates. In its first
 * space an assistant works for some seconds on whatever it is told.
 */
export function createBadLine(spaces: Raw[], line: readonly Fate[]) {
  const fake = createFakeServer(spaces);
  const { emit, messages, server, socket, standard } = fake;
  let [isWell, asked, visit] = [false, 0, 0];

  function takeUp(message: Raw) {
    const run: Raw = { eventId: `run-${message.id}`, agentRunStatus: asked % 3 ? 'pulled' : 'pending' };
    message.privateEvent = run;
    setTimeout(() => {
      Object.assign(run, { agentRunStatus: 'replied', hasAgentReply: true });
      if (socket.connected) emit('team:private-event:status', { ...run, teamId: 1, privateEvent: run });
    }, 3000);
  }

  /** What comes again under the same id is stored once. */
  function storeMessage(spaceId: string, body: Raw) {
    const known = messages.get(spaceId)?.find((one) => one.clientMessageId === body.clientMessageId);
    if (known) return { data: known };
    const message = server.store(spaceId, { senderType: 'human', ...body });
    if (spaceId === '1') takeUp(message);
    if (socket.connected) emit('team:message', message);
    return { data: message };
  }

  server.answer = (request) => {
    const [, , spaceId = '', what] = request.path.split('/');
    if (what !== 'messages' || request.path.endsWith('private-event')) return undefined;
    // Whoever is signed in when it leaves has sent it.
    const body = { ...Object(request.body), senderId: Number(localStorage.getItem('userId')) };
    const work = () => (request.method === 'POST' ? storeMessage(spaceId, body) : standard(request));
    asked += 1;
    const fate = (!isWell && line[asked % line.length]) || 'is answered';
    const from = visit;
    return new Promise((resolve, reject) =>
      fates[fate](work).then(
        (answer) => from === visit && resolve(answer),
        (error) => from === visit && reject(error),
      ),
    );
  };

  return {
    ...fake,
    /** From now on every request is answered at once. */
    mend() {
      isWell = true;
    },
    /** The page goes, and nobody hears the answers that are still to come. */
    hangUp() {
      visit += 1;
    },
  };
}
