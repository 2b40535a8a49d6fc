import { fileClient, shellClient } from '../../core/api/clients';
import { newest } from '../../core/api/newest';
import { path } from '../../core/api/path';
import { nameOf } from './documentRules';
import { documentsOf, knowledgeAddress, type TeamDocument } from './documents';

const addressOf = (teamId: string, { id }: TeamDocument) => knowledgeAddress(teamId) + path`/documents/${id}`;

export interface TextDraft {
  title: string;
  content: string;
  description: string;
}

export const newestDocuments = (teamId: string) =>
  newest(documentsOf(teamId), (document) => [nameOf(document)]);

/** The knowledge base reads a new text some time after its answer. */
export const addText = (teamId: string, { title, content, description }: TextDraft) =>
  shellClient.post(
    `${knowledgeAddress(teamId)}/documents`,
    { file_name: title.trim(), content: content.trim(), description: description.trim() },
    { name: title, newest: newestDocuments(teamId) },
  );

export const deleteDocument = (teamId: string, document: TeamDocument) =>
  shellClient.delete(addressOf(teamId, document));

export const saveSummary = (teamId: string, document: TeamDocument, summary: string) =>
  shellClient.put(addressOf(teamId, document), { summary });

/** Has a summary written, again where there is one. It may come some time after the answer. */
export const generateSummary = (teamId: string, document: TeamDocument) =>
  fileClient.act(`${addressOf(teamId, document)}/summary`, { force_regenerate: !!document.summary });
