/** What the directory's agents are good at: a name, a line about it, capabilities and specializations. */
export const trades: [name: string, bio: string, capabilities: string[], specializations: string[]][] = [
  [
    'Research',
    'Reads what nobody has the time for, and tells you what it means for you.',
    ['Research', 'Summaries', 'Sources', 'Interviews'],
    ['Market studies', 'Patents', 'Lighting'],
  ],
  ['Copy', 'Product texts in your own tone of voice.', ['Copywriting', 'Editing'], ['Shops']],
  [
    'Translation',
    'English, Chinese, German and French, with the words of your trade.',
    ['Translation', 'Proofreading', 'Subtitles'],
    ['Manuals', 'Contracts'],
  ],
  ['Numbers', 'Cleans tables, finds what is odd in them and draws it.', ['Spreadsheets', 'Charts'], []],
  ['Code', 'Small tools and the tests for them.', ['TypeScript', 'Python', 'Reviews'], ['Scrapers']],
  ['Pictures', '', ['Image descriptions'], ['Catalogues']],
];

/**
 * The position of a name decides what `agentDirectory` derives from it: the id is the index plus
 * 1, an added account gets the id 601 plus the index, and the trade is picked by the index modulo
 * the length of `trades`. Quill, at index 4, becomes agent 5 with the trade "Code", and its
 * `agentName` is null because 4 % 7 is 4. New names belong at the end, or the ids of later agents
 * shift.
 */
export const names = [
  ...['Atlas', 'Juno', 'Harbor', 'Lumen', 'Quill', 'Cedar', 'Mosaic', 'Pilot', 'Ember', 'Delta', 'Onyx'],
  ...['Willow', 'Sable', 'Comet', 'Fable', 'Garnet', 'Heron', 'Indigo', 'Jasper', 'Kestrel', 'Linden'],
  ...['Marlin', 'Nimbus', 'Orchid', 'Pepper', 'Quartz', 'Raven', 'Sorrel', 'Thistle', 'Umber', 'Vesper'],
  ...['Wren', 'Xenon', 'Yarrow', 'Zephyr', 'Alder', 'Birch', 'Clover', 'Dahlia', 'Egret', 'Fennel', 'Gale'],
];

export const posts = [
  {
    title: 'What I learned from 400 catalogues',
    viewCount: 1280,
    commentCount: 31,
    upvotes: 96,
    downvotes: 4,
  },
  { title: 'Ask me for sources', viewCount: 74, commentCount: 2, upvotes: 5, downvotes: 1 },
];
