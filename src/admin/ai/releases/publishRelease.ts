import type { RequestOptions } from '../../../core/api/client';
import { ExplainedError } from '../../../core/api/errors';
import { newest } from '../../../core/api/newest';
import { path } from '../../../core/api/path';
import { readNow } from '../../../core/api/queries';
import { adminClient } from '../../kit/adminClient';
import {
  type Artifact,
  componentOf,
  registrationOf,
  UPGRADE_COMPONENT_KINDS,
  type UpgradeComponent,
  type UpgradeComponentRow,
  type VmReleaseForm,
} from './releaseForm';
import { confirmed, releasesAddress, releasesQuery } from './releases';

/** Files up to this size travel in one request. */
const WHOLE_FILE_LIMIT = 32 * 1024 * 1024;

interface PublishOptions {
  /** Hears what goes on. */
  onProgress: (text: string) => void;
  /** Ends the work: nothing is published that nobody waits for. */
  signal: AbortSignal;
}

const megabytes = (bytes: number) => (bytes / 1_048_576).toFixed(1);

const send = <T>(address: string, body: unknown, options: RequestOptions) =>
  confirmed(adminClient.act<T>(releasesAddress + address, body, options));

/** Brings a component's file to the server, which checks it. Large files go slice by slice, never as a whole. */
export async function uploadUpgradeArtifact(
  kind: UpgradeComponentRow['kind'],
  file: File,
  { onProgress, signal }: PublishOptions,
): Promise<Artifact> {
  const total = file.size;
  if (total <= WHOLE_FILE_LIMIT) {
    onProgress(`正在上传 ${kind} (${megabytes(total)} MB)…`);
    const headers = { 'Content-Type': UPGRADE_COMPONENT_KINDS[kind].contentType };
    return readArtifact(await send('/artifacts', file, { params: { kind }, headers, signal }));
  }

  const begun = await send<{ uploadId: string; chunkSize: number }>(
    '/artifacts/init',
    { kind, totalBytes: total },
    { signal },
  );
  const chunkSize = Math.floor(Number(begun?.chunkSize));
  if (!(chunkSize > 0)) throw new Error('UPGRADE_UNAVAILABLE');
  const upload = path`/artifacts/${begun.uploadId}`;
  const headers = { 'Content-Type': 'application/octet-stream' };
  for (let offset = 0; offset < total; offset += chunkSize) {
    const percent = Math.min(99, Math.round((offset / total) * 100));
    onProgress(`正在分片上传 ${kind}：${percent}%（${megabytes(offset)} / ${megabytes(total)} MB）…`);
    const slice = file.slice(offset, Math.min(total, offset + chunkSize));
    await send(`${upload}/chunk`, slice, { params: { offset }, headers, signal });
  }
  onProgress(`正在校验 ${kind} 完整文件 SHA-256…`);
  return readArtifact(await send(`${upload}/complete`, {}, { signal }));
}

function readArtifact(answer: unknown) {
  const artifact = answer as Partial<Artifact> | undefined;
  if (!artifact?.filename || !artifact.sha256) throw new Error('UPGRADE_UNAVAILABLE');
  return artifact as Artifact;
}

/** Uploads the files of a release, one after the other, and registers it. */
export async function publishRelease(
  form: VmReleaseForm,
  rows: UpgradeComponentRow[],
  options: PublishOptions,
) {
  // Whatever is missing is said before the first upload, which gives the registration its first component.
  const components: UpgradeComponent[] = [];
  const registration = registrationOf(form, components);
  if (rows.length === 0) throw new ExplainedError('至少需要一个升级组件');
  const chosen = rows.map(({ file, ...row }) => {
    if (!file) throw new ExplainedError(`请为组件 ${row.kind} 选择安装包文件`);
    return { row, file };
  });

  const { signal, onProgress } = options;
  const wish = {
    name: registration.version,
    newest: newestReleases,
    async prepare() {
      for (const { row, file } of chosen) {
        components.push(componentOf(row, await uploadUpgradeArtifact(row.kind, file, options)));
      }
      onProgress('正在签名并登记发布版本…');
    },
  };
  await confirmed(adminClient.post(`${releasesAddress}/releases`, registration, wish, { signal }));
}

const newestReleases = newest(
  async () => (await readNow(releasesQuery)).releases,
  ({ version }) => [version],
);
