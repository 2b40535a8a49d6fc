import { useEffect, useRef } from 'react';
import { useLocation } from 'react-router';
import { smoothly } from '../../../core/ui/focus/smoothly';
import type { TaskComment } from '../records';

/** Brings the comment that the address names into view: once, as soon as it is there. */
export function useLinkedComment(comments: readonly TaskComment[] | undefined) {
  const { hash, key } = useLocation();
  const found = useRef('');
  const place = `${key}${hash}`;

  // biome-ignore lint/correctness/useExhaustiveDependencies: the comment may come with a later page
  useEffect(() => {
    if (!hash.startsWith('#comment-') || found.current === place) return;
    const search = setTimeout(() => {
      const comment = document.getElementById(hash.slice(1));
      if (!comment) return;
      found.current = place;
      comment.scrollIntoView({ behavior: smoothly(), block: 'center' });
    }, 300);
    return () => clearTimeout(search);
  }, [hash, place, comments]);
}
