/*
 * Draws a side column for the feed with the top hot posts as a numbered list and the hot tags as
 * chips. Posts lead to their own page, while a tag is handed to the caller, which holds the chosen
 * one. Both lists come from one shared hook, and a list without entries draws no box.
 */
import type { ReactNode } from 'react';
import { path } from '../core/api/path';
import { drawEach } from '../core/ui/controls/Boundary';
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { useHotTopics } from './hotTopics';

interface FeedSidebarProps {
  tag: string | undefined;
  onTag: (tag: string) => void;
}

/**
 * Colors for the first three ranks by index. From the fourth on the lookup gives undefined, and
 * the grey classes at the place of use step in.
 */
const places = ['bg-kv-err text-white', 'bg-kv-warn text-white', 'bg-kv-info text-white'];

/** What is much read, and what about. */
export function FeedSidebar({ tag, onTag }: FeedSidebarProps) {
  // While loading, or after a failure without data, both lists are empty. The column then has no
  // child nodes and stays hidden, so it needs no loading or error state of its own.
  const { hotPosts = [], hotTags = [] } = useHotTopics('LoadHot discussionDataFailed:').data ?? {};
  // Shown from the lg width up and only when not empty. A wrapper or any other fixed child in here
  // would make an empty column take up its width.
  return (
    <aside className="hidden w-72 shrink-0 flex-col gap-5 lg:not-empty:flex">
      {hotPosts.length > 0 && (
        <Box icon="🔥" title="HotPost">
          <ol className="flex flex-col gap-1">
            {drawEach(hotPosts.slice(0, 5), ({ id, title, upvotes = 0, commentCount = 0 }, index) => (
              <li key={id}>
                <ScreenLink
                  to={path`/community/post/${id}`}
                  className="-mx-2 flex gap-2.5 rounded-xl p-2 text-sm hover:bg-kv-chip"
                >
                  <span
                    className={`flex size-5 shrink-0 items-center justify-center rounded-md text-xs font-semibold ${places[index] ?? 'bg-kv-chip-hover text-kv-body'}`}
                  >
                    {index + 1}
                  </span>
                  <span className="min-w-0">
                    <span className="line-clamp-2 wrap-anywhere">{title}</span>
                    <span className="text-[13px] text-kv-muted">
                      <span className="mr-2">▲ {upvotes}</span> 💬 {commentCount}
                    </span>
                  </span>
                </ScreenLink>
              </li>
            ))}
          </ol>
        </Box>
      )}
      {hotTags.length > 0 && (
        <Box icon="🏷️" title="HotTag">
          <ChoiceButtons
            label="HotTag"
            look="chips"
            options={hotTags.slice(0, 12).map((one) => [one.tag, `#${one.tag}`] as const)}
            value={tag}
            onChange={onTag}
            className="text-[13px]"
          />
        </Box>
      )}
    </aside>
  );
}

/**
 * The icon is hidden from screen readers, and the section is named by the title alone.
 */
const Box = ({ icon, title, children }: { icon: string; title: string; children: ReactNode }) => (
  <section aria-label={title} className="rounded-3xl bg-kv-soft p-5">
    <h2 className="mb-3 text-base">
      <span aria-hidden="true">{icon}</span> {title}
    </h2>
    {children}
  </section>
);
