/** The browser's own dialogs, through which many pages of the console and settings speak. */

export function tell(text: string): undefined {
  window.alert(text);
}

export const ask = (question: string) => window.confirm(question);

/** Asks for a text; nothing when the person gives none. */
export const askFor = (question: string) => window.prompt(question) || undefined;

/** The same where an empty text is an answer, too: only a cancelled question gives nothing. */
export const askForAny = (question: string, first = '') => window.prompt(question, first) ?? undefined;
