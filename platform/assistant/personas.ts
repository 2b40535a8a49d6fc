/*
 * Tells how far the onboarding of a private channel is and lets its owner pick a persona. No timer
 * runs: a pick is stored with its start time, and the status is worked out from the seconds passed
 * whenever somebody asks. A channel keeps its latest change only, in memory, and a newer pick
 * replaces it under a new number, which a retry has to name.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';

interface Change {
  id: number;
  personaKey: string;
  startedAt: number;
  /** The assistant took it on, and the platform missed its word. */
  needsRepair?: boolean;
  failed?: boolean;
}

/** How far a change is after so many seconds. */
const steps = [
  [6, 'applied'],
  [4.5, 'observer_confirm_pending'],
  [3, 'plugin_applied'],
  [1.5, 'queued'],
  [0, 'preparing'],
] as const;

/** How the assistant of a channel talks. "Passionate" fails the first time, and "Reserved" needs a repair. */
export const personas: Feature = (api, platform) => {
  const { store, now } = platform;
  const changes = new Map<number, Change>();
  const tried = new Set<string>();
  /** The channels that have had a persona from the beginning; all later ones are new. */
  const settled = new Set(store.spaces.map(({ id }) => id));
  let lastId = 0;

  function enter(c: Context) {
    const { me, space } = platform.enter(c);
    if (space.conversationMode !== 'private_agent') refuse(404, 'This channel does not exist.');
    const owner = store.people.find(({ id }) => id === space.ownerId);
    return { me, space, language: owner?.language ?? 'en' };
  }

  function stateOf(spaceId: number) {
    const change = changes.get(spaceId);
    if (!change) return null;
    const { id, personaKey, startedAt, needsRepair, failed } = change;
    const passed = (now() - startedAt) / 1000;
    // The steps run from late to early, so the first match is the furthest one reached: 3.2
    // seconds give `plugin_applied`. In another order the search would stop too soon.
    const status = steps.find(([from]) => passed >= from)?.[1] ?? 'preparing';
    const isOver = status === 'applied';
    // Failure and repair show only after the full six seconds; until then such a change looks like
    // any other.
    return {
      id,
      personaKey,
      status: isOver && failed ? 'failed' : isOver && needsRepair ? 'observer_confirm_pending' : status,
      needsManualRepair: isOver && !!needsRepair,
      errorCode: isOver && failed ? 'AGENT_UNREACHABLE' : '',
    };
  }

  api.get('/private-agent-channels/:space/onboarding', (c) => {
    // Channels that were there at the start count as completed whatever their change does. A new
    // one does only when its change is applied, so a failed or unrepaired one stays open.
    const { space, language } = enter(c);
    const silentSoul = stateOf(space.id);
    const onboarding = settled.has(space.id)
      ? { language, completed: true, selectedPersonaKey: 'warm' }
      : { language, completed: silentSoul?.status === 'applied' };
    return done(c, null, { onboarding, v2Enabled: true, silentSoul });
  });

  api.post('/private-agent-channels/:space/onboarding/persona-v2', async (c) => {
    const { me, space } = enter(c);
    if (space.ownerId !== me.id) refuse(403, 'Only the owner can change the persona.');
    const { personaKey } = await bodyOf<{ personaKey: string }>(c);
    if (!personaKey) refuse(400, 'A persona is missing.');
    // Has to be asked before the pair is added below. As the pair holds channel and persona,
    // `passionate` fails once per channel and works when picked again.
    const isFirst = !tried.has(`${space.id} ${personaKey}`);
    tried.add(`${space.id} ${personaKey}`);
    lastId += 1;
    changes.set(space.id, {
      id: lastId,
      personaKey,
      startedAt: now(),
      failed: isFirst && personaKey === 'passionate',
      needsRepair: personaKey === 'reserved',
    });
    return done(c);
  });

  api.post('/private-agent-channels/:space/onboarding/persona-v2/retry-confirm', async (c) => {
    const { space } = enter(c);
    const { applicationId } = await bodyOf<{ applicationId: number }>(c);
    const change = changes.get(space.id);
    if (change?.id !== applicationId) refuse(409, '', 'APPLICATION_REPLACED');
    // Dated three seconds back, the change resumes at `plugin_applied` and, with both flags
    // cleared, is applied three seconds from now.
    Object.assign(change ?? {}, { startedAt: now() - 3000, needsRepair: false, failed: false });
    return done(c, null, { accepted: true });
  });
};
