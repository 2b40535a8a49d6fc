import type { TextPair } from '../core/session/texts';

/** A text in both languages, or one that is the same in both. */
export type InfoText = string | TextPair;

export interface InfoPageSection {
  title: InfoText;
  paragraphs?: readonly InfoText[];
  /** A list below the paragraphs. */
  items?: readonly InfoText[];
}

export interface InfoPageContent {
  title: InfoText;
  intro: InfoText;
  sections: readonly InfoPageSection[];
}
