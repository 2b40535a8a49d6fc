import { channelRecord } from '../../chat/channel/channelRecord';
import { shellClient } from '../../core/api/clients';
import { statusOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { serverTime } from '../../core/api/serverClock';
import { hasId, recordsIn, textOf } from '../../core/records';

/** Something that the assistant can look up for everybody in a space. */
export interface TeamDocument {
  id: number | string;
  file_name?: string;
  filename?: string;
  status?: string;
  chunk_count?: number;
  file_size?: number;
  summary?: string | null;
  /** "generating", "quota_paused" or "failed"; else there is nothing to say. */
  summary_status?: string | null;
  created_at?: string;
}

const stagesInProgress = new Set([
  ...['pending', 'uploaded', 'quarantined', 'scanning', 'extracting'],
  ...['extracted', 'processing', 'indexing'],
]);

/** The document isn't found by a search yet. */
export const isInProgress = ({ status = '' }: Pick<TeamDocument, 'status'>) => stagesInProgress.has(status);

const PERIOD_MS = 10_000;

/** The address of a space's knowledge base. */
export const knowledgeAddress = (teamId: string) => path`/team-documents/${teamId}`;

/** A plan without a knowledge base has no documents. */
async function loadDocuments(teamId: string, signal: AbortSignal): Promise<TeamDocument[]> {
  const address = `${knowledgeAddress(teamId)}/documents`;
  try {
    const options = { params: { limit: 50 }, signal };
    const { documents } = await shellClient.get<unknown, { documents?: unknown }>(address, options);
    return recordsIn(documents);
  } catch (error) {
    if (statusOf(error) === 403) return [];
    throw error;
  }
}

const isMoving = (document: TeamDocument) =>
  isInProgress(document) || document.summary_status === 'generating';

export const [useDocuments, documentsKey, documentsOf] = channelRecord('documents', loadDocuments, {
  every: (documents) => !!documents?.some(isMoving) && PERIOD_MS,
});

/** Shows at once what was saved: the list may not be readable just then. */
export const showSaved = (teamId: string, change: (documents: TeamDocument[]) => TeamDocument[]) =>
  apply<TeamDocument[]>(documentsKey(teamId), (documents) => documents && change(documents));

/** The new document that an answer tells of. */
export const documentIn = (answer: object): TeamDocument[] =>
  recordsIn<TeamDocument>([(answer as { document?: unknown }).document])
    .filter(hasId)
    .map((document) => ({
      status: 'pending',
      created_at: new Date(serverTime()).toISOString(),
      ...document,
    }));

async function loadTakesFiles(teamId: string, signal: AbortSignal) {
  const address = `${knowledgeAddress(teamId)}/document/upload-capability`;
  const answer = await shellClient
    .get<unknown, { enabled?: unknown }>(address, { signal })
    .catch(() => undefined);
  return answer?.enabled === true;
}

/** Whether the space takes files now; else its documents are written as texts. */
export const [useTakesFiles] = channelRecord('document-files', loadTakesFiles);

/** A part of a document that answers a search. */
export interface DocumentSearchHit {
  file_name?: string;
  document_name?: string;
  title?: string;
  page_number?: number | null;
  section_title?: string;
  score?: number;
  /** The whole paragraph, and in it what matched. */
  paragraph_text?: string;
  paragraph_truncated?: boolean;
  evidence_text?: string | null;
  /** What stands around the match, where there is no paragraph. */
  context_before?: string;
  context_after?: string;
  content?: string;
}

/** What is looked through for the words that were asked for. */
const passages = ['paragraph_text', 'evidence_text', 'context_before', 'context_after', 'content'] as const;

export async function searchTeamDocuments(teamId: string, query: string, signal: AbortSignal) {
  const options = { params: { q: query }, signal };
  const address = `${knowledgeAddress(teamId)}/documents/search`;
  const { results } = await shellClient.get<unknown, { results?: unknown }>(address, options);
  return recordsIn<DocumentSearchHit>(results).map((hit) => ({
    ...hit,
    ...Object.fromEntries(passages.map((name) => [name, textOf(hit[name])])),
  }));
}
