import { isConsole } from '../../features';
import { readStored } from '../../session/storage';
import { unsentTexts, writingOperator } from '../../session/unsentTexts';
import { askFor, tell } from './browserDialogs';

export interface Prompt {
  question: string;
  /** Names the decision and its record among all that somebody decides: "rejection of report 7"; or each of its records. */
  place: string | string[];
  /** What stands there before anybody has typed. */
  first?: string;
  /** An empty text is an answer, too, or even that there is none. */
  mayBe?: 'empty' | 'dismissed';
  /** Told where an answer is missing. */
  missing?: string;
}

/**
 * For work that begins with a text in the browser's own dialog. Until the work has succeeded, what was typed stands there
 * at the next try. Gives `false` where nothing was typed, as work does that has failed.
 */
export async function withTyped<Result>(
  { question, place, first = '', mayBe, missing }: Prompt,
  work: (text: string | null) => Promise<Result>,
): Promise<Result | false> {
  const texts = unsentTexts(isConsole() ? writingOperator() : (readStored('userId') ?? ''));
  const places = [place].flat();
  const keep = (typed: string) => {
    for (const one of places) texts.set(one, typed);
  };
  const text = askFor(question, places.map(texts.get).find(Boolean) || first);
  if (text !== null) keep(text);
  if (text === null ? mayBe !== 'dismissed' : !text && !mayBe) {
    if (missing) tell(missing);
    return false;
  }
  const result = await work(text);
  if (result !== false) keep('');
  return result;
}
