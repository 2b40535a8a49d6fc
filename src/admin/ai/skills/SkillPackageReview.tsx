/*
 * Shows one scanned package for review: its facts, the findings of the check, its files on
 * request, and the editor for its catalogue entry. The scan supplies what is displayed, while the
 * entry is only passed on to the editor. A blocked package gets a refusal in place of the editor,
 * so it cannot be saved from here.
 */
import { useState } from 'react';
import { Button } from '../../../core/ui/controls/Button';
import { Card } from '../../../core/ui/controls/Card';
import { useArrival } from '../../../core/ui/focus/useArrival';
import { CatalogEntryEditor, type CatalogEntryEditorProps } from './CatalogEntryEditor';
import { type CatalogSkill, knownText, packageFacts, type SkillPackageScan } from './catalog';
import { RiskBadge } from './RiskBadge';
import { SkillPackageFiles } from './SkillPackageFiles';

export interface Review {
  scan: SkillPackageScan;
  /** What the catalogue holds under the same name. */
  entry?: CatalogSkill | undefined;
}

/**
 * Both callbacks go on to the editor; onClose also serves the card's own close button.
 */
interface SkillPackageReviewProps extends Pick<CatalogEntryEditorProps, 'onSaved' | 'onClose'> {
  review: Review;
}

/** A package with all that is known of it, its files, and what the catalogue is to say about it. */
export function SkillPackageReview({ review, ...actions }: SkillPackageReviewProps) {
  const { scan, entry } = review;
  // The empty lists stand in for missing ones, so that their length can be read below.
  const { slug, sha256, name, ref, version, risk, summary, clawhub, domains = [], findings = [] } = scan;
  // The files are mounted, and with that requested, only once someone opens them.
  const [showsFiles, setShowsFiles] = useState(false);
  // Tied to the review, so that another package counts as a new arrival. The card's tabIndex of -1
  // lets a script focus it without making it a tab stop.
  const place = useArrival<HTMLDivElement>(review);
  const known = knownText(scan);

  // The close button calls onClose directly, whereas the editor's cancel first forgets what was
  // typed. The facts line tests for undefined, so a count of 0 files would still be shown.
  // Findings use their index as key because they have no id and keep their order.
  return (
    <Card
      as="section"
      ref={place}
      tabIndex={-1}
      aria-label={name || slug}
      tone="elevated"
      className="flex scroll-mt-20 flex-col gap-3 rounded-2xl p-4 text-sm outline-none sm:p-5"
    >
      <header className="flex flex-wrap items-start justify-between gap-x-4 gap-y-2">
        <p className="min-w-0 wrap-anywhere">
          <strong className="text-base font-semibold">{name || slug}</strong>
          <span className="text-kv-muted">
            {[ref, version && `v${version}`, slug].filter(Boolean).map((fact) => ` · ${fact}`)}
          </span>
        </p>
        <RiskBadge risk={risk} />
      </header>
      {summary && <p className="max-w-[75ch] break-words text-kv-body">{summary}</p>}
      {clawhub && (
        <p className="wrap-anywhere">
          ClawHub 扫描：{clawhub.status || '—'}
          {clawhub.summary && ` — ${clawhub.summary}`}
        </p>
      )}
      {scan.files !== undefined && <p className="text-kv-muted">{packageFacts(scan)}</p>}
      {domains.length > 0 && <p className="wrap-anywhere">会访问：{domains.join('、')}</p>}
      {findings.length > 0 && (
        <ul className="flex flex-col gap-1 wrap-anywhere">
          {findings.map(({ level, what, file }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a finding stays where it is
            <li key={index}>
              <span className={level === 'block' ? 'text-kv-err' : 'text-kv-warn'}>
                {level === 'block' ? '⛔' : '⚠'}
              </span>{' '}
              {what}
              {file && `（${file}）`}
            </li>
          ))}
        </ul>
      )}
      {known && <p>{known}</p>}
      <div className="flex gap-2">
        <Button
          size="sm"
          variant="outline"
          aria-expanded={showsFiles}
          onClick={() => setShowsFiles(!showsFiles)}
        >
          {showsFiles ? '收起文件' : '逐个查看文件'}
        </Button>
        <Button size="sm" variant="outline" onClick={actions.onClose}>
          关闭
        </Button>
      </div>
      {showsFiles && <SkillPackageFiles sha256={sha256} />}
      {risk === 'blocked' ? (
        <p className="text-kv-err">安全检查未通过，不能加入目录。</p>
      ) : (
        <CatalogEntryEditor scan={scan} entry={entry} {...actions} />
      )}
    </Card>
  );
}
