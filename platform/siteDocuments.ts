/*
 * Turns a fixed list of announcements into a document with real dates, and answers requests for
 * documents by their key. The dates are worked out once, when the map is made; the route then
 * looks into the map that the platform holds.
 */
import { done, refuse } from './answers.ts';
import type { Feature } from './platform.ts';

const day = 86_400_000;

/**
 * Neither sorted by age nor with the pinned ones first: the ids follow this order, so a new entry
 * anywhere but at the end renumbers those after it.
 */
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

/** The texts that operators publish, by their key. The announcements are a list in JSON. */
export function createSiteDocuments(now: () => number) {
  // `daysAgo` is taken out here so that only the date made from it is published. The first entry
  // gets id 1 and a date two days before now.
  const list = announcements.map(({ daysAgo, ...one }, index) => ({
    id: index + 1,
    ...one,
    date: new Date(now() - daysAgo * day).toISOString(),
  }));
  // The list is a string inside the document, so whoever reads `content` has to parse it
  // separately.
  return new Map([['announcements', { title: 'Announcements', content: JSON.stringify(list) }]]);
}

export const siteDocuments: Feature = (api, platform) => {
  api.get('/documents/:key', (c) =>
    done(c, platform.siteDocuments.get(c.req.param('key')) ?? refuse(404, 'This document does not exist.')),
  );
};
