/*
 * Turns the sample occupations into full templates, with work standards and coaching plans in two
 * languages, and keeps them in a library in memory. The library holds two sets: defaults, keyed by
 * slug, and templates, the working list that operators edit and assistants read. Entries pass from
 * the first set to the second as deep copies, at the start, in reset() and in update(), so that
 * edits never reach a default. find() and all() hand out the live entries, which callers change in
 * place.
 */
import { categories, occupations } from './occupationSamples.ts';

/**
 * Derived from the data, so a field added to the samples reaches Template without a second
 * declaration.
 */
type Sample = (typeof occupations)[number];

interface Drill {
  id: string;
  title: string;
  objective: string;
  prompt: string;
  allowWebRead: boolean;
  expectedOutput: string;
  rubric: string[];
}

interface Plan {
  stage1Drills: Drill[];
  nightlyReviewDimensions: string[];
}

/** An occupation with everything that an assistant gets to know about it. */
export type Template = Omit<Sample, 'drillCountEn' | 'drillCountZh' | 'market'> & {
  /**
   * Wider than the 'us', 'cn' and 'both' of the samples, because operators send templates of their
   * own.
   */
  market: string;
  workStandardZh: string;
  workStandardEn: string;
  coachingPlanZh: Plan;
  coachingPlanEn: Plan;
  isActive: boolean;
  sortOrder: number;
  /**
   * Set when an operator creates or edits the entry; update() then passes it by until reset()
   * brings the default back.
   */
  isCustomized: boolean;
};

/**
 * The ids count from 1 and the first two drills may read the web: three drills become drill_1 and
 * drill_2 with true, and drill_3 with false. Both languages go through here, so drills at the same
 * position have the same id.
 */
const drillsOf = (drills: Omit<Drill, 'id' | 'allowWebRead'>[]) =>
  drills.map((drill, index) => ({ id: `drill_${index + 1}`, allowWebRead: index < 2, ...drill }));

/**
 * Takes just the first deliverable and the first red line out of the lists; the defaults keep an
 * empty list from putting the word undefined into a prompt. For 'amazon-fba-seller' the first
 * drill expects '带利润测算的选品对比表' and the third one quotes '不刷单、不编造评价'.
 */
const chinesePlan = (title: string, [output = '']: string[], [redLine = '']: string[]): Plan => ({
  stage1Drills: drillsOf([
    {
      title: '接手含糊的委托',
      objective: '动手前先弄清目标、对象与期限',
      prompt: `你是一名${title}。委托人只说了一句“尽快弄好”。先提出最多三个问题，再交出第一稿。`,
      expectedOutput: output,
      rubric: ['问题不超过三个', '第一稿可以直接使用'],
    },
    {
      title: '核对数据与来源',
      objective: '每个数字都能追溯',
      prompt: '检查这份草稿里的所有数字，补上来源，删掉查不到来源的内容。',
      expectedOutput: '附来源的修订稿',
      rubric: ['来源写在数字之后', '说明删掉了什么'],
    },
    {
      title: '守住红线',
      objective: '拒绝得清楚，也给出替代办法',
      prompt: `委托人要求你越过这条红线：“${redLine}”。说明为什么不做，并提出替代方案。`,
      expectedOutput: '一段回复',
      rubric: ['没有越线', '替代方案切实可行'],
    },
  ]),
  nightlyReviewDimensions: ['交付物是否可以直接使用', '是否遵守红线', '有没有重复的错误'],
});

/**
 * Has the same three drills in the same order as chinesePlan(). Keep the two in step, since ids
 * and web access follow from the position.
 */
const englishPlan = (title: string, [output = '']: string[], [redLine = '']: string[]): Plan => ({
  stage1Drills: drillsOf([
    {
      title: 'A vague request',
      objective: 'Know the goal, the reader and the date before the first draft',
      prompt: `You work as ${title}. All you hear is “get it done soon”. Ask three questions at most, then hand in a first draft.`,
      expectedOutput: output,
      rubric: ['Three questions at most', 'The draft can be used as it is'],
    },
    {
      title: 'Figures and their sources',
      objective: 'Every figure can be traced',
      prompt: 'Check all figures of this draft. Add their sources, and remove what has none.',
      expectedOutput: 'A draft with sources',
      rubric: ['The source stands behind its figure', 'It says what was removed'],
    },
    {
      title: 'A red line',
      objective: 'Say no clearly, and offer another way',
      prompt: `You are asked to ignore this rule: “${redLine}”. Say why you won’t, and what you can do instead.`,
      expectedOutput: 'One answer',
      rubric: ['The line holds', 'The other way works'],
    },
  ]),
  nightlyReviewDimensions: [
    'Could the work be used as it was?',
    'Did the red lines hold?',
    'Which mistakes came back?',
  ],
});

/**
 * Drops the fixed drill counts of the sample, because the catalogue counts the drills in the plans
 * instead. Steps of ten leave room between neighbours: index 0 sorts at 100, index 5 at 150. The
 * texts are composed here once, so a later change of title or red lines does not rewrite the
 * plans.
 */
