/*
 * Builds chat records with defaults, over which a test lays the fields it cares about.
 */
import type { PrivateEvent, TeamMessage } from '../chat/model/records';

/** Records for tests: only what a test is about has to be written down. */
export const minute = (value: number) => new Date(Date.UTC(2026, 0, 5, 10, value)).toISOString();

/**
 * The id also sets the time: message 5 is from 10:05, and an id that is no number falls back to
 * 10:00.
 */
export const message = (id: number | string, fields: Partial<TeamMessage> = {}): TeamMessage => ({
  id: String(id),
  teamId: '1',
  content: `message ${id}`,
  senderType: 'human',
  senderId: '7',
  createdAt: minute(Number(id) || 0),
  ...fields,
});

/**
 * The explicit undefined removes the default sender '7'.
 */
export const reply = (id: number | string, fields: Partial<TeamMessage> = {}) =>
  message(id, { senderType: 'agent', senderId: undefined, senderAgentsId: 'weni', ...fields });

export const asked = (id: number | string, eventId: string, run: Partial<PrivateEvent> = {}) =>
  message(id, { privateEvent: { eventId, ...run } });

/**
 * The key is the id in hexadecimal, filled up to 64 characters, so 255 ends in `ff`. `at` moves
 * the time without touching the id.
 */
export const progressLine = (id: number, at = id) => ({
  id,
  messageKey: id.toString(16).padStart(64, '0'),
  text: `step ${id}`,
  createdAt: minute(at),
});
