import { fileClient, http } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { apply, queryClient, reload, unlessDone } from '../../core/api/queries';
import { serverTime } from '../../core/api/serverClock';
import { nameOf } from './documentRules';
import { documentsKey, knowledgeAddress, type TeamDocument } from './documents';

type Documents = readonly TeamDocument[];

const addressOf = (teamId: string, { id }: TeamDocument) => knowledgeAddress(teamId) + path`/documents/${id}`;

/** Tells later on whether a document of this name has come since now. */
export function arrivalOf(teamId: string, name: string) {
  const before = queryClient.getQueryData<Documents>(documentsKey(teamId)) ?? [];
  return (documents: Documents = []) =>
    documents.some((one) => nameOf(one) === name && before.every(({ id }) => id !== one.id));
}

export interface TextDraft {
  title: string;
  content: string;
  description: string;
}

export async function addText(teamId: string, { title, content, description }: TextDraft) {
  const key = documentsKey(teamId);
  const text = { file_name: title.trim(), content: content.trim(), description: description.trim() };
  const answer = await unlessDone(
    http.post<unknown, { document?: TeamDocument }>(`${knowledgeAddress(teamId)}/documents`, text),
    key,
    arrivalOf(teamId, text.file_name),
  );
  const added = answer?.document;
  if (!added?.id) return reload(key);
  const entry = { ...added, status: 'pending', created_at: new Date(serverTime()).toISOString() };
  await apply<Documents>(key, (documents) => documents && [entry, ...documents]);
}

export async function deleteDocument(teamId: string, document: TeamDocument) {
  const key = documentsKey(teamId);
  const others = (documents: Documents) => documents.filter(({ id }) => id !== document.id);
  await unlessDone(
    http.delete(addressOf(teamId, document)),
    key,
    (documents: Documents | undefined) => !!documents && others(documents).length === documents.length,
  );
  await apply<Documents>(key, (documents) => documents && others(documents));
}

export async function saveSummary(teamId: string, document: TeamDocument, summary: string) {
  const key = documentsKey(teamId);
  await unlessDone(http.put(addressOf(teamId, document), { summary }), key, (documents: Documents = []) =>
    documents.some((one) => one.id === document.id && one.summary === summary),
  );
  await apply<Documents>(key, (documents) =>
    documents?.map((one) => (one.id === document.id ? { ...one, summary } : one)),
  );
}

/** Has a summary written, again where there is one. It may come some time after the answer. */
export async function generateSummary(teamId: string, document: TeamDocument) {
  const key = documentsKey(teamId);
  const { id, summary } = document;
  await unlessDone(
    fileClient.post(`${addressOf(teamId, document)}/summary`, { force_regenerate: !!summary }),
    key,
    (documents: Documents = []) =>
      documents.some(
        (one) => one.id === id && (one.summary_status === 'generating' || one.summary !== summary),
      ),
  );
  await reload(key);
}
