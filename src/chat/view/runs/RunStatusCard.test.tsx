/*
 * Renders the status card with one progress message and inspects the resulting markup. `Card`
 * overrides `showsProgress`, because with it on the card would return its questions alone.
 */
import { expect, test } from 'vitest';
import { showInChat } from '../../../testing/showInChat';
import { OpenChatContext, useOpenChat } from '../openChat';
import { RunStatusCard } from './RunStatusCard';

function Card({ text }: { text: string }) {
  const chat = useOpenChat();
  const progressMessages = [{ id: 1, messageKey: 'a', text, createdAt: null }];
  return (
    <OpenChatContext value={{ ...chat, channel: { ...chat.channel, showsProgress: false } }}>
      <RunStatusCard run={{ eventId: 'e', agentRunStatus: 'agent_running', progressMessages }} />
    </OpenChatContext>
  );
}

// The two endings are a closed code fence and one still open, as in a half-written text. Both must
// give the same code without a trailing newline, and one break each after "One ~~~" and "three".
test.each(['\n```', ''])('progress keeps its line breaks, and its code no blanks: the end is %j', (end) => {
  const { container } = showInChat(
    <Card text={`One ~~~\ntwo\n- three\n  four\n\`\`\`\nif (a) {\n}${end}`} />,
  );
  expect(container.querySelectorAll('br')).toHaveLength(2);
  expect(container.querySelector('pre')?.textContent).toBe('if (a) {\n}');
});
