/*
 * Renders a part of the chat around a conversation that openConversation really opens, over a
 * socket that stays mute. Mira is signed in and the message list of channel 11 is answered with
 * what the test passes; space, connection and conversation are then built one upon the other and
 * reach the part through context. The conversation is made outside React, so InChat has to close
 * it on unmount.
 */
import { HttpResponse, http as msw } from 'msw';
import { type ReactNode, useEffect, useState } from 'react';
import { createConnection, type LiveSocket } from '../chat/engine/connection';
import { openConversation } from '../chat/engine/openConversation';
import { createWriting } from '../chat/engine/unsent';
import { channelContext } from '../chat/model/channelContext';
import { readSpace } from '../chat/model/readRecords';
import { type OpenChat, OpenChatContext } from '../chat/view/openChat';
import { apiClient, shellClient } from '../core/api/clients';
import { textIn } from '../core/session/texts';
import { unsentTexts } from '../core/session/unsentTexts';
import { UnfoldedContext } from '../core/ui/controls/useUnfolded';
import { notify } from '../core/ui/dialogs/notify';
import { server, signInAs } from './platform';
import { show } from './show';

/**
 * Reports itself as connected, yet calls no listener and drops what is emitted, so nothing arrives
 * live.
 */
const socket = { connected: true, on() {}, off() {}, emit() {}, disconnect() {} } as unknown as LiveSocket;

/** Shows a part of the chat as it stands in Mira's channel with the assistant, in which these messages are. */
export function showInChat(part: ReactNode, messages: object[] = []) {
  signInAs('Mira');
  server.use(
    msw.get('*/api/team-chat/11/messages', () => HttpResponse.json({ success: true, data: messages })),
  );
  const space = readSpace({
    id: 11,
    role: 'owner',
    conversationMode: 'private_agent',
    agentDisplayName: 'Weni',
  });
  if (!space) throw new Error('No space.');
  const user = { userId: '1', agentId: '', username: 'Mira', avatar: '' };
  const connection = createConnection(socket, '1');
  const conversation = openConversation(space, {
    ...{ api: apiClient, connection, user, writing: createWriting(space, shellClient, unsentTexts('1')) },
    host: {
      // Reads conversation when called, not now: the constant has no value until openConversation
      // returns, and a call during that time would throw.
      engineOf: () => conversation.engine,
      texts: () => textIn('en'),
      tell: (text) => notify(text, 'error'),
      moderate() {},
    },
  });
  const channel = channelContext(space, { user });
  const chat = { conversation, connection, channel, user };
  return { ...show(<InChat chat={chat}>{part}</InChat>), conversation };
}

function InChat({ chat, children }: { chat: OpenChat; children: ReactNode }) {
  // Does nothing on mount; only the returned clean-up closes the conversation.
  useEffect(() => () => void chat.conversation.close(), [chat]);
  // Made once per mount, so what is unfolded survives a new render.
  const [unfolded] = useState(() => new Map<string, boolean>());
  return (
    <OpenChatContext value={chat}>
      <UnfoldedContext value={unfolded}>{children}</UnfoldedContext>
    </OpenChatContext>
  );
}
