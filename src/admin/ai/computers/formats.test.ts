/*
 * Compares the texts of the formatters with what operators should read, mainly at the limits where
 * a unit or a number of decimals changes. A second test sends a gappy answer through readFleet and
 * on into installedSummary.
 */
import { expect, test } from 'vitest';
import { formatCny, formatTokens, installedSummary, pricingText, providerLabel, timeLeft } from './formats';
import { readFleet } from './records';

/**
 * A fixed time is passed to timeLeft, so the results do not depend on the clock.
 */
const now = Date.parse('2026-03-05T10:00:00Z');
const minutes = (count: number) => timeLeft(now + count * 60_000, now);

// The formatters run while this table is built, so the test itself only compares two finished
// texts.
test.each([
  [formatTokens(undefined), '0'],
  [formatTokens(999), '999'],
  [formatTokens(1000), '1.0K'],
  [formatTokens(9999), '10.0K'],
  [formatTokens(10_000), '10K'],
  [formatTokens(999_999), '1000K'],
  [formatTokens(1_000_000), '1.0M'],
  [formatTokens('10000000'), '10M'],
  [formatCny(undefined), '—'],
  [formatCny(null), '—'],
  [formatCny(0), '¥0.00'],
  [formatCny(12.5), '¥12.50'],
  [formatCny(100), '¥100'],
  [formatCny(1234.56), '¥1235'],
  [timeLeft(null), '—'],
  [minutes(0), '已超时'],
  [minutes(90), '1 小时 30 分钟'],
  [minutes(24 * 60), '1 天 0 小时'],
  [providerLabel('minimax#2'), 'MiniMax（key 2）'],
  [providerLabel(''), '未应答'],
  [providerLabel('openai'), 'openai'],
  [
    pricingText({
      prices: { openai: { currency: 'USD', input: 1.25, output: 10, cacheRead: 0.1 } },
      usdCny: 7,
    }),
    'openai $1.25/$10/$0.1，（输入/输出/缓存读取，每百万 token）1 美元 = ¥7',
  ],
  [
    pricingText({ prices: { openai: { input: 1 } } }),
    'openai ¥1/—/—，（输入/输出/缓存读取，每百万 token）1 美元 = —',
  ],
])('%s', (text, expected) => expect(text).toBe(expected));

test('a fleet is read whatever its answer leaves out', () => {
  const usage = { installed: { skills: [null, { name: 'a' }], customModels: [{ capability: 'image' }] } };
  const { todo, computers } = readFleet({
    computers: [null, { teamId: 7, usage }, {}],
    todo: { resize: null },
  });
  expect(todo.resize).toEqual([]);
  // Of three entries one is left: null is no record, and {} has no teamId.
  expect(computers).toHaveLength(1);
  expect(installedSummary(computers[0]?.usage)).toBe('技能 1 · 自带模型 image');
});
