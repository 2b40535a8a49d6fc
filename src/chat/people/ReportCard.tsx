/*
 * Lays out a written report: a card with title, note and text, and below it optional lists of
 * short texts. `ReportTexts` takes a value of unknown shape, reduces it to distinct strings and
 * draws nothing if none remain, so callers can pass on server data as it is.
 */
import type { ReactNode } from 'react';
import { listOf } from '../../core/records';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';

interface ReportCardProps {
  title: string;
  /** Stands opposite the title. */
  note: string;
  /**
   * Plain text, not markup. Its line breaks are kept, while runs of spaces collapse into one.
   */
  content: string;
  children: ReactNode;
}

/** What was written about a day or a week. */
export const ReportCard = ({ title, note, content, children }: ReportCardProps) => (
  <Card as="article">
    <header className="flex flex-wrap items-baseline justify-between gap-x-4 gap-y-1 tabular-nums">
      <h4 className="font-semibold">{title}</h4>
      <p className="text-[13px] text-kv-muted">{note}</p>
    </header>
    <p className="mt-4 whitespace-pre-line wrap-anywhere text-kv-body">{content}</p>
    {children}
  </Card>
);

/**
 * The `*:` classes style the direct children, so the list items need no classes of their own.
 */
const looks = {
  chips: 'flex flex-wrap gap-1.5 text-[13px] *:rounded-xl *:bg-kv-chip *:px-2.5 *:py-1',
  points: 'list-disc space-y-1 pl-5',
};

interface ReportTextsProps {
  title?: string;
  texts: unknown;
  look: keyof typeof looks;
}

/** The short texts of a report, if it has any. */
export function ReportTexts({ title, texts, look }: ReportTextsProps) {
  // Entries that are not strings are dropped, and repeats are merged because the text serves as
  // the React key. ['a', 3, 'a'] leaves just ['a'], in the order of first appearance.
  const known = [...new Set(listOf(texts).filter((text) => typeof text === 'string'))];
  // Returns before the heading, so no title stands above an empty list.
  if (known.length === 0) return null;
  return (
    <>
      {title && <h5 className="mt-5 text-sm font-semibold">{title}</h5>}
      <ul className={mergeClasses('mt-2 wrap-anywhere text-kv-body', !title && 'mt-4', looks[look])}>
        {known.map((text) => (
          <li key={text}>{text}</li>
        ))}
      </ul>
    </>
  );
}
