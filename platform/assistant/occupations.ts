/*
 * Lets each space choose an occupation for its assistant and follows its skills and drills. The
 * state lives in one Role for each space, held in memory. No timers run: moments are stored, and
 * each request compares them with now(). Handlers that deal with a role therefore get it through
 * roleOf(), which first settles a drill that has come due, then change it and answer with
 * record(), the full picture after the change.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';
import type { Template } from './occupationRecords.ts';
import { drillLessons } from './occupationSamples.ts';

const second = 1000;
/** How long the skills of an occupation take together, and a drill. */
const installation = 30 * second;
const drill = 15 * second;

interface Lesson {
  id: number;
  title: string;
  lessonText: string;
  source: 'stage1_drill' | 'stage2_nightly';
  /**
   * Null for a nightly lesson in the sample data; a finished drill brings a number.
   */
  score: number | null;
}

interface Selection {
  occupationSlug: string | null;
  customTitle: string;
  customNotes: string;
}

interface Role {
  selection: Selection;
  options: { autoCoachingEnabled: boolean; allowWebReadInDrills: boolean };
  /** When each skill is there; they stay when the occupation changes. */
  skills: Map<string, number>;
  drillsDone: number;
  /** A drill was asked for then. */
  drillAt?: number | undefined;
  tokens: number;
  lessons: Lesson[];
}

/**
 * Shared by several roles, so replace a selection as a whole and never write into it.
 */
const nothing: Selection = { occupationSlug: null, customTitle: '', customNotes: '' };

/** What people see of an occupation. */
const catalogueItem = ({ coachingPlanEn, coachingPlanZh, ...item }: Template) => ({
  ...item,
  drillCountEn: coachingPlanEn.stage1Drills.length,
  drillCountZh: coachingPlanZh.stage1Drills.length,
});

