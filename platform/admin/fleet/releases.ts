/*
 * Serves the admin routes that take in upgrade files, publish releases and steer their rollout. A
 * file arrives in one request or through init, chunk and complete; either way only its SHA-256
 * digest stays, and a release can name only digests recorded that way. No timer advances a rollout
 * here: the listing and the routes that change a release call settle first, which works off the
 * turns due since the last call. State lives in memory, in the shared releases list and two local
 * collections.
 */
import { createHash, type Hash } from 'node:crypto';
import { bodyOf, done, refuse } from '../../answers.ts';
import type { Feature } from '../../context.ts';
import { type Computer, second } from './records.ts';
import type { Release } from './releaseRecords.ts';

/**
 * The order is the rollout path, since the rollout route moves on by index. The rollout's audience
 * rule gives batch_10 and batch_50 their shares and treats a stage it doesn't know as everybody.
 */
const stages = ['canary', 'batch_10', 'batch_50', 'all'];
const SLICE = 4 * 1024 * 1024;

/** The software of the AI computers: its files, which are only counted and hashed, its releases and their rollout. */
export const fleetReleases: Feature = (api, { operator, logAndTell, fleet, rollout, now }) => {
  const { releases, running, settle } = rollout;
  // Here size is both the number of bytes hashed so far and the offset that the next chunk must
  // name.
  const uploads = new Map<string, { kind: string; hash: Hash; size: number; total: number }>();
  const artifacts = new Set<string>();

  const { timeOf } = fleet;

  // Results is a Map, which JSON would write as an empty object, so it is left out. The formatted
  // times must follow the spread to replace the raw numbers of the same name.
  const record = ({ components, results, ...release }: Release) => ({
    ...release,
    rolloutPausedAt: timeOf(release.pausedAt),
    rolloutPauseReason: release.pauseReason ?? null,
    withdrawnAt: timeOf(release.withdrawnAt),
    publishedAt: timeOf(release.publishedAt),
    manifest: { components },
  });

  function instance(one: Computer) {
    // Releases are ordered newest first, so the first component found of a kind is the latest one
    // installed successfully.
    const has = releases.filter(({ results }) => results.get(one.teamId) === 'succeeded');
    const versionOf = (kind: string) =>
      has.flatMap(({ components }) => components).find((component) => component.kind === kind)?.version;
    // Unlike the list above, this counts failures too, so the upgrade status can be failed while
    // the versions still come from an older release.
    const [last] = releases.filter(({ results }) => results.has(one.teamId));
    const reported = { openclawVersion: versionOf('core') ?? '2026.3.2', nodeVersion: 'v22.12.0' };
    // Some fields vary in form by team: 3001 is odd and gets its reported versions as a JSON
    // string, 3002 gets an object. A reader has to take both.
    return {
      team_id: one.teamId,
      openclaw_version: versionOf('core') ?? null,
      plugin_version: versionOf('plugin') ?? '4.0.26',
      reported_versions: one.teamId % 2 ? JSON.stringify(reported) : reported,
      reported_release_sequence: has[0]?.id ?? 0,
      version_reported_at: timeOf(now() - (one.teamId % 50) * second),
      upgrade_status: last?.results.get(one.teamId) ?? null,
      cleanup_pending: one.teamId === 3002 ? '1' : one.teamId === 3036 ? 1 : 0,
    };
  }

  api.get('/admin/pac-vm-upgrades', (c) => {
    operator(c, 'admin.pac.read');
    settle();
    return done(c, { releases: releases.map(record), instances: running().map(instance) });
  });

  // A hash can be digested only once, so each upload may come here a single time.
  function keep(kind: string, hash: Hash) {
    const sha256 = hash.digest('hex');
    artifacts.add(sha256);
    return { filename: `${kind}-${sha256.slice(0, 12)}`, sha256 };
  }

  /** Counts and hashes what arrives; nothing is kept. */
  async function read(body: ReadableStream<Uint8Array> | null, hash: Hash) {
    let size = 0;
    for await (const part of (body ?? []) as AsyncIterable<Uint8Array>) {
      hash.update(part);
      size += part.length;
    }
    return size;
  }

  api.post('/admin/pac-vm-upgrades/artifacts', async (c) => {
    operator(c, 'admin.pac.read');
    const hash = createHash('sha256');
    // Checked before keep, or the digest of no bytes at all would count as a file that releases
    // can name.
    if ((await read(c.req.raw.body, hash)) === 0) refuse(400, '', 'ARTIFACT_EMPTY');
    return done(c, keep(c.req.query('kind') ?? '', hash));
  });

  api.post('/admin/pac-vm-upgrades/artifacts/init', async (c) => {
    operator(c, 'admin.pac.read');
    const { kind = '', totalBytes = 0 } = await bodyOf<{ kind: string; totalBytes: number }>(c);
    const uploadId = crypto.randomUUID();
    uploads.set(uploadId, { kind, hash: createHash('sha256'), size: 0, total: totalBytes });
    return done(c, { uploadId, chunkSize: SLICE });
  });

  api.post('/admin/pac-vm-upgrades/artifacts/:upload/chunk', async (c) => {
    operator(c, 'admin.pac.read');
    const upload = uploads.get(c.req.param('upload')) ?? refuse(404, '', 'UPLOAD_NOT_FOUND');
    // After a first chunk of 4,194,304 bytes only that offset is accepted; sending offset 0 again
    // gives 409. A missing offset becomes NaN, which equals nothing, and is refused too.
    if (Number(c.req.query('offset')) !== upload.size) refuse(409, '', 'CHUNK_OUT_OF_ORDER');
    upload.size += await read(c.req.raw.body, upload.hash);
    return done(c);
  });

  api.post('/admin/pac-vm-upgrades/artifacts/:upload/complete', (c) => {
    operator(c, 'admin.pac.read');
    const id = c.req.param('upload');
    const upload = uploads.get(id) ?? refuse(404, '', 'UPLOAD_NOT_FOUND');
    if (upload.size !== upload.total) refuse(409, '', 'UPLOAD_INCOMPLETE');
    // Once the entry is gone, a second complete ends in 404 instead of digesting the hash again.
    uploads.delete(id);
    return done(c, keep(upload.kind, upload.hash));
  });

  api.post('/admin/pac-vm-upgrades/releases', async (c) => {
    const me = operator(c, 'admin.pac.read');
    const body = await bodyOf<Release & { verifiedFreshVm: boolean; verifiedDunvar: boolean }>(c);
    const { version = '', components = [], verifiedFreshVm, verifiedDunvar, ...rest } = body;
    if (!verifiedFreshVm || !verifiedDunvar) refuse(400, '', 'RELEASE_NOT_VERIFIED');
    if (releases.some((release) => release.version === version)) refuse(409, '', 'RELEASE_VERSION_EXISTS');
    if (!components.every(({ sha256 }) => artifacts.has(sha256 ?? ''))) refuse(400, '', 'ARTIFACT_NOT_FOUND');
    // The newest release stands first and has the highest id: after 4 comes 5.
    const id = (releases[0]?.id ?? 0) + 1;
    const times = { publishedAt: now(), lastTurnAt: now() };
    const standard = { level: 'B', rolloutStage: 'canary', failureThreshold: 3, results: new Map() };
    // Later spreads win: the request may replace the standard values, but not the times or the id.
    // Putting it in front keeps the newest-first order that ids and installed versions rely on.
    releases.unshift({ ...standard, ...rest, ...times, id, version, components });
    logAndTell(me, 'release.publish', ['release', id], { version });
    return done(c, { id });
  });

  // Settling first lets turns already due run under the old stage, and they may themselves pause
  // the release.
  const releaseOf = (id: string) => {
    settle();
    const release = releases.find((one) => String(one.id) === id) ?? refuse(404, '', 'RELEASE_NOT_FOUND');
    return release.withdrawnAt ? refuse(409, '', 'RELEASE_WITHDRAWN') : release;
  };

  api.post('/admin/pac-vm-upgrades/releases/:release/rollout', async (c) => {
    const me = operator(c, 'admin.pac.read');
    const release = releaseOf(c.req.param('release'));
    const { action, reason } = await bodyOf<{ action: string; reason: string }>(c);
    // Restarts the turn clock. Otherwise a resumed release would make up at once for the turns
    // that passed while it was paused.
    release.lastTurnAt = now();
    // Moving on from batch_10, index 1, gives batch_50; from the last stage the index runs past
    // the end and the stage stays all.
    if (action === 'pause') Object.assign(release, { pausedAt: now(), pauseReason: reason });
    else if (action === 'resume') Object.assign(release, { pausedAt: undefined, pauseReason: undefined });
    else release.rolloutStage = stages[stages.indexOf(release.rolloutStage) + 1] ?? 'all';
    logAndTell(me, `release.${action}`, ['release', release.id], { stage: release.rolloutStage });
    return done(c);
  });

  api.post('/admin/pac-vm-upgrades/releases/:release/withdraw', (c) => {
    const me = operator(c, 'admin.pac.read');
    const release = releaseOf(c.req.param('release'));
    release.withdrawnAt = now();
    logAndTell(me, 'release.withdraw', ['release', release.id]);
    return done(c);
  });
};
