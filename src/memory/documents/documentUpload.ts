import { fileClient, shellClient } from '../../core/api/clients';
import { ApiError, codeOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { newId } from '../../core/newId';
import { newestDocuments } from './documentChanges';
import { isTaken, isUploadOver } from './documentRules';
import { knowledgeAddress } from './documents';

const MAX_BYTES = 25 * 1024 * 1024;
const LOOKS = 12;
const LOOK_PERIOD_MS = 1500;

/** What the knowledge base says of a file on its way. */
interface DocumentReceipt {
  receipt_id?: string | number;
  status?: string;
  error_code?: string | null;
}

export type UploadProgress = DocumentReceipt & { percent: number };

type Answer = { receipt?: DocumentReceipt | null };

/**
 * Gives a file to the knowledge base and follows it until it is through, or for long enough. Tells whether nobody has to
 * look after it any more.
 */
export async function uploadDocument(
  teamId: string,
  file: File,
  onProgress: (progress: UploadProgress) => void,
): Promise<boolean> {
  const fault = file.size > MAX_BYTES ? 'file_too_large' : file.size ? undefined : 'empty_file';
  if (fault) throw new ApiError({ body: { code: fault } });

  const form = new FormData();
  form.append('file', file);
  const onPart = (part: number) => onProgress({ status: 'uploaded', percent: Math.round(5 + 20 * part) });
  onPart(0);
  const answer = await fileClient.post<unknown, Answer>(
    `${knowledgeAddress(teamId)}/document/upload`,
    form,
    {
      name: file.name,
      newest: newestDocuments(teamId),
      idempotencyKey: { idempotency_key: newId('document') },
      of: file.name,
    },
    { onProgress: onPart },
  );

  let receipt: DocumentReceipt = { status: 'uploaded', ...answer.receipt };
  const tell = (percent: number) =>
    onProgress({ ...receipt, percent: isUploadOver(receipt.status) ? 100 : percent });
  tell(25);
  for (let look = 0; receipt.receipt_id && look < LOOKS && !isUploadOver(receipt.status); look += 1) {
    await new Promise((resolve) => setTimeout(resolve, LOOK_PERIOD_MS));
    const address = knowledgeAddress(teamId) + path`/job/${receipt.receipt_id}`;
    // A look that fails says nothing about the file.
    const job = await shellClient.get<unknown, Answer>(address).catch(() => undefined);
    receipt = { ...receipt, ...job?.receipt };
    tell(25 + 6 * look);
  }
  return isTaken(receipt.status);
}

/** The code of an upload that was refused or didn't get through. */
export function uploadFailure(error: unknown): string {
  const code = codeOf(error);
  if (code || !(error instanceof ApiError)) return code || 'network_error';
  return error.lost ? 'network_error' : `upload_failed_${error.status}`;
}
