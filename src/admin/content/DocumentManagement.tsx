import { useEffect, useState } from 'react';
import { Button } from '../../core/ui/Button';
import { Notice } from '../../core/ui/Notice';
import { AdminPage } from '../kit/AdminPage';
import { SmallSelect } from '../kit/SmallSelect';
import { DocumentEditor } from './DocumentEditor';
import { type DocumentKey, documentLabels } from './siteDocuments';

/** The texts of the site with all their versions. */
export function DocumentManagement() {
  const [documentKey, setDocumentKey] = useState<DocumentKey>('help');
  const [historyOpen, setHistoryOpen] = useState(false);
  const [message, setMessage] = useState({ text: '' });

  // Every message has a time of its own, also when it reads like the one before.
  useEffect(() => {
    if (!message.text) return;
    const timer = setTimeout(() => setMessage({ text: '' }), 3000);
    return () => clearTimeout(timer);
  }, [message]);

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
      {message.text && (
        <Notice tone={message.text.includes('Error') ? 'error' : 'success'}>{message.text}</Notice>
      )}
      <DocumentEditor
        key={documentKey}
        documentKey={documentKey}
        historyOpen={historyOpen}
        closeHistory={() => setHistoryOpen(false)}
        report={(text) => setMessage({ text })}
      />
    </AdminPage>
  );
}
