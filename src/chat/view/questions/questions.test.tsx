import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { useStore } from 'zustand';
import { server } from '../../../testing/platform';
import { Scrolling, scroll } from '../../../testing/Scrolling';
import { showInChat } from '../../../testing/showInChat';
import { useOpenChat } from '../openChat';
import { RunStatusCard } from '../runs/RunStatusCard';

function Card() {
  const run = useStore(useOpenChat().conversation.store, ({ messages }) => messages[0]?.privateEvent);
  return run && <RunStatusCard run={run} />;
}

test('a run is asked for its questions once, and again when it has ended since', async () => {
  let asked = 0;
  server.use(
    http.get('*/api/team-chat/11/private-events/e/questions', () => {
      asked += 1;
      const question = { questionId: 'a', header: `Reading ${asked}`, options: [] };
      return HttpResponse.json({ success: true, questions: [{ id: 'q', questions: [question] }] });
    }),
  );
  const privateEvent = { eventId: 'e', agentRunStatus: 'agent_running' };
  const { conversation } = showInChat(
    <Scrolling>
      <Card />
    </Scrolling>,
    [{ id: 1, senderType: 'human', privateEvent }],
  );
  await screen.findByText(/Reading 1/);
  scroll();
  scroll();
  expect(screen.getByText(/Reading 1/)).toBeTruthy();

  scroll();
  const run = { ...privateEvent, agentRunStatus: 'replied', finishedAt: new Date().toISOString() };
  conversation.engine.dispatch({ type: 'run-read', messageId: '1', run });
  scroll();
  await screen.findByText(/Reading 2/);
  scroll();
  scroll();
  expect(screen.getByText(/Reading 2/)).toBeTruthy();
});
