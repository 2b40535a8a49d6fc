/*
 * Lets operators fetch a skill package by reference, read its files, and save or remove its entry
 * in the catalogue. `prepare` remembers the sample under its digest for a limited time; the files
 * route and the save route then find the package by that digest. Once a package has an entry, its
 * digest keeps working after the fetched copy has run out. Each route calls `enter` first, and
 * each change to the catalogue is logged.
 */
import type { Context } from 'hono';
import { type CatalogueEntry, digestOf, packageOf, refOf } from '../admin/skillCatalogue.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { type StoreSample, samples } from './skillStoreSamples.ts';

const second = 1000;

/** The files of a package: its instructions, what the safety check found, a picture, and examples. */
function filesOf({ name, summary, findings = [], files, sizeBytes }: StoreSample) {
  const texts: [path: string, text: string | null][] = [
    ['SKILL.md', `---\nname: ${name}\ndescription: ${summary}\n---\n\n# ${name}\n\n${summary}\n`],
    ...findings
      .filter(({ file }) => file && file !== 'SKILL.md')
      .map(({ file = '', what }): [string, string] => [file, `# ${what}\nexit 0\n`]),
    ['assets/cover.png', null],
  ];
  // Pads the list with examples until it has `files` entries. With 4 files and no findings, two
  // entries exist already, so `examples/1.md` and `examples/2.md` are added. When the list is
  // already long enough, nothing is added or cut.
  while (texts.length < files) {
    const number = texts.length - 1;
    texts.push([
      `examples/${number}.md`,
      `Example ${number}\n\n${'Ask for one thing at a time. '.repeat(90)}`,
    ]);
  }
  return texts.map(([path, text]) => ({
    path,
    text,
    size: text === null ? Math.round(sizeBytes / 2) : Buffer.byteLength(text),
    executable: path.startsWith('scripts/'),
    sha256: digestOf(`${name} ${path}`),
  }));
}

/** Operators have skills fetched and checked, read them, and list them in the catalogue. */
export const skillReviews: Feature = (api, platform) => {
  const { skillCatalogue: catalogue, now } = platform;
  const base = '/admin/skill-catalog';
  /** What was fetched, until it is cleaned away; that is soon for one of them. */
  const fetched = new Map<string, { sample: StoreSample; until: number }>();

  const enter = (c: Context) => platform.operator(c, 'admin.pac.read');

  // Looks first for a fetched copy that has not run out, then for a catalogue entry with this
  // digest, whose slug leads back to the sample. A copy that has run out stays in the map but no
  // longer counts.
  function packageFor(sha256 = '') {
    const found = fetched.get(sha256);
    if (found && found.until > now()) return found.sample;
    const entry = catalogue.entries.find((one) => one.sha256 === sha256);
    return (
      samples.find(({ slug }) => slug === entry?.slug) ??
      refuse(404, 'Package not found', 'PACKAGE_NOT_FOUND')
    );
  }

  api.get(base, (c) => {
    enter(c);
    return done(c, catalogue.entries);
  });

  api.post(`${base}/prepare`, async (c) => {
    enter(c);
    const { ref = '' } = await bodyOf<{ ref: string }>(c);
    // Takes a name or `owner/name`, with or without an https host before it; only the part after
    // the host is kept. A further path segment or a slash at the end makes the match fail, and `??
    // []` then leaves `wanted` undefined.
    const [, wanted] = /^(?:https:\/\/[\w.]+\/)?((?:[\w-]+\/)?[\w-]+)$/.exec(ref.trim()) ?? [];
    if (!wanted) refuse(400, 'Invalid reference', 'INVALID_REF');
    // A well-formed reference that no sample answers to counts as a failure of the registry, hence
    // 502 and not 404.
    const sample =
      samples.find((one) => refOf(one) === wanted) ?? refuse(502, 'Registry failed', 'CLAWHUB_FAILED');
    const { slug, name, version, risk, summary, files, sizeBytes, license, domains, findings } = sample;
    const sha256 = packageOf(sample);
    const isShort = slug === 'photo-printer';
    // 20 seconds for the short one, an hour for the others, both in milliseconds to fit `now()`.
    fetched.set(sha256, { sample, until: now() + (isShort ? 20 : 3600) * second });
    const entry = catalogue.entries.find((one) => one.slug === slug);
    return done(c, {
      ...{ slug, name, version, risk, summary, files, sizeBytes, license, domains, findings, sha256 },
      ref: refOf(sample),
      clawhub: { status: sample.suspicious ? 'suspicious' : 'clean', summary: '' },
      listing: { installs: sample.installs, stars: sample.stars },
      catalog: entry && { listed: entry.listed, sha256: entry.sha256 },
    });
  });

  api.get(`${base}/packages/:sha256/files`, (c) => {
    enter(c);
    return done(c, filesOf(packageFor(c.req.param('sha256'))));
  });

  api.put(`${base}/:slug`, async (c) => {
    const operator = enter(c);
    const slug = c.req.param('slug');
    const { name, category = '', reviewNote = '', listed, ...body } = await bodyOf<CatalogueEntry>(c);
    const sample = packageFor(body.sha256);
    if (sample.risk === 'blocked') refuse(409, 'Package blocked', 'PACKAGE_BLOCKED');
    if (!name?.trim()) refuse(400, 'Name required', 'NAME_REQUIRED');
    if (!/^[a-z0-9_-]*$/.test(category)) refuse(400, 'Invalid category', 'INVALID_CATEGORY');
    // An entry may be saved without a note as long as it is not listed.
    if (listed && !reviewNote.trim()) refuse(400, 'Review note required', 'REVIEW_NOTE_REQUIRED');
    const old = catalogue.entries.find((one) => one.slug === slug);
    // Saving the same package again keeps the version on record; another digest brings the version
    // of its own sample.
    const version = old?.sha256 === body.sha256 ? old?.version : sample.version;
    const { summaryZh = '', summaryEn = '', sha256 } = body;
    const saved = catalogue.entry(sample, {
      ...{ name, category, reviewNote, summaryZh, summaryEn, sha256, version },
      listed: listed === true,
      updatedAt: new Date(now()).toISOString(),
    });
    // A known entry keeps its place and a new one goes to the front. The array is replaced, not
    // changed, so it has to be read from `catalogue` each time.
    catalogue.entries = old
      ? catalogue.entries.map((one) => (one === old ? saved : one))
      : [saved, ...catalogue.entries];
    platform.logAndTell(operator, 'catalogue.save', ['catalogue', 0], { slug, listed: saved.listed });
    return done(c, catalogue.entries);
  });

  api.delete(`${base}/:slug`, (c) => {
    const operator = enter(c);
    const slug = c.req.param('slug');
    if (!catalogue.entries.some((one) => one.slug === slug))
      refuse(404, 'Skill not found', 'SKILL_NOT_FOUND');
    catalogue.entries = catalogue.entries.filter((one) => one.slug !== slug);
    platform.logAndTell(operator, 'catalogue.delete', ['catalogue', 0], { slug });
    return done(c, catalogue.entries);
  });
};
