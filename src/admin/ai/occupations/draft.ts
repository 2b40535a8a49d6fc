/*
 * Converts a template into the draft that the editor's fields work on, and back into what is sent.
 * Lists become texts with one entry on each line, and the sort order becomes a text too, so
 * half-typed input can be kept as it is. Nulls turn into empty values on the way in; trimming and
 * dropping of blank lines wait until the way out. Unknown fields survive inside plans and drills,
 * but not at the top of a template.
 */
import { listOf, recordsIn, textsOf } from '../../../core/records';
import type { CoachingDrill, CoachingPlan, OccupationTemplate } from './templates';

/** Lists are written as texts with an entry on each line; they are lists again when the template is saved. */
type Written<Record, Lists extends keyof Record> = Omit<Record, Lists> & { [List in Lists]: string };

export type DrillDraft = Written<CoachingDrill, 'rubric'>;

/**
 * Names just the fields that are edited. The objects may carry more at run time, because planDraft
 * spreads the stored plan into them.
 */
export interface PlanDraft {
  stage1Drills: DrillDraft[];
  nightlyReviewDimensions: string;
}

/** A template while somebody edits it. */
export type TemplateDraft = Written<
  Omit<OccupationTemplate, 'coachingPlanZh' | 'coachingPlanEn' | 'isCustomized' | 'hasDefaultTemplate'>,
  'deliverablesZh' | 'deliverablesEn' | 'redLinesZh' | 'redLinesEn' | 'sortOrder'
> & { coachingPlanZh: PlanDraft; coachingPlanEn: PlanDraft };

/**
 * Also the state that a new occupation starts from. It is one shared object, so copy it before
 * changing anything in it.
 */
export const newTemplate: OccupationTemplate = {
  slug: '',
  category: 'tech_engineering',
  market: 'both',
  socCode: '',
  cnCode: '',
  titleZh: '',
  titleEn: '',
  summaryZh: '',
  summaryEn: '',
  skillSlugs: ['data-analyst', 'daily-secretary'],
  workStandardZh: '',
  workStandardEn: '',
  deliverablesZh: [],
  deliverablesEn: [],
  redLinesZh: [],
  redLinesEn: [],
  coachingPlanZh: {},
  coachingPlanEn: {},
  isActive: true,
  sortOrder: 1000,
};

const written = (list: unknown) => listOf(list).join('\n');

/**
 * Blank lines and outer spaces are no entries: " Plan \n\n  Report\n" gives "Plan" and "Report".
 */
const linesOf = (text: string) =>
  text
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean);

// What the page doesn't know of a plan or a drill stays in it.
const planDraft = (plan: CoachingPlan | null | undefined): PlanDraft => ({
  ...plan,
  stage1Drills: recordsIn<CoachingDrill>(plan?.stage1Drills).map((drill) => ({
    ...drill,
    rubric: written(drill.rubric),
  })),
  nightlyReviewDimensions: written(plan?.nightlyReviewDimensions),
});

/**
 * The spread has to come first, so that the lists replace the texts of the same name while unknown
 * fields pass through.
 */
const planOf = (draft: PlanDraft): CoachingPlan => ({
  ...draft,
  stage1Drills: draft.stage1Drills.map((drill) => ({ ...drill, rubric: linesOf(drill.rubric) })),
  nightlyReviewDimensions: linesOf(draft.nightlyReviewDimensions),
});

/**
 * Picks the fields by name, which keeps out the id and flags such as isCustomized. templateOf
 * spreads the draft, so a new field of the template is saved only once it is added here.
 */
export const draftOf = (template: OccupationTemplate): TemplateDraft => ({
  slug: template.slug,
  category: template.category ?? '',
  market: template.market ?? '',
  socCode: template.socCode ?? '',
  cnCode: template.cnCode ?? '',
  titleZh: template.titleZh ?? '',
  titleEn: template.titleEn ?? '',
  summaryZh: template.summaryZh ?? '',
  summaryEn: template.summaryEn ?? '',
  skillSlugs: textsOf(template.skillSlugs),
  workStandardZh: template.workStandardZh ?? '',
  workStandardEn: template.workStandardEn ?? '',
  deliverablesZh: written(template.deliverablesZh),
  deliverablesEn: written(template.deliverablesEn),
  redLinesZh: written(template.redLinesZh),
  redLinesEn: written(template.redLinesEn),
  coachingPlanZh: planDraft(template.coachingPlanZh),
  coachingPlanEn: planDraft(template.coachingPlanEn),
  isActive: Boolean(template.isActive),
  sortOrder: String(template.sortOrder ?? ''),
});

/** What is sent of it. */
export const templateOf = (draft: TemplateDraft): OccupationTemplate => ({
  ...draft,
  deliverablesZh: linesOf(draft.deliverablesZh),
  deliverablesEn: linesOf(draft.deliverablesEn),
  redLinesZh: linesOf(draft.redLinesZh),
  redLinesEn: linesOf(draft.redLinesEn),
  coachingPlanZh: planOf(draft.coachingPlanZh),
  coachingPlanEn: planOf(draft.coachingPlanEn),
  sortOrder: Number(draft.sortOrder) || 100,
});

/** The drills with a new one at the end, under an id that none of the others has. */
export function withNewDrill(drills: DrillDraft[]): DrillDraft[] {
  // Starts after the count and moves up past taken ids: with drill_1 and drill_3 left it tries 3,
  // then settles on 4.
  let number = drills.length + 1;
  while (drills.some(({ id }) => id === `drill_${number}`)) number += 1;
  const texts = { title: '', objective: '', prompt: '', expectedOutput: '', rubric: '' };
  return [...drills, { id: `drill_${number}`, ...texts, allowWebRead: true }];
}
