import { ApiError } from './errors';

/** Waits for a ZIP archive. A refusal or somebody's page that comes in its place must not be saved as one. */
export async function readArchive(request: Promise<File>): Promise<File> {
  const archive = await request;
  if ((await archive.slice(0, 2).text()) === 'PK') return archive;
  const body: unknown = await archive
    .text()
    .then(JSON.parse)
    .catch(() => undefined);
  throw new ApiError(body ? { status: 200, body } : { lost: 'network' });
}
