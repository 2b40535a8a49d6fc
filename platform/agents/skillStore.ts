/*
 * Lets the owner of a private channel browse, check, install and remove skills. An installation
 * takes two calls: `prepare` looks the skill up and remembers it under a digest, and `install`
 * accepts only such a digest. Both `install` and `uninstall` merely queue an operation on the
 * shelf, which carries it out when it is read after the due time. Clients therefore see the
 * outcome by asking for the installed skills again.
 */
import { digestOf, refOf } from '../admin/skillCatalogue.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Installable, Operation, Shelf } from './skillShelves.ts';
import { categories, type StoreSample } from './skillStoreSamples.ts';

const second = 1000;
/**
 * In milliseconds, to be added to `now()`.
 */
const lasts = { install: 30 * second, uninstall: 8 * second };

/** The package behind a link to a public repository. Those of "private" are not public. */
function fromLink(url = '') {
  // Reads owner, repository, branch and folder from the link; the last two are optional.
  // `brightside/lamps/tree/dev/skills/dimmer` gives the repository `lamps`, the commit `dev` and
  // the folder `skills/dimmer`, hence the slug `dimmer`. Without a folder the repository lends its
  // name, and without a branch the commit is `main`.
  const [, owner = '', repository = '', commit = 'main', folder] =
    /^https:\/\/github\.com\/([\w-]+)\/([\w.-]+?)(?:\/tree\/([\w.-]+)(?:\/(.+))?)?\/?$/i.exec(url) ??
    refuse(400, 'This is no link to a skill.', 'GITHUB_URL_INVALID');
  if (owner === 'private') refuse(404, 'Not found', 'GITHUB_REPOSITORY_UNAVAILABLE');
  const slug = folder?.split('/').at(-1) || repository;
  // Computed from the text of the link, not from the content of the repository.
  const pinned = digestOf(url).slice(0, 12);
  return {
    skill: {
      slug,
      name: slug,
      version: pinned,
      risk: 'medium',
      source: 'github',
      ref: url,
      requiresAck: true,
    },
    facts: {
      github: { repository: `${owner}/${repository}`, author: owner, commit: `${pinned} (${commit})` },
      ...{ files: 5, sizeBytes: 23_000, license: '', domains: [] },
      findings: [{ level: 'warn', what: 'Runs a shell script', file: 'scripts/run.sh' }],
    },
  } as const;
}

/**
 * The default value is evaluated only when the sample is undefined, so an unknown slug ends the
 * request with 404 right here.
 */
function fromStore(sample: StoreSample = refuse(404, 'The store has no such skill.')) {
  const { source, version, files, sizeBytes, license = '', domains = [], findings = [], installs } = sample;
  const status = sample.suspicious ? 'suspicious' : 'clean';
  return {
    skill: { ...sample, ref: refOf(sample) },
    facts: {
      ...{ version, files, sizeBytes, license, domains, findings, summary: sample.summary },
      ...(source === 'kovalo' ? { listing: { installs } } : { clawhub: { status, summary: '' } }),
    },
  };
}

