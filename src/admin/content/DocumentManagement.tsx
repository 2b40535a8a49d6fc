/*
 * Lets an operator choose one of the site's documents and hands it to the editor. What has to
 * outlive a change of document is held here: the chosen key, whether the version list is open, and
 * the brief message. The editor is keyed by the document, so each choice mounts a new one and no
 * field state passes from one document to the next.
 */
import { useState } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { AdminPage } from '../kit/AdminPage';
import { SmallSelect } from '../kit/SmallSelect';
import { DocumentEditor } from './DocumentEditor';
import { type DocumentKey, documentLabels } from './siteDocuments';
import { useBriefMessage } from './useBriefMessage';

/** The texts of the site with all their versions. */
export function DocumentManagement() {
  const [documentKey, setDocumentKey] = useState<DocumentKey>('help');
  // The button stands in the page's head while the editor draws the list, so the state sits above
  // both. Choosing another document leaves the list open.
  const [historyOpen, setHistoryOpen] = useState(false);
  const message = useBriefMessage();

  return (
    <AdminPage
      lang="en"
      title="Document Management"
      actions={
        <div className="flex flex-wrap items-center gap-2">
          <SmallSelect
            aria-label="Document"
            options={documentLabels}
            value={documentKey}
            onChange={({ target }) => setDocumentKey(target.value as DocumentKey)}
          />
          <Button
            variant="outline"
            size="sm"
            aria-expanded={historyOpen}
            onClick={() => setHistoryOpen(!historyOpen)}
          >
            Version History
          </Button>
        </div>
      }
    >
      {message.notice}
      <DocumentEditor
        key={documentKey}
        documentKey={documentKey}
        historyOpen={historyOpen}
        closeHistory={() => setHistoryOpen(false)}
        message={message}
      />
    </AdminPage>
  );
}
