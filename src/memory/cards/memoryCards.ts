import { queryOptions, useQuery } from '@tanstack/react-query';
import { channelKey } from '../../chat/channel/channelRecord';
import { apiClient } from '../../core/api/clients';
import { statusOf } from '../../core/api/errors';
import { newest } from '../../core/api/newest';
import { path } from '../../core/api/path';
import { readNow } from '../../core/api/queries';
import { recordsIn } from '../../core/records';
import { pageText } from '../../core/session/texts';
import type { Labels } from '../../core/ui/texts/labels';

/** One sentence that the assistant remembers, in one of its versions. */
export interface MemoryCard {
  id: number | string;
  /** One of `memoryTypes`, or a later one. */
  type: string;
  content: string;
  /** The user has added or corrected it. */
  owner_made?: boolean;
  sensitive?: boolean;
  valid_from?: string;
  /** Since then there is a newer version. */
  valid_to?: string | null;
  /** How many messages it was learned from. */
  evidence_count?: number;
}

export const memoryTypes: Labels = {
  preference: ['Preference', '偏好'],
  fact: ['Fact', '事实'],
  decision: ['Decision', '决定'],
  project: ['Project', '项目'],
  person: ['Person', '人物'],
  lesson: ['Lesson', '教训'],
};

/** The versions that count, or those that were replaced. */
export type CardStatus = 'active' | 'superseded';

interface MemoryCards {
  cards: readonly MemoryCard[];
  /** Of both kinds, whichever was asked for. */
  counts: Record<CardStatus, number>;
}

type CardsAnswer = { cards?: unknown; counts?: Partial<MemoryCards['counts']> | null };

const addressOf = (teamId: string) => path`/private-agent-channels/${teamId}/memory-cards`;

/** The cards of a space; null for one that has none, but plain memories. */
async function loadMemoryCards(
  teamId: string,
  status: CardStatus,
  signal: AbortSignal,
): Promise<MemoryCards | null> {
  try {
    const answer = await apiClient.get<unknown, CardsAnswer>(addressOf(teamId), {
      params: { status },
      signal,
    });
    if (answer?.success !== true) throw new Error('The answer holds no cards.');
    const { cards, counts } = answer;
    return {
      cards: recordsIn(cards),
      counts: { active: counts?.active || 0, superseded: counts?.superseded || 0 },
    };
  } catch (error) {
    if ([400, 403, 404].includes(statusOf(error))) return null;
    throw error;
  }
}

/** The key of all cards, whatever their status. */
export const cardsKey = (teamId: string) => [...channelKey(teamId), 'memory-cards'];

const cardsQuery = (teamId: string, status: CardStatus) =>
  queryOptions({
    queryKey: [...cardsKey(teamId), status],
    queryFn: ({ signal }) => loadMemoryCards(teamId, status, signal),
  });

export const useMemoryCards = (teamId: string, status: CardStatus, enabled: boolean) =>
  useQuery({ ...cardsQuery(teamId, status), enabled });

interface SourceMessage {
  id: number | string;
  /** "human", "agent", or what else writes here. */
  sender_type: string;
  created_at: string;
  content: string;
}

/** The messages that a card was learned from. */
export const useCardSource = (teamId: string, cardId: MemoryCard['id']) =>
  useQuery({
    queryKey: [...channelKey(teamId), 'memory-source', cardId],
    queryFn: async ({ signal }) => {
      const address = addressOf(teamId) + path`/${cardId}/evidence`;
      const { messages } = await apiClient.get<unknown, { messages?: unknown }>(address, { signal });
      return recordsIn<SourceMessage>(messages);
    },
  });

export type CardDraft = Pick<MemoryCard, 'type' | 'content'>;

export type CardChange =
  | { action: 'create'; draft: CardDraft }
  | { action: 'edit'; card: MemoryCard; draft: CardDraft }
  | { action: 'restore'; card: MemoryCard }
  | { action: 'delete'; card: MemoryCard };

export function changeCards(teamId: string, change: CardChange) {
  if (change.action === 'create') {
    const readCards = async () => (await readNow(cardsQuery(teamId, 'active')))?.cards ?? [];
    const { draft } = change;
    return apiClient.post(addressOf(teamId), draft, {
      name: pageText('your memory', '你的记忆'),
      newest: newest(readCards, ({ content }) => [content]),
    });
  }
  const address = addressOf(teamId) + path`/${change.card.id}`;
  if (change.action === 'edit') return apiClient.patch(address, change.draft);
  if (change.action === 'restore') return apiClient.act(`${address}/restore`);
  return apiClient.delete(address);
}
