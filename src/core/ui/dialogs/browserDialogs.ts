/** The browser's own dialogs, through which many pages of the console, the markets and settings speak. */

export function tell(text: string): undefined {
  window.alert(text);
}

export const ask = (question: string) => window.confirm(question);

/** Asks for a text, with a first one in the field; null when dismissed. Whatever somebody writes needs `withTyped`. */
export const askFor = (question: string, first?: string) => window.prompt(question, first);

/** For `useAction`: the browser asks, and it tells what became of it. */
export const spoken = { confirm: ask, report: tell };
