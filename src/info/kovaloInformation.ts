import type { InfoPageContent } from './infoPage';
import { cookies } from './texts/cookies';
import { guide } from './texts/guide';
import { privacy } from './texts/privacy';
import { terms } from './texts/terms';

/** The pages that are nothing but text. */
export const kovaloInformation = { guide, terms, privacy, cookies } satisfies Record<string, InfoPageContent>;
