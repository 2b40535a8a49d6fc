import { type DateValue, formatParts } from '../../core/ui/texts/dates';

/** An amount as a number or a text: "12.50". */
export const decimal = (amount: unknown) => (Number(amount) || 0).toFixed(2);

/** An amount with its currency: "US$12.50". */
export const usd = (amount: unknown) => `US$${decimal(amount)}`;

/** A number as the browser writes it: "1,234.5", with three decimals at most. */
export const grouped = (value: unknown) => (Number(value) || 0).toLocaleString();

/** An amount as the browser writes it: "US$1,234.5". */
export const usdGrouped = (amount: unknown) => `US$${grouped(amount)}`;

/** Day and time in Shanghai, wherever the operator is. */
export const shanghaiTime = (value: DateValue) => formatParts(value, 'zh', { timeZone: 'Asia/Shanghai' });