/** The occupations of the assistants. Skills are installed one after the other; a drill waits a while and then runs. */
export const occupations: Feature = (api, platform) => {
  const { now, enterComputer, occupationLibrary: library } = platform;
  // One counter for all spaces. The sample lessons take 1 and 2, so the next lesson gets 3.
  let lastLesson = 0;
  const lesson = (more: Omit<Lesson, 'id'>): Lesson => {
    lastLesson += 1;
    return { id: lastLesson, ...more };
  };

  // Options, skills and lessons are created anew on each call, since they are changed per role; a
  // shared object would carry one space's settings into another.
  const role = (more: Partial<Role> = {}): Role => ({
    selection: nothing,
    options: { autoCoachingEnabled: false, allowWebReadInDrills: true },
    skills: new Map(),
    drillsDone: 0,
    tokens: 0,
    lessons: [],
    ...more,
  });

  // An unknown slug and null both give an empty list, which the check for a new selection relies
  // on.
  const skillsOf = (slug: string | null) => library.find(slug)?.skillSlugs ?? [];

  const brand = 'dtc-shopify-manager';
  const roles = new Map([
    [
      11,
      role({
        selection: { ...nothing, occupationSlug: brand },
        options: { autoCoachingEnabled: true, allowWebReadInDrills: true },
        skills: new Map(skillsOf(brand).map((slug) => [slug, 0])),
        drillsDone: 1,
        tokens: 2140,
        lessons: [
          lesson({
            title: 'Delivery times belong in the first line',
            lessonText:
              'Four customers asked when their lamp would arrive, though the mail said so at its end.',
            source: 'stage2_nightly',
            score: null,
          }),
          lesson({
            title: 'Compare with the same week of last year',
            lessonText: 'The shop sells more before holidays. Week against week says little.',
            source: 'stage1_drill',
            score: 86,
          }),
        ],
      }),
    ],
    [
      14,
      role({
        selection: { ...nothing, customTitle: '徒步领队', customNotes: '规划路线，提醒装备，留意天气。' },
      }),
    ],
  ]);

  // Creates the role on the first visit and finishes a drill once 15 seconds have passed since it
  // was asked for, however late the request comes.
  function roleOf({ id }: Space) {
    const known = roles.get(id) ?? role();
    roles.set(id, known);
    if (known.drillAt && now() >= known.drillAt + drill) {
      // Uses the count before it goes up. With one drill done, the lesson is number 1 of the list,
      // 'Name the source of every figure'; the count then becomes 2 and the score 78 + 14 = 92.
      const taught = drillLessons[known.drillsDone % drillLessons.length];
      known.drillAt = undefined;
      known.drillsDone += 1;
      known.tokens += 1870;
      if (taught) {
        known.lessons.unshift(
          lesson({ ...taught, source: 'stage1_drill', score: 78 + 7 * known.drillsDone }),
        );
      }
    }
    return known;
  }

  /** Another occupation brings its own skills and begins without lessons. */
  function choose(known: Role, selection: Selection) {
    // Choosing the same occupation again must not wipe its lessons. Two custom roles both have
    // null as slug and go on, so that a new title is stored.
    if (selection.occupationSlug === known.selection.occupationSlug && selection.occupationSlug) return;
    // A skill that was never asked for counts as infinitely far away, so it is missing just like
    // one that is still being installed.
    const missing = skillsOf(selection.occupationSlug).filter(
      (slug) => (known.skills.get(slug) ?? Number.POSITIVE_INFINITY) > now(),
    );
    missing.forEach((slug, index) => {
      // The missing skills share the 30 seconds evenly, however many there are: four are ready
      // after 7.5, 15, 22.5 and 30 seconds, two after 15 and 30.
      known.skills.set(slug, now() + ((index + 1) / missing.length) * installation);
    });
    // Skills and tokens are left out on purpose of the reset: what is installed or used up stays
    // so.
    Object.assign(known, { selection, drillsDone: 0, drillAt: undefined, lessons: [] });
  }

  function progressOf({ selection, skills }: Role) {
    const wanted = skillsOf(selection.occupationSlug);
    // A skill without an entry becomes NaN, and no comparison with NaN holds, so it is not there.
    const isThere = (slug: string) => Number(skills.get(slug)) <= now();
    // The first skill that is not there is the one being installed; those after it wait. Without
    // an occupation nothing is wanted, next is undefined and allReady is true with a total of 0.
    const next = wanted.find((slug) => !isThere(slug));
    return {
      total: wanted.length,
      installedCount: wanted.filter(isThere).length,
      allReady: !next,
      items: wanted.map((slug) => ({
        slug,
        state: isThere(slug) ? 'installed' : slug === next ? 'installing' : 'pending',
      })),
    };
  }

  // The stage has three drills. Later ones still bring lessons, but the completed count stays at 3
  // and the status at 'graduated'.
  function record(known: Role) {
    const { selection, options, drillsDone, drillAt, tokens, lessons } = known;
    const occupation = library.find(selection.occupationSlug);
    return {
      occupation: occupation ? catalogueItem(occupation) : null,
      selection: {
        ...selection,
        ...options,
        stage1Status: drillsDone >= 3 ? 'graduated' : 'in_progress',
        stage1CompletedCount: Math.min(3, drillsDone),
        stage1TotalCount: 3,
        dailyTokenCapPct: 8,
      },
      skillProgress: progressOf(known),
      coachingUsage: { todayTokensUsed: tokens, dailyTokenCap: 80_000, manualTriggerPending: !!drillAt },
      lessons,
    };
  }

  const base = '/private-agent-channels/:space/pac-occupation';

  api.get(`${base}/catalog`, (c) => {
    enterComputer(c);
    // An occupation that is switched off leaves the catalogue, while roles that have it keep it,
    // since record() looks it up with find().
    const items = library
      .all()
      .filter(({ isActive }) => isActive)
      .map(catalogueItem);
    return done(c, { items, categories: library.categoriesOf(items) });
  });

  api.get(base, (c) => done(c, record(roleOf(enterComputer(c)))));

  api.put(base, async (c) => {
    const known = roleOf(enterComputer(c));
    const { occupationSlug = null, customTitle = '', customNotes = '' } = await bodyOf<Selection>(c);
    // With a slug, the occupation must exist and have skills; without one, a title of more than
    // blanks is needed.
    if (occupationSlug ? skillsOf(occupationSlug).length === 0 : !customTitle.trim()) {
      refuse(400, 'This is no occupation.', 'INVALID_OCCUPATION');
    }
    choose(known, { occupationSlug, customTitle, customNotes });
    return done(c, record(known));
  });

  api.delete(base, (c) => {
    const known = roleOf(enterComputer(c));
    choose(known, nothing);
    return done(c, record(known));
  });

  api.patch(`${base}/coaching`, async (c) => {
    const known = roleOf(enterComputer(c));
    // Writes into the options of this role and keeps those that the body doesn't name.
    Object.assign(known.options, await bodyOf(c));
    return done(c, record(known));
  });

  api.post(`${base}/coaching/trigger`, (c) => {
    const known = roleOf(enterComputer(c));
    if (!known.options.autoCoachingEnabled) refuse(409, 'Coaching is off.', 'COACHING_DISABLED');
    // A second request while a drill is waiting keeps the first moment, so asking again does not
    // prolong the wait.
    known.drillAt ??= now();
    return done(c, record(known));
  });

  api.delete(`${base}/lessons/:lesson`, (c) => {
    const known = roleOf(enterComputer(c));
    // The id in the path is text and the lesson's a number. An unknown id removes nothing and
    // still gets the record as its answer.
    known.lessons = known.lessons.filter(({ id }) => id !== Number(c.req.param('lesson')));
    return done(c, record(known));
  });
};
