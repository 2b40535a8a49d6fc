/*
 * Checks the helpers for routes and texts against a snapshot that went through readGateway, as the
 * page's own does.
 */
import { expect, test } from 'vitest';
import { readGateway } from './gateway';
import { chainOf, choiceOf, moved, providersFor } from './routes';
import { monthTotalText, outcomeOf } from './texts';

/**
 * The nulls are there on purpose: a model, a provider and a route that the reader has to cope
 * with.
 */
const gateway = readGateway({
  providers: {
    north: { label: 'North', capabilities: { chat: { models: ['a', null], defaultModel: 'a' } } },
    reel: { label: 'Reel', configured: true, capabilities: { video: { models: ['r'] } } },
    odd: null,
  },
  routes: [
    { capability: 'video', provider: 'reel', model: 'r', enabled: '1' },
    null,
    { capability: 'chat', provider: 'north', model: 'a', enabled: 0 },
    { capability: 'video', provider: 'reel', model: null, enabled: 2 },
  ],
});

// North is offered although it isn't configured. Reel names no default model, so choosing it
// leaves the model empty.
test('helpers take the providers and models of chat; another provider brings its own model', () => {
  expect(providersFor(gateway, 'helper_chat')).toEqual(['north']);
  expect(providersFor(gateway, 'music')).toEqual([]);
  expect(choiceOf(gateway, 'helper_chat', 'north')).toEqual({ provider: 'north', model: 'a' });
  expect(choiceOf(gateway, 'video', 'reel')).toEqual({ provider: 'reel', model: '' });
});

// The chat route stays out of the video chain. Of the enabled values, "1" counts as on and 2 as
// off, and a null model becomes an empty text.
test('a chain keeps its order, and rows move past each other but not over its ends', () => {
  const chain = chainOf(gateway, 'video');
  expect(chain.map(({ model, enabled }) => [model, enabled])).toEqual([
    ['r', true],
    ['', false],
  ]);
  const models = (index: number, by: -1 | 1) => moved(chain, index, by).map(({ model }) => model);
  expect([models(0, 1), models(1, -1), models(0, -1), models(1, 1)]).toEqual([
    ['', 'r'],
    ['', 'r'],
    ['r', ''],
    ['r', ''],
  ]);
});

// 1240 ms round to 1.2 seconds. A time of 0 is still told, while a missing one is left out.
test.each([
  [{ ok: true, ms: 1240, note: '任务已提交' }, '测试结果：成功，耗时 1.2 秒（任务已提交）'],
  [{ ok: false, code: 'PROVIDER_TIMEOUT', ms: 0 }, '测试结果：失败 PROVIDER_TIMEOUT，耗时 0.0 秒'],
  [{}, '测试结果：失败 '],
])('the outcome of %o', (result, text) => {
  expect(outcomeOf(result)).toBe(text);
});

// 150 seconds are 2.5 minutes and show as 3; the 150 images stay as they are.
test('speech is counted in minutes', () => {
  expect(monthTotalText({ capability: 'speech', units: '150', teams: 2 })).toBe('语音 3 分钟（2 个空间）');
  expect(monthTotalText({ capability: 'image', units: 150, teams: 2 })).toBe('生图 150（2 个空间）');
});
