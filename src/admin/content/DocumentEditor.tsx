/*
 * Draws the form for one site document, with its version list beside it on demand, and runs two
 * writes: saving the fields as a new version and rolling back to an older one. Both writes name
 * the form's key for reloading, so the newest state comes back from the server after them.
 * Previewing an older version only puts its text into the fields, and nothing is sent until that
 * is saved. Messages go to the brief message owned by the parent, which both writes clear before
 * they start.
 */
import { detailOf } from '../../core/api/errors';
import { parsed } from '../../core/records';
import { Button, buttonClasses } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { FieldLabel, Input, Textarea } from '../../core/ui/controls/fields';
import { Notice } from '../../core/ui/controls/Notice';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { useAction } from '../../core/ui/controls/useAction';
import { ask } from '../../core/ui/dialogs/browserDialogs';
import { ConsoleUnsavedNote } from '../kit/ConsoleUnsavedNote';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { useLoadedForm } from '../kit/useLoadedForm';
import {
  type DocumentKey,
  emptyDocument,
  loadDocument,
  rollBack,
  type SiteDocumentVersion,
  saveDocument,
} from './siteDocuments';
import type { BriefMessage } from './useBriefMessage';
import { VersionHistory } from './VersionHistory';

interface DocumentEditorProps {
  documentKey: DocumentKey;
  historyOpen: boolean;
  closeHistory: () => void;
  message: BriefMessage;
}

const failure = (error: unknown) => `Error: ${detailOf(error)}`;

/** One document: its newest text, and on demand the versions before. */
export function DocumentEditor({ documentKey, historyOpen, closeHistory, message }: DocumentEditorProps) {
  const form = useLoadedForm({
    place: `document ${documentKey}`,
    load: () => loadDocument(documentKey),
    defaults: emptyDocument,
    send: ({ title, content }) => saveDocument(documentKey, title, content),
  });
  // An undefined `active` leaves out the version badge beside the content label.
  const { title, content, active, versions } = form.values;

  const save = useAction(
    () => {
      message.clear();
      return form.save();
    },
    {
      report: message.report,
      failure,
      success: 'Document saved successfully!',
      reloads: [form.key],
    },
  );
  const rollback = useAction(
    ({ version }: SiteDocumentVersion) => {
      // Runs once the question is answered with yes; the last message goes away before the new
      // request is sent.
      message.clear();
      return rollBack(documentKey, version);
    },
    {
      ask: ({ version }) =>
        `Rollback to version ${version}? This will create a new version with the old content.`,
      confirm: ask,
      report: message.report,
      failure,
      // `made` is the number that rollBack returned: going back to version 1 of a document with
      // three versions reads "Rolled back to version 1! New version: 4".
      success: (made, { version }) => `Rolled back to version ${version}! New version: ${made}`,
      reloads: [form.key],
      done() {
        closeHistory();
        // An empty look replaces the one that a preview may have set, so the fields don't go on
        // showing the previewed version after the rollback.
        form.look({});
      },
      doneAtOnce: true,
      failed: closeHistory,
    },
  );

  // Shows an older version in the fields without sending anything. The question comes up only when
  // typed text would be lost; going from one preview to the next asks nothing, since a look
  // doesn't count as a change. A "no" returns before anything is touched, and the list stays open.
  function preview({ version, title, content }: SiteDocumentVersion) {
    if (form.isChanged && !ask(`Replace what you have written with version ${version}?`)) return;
    form.forget();
    // A version may lack its title or content; the look then carries an empty string for it.
    form.look({ title: title ?? '', content: content ?? '' });
    closeHistory();
  }

  // Fetching counts as busy too, so the reload that follows a write keeps the form locked until
  // the new version has arrived.
  const busy = form.fetching || save.busy || rollback.busy;
  // A form that has never been loaded stays locked: its empty fields, once saved, would become the
  // newest version of a document that does have a text.
  const locked = busy || !form.ready;
  // It is saved all the same.
  const isUnreadable = documentKey === 'announcements' && form.ready && !Array.isArray(parsed(content));

  return (
    <div className="flex flex-col items-stretch gap-4 lg:flex-row lg:items-start">
      {historyOpen && (
        <VersionHistory
          versions={versions}
          loaded={form.ready}
          busy={rollback.busy}
          onPreview={preview}
          onRollback={rollback.run}
        />
      )}
      <form
        aria-busy={busy}
        onSubmit={(event) => {
          event.preventDefault();
          // The lock is checked here as well, so that a submit doesn't rely on the button being
          // disabled.
          if (!locked) void save.run();
        }}
        className="flex min-w-0 flex-1 flex-col gap-4 rounded-2xl border border-kv-line bg-white p-4 sm:p-5"
      >
        <FirstLoadFailure of={form} />
        <ConsoleUnsavedNote of={form} />
        <FieldLabel>
          Title
          <Input
            placeholder="Document title"
            value={title}
            readOnly={locked}
            onChange={({ target }) => form.change({ title: target.value }, { label: 'Title' })}
          />
        </FieldLabel>
        <FieldLabel>
          <span className="flex items-center gap-2">
            Content (HTML supported)
            {active !== undefined && <Badge tone="info">v{active}</Badge>}
          </span>
          <Textarea
            rows={20}
            placeholder={'<h2>Document Title</h2>\n<p>Content goes here...</p>'}
            value={content}
            readOnly={locked}
            onChange={({ target }) => form.change({ content: target.value }, { label: 'Content' })}
            className="font-mono text-[13px]"
          />
        </FieldLabel>
        {isUnreadable && (
          <Notice tone="warning" role="status">
            The announcements page can't read this. It takes a list in JSON, for example{' '}
            <code>[{'{"title": "Maintenance", "date": "2027-02-14", "excerpt": "…"}'}]</code>.
          </Notice>
        )}
        <div className="flex flex-wrap items-center gap-2">
          <Button type="submit" disabled={locked}>
            {busy ? 'Saving...' : 'Save Document'}
          </Button>
          <ScreenLink
            to={`/${documentKey}`}
            target="_blank"
            rel="noopener noreferrer"
            className={buttonClasses('outline')}
          >
            Preview
          </ScreenLink>
        </div>
      </form>
    </div>
  );
}
