const day = 86_400_000;

/** The cookie in which the page tells the stand-in where its person is. */
export const ZONE_COOKIE = 'kovalo-zone';

/** A date and a time as a clock shows them: "2027-03-05 08:15:00". */
const clockIn = (timeZone?: string) => {
  const format = new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
  return { timeZone: format.resolvedOptions().timeZone, read: (time: number | Date) => format.format(time) };
};

export type Clock = ReturnType<typeof clockIn>;

/** The clocks that people read. Who has told of no zone is where this machine is. */
export function createClocks() {
  const here = clockIn();
  const clocks = new Map<number, Clock>();
  return {
    of: (personId: number) => clocks.get(personId) ?? here,
    set(personId: number, timeZone: string | undefined) {
      if (!timeZone || clocks.get(personId)?.timeZone === timeZone) return;
      try {
        clocks.set(personId, clockIn(timeZone));
      } catch {
        // Browsers know zones that Node.js doesn't.
      }
    },
  };
}

/** When a clock shows this. */
function timeAt({ read }: Clock, shown: string) {
  const time = Date.parse(`${shown}Z`);
  return time - (Date.parse(`${read(time)}Z`) - time);
}

/** The next time at which a plan such as "0 7 * * 1-5" is due. */
export function nextDue(plan: string, clock: Clock, now: number) {
  const [minute = '', hour = '', , , weekdays = '*'] = plan.split(' ');
  const [first = 0, last = first] = weekdays === '*' ? [0, 6] : weekdays.split('-').map(Number);
  for (let ahead = 0; ; ahead += 1) {
    const date = clock.read(now + ahead * day).slice(0, 10);
    const weekday = new Date(date).getUTCDay();
    const due = timeAt(clock, `${date} ${hour.padStart(2, '0')}:${minute.padStart(2, '0')}`);
    if (due > now && first <= weekday && weekday <= last) return due;
  }
}
