import { useEffect, useEffectEvent, useState } from 'react';
import { statusOf } from '../../api/errors';
import { fileUrl, releaseUrl } from '../../fileUrl';

interface ObjectUrl {
  url: string | undefined;
  state: 'idle' | 'loading' | 'ready' | 'expired' | 'failed';
}

const idle: ObjectUrl = { url: undefined, state: 'idle' };

/**
 * A local address for a file of the server. It belongs to the component: released when `key` changes or the component
 * goes, and a late answer is dropped. Without a key nothing is loaded.
 */
export function useObjectUrl(
  load: (signal: AbortSignal) => Promise<Blob>,
  key: string | undefined,
): ObjectUrl {
  const [value, setValue] = useState(idle);
  const latestLoad = useEffectEvent(load);

  useEffect(() => {
    if (key === undefined) return;
    const stop = new AbortController();
    const show = (value: ObjectUrl) => stop.signal.aborted || setValue(value);
    show({ url: undefined, state: 'loading' });
    const made = latestLoad(stop.signal).then(fileUrl);
    made.then(
      (url) => show({ url, state: 'ready' }),
      (error) => show({ url: undefined, state: statusOf(error) === 410 ? 'expired' : 'failed' }),
    );
    return () => {
      stop.abort();
      made.then(releaseUrl, () => {});
      setValue(idle);
    };
  }, [key]);

  return value;
}
