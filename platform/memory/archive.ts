/*
 * Packs what is known in a channel into a zip and sends it as a download, for the owner alone. The
 * memory cards are read through the app's own routes with the caller's Authorization header, so
 * the same checks apply to them as elsewhere; the other files are put together here from the
 * space, its owner and the messages visible to them.
 */
import { bodyOf, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { zipOf } from '../zip.ts';

interface Wishes {
  includeChatHistory: boolean;
  encrypted: boolean;
  password: string;
}

/** The memory of a channel as an archive that its owner takes home. */
export const memoryArchive: Feature = (api, { clocks, enter, history, now }) => {
  api.post('/private-agent-channels/:space/memory/export', async (c) => {
    const { me, space } = enter(c);
    if (me.id !== space.ownerId) refuse(403, 'Only the owner can export this memory.');
    const { includeChatHistory, encrypted, password = '' } = await bodyOf<Wishes>(c);
    // A missing password counts as an empty one, so asking for encryption without it is refused
    // too.
    if (encrypted && password.length < 6) refuse(400, 'This password is too short.');

    const headers = { Authorization: c.req.header('Authorization') ?? '' };
    /** What the platform answers elsewhere, as a file. */
    const read = async (address: string) => {
      // Hono answers this inside the process, without a network call.
      const answer = await api.request(`/api/${address}`, { headers });
      return JSON.stringify(await answer.json(), null, 2);
    };
    const channel = `private-agent-channels/${space.id}`;
    // The date comes from the person's own clock and is taken once, so the note inside and the
    // name of the archive agree.
    const today = clocks.of(me.id).read(now()).slice(0, 10);
    const messages = history.visibleTo(me, space);
    const files = {
      'memory-cards/active.json': await read(`${channel}/memory-cards?status=active`),
      'memory-cards/history.json': await read(`${channel}/memory-cards?status=superseded`),
      'SOUL.md': `# Who You Are\n\n${space.agentDisplayName ?? 'Weni'}, a personal assistant.\n`,
      'USER.md': `# About Your Human\n\n${me.nickname ?? me.username}. ${me.bio ?? ''}\n`,
      'MEMORY.md': `# Other Core Memory\n\nThe channel is called “${space.name}”.\n`,
      [`memory/${today}.md`]: `# ${today}\n\n${messages.length} messages until today.\n`,
      'accounting/expenses.csv': 'date,title,amount,currency\n',
      ...(includeChatHistory && {
        'chat-history.md': messages
          .map((one) => `**${one.senderName}** (${one.created_at})\n\n${one.content}\n`)
          .join('\n'),
        'chat-history.json': JSON.stringify(messages, null, 2),
      }),
    };
    // A password that came without the wish to encrypt is dropped.
    return c.body(zipOf(files, encrypted ? password : ''), 200, {
      'Content-Type': 'application/zip',
      'Content-Disposition': `attachment; filename="weni-memory-${today}.zip"`,
    });
  });
};
