/*
 * Answers read requests about the assistant of a private chat: its settings, onboarding, memory,
 * accounting status and picture. Each handler goes through the local enter, which turns the
 * request into a space and its owner's language and stops with a 404 for other kinds of spaces.
 * Apart from the few fields taken from the space and its owner, the answers are fixed, and no
 * state is changed.
 */
import { readFile } from 'node:fs/promises';
import type { Context } from 'hono';
import { done, refuse } from './answers.ts';
import type { Feature } from './platform.ts';

/**
 * Resolved against this module and not the working directory, so the path holds wherever the
 * process is started.
 */
const portrait = new URL('../public/kovalo/weni-default-portrait.png', import.meta.url);

/** What a private channel knows of its assistant. */
export const channels: Feature = (api, platform) => {
  function enter(c: Context) {
    const { space } = platform.enter(c);
    if (space.conversationMode !== 'private_agent') refuse(404, 'This channel does not exist.');
    const owner = platform.store.people.find(({ id }) => id === space.ownerId);
    return { space, language: owner?.language ?? 'en' };
  }

  api.get('/private-agent-channels/:space/settings', (c) => {
    const { space, language } = enter(c);
    // The flag decides both canGenerateToken and tokenPrefix, so a prefix is shown just where a
    // token can be made.
    const isPlugin = space.runtimeKind === 'plugin';
    return done(c, {
      teamId: space.id,
      conversationMode: 'private_agent',
      runtimeKind: space.runtimeKind,
      pacDevTeam: false,
      privateChannelStatus: 'active',
      channelReady: true,
      canGenerateToken: isPlugin,
      bindingId: space.id * 10,
      bindingStatus: 'active',
      tokenGeneration: 1,
      tokenPrefix: isPlugin ? 'kvc_4f' : '',
      agentId: `agent_weni_${space.id}`,
      agentUserId: { displayName: space.agentDisplayName, username: 'weni', avatar: '' },
      observerGroupId: null,
      languagePreference: language,
    });
  });

  api.get('/private-agent-channels/:space/onboarding', (c) => {
    const { language } = enter(c);
    const onboarding = { language, completed: true, selectedPersonaKey: 'warm_companion' };
    return done(c, null, { onboarding, v2Enabled: true, silentSoul: null });
  });

  api.get('/private-agent-channels/:space/core-memory', (c) => {
    const { space } = enter(c);
    const content = { agent_identity: { assistant_name: space.agentDisplayName } };
    return done(c, null, { coreMemory: { content } });
  });

  api.get('/private-agent-channels/:space/accounting/status', (c) => {
    const { language } = enter(c);
    return c.json({ success: true, enabled: false, enabledLedgers: [], languagePreference: language });
  });

  /** Only assistants on an AI computer have a picture of their own. */
  api.get('/private-agent-channels/:space/agent-avatar', async (c) => {
    const { space } = enter(c);
    // Having no picture is a normal answer here: a 204 with a null body, as that status allows no
    // content.
    if (space.runtimeKind !== 'managed_vm') return c.body(null, 204);
    return c.body(await readFile(portrait), 200, { 'Content-Type': 'image/png' });
  });
};
