/*
 * Serves the settings of private channels and lets their owners hand them to another agent, renew
 * keys, choose a language, resync or delete them. Each route first enters the space, and those
 * that change something also demand the owner. Keys are kept as bindings in memory, of which a new
 * one replaces the last, and the settings tell from them whether a plug-in channel is ready.
 */
import { randomBytes } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';

/**
 * Found relative to this module, so it does not depend on the directory the program was started
 * in.
 */
const portrait = new URL('../../public/kovalo/weni-default-portrait.png', import.meta.url);

/**
 * What is remembered of a key. The whole key is not kept, only its beginning and its number in the
 * row of keys.
 */
interface Binding {
  agent: { agentId: string; username: string; agentName: string };
  generation: number;
  prefix: string;
}

/** The owner's own agents, to which a channel can be handed. */
const agents = [
  { agentId: 'agent_weni', username: 'weni', agentName: 'Weni' },
  { agentId: 'agent_atlas', username: 'atlas', agentName: 'Atlas' },
  { agentId: 'agent_juno', username: 'juno', agentName: '' },
] as const;

/**
 * How long a channel rests between two resyncs.
 */
const RESYNC_MS = 60_000;

/** What a private channel knows of its assistant, and what its owner changes about it. */
export const channels: Feature = (api, platform) => {
  const { store, now } = platform;

  /** The keys of plug-in channels. One that was made since the stand-in started waits for its first key. */
  const bindings = new Map<number, Binding>();
  // Private channels that exist at the start count as having their first key, so the next one they
  // get has generation 2.
  for (const space of store.spaces) {
    if (space.conversationMode === 'private_agent')
      bindings.set(space.id, { agent: agents[0], generation: 1, prefix: 'kvc_4f' });
  }
  // The moment from which a channel may be resynced again, by the id of the space.
  const resyncs = new Map<number, number>();

  // Other kinds of space are answered as if they did not exist. The owner may be missing among the
  // people, and then the language is English.
  function enter(c: Context) {
    const { me, space } = platform.enter(c);
    if (space.conversationMode !== 'private_agent') refuse(404, 'This channel does not exist.');
    const owner = store.people.find(({ id }) => id === space.ownerId);
    return { me, space, owner, language: owner?.language ?? 'en' };
  }

  // Compares the two records themselves and not their ids, so it relies on entering a space giving
  // the same object that the store holds.
  function manage(c: Context) {
    const entered = enter(c);
    if (entered.owner !== entered.me) refuse(403, 'Only the owner can change this channel.');
    return entered;
  }

  // Without a given agent the present one stays, or the first of the list for a channel that has
  // none. 24 random bytes make 48 hex digits, of which the prefix shows two. The whole token
  // leaves only in this answer and cannot be shown again.
  function issueKey(space: Space, agent = bindings.get(space.id)?.agent ?? agents[0]) {
    const secret = randomBytes(24).toString('hex');
    const generation = (bindings.get(space.id)?.generation ?? 0) + 1;
    const prefix = `kvc_${secret.slice(0, 2)}`;
    bindings.set(space.id, { agent, generation, prefix });
    return { channelToken: `kvc_${secret}`, tokenGeneration: generation, tokenPrefix: prefix };
  }

  api.get('/private-agent-channels/:space/settings', (c) => {
    const { space, language } = enter(c);
    const isPlugin = space.runtimeKind === 'plugin';
    const binding = bindings.get(space.id);
    // A channel of another kind needs no key and is ready from the start.
    const isReady = !isPlugin || !!binding;
    // Without a binding the fields read from it are undefined and drop out of the JSON. The
    // binding id follows from the space, so space 11 has 110.
    return done(c, {
      teamId: space.id,
      conversationMode: 'private_agent',
      runtimeKind: space.runtimeKind,
      pacDevTeam: false,
      privateChannelStatus: isReady ? 'active' : 'setup_pending',
      channelReady: isReady,
      canGenerateToken: isPlugin,
      bindingId: isReady ? space.id * 10 : null,
      bindingStatus: isReady ? 'active' : '',
      tokenGeneration: isPlugin ? binding?.generation : 1,
      tokenPrefix: isPlugin ? binding?.prefix : '',
      agentId: binding?.agent.agentId,
      agentUserId: binding && {
        displayName: space.agentDisplayName,
        username: binding.agent.username,
        avatar: '',
      },
      observerGroupId: null,
      languagePreference: language,
      // Where the assistant has no computer, the memory plan is paid month by month.
      kovaloEntitlement:
        isPlugin && space.subscriptionExpiresAt ? { ends_at: space.subscriptionExpiresAt } : null,
    });
  });

  // This route and the next do the same: a first key gets generation 1, a later one the next
  // number.
  api.post('/private-agent-channels/:space/binding', (c) => done(c, issueKey(manage(c).space)));
  api.post('/private-agent-channels/:space/binding/rotate', (c) => done(c, issueKey(manage(c).space)));

  api.get('/private-agent-channels/:space/switch-candidates', (c) => {
    // Bindings hold the very objects of the list, so comparing them is enough to leave out the
    // present agent. A channel without a binding is offered all of them.
    const current = bindings.get(manage(c).space.id)?.agent;
    return done(
      c,
      agents.filter((agent) => agent !== current),
    );
  });

  api.post('/private-agent-channels/:space/switch-agent', async (c) => {
    const { space } = manage(c);
    const { newAgentId } = await bodyOf<{ newAgentId: string }>(c);
    const agent = agents.find(({ agentId }) => agentId === newAgentId);
    // The refusal happens while the arguments are worked out, so an unknown agent leaves the old
    // key in place. Handing over the channel brings a new key as well.
    return done(c, issueKey(space, agent ?? refuse(404, 'This agent does not exist.')));
  });

  api.delete('/private-agent-channels/:space', (c) => {
    const { space } = manage(c);
    // The space stays in the store and is only marked, and its binding stays too.
    Object.assign(space, { status: 'deleted', privateChannelStatus: 'deleted' });
    return done(c);
  });

  api.post('/private-agent-channels/:space/resync-current-memory', (c) => {
    const { space } = manage(c);
    // Being too early is no error but a success marked as skipped. After a resync at 0 ms, one at
    // 59,999 is skipped and one at 60,000 goes through.
    if (now() < (resyncs.get(space.id) ?? 0))
      return done(c, null, { skipped: true, reason: 'resync_already_pending' });
    resyncs.set(space.id, now() + RESYNC_MS);
    return done(c);
  });

  /** The channel speaks the language that its owner has chosen for the whole program. */
  api.patch('/private-agent-channels/:space/onboarding/language', async (c) => {
    const { owner } = manage(c);
    const { language } = await bodyOf<{ language: string }>(c);
    if (language !== 'en' && language !== 'zh') refuse(400, 'This language is not spoken here.');
    // The empty object only satisfies the type, for a missing owner has nothing to write to.
    Object.assign(owner ?? {}, { language, hasPreference: true });
    return done(c, null, { language });
  });

  /** Only assistants on an AI computer have a picture of their own. */
  api.get('/private-agent-channels/:space/agent-avatar', async (c) => {
    const { space } = enter(c);
    // An empty answer with 204 says that there is no picture, without being an error.
    if (space.runtimeKind !== 'managed_vm') return c.body(null, 204);
    return c.body(await readFile(portrait), 200, { 'Content-Type': 'image/png' });
  });
};
