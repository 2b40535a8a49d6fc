import { releaseUrl } from '../../../core/fileUrl';

const MAX_PICTURES = 4;

/** The pictures that the gallery has loaded itself. It holds the last few and releases the others. */
export function createPictureCache() {
  /** The one used last stands last. */
  const urls = new Map<string, string>();

  function drop(id: string) {
    releaseUrl(urls.get(id) ?? '');
    urls.delete(id);
  }

  return {
    peek: (id: string) => urls.get(id),
    take(id: string) {
      const url = urls.get(id);
      if (url !== undefined) {
        urls.delete(id);
        urls.set(id, url);
      }
      return url;
    },
    put(id: string, url: string) {
      if (urls.has(id)) drop(id);
      urls.set(id, url);
      const [oldest] = urls.keys();
      if (urls.size > MAX_PICTURES && oldest !== undefined) drop(oldest);
      return url;
    },
    /** Releases every picture that is not among these. */
    keep(ids: ReadonlySet<string>) {
      for (const id of [...urls.keys()]) if (!ids.has(id)) drop(id);
    },
  };
}
