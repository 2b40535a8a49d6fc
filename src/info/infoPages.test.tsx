/*
 * Checks the information pages for complete translations, working section links, the right
 * language for visitors and users, and the help search. The translation test reads the text data
 * directly; the others render a page and look at it as a reader would, by role, label and text.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { changeLanguage } from '../core/session/language';
import { store } from '../core/session/storage';
import { signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { HelpPage } from './HelpPage';
import type { InfoText } from './infoPage';
import { kovaloInformation } from './kovaloInformation';
import { CookiesPage, PrivacyPage } from './textPages';
import { contact } from './texts/contact';
import { help, helpQuestions } from './texts/help';

/**
 * The u flag is needed for the script property. One Han character anywhere in a text is enough to
 * match.
 */
const chinese = /\p{Script=Han}/u;

test.each(Object.entries({ ...kovaloInformation, help, contact }))(
  'every text of the page %s is there in both languages',
  (name, { title, intro, sections }) => {
    const parts = sections.flatMap((one) => [one.title, ...(one.paragraphs ?? []), ...(one.items ?? [])]);
    const questions = name === 'help' ? helpQuestions.flatMap((one) => [one.question, one.answer]) : [];
    // Asks for an English half that isn't empty and has no Han character, and a second half with
    // at least one. A plain string fails too, although InfoText allows it.
    const isPair = (text: InfoText) =>
      typeof text !== 'string' && text[0] !== '' && !chinese.test(text[0]) && chinese.test(text[1]);
    // Comparing the leftovers with an empty list, rather than counting them, makes a failure print
    // the very texts that lack a translation.
    expect([title, intro, ...parts, ...questions].filter((text) => !isPair(text))).toEqual([]);
  },
);

test('a visitor reads English, whatever the browser remembers, and finds each section by its entry', () => {
  store('language', 'zh');
  show(<CookiesPage />);
  const entries = within(screen.getByRole('navigation', { name: 'On this page' })).getAllByRole('link');
  // An entry such as '/guide' has no hash and drops out. For '#section-1' the element with that id
  // is looked up and its heading taken; getByRole throws unless there is exactly one, so a broken
  // link fails here.
  const sections = entries.flatMap((entry) => {
    const target = entry.getAttribute('href')?.match(/^#(.+)/)?.[1];
    return target ? [within(document.getElementById(target) as HTMLElement).getByRole('heading')] : [];
  });
  // The page's section entries come before the fixed links, so the first four entries must be its
  // sections. Adding a section to the cookies text means raising the 4.
  expect(sections.map((heading) => heading.textContent)).toEqual(
    entries.slice(0, 4).map((entry) => entry.textContent),
  );
  screen.getByText(new RegExp(`clear the data of ${window.location.host}`));
});

test('a user reads a page in their language, also when they change it', async () => {
  signInAs('Jun');
  show(<PrivacyPage />);
  await screen.findByRole('heading', { name: '你的 AI，你的信息' });
  // act lets React finish redrawing before the next line, which looks for the English heading at
  // once instead of waiting.
  await act(() => changeLanguage('en'));
  screen.getByRole('heading', { name: 'Your AI. Your information.' });
});

test.each([
  ['Mira', 'Search help', 'No matching questions.'],
  ['Jun', '搜索帮助', '没有匹配的问题'],
])('the help of %s has an answer for each word that its search field names', async (who, label, nothing) => {
  signInAs(who);
  const { user } = show(<HelpPage />);
  const field = await screen.findByLabelText<HTMLInputElement>(label);
  // Counts the buttons of the whole document, so it equals the number of questions only while each
  // fold has one button and the page has no others.
  const questions = () => screen.queryAllByRole('button').length;
  expect(questions()).toBe(8);
  // Takes the words from the placeholder itself: 'Search connection, memory, language…' loses its
  // first word and the ellipsis and splits into three. The Chinese one splits at '、'. A word that
  // is added there must have an answer, and the count of 3 below must follow.
  const words = field.placeholder.replace(/^Search |^搜索|…$/g, '').split(/, |、/);
  expect(words).toHaveLength(3);
  for (const word of words) {
    await user.clear(field);
    // Capitals and outer spaces must not matter. The bounds then ask for at least one hit, but
    // fewer than all 8, so a search that filters nothing fails as well.
    await user.type(field, `  ${word.toUpperCase()} `);
    expect(questions(), word).toBeGreaterThan(0);
    expect(questions(), word).toBeLessThan(8);
  }
  // The field isn't cleared first, so this is appended to the last word and its trailing space,
  // and the combined text matches nothing.
  await user.type(field, 'xyz');
  expect(questions()).toBe(0);
  screen.getByText(new RegExp(nothing));
});

test('an opened answer stays open while its question is in the list', async () => {
  const { user } = show(<HelpPage />);
  const question = () => screen.getByRole('button', { name: 'How do memories differ from messages?' });
  await user.click(question());
  await user.type(screen.getByLabelText('Search help'), 'memor');
  screen.getByText(/^Messages are what was written/);
  // Adds three letters and deletes them again, so the field ends at 'memor' as before. In between
  // nothing matches and the fold is unmounted, which is why the question returns closed.
  await user.type(screen.getByLabelText('Search help'), 'xyz{Backspace>3/}');
  await waitFor(() => expect(question().getAttribute('aria-expanded')).toBe('false'));
});