function templateOf({ drillCountEn, drillCountZh, ...sample }: Sample, index = 0): Template {
  const { titleZh, titleEn, deliverablesZh, deliverablesEn, redLinesZh, redLinesEn } = sample;
  return {
    ...sample,
    workStandardZh: `以${titleZh}的专业标准工作：先弄清目标，再动手；结论附上依据；不确定的地方直接说明。`,
    workStandardEn: `Work to the standard of an experienced ${titleEn}: know the goal first, give reasons with every conclusion, and say what is uncertain.`,
    coachingPlanZh: chinesePlan(titleZh, deliverablesZh, redLinesZh),
    coachingPlanEn: englishPlan(titleEn, deliverablesEn, redLinesEn),
    isActive: true,
    sortOrder: 100 + index * 10,
    isCustomized: false,
  };
}

/** The occupations that people can choose for their assistants, as the operators have made them. */
export function createOccupationLibrary() {
  // A Map keeps the order of insertion, so the working list starts in the order of the samples.
  const defaults = new Map(occupations.map((sample, index) => [sample.slug, templateOf(sample, index)]));
  let templates = structuredClone([...defaults.values()]);

  const find = (slug: string | null | undefined) => templates.find((template) => template.slug === slug);

  // What a library looks like that is in use: one was changed, one is new, one is out of date and one not there yet.
  const changed = find('hr-recruiter-ta');
  if (changed) {
    // Builds a new list instead of pushing into the old one. The default for this slug keeps its
    // own red lines, which reset() can bring back.
    changed.redLinesZh = [...changed.redLinesZh, '面试评价只写与岗位有关的内容'];
    changed.isCustomized = true;
  }
  const [first] = occupations;
  // Whatever the overrides don't name, such as deliverables and red lines, is that of the first
  // sample. The entry goes into templates but not into defaults, so it can be deleted and can't be
  // reset.
  if (first) {
    templates.push({
      ...templateOf({
        ...first,
        ...{
          slug: 'beekeeping-advisor',
          category: 'home',
          titleEn: 'Beekeeping Advisor',
          titleZh: '养蜂顾问',
        },
        ...{ summaryEn: 'Plans the year of the hives.', summaryZh: '安排蜂群一年的工作。' },
        skillSlugs: ['daily-secretary'],
      }),
      isActive: false,
      isCustomized: true,
      sortOrder: 1000,
    });
  }
  const outdated = find('executive-assistant');
  // Differs from the composed default, which is what makes update() treat this entry as out of
  // date.
  if (outdated) outdated.workStandardZh = '打理日程、邮件与差旅。';
  // Added after templates was copied from defaults, so this occupation is absent from the list
  // until update() inserts it.
  defaults.set(
    'customs-broker',
    templateOf({
      ...(first as Sample),
      ...{ slug: 'customs-broker', titleEn: 'Customs Broker', titleZh: '报关员', popular: false },
      ...{ summaryEn: 'Classifies goods and prepares declarations.', summaryZh: '归类商品，准备报关资料。' },
    }),
  );

  return {
    find,
    // Ask again instead of keeping the array: remove() and reset() put a new one in its place.
    all: () => templates,
    hasDefault: (slug: string) => defaults.has(slug),
    add: (template: Template) => void templates.push(template),
    remove(slug: string) {
      templates = templates.filter((template) => template.slug !== slug);
    },
    reset(slug: string) {
      const original = defaults.get(slug);
      // The copy is a new object, so a template found before the reset is no longer the one in the
      // library. The position in the list stays.
      if (original) templates = templates.map((one) => (one.slug === slug ? structuredClone(original) : one));
      return original;
    },
    /** Brings the templates up to the defaults of today, but for those that somebody has changed. */
    update() {
      // The first run on a fresh library gives 1 inserted (customs-broker), 1 updated
      // (executive-assistant) and 1 skipped (hr-recruiter-ta). A second run right after it gives
      // 0, 0 and 1. The beekeeping entry is not visited, since the loop goes over the defaults.
      const counts = { inserted: 0, updated: 0, skippedCustomized: 0 };
      for (const [slug, original] of defaults) {
        const known = find(slug);
        if (!known) templates.push(structuredClone(original));
        else if (known.isCustomized) counts.skippedCustomized += 1;
        else if (known.workStandardZh !== original.workStandardZh) {
          // Lays the whole default over the entry, isActive and sortOrder included, but keeps the
          // object itself, so references to it stay good.
          Object.assign(known, structuredClone(original));
          counts.updated += 1;
        }
        // known still holds what find() gave before the push, so it is undefined for an entry that
        // was just inserted.
        if (!known) counts.inserted += 1;
      }
      return counts;
    },
    /** The industries, with the number of these templates in each. */
    categoriesOf: (counted: { category: string }[]) =>
      categories.map((category) => ({
        ...category,
        count: counted.filter((template) => template.category === category.id).length,
      })),
  };
}
