import { useQuery } from '@tanstack/react-query';
import type { Envelope } from '../../../core/api/client';
import { ExplainedError } from '../../../core/api/errors';
import { path } from '../../../core/api/path';
import { applyAnswer, readNow } from '../../../core/api/queries';
import { isRecord, listOf, readList, recordsIn, withoutNulls } from '../../../core/records';
import type { Labels } from '../../../core/ui/texts/labels';
import { adminClient } from '../../kit/adminClient';
import { consoleFailure } from '../../kit/consoleFailure';
import { dataAnyhow } from '../../kit/dataAnyhow';

/** What operators write about a skill. */
export interface CatalogTexts {
  name: string;
  summaryZh: string;
  summaryEn: string;
  category: string;
  /** Which files were read, what was tested, which keys it needs, and the verdict. */
  reviewNote: string;
  /** Users see it as reviewed. */
  listed: boolean;
}

/** A skill of the catalogue, pinned to one package. */
export interface CatalogSkill extends Partial<CatalogTexts> {
  slug: string;
  name: string;
  ref?: string;
  version?: string;
  sha256: string;
  risk?: string;
  installs?: number;
  updatedAt?: string;
}

/** A package that the server has fetched and checked. */
export interface SkillPackageScan {
  slug: string;
  sha256: string;
  risk?: string;
  name?: string;
  ref?: string;
  version?: string;
  summary?: string;
  /** The registry's own scan. */
  clawhub?: { status?: string; summary?: string };
  files?: number;
  sizeBytes?: number;
  license?: string;
  listing?: { installs?: number; stars?: number };
  domains?: string[];
  /** "block", or anything else for a warning. */
  findings?: { level?: string; what: string; file?: string }[];
  /** What the catalogue holds under the same name. */
  catalog?: { listed?: boolean; sha256?: string };
}

export interface SkillPackageFile {
  path: string;
  size: number;
  executable?: boolean;
  sha256?: string;
  /** Missing for a binary or a very large file. */
  text?: string;
}

export const EXAMPLE_REF = 'acme/pdf-reader';

const CATALOG_ERROR_TEXT = {
  INVALID_REF: `请输入 ClawHub 链接或「作者/技能名」，例如 ${EXAMPLE_REF}`,
  PACKAGE_BLOCKED: '安全检查没通过的技能不能上架',
  REVIEW_NOTE_REQUIRED: '上架前要写审核记录（读过哪些文件、做了什么测试、结论）',
  NAME_REQUIRED: '请填写名称',
  INVALID_CATEGORY: '分类只能用小写英文、数字、- 和 _，例如 office、daily',
  INVALID_TEXT: '文字太长',
  PACKAGE_NOT_FOUND: '技能包已被清理，请重新检查',
  SKILL_NOT_FOUND: '目录里没有这个技能',
  CLAWHUB_FAILED: 'ClawHub 没有响应或找不到这个技能',
  PACKAGE_INVALID: '技能包格式不对',
};

export const catalogErrorText = (error: unknown) =>
  consoleFailure(error, CATALOG_ERROR_TEXT, ['message', 'code']);

export const CATALOG_RISK_LABEL: Labels = {
  low: ['Low risk', '低风险', 'ok'],
  medium: ['Medium risk', '中风险', 'warn'],
  high: ['High risk', '高风险', 'error'],
  blocked: ['Blocked', '已拦截', 'error'],
};

const catalogKey = ['console skill catalogue'];

const readRecords = <T extends object>(data: unknown) =>
  readList<T>(withoutNulls(data), '服务器没有返回数据');

const readCatalog = (data: unknown) => readRecords<CatalogSkill>(data).filter(({ slug }) => slug);

const catalogQuery = {
  queryKey: catalogKey,
  queryFn: async () => readCatalog(await dataAnyhow(adminClient.get('/skill-catalog'))),
};

export const useCatalog = () => useQuery(catalogQuery);

/**
 * What the catalogue says about a skill now. It has to be about the package that it held on the screen: nobody vouches
 * for files that they haven't seen.
 */
export async function readSkill(slug: string, shown: CatalogSkill | undefined) {
  const entry = (await readNow(catalogQuery)).find((one) => one.slug === slug);
  if (entry?.sha256 !== shown?.sha256) throw new ExplainedError('目录里的这个技能已有变化，请重新打开查看。');
  return entry;
}

/** Waits for a change, whose answer is the whole catalogue. */
const changeCatalog = (request: Promise<Envelope<unknown>>) =>
  applyAnswer<unknown, CatalogSkill[]>(catalogKey, request, (answer) =>
    Array.isArray(answer) ? readCatalog(answer) : undefined,
  );

/** Saves what operators write about a skill, for this very package. */
export const saveSkill = ({ slug, sha256 }: Pick<CatalogSkill, 'slug' | 'sha256'>, texts: CatalogTexts) =>
  changeCatalog(adminClient.put(path`/skill-catalog/${slug}`, { ...texts, sha256 }));

export const deleteSkill = ({ slug }: CatalogSkill) =>
  changeCatalog(adminClient.delete(path`/skill-catalog/${slug}`));

/** Has the server fetch a skill from the registry and look through it. */
export async function preparePackage(ref: string): Promise<SkillPackageScan> {
  const { data } = await adminClient.act('/skill-catalog/prepare', { ref });
  if (!isRecord(data) || !data.slug || !data.sha256) throw new Error('服务器没有返回技能包');
  const scan = withoutNulls(data) as unknown as SkillPackageScan;
  const domains = listOf(scan.domains).filter((domain) => typeof domain === 'string');
  return { ...scan, domains, findings: recordsIn(scan.findings) };
}

export const usePackageFiles = (sha256: string) =>
  useQuery({
    queryKey: ['console skill files', sha256],
    queryFn: async () => {
      const files = await dataAnyhow(adminClient.get(path`/skill-catalog/packages/${sha256}/files`));
      return readRecords<SkillPackageFile>(files);
    },
  });

/**
 * The texts that the form begins with: the catalogue's own, else those of the package. The review of another package says
 * nothing about this one: nobody has read it yet.
 */
export function textsFor(scan: SkillPackageScan, entry?: CatalogSkill): CatalogTexts {
  const { reviewNote = '', listed = false } = entry?.sha256 === scan.sha256 ? entry : {};
  return {
    name: entry?.name || scan.name || scan.slug,
    summaryZh: entry?.summaryZh ?? '',
    summaryEn: (entry ? entry.summaryEn : scan.summary) ?? '',
    category: entry?.category ?? '',
    reviewNote,
    listed,
  };
}

/** "4 个文件 · 18 KB · 许可：MIT", and what the registry counts. */
export function packageFacts({ files, sizeBytes = 0, license, listing }: SkillPackageScan) {
  const facts = [
    `${files} 个文件`,
    `${Math.max(1, Math.round(sizeBytes / 1024))} KB`,
    `许可：${license || '未写明'}`,
  ];
  if (listing) facts.push(`ClawHub 安装 ${listing.installs ?? 0}`, `星标 ${listing.stars ?? 0}`);
  return facts.join(' · ');
}

/** What the catalogue already holds under the name of a package; nothing when it holds none. */
export function knownText({ catalog, sha256 }: SkillPackageScan) {
  if (!catalog) return undefined;
  const isOther = catalog.sha256 !== sha256;
  return `目录里已有这个技能（${catalog.listed ? '已上架' : '未上架'}）${isOther ? '；这是不同的版本，保存会替换目录里的版本' : ''}。`;
}
