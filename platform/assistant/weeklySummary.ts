import type { Space } from '../store.ts';

const day = 86_400_000;

/** What the assistant writes about the last full week, Monday to Sunday, where there is a studio to write about. */
export function weeklySummaryOf({ id }: Space, now: number) {
  if (id !== 11 && id !== 12) return null;
  const date = (time: number) => new Date(time).toISOString().slice(0, 10);
  const sunday = now - (new Date(now).getUTCDay() || 7) * day;
  return {
    weekStart: date(sunday - 6 * day),
    weekEnd: date(sunday),
    content:
      'A week for the arc lamp: the dimmer no longer flickers, and the first twelve are packed.\nThe bees had two visits; hive 3 needs another frame.',
    highlights: ['Arc lamp is ready', '12 parcels sent', 'Lisbon order confirmed'],
    keyDecisions: ['The smoked glass stays, the clear one goes', 'No more fairs before September'],
  };
}
