/*
 * Reads, creates and downloads the packages of the skill store for the console, and holds the
 * labels, tones and texts that show them. Requests go through adminClient, and records pass
 * through withoutNulls before callers see them. The detail loader joins a package with its
 * statistics, which ratingWithCount can then put into words. Creating a package also hands the
 * client a way to list the newest ones.
 */
import { readArchive } from '../../core/api/archives';
import { expectRecord } from '../../core/api/errors';
import { newest } from '../../core/api/newest';
import { path } from '../../core/api/path';
import { withoutNulls } from '../../core/records';
import type { BadgeTone } from '../../core/ui/controls/Card';
import { saveFile } from '../../core/ui/controls/saveAs';
import type { AgentSkillPackage } from '../../market/skills/records';
import { agentSkillCategories, packageCategory } from '../../market/skills/store/packageCategories';
import { adminClient } from '../kit/adminClient';
import type { Id } from '../kit/useSelection';

/** A package as the console reads it. */
export type AdminPackage = AgentSkillPackage & { downloadCount?: number };

interface AgentSkillPackageStats {
  installCount?: number;
  viewCount?: number;
  favoriteCount?: number;
  downloadCount?: number;
  ratingAvg?: number;
  ratingCount?: number;
  reviewCount?: number;
}

/** What lies in the file of a package. */
export const packageFilesKey = (id: string | undefined) => ['console package files', id];

export const packagesPage = '/admin/agent-skills-store';

export const adminPackageCategoryLabels = Object.fromEntries(
  agentSkillCategories.map((key) => [key, packageCategory('console', key)]),
);

export const adminPackageStatusLabels = { published: '已发布', draft: '草稿', archived: '已归档' };

export const packageTones: Record<string, BadgeTone> = { published: 'ok', draft: 'warn' };

/**
 * A missing price or one that is no number becomes NaN, which is not above 0, so it reads as free
 * just as 0 does. A price of "12.5" gives "12.5USD".
 */
export const priceOf = ({ price }: AdminPackage) => (Number(price) > 0 ? `${price}USD` : '免费');

/** The average of the reviews with their number; "-" where nobody has written one. */
export const ratingWithCount = ({ ratingAvg = 0, ratingCount = 0 }: AgentSkillPackageStats, unit = '') =>
  ratingAvg > 0 ? `${ratingAvg} (${ratingCount}${unit})` : '-';

export async function loadPackage(id: Id) {
  const { data } = await adminClient.get<AdminPackage>(path`/agent-skills-store/${id}`);
  expectRecord(data);
  return withoutNulls(data);
}

async function loadNewest() {
  const params = { page: 1, limit: 20, sort: 'newest' };
  const { data } = await adminClient.get<{ list?: AdminPackage[] }>('/agent-skills-store', { params });
  return withoutNulls(data.list) ?? [];
}

/** Gives the id of the new package. */
export async function createPackage(body: { name: string }) {
  // Names the package being created and supplies a loader of the latest 20, each identified by its
  // name.
  const wish = { name: body.name, newest: newest(loadNewest, ({ name }) => [name]) };
  const { data } = await adminClient.post<{ id: Id } | null>('/agent-skills-store', body, wish);
  return data?.id;
}

export async function loadAdminPackageDetail(id: Id) {
  // Both requests run at once, and if either fails the whole load fails. Statistics that come back
  // as null become an empty object, for which ratingWithCount gives "-".
  const [record, { data: stats }] = await Promise.all([
    loadPackage(id),
    adminClient.get<AgentSkillPackageStats | null>(path`/agent-skills-store/${id}/stats`),
  ]);
  return { record, stats: withoutNulls(stats) ?? {} };
}

/** Saves a package's file under the package's own name, whatever the server calls it. */
export async function downloadAgentSkillZip(id: Id, zipName: string | undefined) {
  // Nothing is saved unless the archive has been read first. An empty or absent zipName gives
  // "skill.zip".
  const file = await readArchive(adminClient.bytes(path`/agent-skills-store/${id}/download-zip`));
  saveFile(file, `${zipName || 'skill'}.zip`);
}
