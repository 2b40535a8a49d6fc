/*
 * Keeps the cards of each space in memory as versions and serves routes to list, add, edit,
 * restore and delete them. The first request for a space builds its list from the samples; from
 * then on requests work on the stored list. Adding, editing and restoring all meet in makeCurrent,
 * which checks for conflicts and ends the old version of the chain. A valid_to of null is what
 * tells a current version from a replaced one.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { ChatMessage } from '../chat/chatMessages.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';
import { type CardSample, cardSamples, plainMemories } from './samples.ts';

const day = 86_400_000;

/** One version of a card. The versions share a chain, of which at most one is current. */
interface Card {
  id: number;
  chain: number;
  type: string;
  content: string;
  topic?: string | undefined;
  owner_made: boolean;
  sensitive: boolean;
  valid_from: string;
  valid_to: string | null;
  evidence: ChatMessage[];
}

type Draft = Pick<Card, 'type' | 'content'>;

/** What the assistants know, in single sentences with their history and the messages that they come from. */
export const memoryCards: Feature = (api, platform) => {
  const { now, history } = platform;
  const cards = new Map<number, Card[]>();
  // Chains and versions draw from this one counter, so no chain id equals a version id.
  let lastId = 700;
  const newId = () => {
    lastId += 1;
    return lastId;
  };
  const iso = (daysAgo = 0) => new Date(now() - daysAgo * day).toISOString();

  // Versions come newest first. For the second sample (index 1) with one earlier text, the newest
  // is valid from 2 + 3 = 5 days ago without an end, the earlier one from 25 to 24 days ago. A
  // sample marked as replaced has no current version.
  function versionsOf(space: Space, sample: CardSample, index: number): Card[] {
    const { type, topic, word, ownerMade = false, sensitive = false, earlier = [] } = sample;
    const evidence = history.messagesOf(space).filter(({ content }) => word && content.includes(word));
    const chain = newId();
    return [sample.content, ...earlier].map((content, age) => {
      const since = 2 + index * 3 + age * 20;
      return {
        ...{ id: newId(), chain, type, content, topic, owner_made: ownerMade, sensitive },
        valid_from: iso(since),
        valid_to: age || sample.replaced ? iso(since - 1) : null,
        evidence: evidence.slice(-3),
      };
    });
  }

  function enterCards(c: Context) {
    const { space } = platform.enter(c);
    if (space.id in plainMemories) refuse(404, 'This space has no memory cards.');
    const samples = cardSamples[space.id] ?? [];
    const list = cards.get(space.id) ?? samples.flatMap((sample, index) => versionsOf(space, sample, index));
    // Storing the list, even an empty one, keeps later changes; otherwise each request would start
    // from the samples again.
    cards.set(space.id, list);
    return { space, list };
  }

  function enterCard(c: Context) {
    const { list, space } = enterCards(c);
    const card = list.find(({ id }) => id === Number(c.req.param('card')));
    return { list, space, card: card ?? refuse(404, 'This memory does not exist.') };
  }

  /** Puts a version in the place of the one that is current; of each topic there is only one. */
  function makeCurrent(list: Card[], card: Card) {
    const current = list.filter(({ valid_to }) => !valid_to);
    const isSame = ({ content, topic }: Card) =>
      content === card.content || (!!topic && topic === card.topic);
    // The check comes before any change, so a refused card leaves the list as it was. Cards
    // without a topic clash only by equal content.
    if (current.some((other) => other.chain !== card.chain && isSame(other)))
      refuse(409, 'Another current memory covers this topic.', 'CARD_CONFLICT');
    for (const before of current) if (before.chain === card.chain) before.valid_to = iso();
    // Comes after the loop, because a restored card may itself be the current one: the loop ends
    // it and this line opens it again.
    Object.assign(card, { valid_from: iso(), valid_to: null });
    if (!list.includes(card)) list.unshift(card);
    return card;
  }

  async function ownVersion(c: Context, chain: number): Promise<Card> {
    const { type = 'fact', content = '' } = await bodyOf<Draft>(c);
    if (!content.trim() || content.length > 500) refuse(400, 'A memory has 1 to 500 characters.');
    return {
      ...{ id: newId(), chain, type, content, owner_made: true, sensitive: false },
      ...{ valid_from: iso(), valid_to: null, evidence: [] },
    };
  }

  const record = ({ chain, topic, evidence, ...card }: Card) => ({
    ...card,
    evidence_count: evidence.length,
  });

  const base = '/private-agent-channels/:space/memory-cards';

  api.get(base, (c) => {
    const { list } = enterCards(c);
    const active = list.filter(({ valid_to }) => !valid_to);
    const superseded = list.filter(({ valid_to }) => valid_to);
    return c.json({
      success: true,
      cards: (c.req.query('status') === 'superseded' ? superseded : active).map(record),
      counts: { active: active.length, superseded: superseded.length },
    });
  });

  api.post(base, async (c) => {
    const { list } = enterCards(c);
    return done(c, record(makeCurrent(list, await ownVersion(c, newId()))));
  });

  api.patch(`${base}/:card`, async (c) => {
    const { list, card } = enterCard(c);
    if (card.valid_to) refuse(409, 'This memory has been replaced meanwhile.', 'CARD_CONFLICT');
    const { chain, topic, sensitive } = card;
    // An edit adds a version to the same chain instead of changing the old text. Topic and
    // sensitivity carry over from the old version, while the evidence starts empty.
    return done(c, record(makeCurrent(list, { ...(await ownVersion(c, chain)), topic, sensitive })));
  });

  api.post(`${base}/:card/restore`, (c) => {
    const { list, card } = enterCard(c);
    return done(c, record(makeCurrent(list, card)));
  });

  api.delete(`${base}/:card`, (c) => {
    const { list, space, card } = enterCard(c);
    // Deleting takes the whole chain, replaced versions included. filter returns a new array, so
    // it has to be stored again.
    const others = list.filter(({ chain }) => chain !== card.chain);
    cards.set(space.id, others);
    return done(c);
  });

  api.get(`${base}/:card/evidence`, (c) => {
    const { evidence } = enterCard(c).card;
    const messages = evidence.map(({ id, senderType, created_at, content }) => ({
      ...{ id, sender_type: senderType, created_at, content },
    }));
    return c.json({ success: true, messages });
  });
};
