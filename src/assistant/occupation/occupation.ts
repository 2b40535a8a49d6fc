import { isRecord, listOf, type Raw, recordsIn } from '../../core/records';
import type { Text } from '../../core/session/texts';
import type { Labels } from '../../core/ui/texts/labels';

/** An occupation as the catalogue describes it, in both languages. */
export interface OccupationCatalogItem {
  slug: string;
  titleEn: string;
  titleZh: string;
  summaryEn: string;
  summaryZh: string;
  category: string;
  /** "both", "us" or "cn". */
  market: string;
  popular: boolean;
  /** What is installed for it. */
  skillSlugs: string[];
  /** Its numbers in the American and in the Chinese classification. */
  socCode?: string;
  cnCode?: string;
  deliverablesEn: string[];
  deliverablesZh: string[];
  redLinesEn: string[];
  redLinesZh: string[];
  drillCountEn: number;
  drillCountZh: number;
}

interface OccupationCategory {
  id: string;
  en: string;
  zh: string;
  count: number;
}

export interface OccupationCatalog {
  items: OccupationCatalogItem[];
  categories: OccupationCategory[];
}

export const OCCUPATION_MARKETS: Labels = {
  both: ['US & China', '中美通用'],
  us: ['US Focus', '美国特色'],
  cn: ['China / Cross-Border', '中国/跨境'],
};

interface OccupationSelection {
  occupationSlug?: string | null;
  customTitle?: string;
  customNotes?: string;
  autoCoachingEnabled: boolean;
  allowWebReadInDrills: boolean;
  /** "graduated" once the drills are done. */
  stage1Status?: string;
  stage1CompletedCount?: number;
  stage1TotalCount?: number;
  dailyTokenCapPct?: number;
}

export interface SkillProgress {
  total: number;
  installedCount: number;
  allReady?: boolean;
  /** "installed", "installing", or anything else for a skill that waits. */
  items: { slug: string; state: string }[];
}

/** What the assistant has learnt from a drill, or from a night's review of its work. */
export interface Lesson {
  id: string | number;
  title: string;
  lessonText: string;
  /** "stage2_nightly": a review. */
  source?: string;
  /** Of 100. */
  score?: number | null;
}

/** The occupation of an assistant, and how far it has come with it. */
export interface OccupationState {
  /** None for an occupation that the owner has described. */
  occupation: OccupationCatalogItem | undefined;
  selection: OccupationSelection;
  skillProgress: SkillProgress | undefined;
  coachingUsage:
    | { todayTokensUsed?: number; dailyTokenCap?: number; manualTriggerPending?: boolean }
    | undefined;
  lessons: Lesson[];
}

const itemLists = ['skillSlugs', 'deliverablesEn', 'deliverablesZh', 'redLinesEn', 'redLinesZh'];

/** The record with every list in place. */
const readItem = (raw: Raw) =>
  ({
    ...raw,
    ...Object.fromEntries(itemLists.map((name) => [name, listOf(raw[name]).filter(Boolean)])),
  }) as unknown as OccupationCatalogItem;

export function readCatalog(raw: unknown): OccupationCatalog | undefined {
  if (!isRecord(raw)) return undefined;
  return { items: recordsIn<Raw>(raw.items).map(readItem), categories: recordsIn(raw.categories) };
}

/** What the server leaves out is as it was at first: no coaching, and web pages may be read. */
const readSelection = (raw: Raw): OccupationSelection => ({
  ...raw,
  autoCoachingEnabled: raw.autoCoachingEnabled === true,
  allowWebReadInDrills: raw.allowWebReadInDrills !== false,
});

/** Where the server gives no number of installed skills, they are counted. */
function readProgress(raw: Raw): SkillProgress {
  const items = recordsIn<SkillProgress['items'][number]>(raw.items);
  const installedCount = raw.installedCount ?? items.filter(({ state }) => state === 'installed').length;
  return { ...raw, installedCount, items } as SkillProgress;
}

export function readOccupation(raw: unknown): OccupationState | undefined {
  if (!isRecord(raw)) return undefined;
  const { occupation, selection, skillProgress: progress, coachingUsage } = raw;
  return {
    occupation: isRecord(occupation) ? readItem(occupation) : undefined,
    selection: readSelection(isRecord(selection) ? selection : {}),
    skillProgress: isRecord(progress) ? readProgress(progress) : undefined,
    coachingUsage: isRecord(coachingUsage) ? coachingUsage : undefined,
    lessons: recordsIn(raw.lessons),
  };
}

export const hasOccupation = ({ selection }: OccupationState) =>
  !!(selection.occupationSlug || selection.customTitle);

/** What the occupation is called; empty when there is none. */
export const occupationTitle = ({ occupation, selection }: OccupationState, t: Text) =>
  occupation ? t(occupation.titleEn, occupation.titleZh) : (selection.customTitle ?? '');

export const isInstalling = (progress: SkillProgress | undefined) =>
  !!progress && progress.total > 0 && progress.allReady !== true;

export const isDrillPending = ({ coachingUsage }: OccupationState) =>
  coachingUsage?.manualTriggerPending === true;

export const installedPercent = ({ installedCount, total }: SkillProgress) =>
  Math.round((installedCount / Math.max(1, total)) * 100);

export const hasGraduated = ({ stage1Status }: OccupationSelection) => stage1Status === 'graduated';

/** How far the drills are, and what coaching may use. */
export function coachingLine({ selection, coachingUsage: usage }: OccupationState, t: Text) {
  const done = selection.stage1CompletedCount ?? 0;
  const total = selection.stage1TotalCount || 3;
  const stage = hasGraduated(selection)
    ? t('✓ Onboarding graduated', '✓ 上岗演练已毕业')
    : t(`Onboarding: ${done}/${total}`, `上岗演练：${done}/${total} 节`);
  const percent = selection.dailyTokenCapPct || 8;
  const tokens = [usage?.todayTokensUsed, usage?.dailyTokenCap].map((count) => (count ?? 0).toLocaleString());
  const use = usage
    ? t(`Today ${tokens.join('/')} tokens`, `今日消耗 ${tokens.join('/')} tokens`)
    : t(`Daily cap <= ${percent}%`, `单日额度熔断 ≤ ${percent}%`);
  return `${stage} · ${use}`;
}

/** Where a lesson comes from, with the score of a drill that has one. */
export function lessonSource({ source, score }: Lesson, t: Text) {
  if (source === 'stage2_nightly') return t('Work review', '实战复盘');
  const hasScore = score !== null && score !== undefined;
  return t('Drill', '上岗演练') + (hasScore ? t(` · ${score}/100`, ` · ${score}分`) : '');
}
