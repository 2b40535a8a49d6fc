import { zipOf } from '../zip.ts';
import { createPackageReviews, createPackages, type SkillPackage } from './packageSamples.ts';

/** The packages of the skill store with what people wrote about them, and who marked which. */
export function createSkillPackages(now: () => number) {
  const packages = createPackages(now);
  const reviews = createPackageReviews(now);
  const favorites = [21, 22].map((packageId, place) => ({
    ...{ id: place + 1, userId: 1, packageId },
    createdAt: new Date(now() - (place + 1) * 50 * 3_600_000).toISOString(),
  }));

  return {
    packages,
    reviews,
    favorites,
    /** The ZIP file of each package; one that an operator has just made has none yet. */
    files: new Map(packages.map((one) => [one.id, filesOf(one)])),
    recordOf(one: SkillPackage) {
      const ratings = reviews.filter(({ packageId }) => packageId === one.id).map(({ rating }) => rating);
      const sum = ratings.reduce((all, rating) => all + rating, 0);
      const ratingAvg = ratings.length > 0 ? Math.round((sum / ratings.length) * 10) / 10 : 0;
      return { ...one, ratingAvg, ratingCount: ratings.length };
    },
  };
}

/** What lies in the file of a package: one folder, as the runtime expects it. */
const filesOf = ({ name, zipName, shortDescription, description }: SkillPackage) =>
  zipOf(
    Object.fromEntries(
      [
        ['', ''],
        [
          'SKILL.md',
          `---\nname: ${zipName}\ndescription: ${shortDescription || description}\n---\n\n# ${name}\n`,
        ],
        ['README.md', `# ${name}\n\nCopy this folder into the skills of your agent.\n`],
        ['config/settings.json', '{}\n'],
        ['scripts/README.md', 'There are no scripts yet.\n'],
        ['prompts/first.md', `Use ${name}.\n`],
        ['docs/README.md', `${description || shortDescription}\n`],
      ].map(([path, text]) => [`${zipName}/${path}`, text ?? '']),
    ),
  );
