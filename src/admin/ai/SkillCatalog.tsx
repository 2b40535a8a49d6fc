/*
 * Lets operators check a skill package, review it and manage the catalogue. A reference from the
 * form is prepared into a scan, joined with the catalogue entry of the same slug, and put into a
 * short queue of reviews whose head is the open card. Editing an entry builds such a review
 * directly from the catalogue. Saving or closing removes the head, so a waiting review moves up.
 * One error text is shared by the check, the edit and the table.
 */
import { type FormEvent, useState } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { Input } from '../../core/ui/controls/fields';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { AdminPage } from '../kit/AdminPage';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { FormSection } from '../kit/FormSection';
import { CatalogTable } from './skills/CatalogTable';
import {
  type CatalogSkill,
  catalogErrorText,
  EXAMPLE_REF,
  preparePackage,
  useCatalog,
} from './skills/catalog';
import { type Review, SkillPackageReview } from './skills/SkillPackageReview';

/** The skills that operators have read, and that users may install without a warning. */
export function SkillCatalog() {
  const catalog = useCatalog();
  const entries = catalog.data;
  const [error, setError] = useState('');
  /** The first has its card open. What was checked meanwhile waits behind it. */
  const [reviews, setReviews] = useState<Review[]>([]);
  const [review, waiting] = reviews;
  /** Each leaves an empty form for the next skill. */
  const [saves, setSaves] = useState(0);

  // The queue is emptied before the download starts, so a card in it afterwards was opened
  // meanwhile. The finished check must not push that card aside.
  const prepare = useAction(
    async (ref: string) => {
      setError('');
      setReviews([]);
      const scan = await preparePackage(ref);
      // What the catalogue says already must not be lost to an empty form.
      const known = entries ?? (await catalog.refetch()).data;
      // `entry` stays undefined for a skill new to the catalogue, and also when the second fetch
      // brings no data.
      return { scan, entry: known?.find(({ slug }) => slug === scan.slug) };
    },
    {
      failure: catalogErrorText,
      report: (text) => setError(text),
      // Reads the queue as it is now and not as it was when the check began. With card A opened
      // meanwhile, [A] becomes [A, found] and the notice offers to open the second; with nothing
      // open, the found package opens at once.
      done: (found) => setReviews((now) => [...now, found]),
    },
  );

  // Drops the head. This also serves the button in the notice, since closing the open card is what
  // opens the waiting one.
  const close = () => setReviews(([, ...others]) => others);

  function edit(entry: CatalogSkill) {
    // What was said of another skill would lie over the head of this one.
    setError('');
    // Replaces just the open card: editing C while [A, B] is queued gives [C, B]. The scan takes
    // `summaryEn` as its summary, while the entry goes along unchanged with its own.
    setReviews([{ scan: { ...entry, summary: entry.summaryEn }, entry }, ...reviews.slice(1)]);
  }

  return (
    <AdminPage title="技能目录（Kovalo 已审核）">
      <div className="-mt-3 text-[13px] text-kv-muted">
        <p>
          从 ClawHub 取一个技能，平台先下载并做和用户安装时相同的安全检查；逐个读完文件、写好审核记录后上架。
        </p>
        <p>
          上架的技能在用户搜索时排在最前，标「Kovalo 已审核」，安装时不再要求勾选风险确认。固定版本：ClawHub
          更新后不会自动跟进，要重新检查并保存。
        </p>
      </div>
      <PrepareForm key={saves} busy={prepare.busy} onSubmit={prepare.run} />
      <FirstLoadFailure of={catalog}>{catalogErrorText(catalog.error)}</FirstLoadFailure>
      <InSight>
        {error && <Notice>{error}</Notice>}
        {waiting && (
          <Notice tone="info">
            「{waiting.scan.name || waiting.scan.slug}」检查完了。
            <Button size="sm" variant="outline" onClick={close}>
              打开
            </Button>
          </Notice>
        )}
      </InSight>
      {review && (
        <SkillPackageReview
          key={`${review.scan.slug} ${review.scan.sha256}`}
          review={review}
          onSaved={() => {
            close();
            // The new number is the key of the form, so it remounts empty. Closing a card without
            // saving leaves the typed reference in place.
            setSaves(saves + 1);
          }}
          onClose={close}
        />
      )}
      <FormSection title={`目录（${entries?.length ?? '…'}）`}>
        {entries?.length === 0 && <p className="text-sm">还没有技能。</p>}
        {entries && entries.length > 0 && (
          <CatalogTable
            entries={entries}
            onEdit={edit}
            onDeleted={({ sha256 }) => setReviews((now) => now.filter(({ scan }) => scan.sha256 !== sha256))}
            report={setError}
          />
        )}
      </FormSection>
    </AdminPage>
  );
}

interface PrepareFormProps {
  busy: boolean;
  onSubmit: (ref: string) => void;
}

/** Names the skill that is to be fetched. */
function PrepareForm({ busy, onSubmit }: PrepareFormProps) {
  const [ref, setRef] = useState('');

  function submit(event: FormEvent) {
    event.preventDefault();
    // Blank input stops here as well as at the disabled button. Trimming is only for the test; the
    // reference is passed on as typed.
    if (ref.trim()) onSubmit(ref);
  }

  return (
    <form onSubmit={submit} className="flex flex-wrap gap-2">
      <Input
        compact
        aria-label="ClawHub 链接或 作者/技能名"
        placeholder={`ClawHub 链接或 作者/技能名，例如 ${EXAMPLE_REF}`}
        value={ref}
        onChange={({ target }) => setRef(target.value)}
        className="sm:w-110"
      />
      <Button type="submit" size="sm" disabled={busy || !ref.trim()}>
        {busy ? '下载并检查中…' : '检查'}
      </Button>
    </form>
  );
}
