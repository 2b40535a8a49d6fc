/** The time until a space is disbanded: "5h 7m", "Expired", or nothing without a date. */
export function dismissCountdown(date: Date | string | number | null | undefined, now: number) {
  if (!date) return undefined;
  const left = new Date(date).getTime() - now;
  if (!(left > 0)) return 'Expired';
  const minutes = Math.floor(left / 60_000);
  return `${Math.floor(minutes / 60)}h ${minutes % 60}m`;
}
