/**
 * Keeps the site's texts as lists of versions, newest first, and fills them with starting texts.
 * publish puts a version at the front, and shown looks for the active one, of which a key has at
 * most one. The starting texts go through publish too, oldest first, because the order of the
 * calls sets the version numbers while the time passed in only sets updatedAt.
 */
const day = 86_400_000;

const announcements = [
  {
    category: 'Maintenance',
    categoryColor: 'neon-yellow',
    title: 'Short break on Sunday morning',
    excerpt:
      'The chat pauses for a few minutes while we change its servers. Messages that you send meanwhile wait in the text box.',
    content: '',
    views: 1234,
    daysAgo: 2,
  },
  {
    pinned: true,
    category: 'Platform Update',
    categoryColor: 'neon-cyan',
    title: 'Memories can be corrected',
    excerpt: 'Each memory card now has a button for that. The old text is kept under History.',
    content: '',
    views: 5821,
    daysAgo: 9,
  },
  {
    category: 'Tips',
    categoryColor: 'neon-green',
    title: 'Let Weni write your weekly report',
    excerpt: 'Say when you want it, and it is in the chat on time.',
    content: '',
    views: 960,
    daysAgo: 5,
  },
  {
    pinned: true,
    category: 'Security',
    categoryColor: 'neon-red',
    title: 'We never ask for your password',
    excerpt: 'Nobody at Kovalo needs your password, your binding token or your model keys.',
    content: '',
    views: 8407,
    daysAgo: 31,
  },
];

/** The other documents with their versions, the oldest first. Nobody has written down the contact page yet. */
const texts: Record<string, [title: string, ...versions: string[]]> = {
  help: [
    'Help',
    '<h2>Help</h2>\n<p>Ask Weni.</p>',
    '<h2>Help</h2>\n<p>Ask Weni first. It knows your computer.</p>',
    '<h2>Help</h2>\n<p>Ask Weni first. It knows your computer, and it can call us.</p>',
  ],
  terms: [
    'Terms of Service',
    '<h2>Terms of Service</h2>\n<p>Be kind, and pay what you ordered.</p>',
    '<h2>Terms of Service</h2>\n<p>Be kind, pay what you ordered, and keep your password to yourself.</p>',
  ],
  privacy: ['Privacy Policy', '<h2>Privacy Policy</h2>\n<p>Your messages are yours.</p>'],
  cookies: ['Cookies Policy', '<h2>Cookies Policy</h2>\n<p>One cookie keeps you signed in.</p>'],
};

export interface Published {
  title: string;
  content: string;
  /** Only what is active shows on the site. */
  status?: string;
}

/**
 * status is what was given when publishing, while is_active says whether the version shows now. An
 * active version that a newer one has replaced keeps its status but has is_active false.
 */
interface Version extends Required<Published> {
  id: number;
  version: number;
  is_active: boolean;
  updatedAt: string;
}

/** The texts that operators publish, by their key, with all their versions. The announcements are a list in JSON. */
export function createSiteDocuments(now: () => number) {
  const documents = new Map<string, Version[]>();
  const versionsOf = (key: string) => documents.get(key) ?? [];
  let lastId = 0;

  /** The newest version comes first, and takes the place of the one that was shown. */
  function publish(key: string, { title, content, status = 'active' }: Published, at = now()) {
    lastId += 1;
    const is_active = status === 'active';
    // Earlier versions are copied, not edited, so a list that versionsOf gave out before stays as
    // it was. A new version that is not active leaves the shown one in place.
    const earlier = versionsOf(key).map((one) => (is_active ? { ...one, is_active: false } : one));
    // The first entry has the highest number, so adding one is enough, and a key without versions
    // starts at 1. Ids, in contrast, count across all keys.
    const version = (earlier[0]?.version ?? 0) + 1;
    const updatedAt = new Date(at).toISOString();
    documents.set(key, [{ id: lastId, version, title, content, status, is_active, updatedAt }, ...earlier]);
    return version;
  }

  for (const [key, [title, ...versions]] of Object.entries(texts)) {
    for (const [index, content] of versions.entries()) {
      // Versions lie 20 days apart and the last is 20 days old, so the three of help are 60, 40
      // and 20 days old.
      publish(key, { title, content }, now() - (versions.length - index) * 20 * day);
    }
  }
  // Ids come from the position in the full list, before the first entry is cut off below, so an
  // announcement has the same id in both versions.
  const list = announcements.map(({ daysAgo, ...one }, index) => ({
    id: index + 1,
    ...one,
    date: new Date(now() - daysAgo * day).toISOString(),
  }));
  // Version 1 leaves out the announcement that is two days old, and version 2 brings it in.
  for (const [daysAgo, entries] of [
    [5, list.slice(1)],
    [2, list],
  ] as const) {
    const content = JSON.stringify(entries, null, 2);
    publish('announcements', { title: 'Announcements', content }, now() - daysAgo * day);
  }

  return {
    versionsOf,
    publish,
    /** What visitors read. */
    shown: (key: string) => versionsOf(key).find((version) => version.is_active),
  };
}
