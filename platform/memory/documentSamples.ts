/** A paragraph of a document, and where it stands. */
export interface Passage {
  text: string;
  page?: number;
  section?: string;
}

/** What a search finds in documents that the stand-in can't read. */
export const mountingGuide: readonly Passage[] = [
  {
    page: 2,
    section: 'Before you begin',
    text: 'Switch off the fuse and check that the wires carry no current. The wall light weighs 2.4 kg: use the long screws in brick and the brass anchors in plaster.',
  },
  {
    page: 3,
    section: 'Height',
    text: 'Mount the arm 165 cm above the floor. Beside a bed 120 cm are enough, so that the light falls on the page and not into the eyes.',
  },
  {
    page: 5,
    section: 'Dimmer',
    text: 'The wall light works with every 0–10 V dimmer. Below 10 % the glass may flicker for a second; that is no fault. Linen shades take bulbs of up to 8 watts, smoked glass up to 12 watts.',
  },
  {
    page: 6,
    section: 'Care',
    text: 'Dust the linen with a soft brush. Brass darkens with time; a drop of lemon brings the shine back.',
  },
];

/** The documents that a space begins with. */
export const firstDocuments = [
  { name: 'Price list of the workshop (draft).csv', size: 48_310, passages: [], daysAgo: 3 },
  {
    name: 'Wall light: mounting guide.pdf',
    size: 1_843_200,
    summary:
      'How to mount the wall light, which dimmers and bulbs fit, and how to look after linen and brass.',
    passages: mountingGuide,
    daysAgo: 12,
  },
];
