import { codeOf, reason } from '../../core/api/errors';
import { isRecord, listOf, recordsIn, withoutNulls } from '../../core/records';
import type { Language, Text } from '../../core/session/texts';
import { type Labels, labelOf } from '../../core/ui/texts/labels';

/** A skill that was installed from the store. */
export interface InstalledSkill {
  slug: string;
  name: string;
  source?: string;
  ref?: string;
  version?: string;
  /** The platform has read it. */
  reviewed?: boolean;
  /** "low", "medium", "high" or "blocked". */
  risk?: string;
}

interface SkillOperation {
  slug: string;
  action: 'install' | 'uninstall';
}

export interface InstalledSkillsState {
  skills: InstalledSkill[];
  /** What the AI computer is doing. */
  pending: SkillOperation[];
  /** What it could not do. */
  failed: (SkillOperation & { code?: string })[];
}

/** A skill that the store offers. */
export interface SkillStoreItem {
  slug: string;
  name: string;
  summary?: string;
  summaryZh?: string;
  source: string;
  ref?: string;
  ownerHandle?: string;
  category?: string;
  official?: boolean;
  reviewed?: boolean;
  suspicious?: boolean;
  downloads?: number;
  installs?: number;
  stars?: number;
  installed?: boolean;
  installable?: boolean;
}

/** What can be looked through before it is installed: an item of the store, or a link to a repository. */
export type SkillOrigin = Pick<SkillStoreItem, 'source' | 'ref' | 'ownerHandle'> & {
  slug?: string;
  url?: string;
};

export interface SkillCatalog {
  items: SkillStoreItem[];
  categories: { id: string; en: string; zh: string }[];
}

export interface SkillSearchResults {
  kovalo: SkillStoreItem[];
  clawhub: SkillStoreItem[];
  /** The registry could not be reached. */
  clawhubError: boolean;
}

export interface SkillFinding {
  /** "block", "ack", or anything else for a warning. */
  level?: string;
  what: string;
  file?: string;
}

/** What the platform found in a package. Installed is this very package, by its digest. */
export interface SkillPackageCheck {
  sha256: string;
  source: string;
  name: string;
  ref?: string;
  version?: string;
  reviewed?: boolean;
  risk?: string;
  summary?: string;
  github?: { repository?: string; author?: string; commit?: string };
  clawhub?: { status?: string; summary?: string };
  files?: number;
  sizeBytes?: number;
  license?: string;
  listing?: { installs?: number };
  domains: string[];
  findings: SkillFinding[];
  installable?: boolean;
  /** The owner has to say that they know the risk. */
  requiresAck?: boolean;
}

const named = <T extends { slug: string }>(value: unknown) =>
  recordsIn<T>(value).filter(({ slug }) => !!slug);

export function readInstalledSkills(raw: unknown): InstalledSkillsState | undefined {
  if (!isRecord(raw)) return undefined;
  const { skills, pending, failed } = withoutNulls(raw);
  return { skills: named(skills), pending: named(pending), failed: named(failed) };
}

export function readSkillCatalog(raw: unknown): SkillCatalog | undefined {
  if (!isRecord(raw) || !Array.isArray(raw.items)) return undefined;
  const { items, categories } = withoutNulls(raw);
  return { items: named(items), categories: recordsIn(categories) };
}

export function readSkillSearch(raw: unknown): SkillSearchResults | undefined {
  if (!isRecord(raw)) return undefined;
  const { kovalo, clawhub, clawhubError } = withoutNulls(raw);
  return { kovalo: named(kovalo), clawhub: named(clawhub), clawhubError: clawhubError === true };
}

/** What was found at an origin. Without its digest there is nothing that could be installed. */
export const readPackageCheck =
  ({ source, ref }: SkillOrigin) =>
  (raw: unknown): SkillPackageCheck | undefined => {
    if (!isRecord(raw) || !raw.sha256) return undefined;
    const check = withoutNulls(raw) as unknown as SkillPackageCheck;
    const domains = listOf(check.domains).filter((domain) => typeof domain === 'string');
    return { ref, ...check, source, domains, findings: recordsIn(check.findings) };
  };