/** The skill store of the private channels. An installation takes half a minute. */
export const skillStore: Feature = (api, { enter, skillCatalogue, skillShelves, now }) => {
  const sampleOf = (wanted: string | undefined) => skillCatalogue.offer.find(({ slug }) => slug === wanted);
  /** What was looked through, by its digest. */
  const checked = new Map<string, Installable>();

  // Another kind of channel answers 404 before the owner is looked at; in a private one, everybody
  // but the owner gets 403. Fetching the shelf also applies what has become due, so the handlers
  // work on its current state.
  const enterShelf = (c: Parameters<typeof enter>[0]) => {
    const { me, space } = enter(c);
    if (space.conversationMode !== 'private_agent') refuse(404, 'This channel does not exist.');
    return skillShelves.of(space.ownerId === me.id ? space : refuse(403, 'Only the owner may see this.'));
  };

  const stateOf = ({ skills, pending, failed }: Shelf) => ({
    skills: skills.map(({ slug, name, source, ref, version, risk }) => ({
      ...{ slug, name, source, ref, version, risk },
      reviewed: source === 'kovalo',
    })),
    pending: pending.map(({ slug, action }) => ({ slug, action })),
    failed,
  });

  // Allows one operation at a time for each slug, since two would compete for the same place on
  // the shelf. An earlier failure of the skill is forgotten once a new attempt starts. The list of
  // skills stays untouched until the operation is due.
  function begin(shelf: Shelf, action: Operation['action'], skill: Installable) {
    const { slug } = skill;
    if (shelf.pending.some((one) => one.slug === slug))
      refuse(409, 'Your AI computer is busy with this skill.');
    shelf.failed = shelf.failed.filter((one) => one.slug !== slug);
    shelf.pending.push({ slug, action, skill, due: now() + lasts[action] });
  }

  const itemsFor = (shelf: Shelf, wanted: (sample: StoreSample) => boolean) =>
    skillCatalogue.offer.filter(wanted).map((sample) => ({
      ...{ ...sample, ref: refOf(sample), findings: undefined, fails: undefined },
      reviewed: sample.source === 'kovalo',
      installed: shelf.skills.some(({ slug }) => slug === sample.slug),
      installable: true,
    }));

  const base = '/private-agent-channels/:space/skill-store';

  api.get(`${base}/installed`, (c) => done(c, stateOf(enterShelf(c))));

  api.get(`${base}/catalog`, (c) =>
    done(c, { items: itemsFor(enterShelf(c), ({ source }) => source === 'kovalo'), categories }),
  );

  api.get(`${base}/search`, (c) => {
    const shelf = enterShelf(c);
    const words = (c.req.query('q') ?? '').toLowerCase();
    // Finds the words as one piece of text, in either language and regardless of case. `summaryZh`
    // may be absent, hence the `?.`.
    const found = itemsFor(shelf, ({ slug, name, summary, summaryZh }) =>
      [slug, name, summary, summaryZh].some((text) => text?.toLowerCase().includes(words)),
    );
    return done(c, {
      kovalo: found.filter(({ reviewed }) => reviewed),
      clawhub: found.filter(({ reviewed }) => !reviewed),
      clawhubError: false,
    });
  });

  api.post(`${base}/prepare`, async (c) => {
    enterShelf(c);
    const { source, slug, url } = await bodyOf<{ source: string; slug: string; url: string }>(c);
    // Whatever is not "github" is looked up in the store by its slug.
    const { skill, facts } = source === 'github' ? fromLink(url) : fromStore(sampleOf(slug));
    const sha256 = digestOf(`${skill.ref} ${skill.version}`);
    // Entries are not removed after an installation, so the same digest can be used again.
    checked.set(sha256, skill);
    const { name, ref, version, risk, requiresAck = false } = skill;
    return done(c, {
      ...{ sha256, source, name, ref, version, risk, requiresAck, ...facts },
      reviewed: source === 'kovalo',
      installable: risk !== 'blocked',
    });
  });

  api.post(`${base}/install`, async (c) => {
    const shelf = enterShelf(c);
    const { sha256 = '', acknowledgeRisk } = await bodyOf<{ sha256: string; acknowledgeRisk: boolean }>(c);
    const skill = checked.get(sha256) ?? refuse(409, 'This package has not been checked.');
    // `prepare` answers for a blocked skill too, with `installable: false`, so the refusal has to
    // happen here.
    if (skill.risk === 'blocked') refuse(409, 'The safety check blocks this skill.');
    // Applies to every skill from a link, and to samples such as `photo-booster`.
    if (skill.requiresAck && !acknowledgeRisk) refuse(409, 'The risk has to be confirmed.');
    begin(shelf, 'install', skill);
    return done(c, stateOf(shelf));
  });

  api.post(`${base}/uninstall`, async (c) => {
    const shelf = enterShelf(c);
    const { slug } = await bodyOf<{ slug: string }>(c);
    // Only settled skills are found here; a first installation still under way gives 404.
    const skill =
      shelf.skills.find((one) => one.slug === slug) ?? refuse(404, 'This skill is not installed.');
    begin(shelf, 'uninstall', skill);
    return done(c, stateOf(shelf));
  });
};
