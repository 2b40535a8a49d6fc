import type { TextPair } from '../../session/texts';

export const unclearAmount: TextPair = ['Please enter valid amount', '请输入有效金额'];

/**
 * The amount of money at the start of a text, as a plain number: "1,200" and "1 200" are 1200, "12,50" is 12.50.
 * Nothing for what could mean several amounts, like "1.200" or "5k".
 */
export function plainAmount(text: string): string | undefined {
  const ungrouped = text
    .trim()
    .replace(/^-?[1-9]\d{0,2}(?:(?:,\d{3})+(?!,)|(?:\s\d{3})+)(?!\d)/, (digits) =>
      digits.replace(/[,\s]/g, ''),
    );
  const amount = /^-?(?:\d*[.,]\d{1,2}|\d+)(?![.,\se]?\d|\s?[km千万](?![a-z]))/i.exec(ungrouped)?.[0];
  return amount?.replace(',', '.');
}
