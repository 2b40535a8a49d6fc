/*
 * Shows the announcements as a list of cards that a search text, a category and a pinned-only box
 * narrow down. One query loads them all; the filters are local state and are applied again at each
 * drawing, so changing them sends no request. The category buttons come from the loaded
 * announcements themselves. Below the filters stands one of three things: grey blocks during a
 * load, a note that nothing was found, or the cards.
 */
import { useQuery } from '@tanstack/react-query';
import { CalendarDays, Megaphone, Pin, Search, X } from 'lucide-react';
import { useState } from 'react';
import { Link } from 'react-router';
import { logFailure } from '../core/api/logFailure';
import { reload } from '../core/api/queries';
import { IconButton } from '../core/ui/controls/Button';
import { Badge, Card } from '../core/ui/controls/Card';
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { IconInput } from '../core/ui/controls/IconInput';
import { PageMain } from '../core/ui/controls/PageMain';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { formatDate } from '../core/ui/texts/dates';
import {
  type Announcement,
  announcementsKey,
  chosenAnnouncements,
  dayOf,
  everything,
  loadAnnouncements,
} from './announcements';

/** Stands there until the announcements arrive. */
const placeholder: Announcement[] = [{ pinned: true, category: 'Platform Update', title: 'Loading...' }];

/**
 * Also the look of a category whose colour is missing or not in the table below.
 */
const cyan = 'bg-kv-info-bg text-kv-info';
/**
 * The keys are the values that `categoryColor` may have. The class names are written out in full
 * because Tailwind finds them by scanning the source; names pieced together from the colour would
 * get no styles.
 */
const categoryLooks: Record<string, string> = {
  'neon-cyan': cyan,
  'neon-yellow': 'bg-kv-warn-bg text-kv-warn',
  'neon-purple': 'bg-kv-accent-bg text-kv-accent',
  'neon-green': 'bg-kv-ok-bg text-kv-ok',
  'neon-pink': 'bg-kv-err-bg text-kv-err',
  'neon-orange': 'bg-kv-warn-bg text-kv-warn',
  'neon-red': 'bg-kv-err-bg text-kv-err',
};

/** What operators tell everybody, with an account or without. The page speaks English only. */
export function AnnouncementsPage() {
  // The placeholder stands in as long as there is no data. The grey blocks hide its card during
  // the first load, but its category already gives a button.
  const {
    data: all = placeholder,
    isFetching,
    isError,
  } = useQuery({
    queryKey: announcementsKey,
    // The failure has to leave this function again after it is logged: `isError`, and with it the
    // retry button, depends on a rejected promise.
    queryFn: () => loadAnnouncements().catch(logFailure('[announcements]')),
  });
  const [search, setSearch] = useState('');
  const [category, setCategory] = useState(everything);
  const [pinnedOnly, setPinnedOnly] = useState(false);
  // Taken from all announcements, not from those shown, so a search never removes a category
  // button. An announcement without a category adds nothing, and the set drops repeats but keeps
  // the order: categories A, B, A give `everything`, A, B.
  const categories = new Set([everything, ...all.flatMap((one) => one.category || [])]);
  const shown = chosenAnnouncements(all, { search, category, pinnedOnly });

  // `isFetching` is true during every load, not just the first, so a retry hides the failure and
  // puts the grey blocks in place of the list. A card's key is its position in the full list,
  // which stays the same while filters change. That relies on `chosenAnnouncements` returning the
  // very objects of `all`: for copies, `indexOf` would give -1 each time, and the keys would
  // clash.
  return (
    <>
      <div className="sticky-0 z-10 flex items-center justify-between gap-4 border-b border-kv-line bg-white px-4 py-3 text-sm sm:px-6">
        <Link to="/" className="kovalo-reach text-kv-body hover:text-kv-ink">
          ← Back to Home
        </Link>
        <span className="font-medium">Announcements</span>
      </div>
      <PageMain lang="en" className="flex max-w-3xl flex-col gap-5">
        <header>
          <h1 className="flex items-center gap-2.5">
            <Megaphone aria-hidden="true" className="size-6" />
            Announcements
          </h1>
          <p className="mt-1 text-kv-body">Stay updated with the latest platform news and events</p>
        </header>
        <IconInput
          icon={Search}
          aria-label="Search announcements"
          placeholder="Search announcements..."
          value={search}
          onChange={({ target }) => setSearch(target.value)}
          end={
            search && (
              <IconButton label="Clear search" size={40} onClick={() => setSearch('')}>
                <X className="size-[18px]" />
              </IconButton>
            )
          }
        />
        <ChoiceButtons
          look="chips"
          label="Category"
          options={[...categories].map((name) => [name, name])}
          value={category}
          onChange={setCategory}
        />
        <label className="flex items-center gap-2.5 self-start text-sm">
          <input
            type="checkbox"
            checked={pinnedOnly}
            onChange={({ target }) => setPinnedOnly(target.checked)}
          />
          Show pinned only
        </label>
        {isError && !isFetching && (
          <LoadFailure language="en" onRetry={() => reload(announcementsKey)}>
            Unable to load the announcements. Please retry.
          </LoadFailure>
        )}
        {isFetching ? (
          <div role="status" aria-label="Loading" className="flex flex-col gap-4">
            {[1, 2, 3].map((place) => (
              <div key={place} className="h-36 animate-pulse rounded-3xl bg-kv-chip" />
            ))}
          </div>
        ) : shown.length === 0 ? (
          <EmptyState
            title="No announcements found"
            action={
              <Link to="/" className="kovalo-reach text-sm font-medium underline underline-offset-4">
                Return to homepage →
              </Link>
            }
          />
        ) : (
          shown.map((one) => <AnnouncementCard key={all.indexOf(one)} announcement={one} />)
        )}
      </PageMain>
    </>
  );
}

/**
 * One announcement, of which any part may be missing: the pin, category and date are left out with
 * their badge or icon, and missing views count as 0. The number of views is grouped as the
 * browser's language does it, though the page is in English.
 */
function AnnouncementCard({ announcement }: { announcement: Announcement }) {
  const { pinned, category, categoryColor = '', title, excerpt, views } = announcement;
  // An unreadable date comes back as an empty text, which also keeps the calendar icon from
  // standing there alone.
  const date = formatDate(dayOf(announcement));
  return (
    <Card as="article" className="wrap-anywhere">
      <div className="flex flex-wrap items-center gap-2">
        {pinned && (
          <Badge tone="ink">
            <Pin aria-hidden="true" className="mr-1 inline size-3" />
            Pinned
          </Badge>
        )}
        {category && <Badge className={categoryLooks[categoryColor] ?? cyan}>{category}</Badge>}
        {date && (
          <span className="inline-flex items-center gap-1.5 text-[13px] text-kv-muted">
            <CalendarDays aria-hidden="true" className="size-4" />
            {date}
          </span>
        )}
      </div>
      <h2 className="mt-3">{title}</h2>
      <p className="mt-2 leading-relaxed text-kv-body">{excerpt}</p>
      <p className="mt-3 text-[13px] text-kv-muted">{(views || 0).toLocaleString()} views</p>
    </Card>
  );
}
