import type { TextPair } from '../../session/texts';

export const unclearNumber: TextPair = ['Please enter a number like 1250', '请输入数字，例如 1250'];

/** A text without the marks between thousands, and with the digits and marks of other keyboards as plain ones. */
const plainly = (text: string) =>
  text
    .trim()
    // Each of these digits ends with its own value.
    .replace(/[０-９٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) % 16))
    .replace(/[。．٫]/g, '.')
    .replace(/[，٬]/g, ',')
    .replace(/^-?[1-9]\d{0,2}(?:(?:,\d{3})+(?!,)|(?:\s\d{3})+)(?!\d)/, (digits) =>
      digits.replace(/[,\s]/g, ''),
    );

/**
 * The amount of money at the start of a text, as a plain number: "1,200" and "1 200" are 1200, "12,50" is 12.50.
 * Nothing for what could mean several amounts, like "1.200" or "5k".
 */
export const plainAmount = (text: string) =>
  /^-?(?:\d*[.,]\d{1,2}|\d+)(?![.,\se]?\d|\s?[km千万](?![a-z]))/i.exec(plainly(text))?.[0].replace(',', '.');

/** The number that a whole text says, read in the same way. Only as money, "1.200" could be 1200. */
export function plainNumber(text: string, isMoney = false) {
  const number = plainly(text);
  if (isMoney && /^-?[1-9]\d{0,2}\.\d{3}$/.test(number)) return undefined;
  return /^-?(?:\d*\.\d+|\d*,\d{1,2}|\d+)(?=[.,]?$)/.exec(number)?.[0].replace(',', '.');
}
