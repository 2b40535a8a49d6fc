import { unsentTexts, writingOperator } from '../../core/session/unsentTexts';
import { askFor } from '../../core/ui/dialogs/browserDialogs';

export interface Prompt {
  question: string;
  /** Names the decision and its record among all of the console: "rejection of report 7". */
  place: string;
  /** An empty text is an answer, too. */
  mayBeEmpty?: boolean;
}

/**
 * For work that begins with a text from the operator, in the browser's own dialog. Until the work has succeeded, what was
 * typed stands there at the next try. Gives `false` where nothing was typed.
 */
export async function withTyped(
  { question, place, mayBeEmpty = false }: Prompt,
  work: (text: string) => Promise<boolean>,
) {
  const texts = unsentTexts(writingOperator());
  const text = askFor(question, texts.get(place));
  if (text === null || (!text && !mayBeEmpty)) return false;
  texts.set(place, text);
  if (await work(text)) texts.set(place, '');
  return true;
}
