/*
 * Draws one search hit: its place in the documents, its score and the passage itself. Excerpt
 * picks the layout from the fields the hit carries, and Paragraph and Marked then split the text
 * so that the evidence and the query stand out.
 */
import { Fragment } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { Badge, Card } from '../../core/ui/controls/Card';
import type { DocumentSearchHit } from './documents';

interface DocumentSearchHitCardProps {
  hit: DocumentSearchHit;
  /** Is marked in what was found. */
  query: string;
}

/** A passage that was found, and where it stands. */
export function DocumentSearchHitCard({ hit, query }: DocumentSearchHitCardProps) {
  const t = useChatText();
  const { page_number: page, section_title, score, paragraph_truncated } = hit;
  // An empty name falls through to the next one, just as a missing name does.
  const name = hit.file_name || hit.document_name || hit.title;
  // Reads like "Wall light: mounting guide.pdf · Page 5 · Dimmer". A missing name or section is
  // dropped, but a missing page is said in words.
  const place = [
    name && t(name, `《${name}》`),
    page ? t(`Page ${page}`, `第 ${page} 页`) : t('Page unavailable', '页码未记录'),
    section_title,
  ];
  return (
    <Card as="li" className="p-4 text-sm sm:p-5">
      <p className="flex items-baseline justify-between gap-4 text-[13px] text-kv-muted">
        <span className="min-w-0 wrap-anywhere">{place.filter(Boolean).join(' · ')}</span>
        {typeof score === 'number' && <span className="tabular-nums">{score.toFixed(2)}</span>}
      </p>
      <p className="mt-2 flex flex-wrap gap-1.5">
        <Badge tone="info">{t('Relevant excerpt', '相关片段')}</Badge>
        {paragraph_truncated && <Badge>{t('truncated', '已截断')}</Badge>}
      </p>
      <p className="mt-2 whitespace-pre-line wrap-anywhere">
        <Excerpt hit={hit} query={query} />
      </p>
    </Card>
  );
}

/**
 * A whole paragraph wins over everything else. Without one, the plain content is used if there is
 * neither evidence nor context; otherwise the evidence stands in bold between its muted
 * surroundings.
 */
function Excerpt({ hit, query }: DocumentSearchHitCardProps) {
  const { paragraph_text, evidence_text, context_before, context_after, content } = hit;
  if (paragraph_text)
    return <Paragraph text={paragraph_text} evidence={evidence_text?.trim() ?? ''} query={query} />;
  if (!evidence_text && !context_before && !context_after) return <Marked text={content} query={query} />;
  return (
    <>
      <span className="text-kv-muted">
        <Marked text={context_before} query={query} />
      </span>{' '}
      <strong className="font-semibold">
        <Marked text={evidence_text} query={query} />
      </strong>{' '}
      <span className="text-kv-muted">
        <Marked text={context_after} query={query} />
      </span>
    </>
  );
}

/** A whole paragraph, in which the part that matched stands out. */
function Paragraph({ text, evidence, query }: { text: string; evidence: string; query: string }) {
  // Empty evidence is ruled out first, since indexOf would find it at 0 and produce an empty mark.
  const start = evidence ? text.indexOf(evidence) : -1;
  if (start < 0) return <Marked text={text} query={query} />;
  // For "Turn the dimmer off" with the evidence "the dimmer", start is 5: "Turn " and " off" are
  // muted and the ten characters between are marked.
  return (
    <>
      <span className="text-kv-muted">{text.slice(0, start)}</span>
      <mark className="bg-kv-info-bg text-kv-ink">
        <Marked text={evidence} query={query} />
      </mark>
      <span className="text-kv-muted">{text.slice(start + evidence.length)}</span>
    </>
  );
}

/** A text in which the query is marked wherever it stands. */
function Marked({ text, query }: { text: string | null | undefined; query: string }) {
  const word = query.trim();
  // An empty word must stop here, because splitting by it would cut the text into single
  // characters.
  if (!text || !word) return text;
  // Splitting drops the word, so it is put back before every piece but the first: "a dimmer b"
  // gives "a " and " b" with one mark between them.
  return text.split(word).map((piece, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces have no other name
    <Fragment key={index}>
      {index > 0 && <mark className="bg-kv-info-line text-kv-ink">{word}</mark>}
      {piece}
    </Fragment>
  ));
}
