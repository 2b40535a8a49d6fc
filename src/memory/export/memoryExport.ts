import { readArchive } from '../../core/api/archives';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import type { Text } from '../../core/session/texts';
import { saveFile } from '../../core/ui/controls/saveAs';

export interface ExportChoices {
  includeChatHistory: boolean;
  /** The archive opens with a password only. */
  encrypted: boolean;
}

/** What is wrong with the passwords of an archive, if anything. */
export function passwordProblem(password: string, repeated: string, t: Text) {
  if (password.length < 6 || password.length > 128) {
    return t('Password must be between 6 and 128 characters.', '加密口令长度需在 6 到 128 位之间。');
  }
  return password === repeated ? undefined : t('Passwords do not match.', '两次输入的加密口令不一致。');
}

/** Has the memory of a channel packed, and saves the archive. The password counts for an encrypted one only. */
export async function exportMemory(
  teamId: string,
  { includeChatHistory, encrypted }: ExportChoices,
  password: string,
) {
  const archive = await readArchive(
    apiClient.postForBytes(
      path`/private-agent-channels/${teamId}/memory/export`,
      { includeChatHistory, encrypted, password: encrypted ? password : '' },
      { timeout: 90_000 },
    ),
  );
  const kind = encrypted ? '-encrypted' : '';
  saveFile(archive, archive.name || `kovalo-memory-team-${teamId}${kind}-${Date.now()}.zip`);
}
