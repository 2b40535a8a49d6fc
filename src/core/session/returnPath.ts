/** Where a sign-in leads: the `return` of the query when it stays on this origin, else the given path. */
export function returnPath(query: string, fallback: string): string {
  const wanted = new URLSearchParams(query).get('return');
  if (!wanted?.startsWith('/')) return fallback;
  try {
    return new URL(wanted, window.location.origin).origin === window.location.origin ? wanted : fallback;
  } catch {
    return fallback;
  }
}
