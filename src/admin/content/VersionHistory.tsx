/*
 * Draws the versions of a document in the order given, each with its number, time and actions. It
 * holds no state: the caller supplies the versions and carries out the preview or rollback that a
 * button asks for.
 */
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { formatDateTime } from '../../core/ui/texts/dates';
import { RowButton } from '../kit/RowButton';
import type { SiteDocumentVersion } from './siteDocuments';

interface VersionHistoryProps {
  /**
   * An empty array alone isn't taken to mean that there are none. The line saying so appears only
   * once `loaded` is true as well; until then just the heading stands.
   */
  versions: SiteDocumentVersion[];
  /** Without it, nobody knows whether there are any. */
  loaded: boolean;
  /** One of them is being brought back. */
  busy: boolean;
  /**
   * Receives the whole version, not its id. It is offered for the active version too.
   */
  onPreview: (version: SiteDocumentVersion) => void;
  /**
   * Offered only for versions that aren't active. The `busy` flag belongs to the whole list, so
   * the rollback buttons are marked busy together, not just the one that was pressed.
   */
  onRollback: (version: SiteDocumentVersion) => void;
}

/** Every version of a document: to look at in the editor, or to bring back. */
export const VersionHistory = ({ versions, loaded, busy, onPreview, onRollback }: VersionHistoryProps) => (
  <section
    aria-label="Version History"
    className="flex max-h-[70vh] flex-col gap-2.5 overflow-y-auto rounded-2xl border border-kv-line bg-white p-4 lg:w-80 lg:shrink-0"
  >
    <h2 className="text-base">Version History</h2>
    {loaded && versions.length === 0 && <p className="text-sm text-kv-muted">No versions yet</p>}
    {drawEach(versions, (one) => (
      <article
        key={one.id}
        className={mergeClasses(
          'flex flex-col gap-2 rounded-xl border border-kv-line p-3',
          one.is_active && 'border-kv-ok',
        )}
      >
        <div className="flex items-center justify-between gap-2 text-sm">
          <strong className="font-semibold">Version {one.version}</strong>
          {one.is_active && <Badge tone="ok">Active</Badge>}
        </div>
        <time className="text-xs text-kv-muted">{formatDateTime(one.updatedAt)}</time>
        <div>
          <RowButton onClick={() => onPreview(one)}>Preview</RowButton>
          {!one.is_active && (
            <RowButton aria-busy={busy} onClick={() => onRollback(one)}>
              Rollback
            </RowButton>
          )}
        </div>
      </article>
    ))}
  </section>
);
