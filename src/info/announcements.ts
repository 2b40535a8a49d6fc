import { shellClient } from '../core/api/clients';
import { recordsIn } from '../core/records';
import { readDate } from '../core/ui/texts/dates';

/** What operators tell everybody. They write the list by hand, so that any part may be missing. */
export interface Announcement {
  pinned?: boolean;
  category?: string;
  categoryColor?: string;
  title?: string;
  date?: string;
  excerpt?: string;
  views?: number;
}

export const announcementsKey = ['announcements'];

/** The announcements are a document of the site, whose content is a list in JSON. */
export async function loadAnnouncements(): Promise<Announcement[]> {
  const options = { anonymous: true };
  const { data } = await shellClient.get<{ content?: string } | undefined>(
    '/documents/announcements',
    options,
  );
  const list: unknown = JSON.parse(data?.content ?? '');
  if (!Array.isArray(list)) throw new Error('The document holds no list.');
  return recordsIn(list);
}

/** Its place in the order; a date that can't be read comes last. A day without a time is that day everywhere. */
export const dayOf = ({ date = '' }: Announcement) =>
  readDate(/^\d{4}-\d\d-\d\d$/.test(date) ? `${date}T00:00` : date);

/** Stands for all categories. */
export const everything = 'All';

interface AnnouncementFilter {
  search: string;
  category: string;
  pinnedOnly: boolean;
}

/** What passes the filter: pinned ones first, and of each kind the newest. */
export function chosenAnnouncements(
  all: readonly Announcement[],
  { search, category, pinnedOnly }: AnnouncementFilter,
) {
  const holds = (text: unknown) =>
    String(text ?? '')
      .toLowerCase()
      .includes(search.toLowerCase());
  const time = (one: Announcement) => dayOf(one)?.getTime() ?? 0;
  return all
    .filter(
      (one) =>
        (holds(one.title) || holds(one.excerpt)) &&
        (category === everything || one.category === category) &&
        (!pinnedOnly || one.pinned),
    )
    .sort((a, b) => Number(!!b.pinned) - Number(!!a.pinned) || time(b) - time(a));
}
