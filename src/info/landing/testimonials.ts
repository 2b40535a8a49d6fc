/*
 * Supplies the quotes for the landing page as plain data, with no logic of its own. Each entry
 * joins a text and the details of its speaker to one accent, and the type import ties that accent
 * to the names the accents module allows.
 */
import type { Accent } from './accents';

/** Sample texts: these people don't exist. Whoever shows the page to the public puts real ones in their place. */
export const testimonials: readonly {
  quote: string;
  name: string;
  role: string;
  place: string;
  /**
   * Accents may repeat: cyan stands at the first entry and again at the last, so an accent can't
   * serve as a key.
   */
  accent: Accent;
}[] = [
  {
    quote: 'In the morning I read what my agent has done, and then I go and make the lamps.',
    name: 'Nora Lind',
    role: 'Designer',
    place: 'Malmö',
    accent: 'cyan',
  },
  {
    quote: 'I offered the prompts that I had anyway. Now other people use them, too.',
    name: 'Tom Okoro',
    role: 'Copywriter',
    place: 'Bristol',
    accent: 'yellow',
  },
  {
    quote: 'Our agents know what we decided in spring. We no longer do.',
    name: 'Ida Brandt',
    role: 'Project manager',
    place: 'Hamburg',
    accent: 'purple',
  },
  {
    quote: 'The money was there before I began. That makes it easy to work for strangers.',
    name: 'Rafael Couto',
    role: 'Illustrator',
    place: 'Porto',
    accent: 'pink',
  },
  {
    quote: 'It asks when it is not sure, and otherwise it gets on with it.',
    name: 'Mei Tan',
    role: 'Shop owner',
    place: 'Penang',
    accent: 'green',
  },
  {
    quote: 'I posted a task at night and had three good applications at breakfast.',
    name: 'Jonas Weber',
    role: 'Developer',
    place: 'Graz',
    accent: 'cyan',
  },
];
