import { startOf } from '../../core/ui/texts/wording';
import type { TeamDocument } from './documents';

/** The number of documents that a space may hold, by its plan. */
export const documentLimit = (tier: string) => (tier === 'max' ? 3 : tier === 'pro' ? 1 : 0);

/** The knowledge base has taken the file; what is left to do needs nobody. */
export const isTaken = (status = '') => status === 'ready' || status === 'extracted';

const failedStages = ['rejected_security', 'unsupported_format', 'limit_exceeded', 'processing_failed'];

/** The upload has come to its end, whichever it is. */
export const isUploadOver = (status = '') => isTaken(status) || failedStages.includes(status);

export const nameOf = ({ file_name, filename }: Pick<TeamDocument, 'file_name' | 'filename'>) =>
  file_name || filename || '';

export const MAX_TEXT = 5000;

/** The beginning of a text that a document can hold; no character is cut in two. */
export const beginningOf = (text: string) => startOf(text, MAX_TEXT);

export const titleOf = (fileName: string) => fileName.replace(/\.[^.]*$/, '');
