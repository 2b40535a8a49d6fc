import { createHash } from 'node:crypto';
import { type StoreSample, samples } from '../agents/skillStoreSamples.ts';

const day = 24 * 60 * 60 * 1000;

/** A skill that operators have reviewed, or are about to. It is one very package, whatever its author does next. */
export interface CatalogueEntry {
  slug: string;
  name: string;
  ref: string;
  version: string;
  sha256: string;
  risk: string;
  listed: boolean;
  installs: number;
  category: string;
  summaryZh: string;
  summaryEn: string;
  reviewNote: string;
  updatedAt: string;
}

export const refOf = ({ ownerHandle, slug }: StoreSample) => (ownerHandle ? `${ownerHandle}/${slug}` : slug);
export const digestOf = (text: string) => createHash('sha256').update(text).digest('hex');
/** The digest of a package. */
export const packageOf = (sample: StoreSample, version = sample.version) =>
  digestOf(`${refOf(sample)} ${version}`);

/** The catalogue of reviewed skills: operators keep it, and owners choose from what is listed. */
export function createSkillCatalogue(now: () => number) {
  const entry = (sample: StoreSample, more: Partial<CatalogueEntry> = {}): CatalogueEntry => ({
    slug: sample.slug,
    name: sample.name,
    ref: refOf(sample),
    version: sample.version,
    sha256: packageOf(sample, more.version),
    risk: sample.risk,
    listed: true,
    installs: sample.installs ?? 0,
    category: sample.category ?? '',
    summaryZh: sample.summaryZh ?? '',
    summaryEn: sample.summary,
    reviewNote: '读完全部文件；在隔离环境里跑过两遍；不需要 Key；可以上架。',
    updatedAt: new Date(now() - sample.slug.length * day).toISOString(),
    ...more,
  });

  const catalogue = {
    entry,
    entries: samples.flatMap((sample) => {
      if (sample.slug === 'meeting-notes') return entry(sample, { version: '1.1.0' });
      if (sample.source === 'kovalo') return entry(sample);
      // Somebody has begun to look at it.
      return sample.slug === 'lamp-calculator' ? entry(sample, { listed: false, reviewNote: '' }) : [];
    }),
    /** What owners find: reviewed skills, and everything else of the registry. */
    get offer(): StoreSample[] {
      return samples.flatMap((sample) => {
        const reviewed = catalogue.entries.find(({ slug, listed }) => listed && slug === sample.slug);
        if (!reviewed) return sample.source === 'clawhub' ? sample : [];
        const { name, version, category, summaryEn: summary, summaryZh } = reviewed;
        return {
          ...{ ...sample, name, version, category, summary, summaryZh },
          ...{ source: 'kovalo', suspicious: false, requiresAck: false },
        };
      });
    },
  };
  return catalogue;
}