export const SKILL_RISK_LABELS: Labels = {
  low: ['Low risk', '低风险', 'ok'],
  medium: ['Medium risk', '中风险', 'neutral'],
  high: ['High risk', '高风险', 'warn'],
  blocked: ['Blocked', '已拦截', 'error'],
};

export const SKILL_SOURCE_NAMES: Labels = {
  kovalo: ['Kovalo reviewed', 'Kovalo 已审核'],
  clawhub: ['ClawHub', 'ClawHub'],
  github: ['GitHub', 'GitHub'],
  other: ['Other', '其他'],
};

const SKILL_IMPORT_ERRORS: Labels = {
  GITHUB_URL_INVALID: [
    'Use a public GitHub repository or /tree/ref/path link.',
    '请填写公开 GitHub 仓库链接，或 /tree/分支/技能目录 链接。',
  ],
  GITHUB_REPOSITORY_UNAVAILABLE: [
    'The repository is private, missing or inaccessible.',
    '仓库为私有、不存在或无法访问；目前只支持公开仓库。',
  ],
  GITHUB_REF_NOT_FOUND: ['The branch, tag or commit was not found.', '没有找到该分支、标签或提交。'],
  GITHUB_RATE_LIMITED: [
    'GitHub rate limit reached. Try again later.',
    'GitHub 请求次数已达上限，请稍后重试。',
  ],
  NOT_A_SKILL: [
    'The selected directory needs a SKILL.md file.',
    '所选目录中没有 SKILL.md，请填写具体技能目录的链接。',
  ],
  PACKAGE_TOO_LARGE: ['The skill package exceeds 5 MB.', '技能包超过 5 MB 限制。'],
  TOO_MANY_FILES: ['The skill has more than 200 files.', '技能文件超过 200 个。'],
};

/** Why the store didn't do something; `otherwise` where the server has no words for it. */
export function storeFailure(error: unknown, t: Text, otherwise: string) {
  const known = labelOf(SKILL_IMPORT_ERRORS, codeOf(error));
  return known ? t(...known.text) : reason(error, otherwise);
}

export const isGithubLink = (text: string) => /^https:\/\/github\.com\//i.test(text);

/** What tells the origins apart, of which one may be looked through. */
export const originKey = ({ ref, slug }: SkillOrigin) => ref || slug;

const joined = (parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' · ');

/** Where an installed skill comes from. */
export const skillOrigin = ({ source, ref, version }: InstalledSkill, t: Text) =>
  joined([
    t(...(labelOf(SKILL_SOURCE_NAMES, source, 'itself')?.text ?? ['', ''])),
    ref,
    version && `v${version}`,
  ]);

/** What a package weighs, and under which licence it comes. */
export function packageFacts({ files = 0, sizeBytes = 0, license, listing }: SkillPackageCheck, t: Text) {
  const size = `${Math.max(1, Math.round(sizeBytes / 1024))} KB`;
  return joined([
    t(`${files} files`, `${files} 个文件`),
    size,
    license ? t(`licence: ${license}`, `许可：${license}`) : t('licence not stated', '未写明许可'),
    listing && t(`installs ${listing.installs ?? 0}`, `安装 ${listing.installs ?? 0}`),
  ]);
}

/** How a skill of the registry is used elsewhere. */
export function registryFacts(
  { ref, downloads, installs, stars }: SkillStoreItem,
  language: Language,
  t: Text,
) {
  const count = (value = 0) => value.toLocaleString(language === 'zh' ? 'zh-CN' : 'en-US');
  return joined([
    ref,
    `${t('downloads', '下载')} ${count(downloads)}`,
    `${t('installs', '安装')} ${count(installs)}`,
    `★ ${count(stars)}`,
  ]);
}

const isInstall = ({ action }: SkillOperation) => action === 'install';

export const pendingInstalls = (state: InstalledSkillsState | undefined) =>
  state?.pending.filter(isInstall) ?? [];
