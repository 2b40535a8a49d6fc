import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { plainClient } from '../api/authClient';
import { emitApp, onAppEvent } from '../realtime/events';
import { session, useSession } from './session';
import { store } from './storage';
import { type Language, storedLanguage, type Text, textIn } from './texts';
import { userIdOf } from './user';

interface LanguageState {
  language: Language;
  /** The text of the last failed save, or the empty text. */
  error: string;
  /** The user has chosen a language. */
  hasPreference: boolean;
}

interface LanguagePreference {
  language: Language;
  hasPreference?: boolean;
}

const unknown: LanguageState = { language: 'en', error: '', hasPreference: false };
const preference = createStore<LanguageState>(() => unknown);

const isLanguage = (value: unknown): value is Language => value === 'en' || value === 'zh';

/** Goes up whenever an answer that is still on its way must no longer count. */
let generation = 0;
let pendingSaves = 0;
let lastSave: Promise<void> = Promise.resolve();

const currentUser = () => userIdOf(session.getState().user);

const askServer = () => plainClient.get<LanguagePreference>('/kovalo/preferences');

async function load() {
  if (pendingSaves > 0) return;
  const asked = generation;
  try {
    const { data } = await askServer();
    if (asked !== generation || pendingSaves > 0 || !isLanguage(data?.language)) return;
    preference.setState({ language: data.language, hasPreference: data.hasPreference === true });
    remember(data.language);
  } catch {
    // The language stays as it is.
  }
}

const remember = (language: Language) => {
  try {
    store('language', language);
  } catch {
    // Without storage the choice lasts as long as the page.
  }
};

/** Keeps the signed-in user's language up to date, until the returned stop. */
export function followLanguage(): () => void {
  let user: string | undefined;
  const onUser = () => {
    if (user === currentUser()) return;
    user = currentUser();
    generation += 1;
    pendingSaves = 0;
    preference.setState(unknown);
    if (user) void load();
  };
  const onReturn = () => {
    if (user && document.visibilityState === 'visible') void load();
  };
  const stops = [
    session.subscribe(onUser),
    onAppEvent('kovalo-language-changed', (language) => {
      if (!user || !isLanguage(language)) return;
      generation += 1;
      preference.setState({ language, hasPreference: true });
      remember(language);
    }),
  ];
  window.addEventListener('focus', onReturn);
  document.addEventListener('visibilitychange', onReturn);
  onUser();
  return () => {
    window.removeEventListener('focus', onReturn);
    document.removeEventListener('visibilitychange', onReturn);
    for (const stop of stops) stop();
  };
}

async function save(language: Language) {
  const { data } = await plainClient.patch<LanguagePreference>('/kovalo/preferences', { language });
  if (data?.language !== language) throw new Error('The server kept another language.');
}

/** Shows the chosen language at once and saves it after every earlier choice. */
export async function changeLanguage(language: Language) {
  if (!isLanguage(language)) return;
  preference.setState({ error: '' });
  emitApp('kovalo-language-changed', language);
  const chosen = generation;
  const user = currentUser();
  pendingSaves += 1;
  lastSave = lastSave.then(async () => {
    if (user !== currentUser()) return;
    try {
      await save(language);
    } catch {
      if (user === currentUser() && chosen === generation) {
        const t = textIn(language);
        preference.setState({
          error: t('Could not save the language. Please retry.', '语言保存失败，请重试。'),
        });
      }
    } finally {
      if (user === currentUser()) pendingSaves -= 1;
    }
  });
  await lastSave;
}

/** The signed-in user's language; English while nobody is signed in. */
export function useLanguage() {
  return { ...useStore(preference), changeLanguage };
}

/** The language for screens that are seen signed in and signed out. */
export function useUiLanguage(): Language {
  const signedIn = useSession((state) => state.user !== null);
  const { language } = useStore(preference);
  return signedIn ? language : storedLanguage();
}

/** The texts of a screen, in the user's language or in the given one. */
export function useText(language?: Language): Text {
  const own = useUiLanguage();
  return textIn(language ?? own);
}
