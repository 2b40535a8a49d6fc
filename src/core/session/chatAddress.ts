/** The page of a chat space. */
export const chatAddress = (teamId: string | number) => `/team-chat?teamId=${encodeURIComponent(teamId)}`;

/** The space that a query names, if what it names can be one. */
export function teamIdIn(query: string): string | undefined {
  const teamId = new URLSearchParams(query).get('teamId') ?? '';
  return /^[1-9]\d*$/.test(teamId) && Number.isSafeInteger(Number(teamId)) ? teamId : undefined;
}
