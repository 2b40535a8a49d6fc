/*
 * Fetches the text of one skill at one catalogue revision, cached by channel, skill and revision.
 * The hook asks the server, assertCatalogResponse unwraps the answer, and readSkillText turns it
 * into the text, null for a withheld one, or an error that the query reports.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { channelKey } from '../../chat/channel/channelRecord';
import { useOpenChat } from '../../chat/view/openChat';
import { shellClient } from '../../core/api/clients';
import { segment } from '../../core/api/path';
import { isRecord } from '../../core/records';
import { assertCatalogResponse } from './snapshot';
import { CATALOG_TIMEOUT_MS, catalogAddress } from './useRuntimeCatalog';

const MAX_BYTES = 256 * 1024;

/** The text of a skill as it was in this revision; none where the platform keeps it back. */
export function readSkillText({ revision, detail }: Record<string, unknown>, wanted: string): string | null {
  const { status, body }: Record<string, unknown> = isRecord(detail) ? detail : {};
  // The revision has to match here too: a withheld answer for another revision falls through to
  // the error below.
  if (revision === wanted && status === 'withheld') return null;
  // The limit counts UTF-8 bytes, not characters: 100,000 Chinese characters take 300,000 bytes
  // and are refused, although 100,000 is below 262,144.
  const isWhole = typeof body === 'string' && new TextEncoder().encode(body).length <= MAX_BYTES;
  if (revision !== wanted || status !== 'ready' || !isWhole) throw new Error('catalog_detail_invalid');
  return body;
}

/** While a newer revision is on its way, the reader keeps the text. */
export function useSkillText(skillId: string, revision: string | null | undefined) {
  const { teamId } = useOpenChat().channel;
  return useQuery({
    queryKey: [...channelKey(teamId), 'skill-text', skillId, revision],
    enabled: !!revision,
    placeholderData: keepPreviousData,
    async queryFn({ signal }) {
      const options = { signal, timeout: CATALOG_TIMEOUT_MS, params: { revision } };
      const answer = await shellClient.get(
        `${catalogAddress(teamId, 'skills')}/${segment(skillId)}`,
        options,
      );
      return readSkillText(assertCatalogResponse(answer), revision ?? '');
    },
  });
}
