import { readStored } from './storage';

export type Language = 'en' | 'zh';

/** Any language code, as one of the two that the program speaks. */
const toLanguage = (code: unknown): Language =>
  typeof code === 'string' && code.toLowerCase().startsWith('zh') ? 'zh' : 'en';

/** The language of the last user of this browser. */
export const storedLanguage = (): Language => (readStored('language') === 'zh' ? 'zh' : 'en');

/** An English text and its Chinese form, for tables of texts: `t(...pair)`. */
export type TextPair = readonly [english: string, chinese: string];

/** Picks from pairs of texts: `t('Sign in', '登录')`. */
export const textIn = (language: Language) => (english: string, chinese: string) =>
  language === 'zh' ? chinese : english;

export type Text = ReturnType<typeof textIn>;

export const pageLanguage = () => toLanguage(document.documentElement.lang);

/** A text in the language of the page that is open, for what speaks below the screens. */
export const pageText: Text = (english, chinese) => textIn(pageLanguage())(english, chinese);
