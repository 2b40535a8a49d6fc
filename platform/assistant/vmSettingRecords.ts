import type { Space } from '../store.ts';

/** What the owners of AI computers have set. In a new space the guardian decides routine requests, and no persona is chosen. */
export function createVmSettings(opened: number) {
  const settings = new Map<number, ReturnType<typeof standard>>();
  function standard({ createdAt }: Space) {
    const isNew = Date.parse(createdAt) >= opened;
    return {
      proactiveEnabled: true,
      guardianAutoApprovalEnabled: isNew,
      guardianAutoApprovalAvailable: true,
      uiDismissals: (isNew ? {} : { personaChosenByUser: true }) as Record<string, unknown>,
    };
  }
  return {
    of(space: Space) {
      const known = settings.get(space.id) ?? standard(space);
      settings.set(space.id, known);
      return known;
    },
  };
}
