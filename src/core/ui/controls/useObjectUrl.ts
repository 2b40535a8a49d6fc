import { useEffect, useEffectEvent, useState } from 'react';
import { statusOf } from '../../api/errors';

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
    let url: string | undefined;
    setValue({ url, state: 'loading' });
    latestLoad(stop.signal).then(
      (file) => {
        if (stop.signal.aborted) return;
        url = URL.createObjectURL(file);
        setValue({ url, state: 'ready' });
      },
      (error) => {
        if (!stop.signal.aborted) setValue({ url, state: statusOf(error) === 410 ? 'expired' : 'failed' });
      },
    );
    return () => {
      stop.abort();
      if (url) URL.revokeObjectURL(url);
      setValue(idle);
    };
  }, [key]);

  return value;
}
