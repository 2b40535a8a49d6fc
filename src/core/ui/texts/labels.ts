import type { TextPair } from '../../session/texts';
import type { BadgeTone } from '../controls/Card';

type Row = readonly [english: string, chinese: string, tone?: BadgeTone];

/** What the values of a field read, and the tones of their badges: `{ paid: ['Paid', '已支付', 'ok'] }`. */
export type Labels = Record<string, Row>;

export interface Label {
  text: TextPair;
  tone: BadgeTone | undefined;
}

/** The label of a value. One that the table doesn't know reads like `unknown`, shows `itself`, or has no label. */
export function labelOf(labels: Labels, value: unknown, unknown: Row): Label;
export function labelOf(labels: Labels, value: unknown, unknown?: 'itself'): Label | undefined;
export function labelOf(labels: Labels, value: unknown, unknown?: Row | 'itself'): Label | undefined {
  const key = String(value ?? '');
  const itself: Row | undefined = key ? [key, key] : undefined;
  const row = Object.hasOwn(labels, key) ? labels[key] : unknown === 'itself' ? itself : unknown;
  return row && { text: [row[0], row[1]], tone: row[2] };
}
