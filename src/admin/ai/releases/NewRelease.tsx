/*
 * Holds the form of a new release and publishes it. The caller's run starts the work and supplies
 * busy, while the progress text kept here locks the fields. Unmounting aborts a publication that
 * is under way.
 */
import { useEffect, useRef, useState } from 'react';
import { Fold } from '../../../core/ui/controls/Fold';
import { publishRelease } from './publishRelease';
import { emptyForm, newRow } from './releaseForm';
import { VmReleaseFields } from './VmReleaseFields';

interface NewReleaseProps {
  busy: boolean;
  run: (work: () => Promise<void>) => void;
}

const newForm = () => ({ values: emptyForm, rows: [newRow('plugin')] });

/** The release that is being written. It outlives the folding of its form. */
export function NewRelease({ busy, run }: NewReleaseProps) {
  const [form, setForm] = useState(newForm);
  const [progress, setProgress] = useState('');
  const leaving = useRef<AbortController>(undefined);
  useEffect(() => () => leaving.current?.abort(), []);

  async function publish() {
    leaving.current = new AbortController();
    const { signal } = leaving.current;
    // It locks the form from the press on.
    setProgress('处理中…');
    try {
      await publishRelease(form.values, form.rows, { onProgress: setProgress, signal });
      // Comes after the await, so a failed publication leaves everything typed in place for
      // another try.
      setForm(newForm());
    } finally {
      // Runs after a failure as well; an empty text is what unlocks the form.
      setProgress('');
    }
  }

  return (
    <Fold title="登记新版本（v2 多组件）">
      <VmReleaseFields
        {...form}
        busy={busy}
        progress={progress}
        onChange={(change) => setForm((now) => ({ ...now, ...change }))}
        onSubmit={() => run(publish)}
      />
    </Fold>
  );
}
