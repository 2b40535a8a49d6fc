import { statusOf } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { readList } from '../../core/records';
import { adminClient } from '../kit/adminClient';

/** The site's documents by their key, which is also the address of a public page. */
export const documentLabels = {
  help: 'Help Page',
  terms: 'Terms of Service',
  privacy: 'Privacy Policy',
  cookies: 'Cookies Policy',
  contact: 'Contact Us',
  announcements: 'Announcements',
};

export type DocumentKey = keyof typeof documentLabels;

export interface SiteDocumentVersion {
  id: number;
  version: number;
  title?: string | null;
  /** HTML; of the announcements, a list in JSON. */
  content?: string | null;
  is_active?: boolean;
  updatedAt?: string;
}

/** A document as the editor holds it. */
export interface SiteDocument {
  title: string;
  content: string;
  /** The number of the version that is shown on the site. */
  active?: number;
  /** The newest first. */
  versions: SiteDocumentVersion[];
}

export const emptyDocument: SiteDocument = { title: '', content: '', versions: [] };

/** The newest text of a document; an empty one where nothing was ever saved. */
export async function loadDocument(key: DocumentKey): Promise<Partial<SiteDocument>> {
  const versions = await loadVersions(key);
  const [newest] = versions;
  if (!newest) return {};
  return {
    title: newest.title ?? '',
    content: newest.content ?? '',
    active: (versions.find((one) => one.is_active) ?? newest).version,
    versions,
  };
}

async function loadVersions(key: DocumentKey) {
  try {
    return readList<SiteDocumentVersion>((await adminClient.get(path`/documents/${key}`)).data);
  } catch (error) {
    if (statusOf(error) === 404) return [];
    return logFailure('Error loading document:')(error);
  }
}

/** Makes a new version. */
export const saveDocument = (key: DocumentKey, title: string, content: string) =>
  adminClient.put(path`/documents/${key}`, { title, content });

/** Makes a new version as well, and gives its number. A second one would have the same text. */
export const rollBack = async (key: DocumentKey, version: number) =>
  (await adminClient.act<{ version?: number } | null>(path`/documents/${key}/rollback/${version}`)).data
    ?.version;
