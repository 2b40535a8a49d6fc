/*
 * Checks that a computer's state offers linking a first server, replacing one, or neither. Every
 * row runs both predicates, so a state that offered both at once would fail.
 */
import { expect, test } from 'vitest';
import { isLinkable, isReplaceable } from './detail';
import type { ComputerDetail } from './records';

const manual = { provisioning: 'manual' };
/**
 * The generation is a number on the computer and text on its server, so this row passes only if
 * both are compared as text.
 */
const simulated = { generation: 2, instances: [{ id: 1, generation: '2', provider: 'simulated' }] };

test.each<[state: string, more: object, offers: 'link' | 'replace' | 'nothing']>([
  ['queued', manual, 'link'],
  ['binding', manual, 'nothing'],
  ['provisioning', { readyAt: '2026-03-05', ...manual }, 'replace'],
  ['active', manual, 'replace'],
  ['suspended', {}, 'replace'],
  ['queued', {}, 'link'],
  ['provisioning', simulated, 'link'],
  ['provisioning', { ...simulated, generation: 3 }, 'nothing'],
  ['deleted', manual, 'nothing'],
])('a computer that is %s, with %o, offers: %s', (state, more, offers) => {
  const computer = { teamId: 7, state, instances: [], events: [], ...more } as ComputerDetail;
  const offered = [isLinkable(computer) && 'link', isReplaceable(computer) && 'replace'].filter(Boolean);
  expect(offered).toEqual(offers === 'nothing' ? [] : [offers]);
});
