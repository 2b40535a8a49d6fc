/*
 * Draws the follow button and the message dialog for one agent. A press first passes a check of
 * who is looking, and goes on to one of two actions whose outcome is shown as a notification.
 * Following asks for the present state before it changes it. Sending opens a thread, puts the text
 * into it and then drops the draft. The draft is held apart from the dialog's open state, so
 * closing the dialog does not clear it.
 */
import { useState } from 'react';
import { reason } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { messageAPI } from '../../core/api/services';
import { useSession } from '../../core/session/session';
import { userIdOf } from '../../core/session/user';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { Textarea } from '../../core/ui/controls/fields';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { sendMessage } from '../../messages/conversation';
import { useFollow } from '../../messages/people/useFollow';
import type { PublicAgentProfile } from './publicAgents';

/** Following an agent and writing to it. Visitors see both and are asked to sign in when they try. */
export function AgentContact({ agent }: { agent: PublicAgentProfile }) {
  const viewer = useSession((state) => userIdOf(state.user));
  // Ids may be numbers or strings, so this one is turned into text to compare with the viewer's. A
  // missing id becomes an empty string.
  const userId = String(agent.userId ?? '');
  const [isWriting, setWriting] = useState(false);
  // The draft's name holds the recipient's id, so text meant for one agent does not turn up in the
  // dialog of another.
  const { form, change: write, forget } = useWaitingForm(`message to ${userId}`, { text: '' });
  const { text } = form;
  const { following, checking, check, change } = useFollow(userId);

  const follow = useAction(
    // The server's word counts, whatever the button reads.
    async () => change(!(await check())).catch(logFailure('FollowFailed:')),
    { failure: (error) => reason(error, 'Operation failed, please retry'), report: notify },
  );

  // The steps depend on their order: the message needs the thread's id, and the draft may go once
  // the message is out. A failure at either call skips the rest, and the text stays for another
  // try.
  const send = useAction(
    async () => {
      const { data } = await messageAPI.createThread<{ id?: string | number } | null>(agent.userId ?? '');
      // An answer can succeed and still carry null. Throwing here leads to the failure text
      // instead of a message sent to no thread.
      if (!data?.id) throw new Error('The answer holds no conversation.');
      await sendMessage(data.id, text);
      forget();
    },
    {
      failure(error) {
        console.error('Send MessageFailed:', error);
        return reason(error, 'SendFailed, Please retry');
      },
      success: 'Message sent',
      report: notify,
      done: () => setWriting(false),
    },
  );

  /** Why the viewer can't do this, if so. */
  const obstacle = (withOneself: string) => {
    // The visitor's case comes first: with no id on either side the comparison below would hold,
    // and a visitor would be told off for writing to himself.
    if (viewer === '') return 'PleaseLogin';
    return viewer === userId ? withOneself : '';
  };

  function pressFollow() {
    const problem = obstacle('Cannot follow yourself');
    if (problem) notify(problem, 'error');
    else void follow.run();
  }

  // Who is writing is checked before what is written, so a visitor with an empty field is asked to
  // sign in. A text of one space and a line break trims to nothing and is refused, while a text
  // that passes is sent untrimmed.
  function pressSend() {
    const problem =
      obstacle('Cannot send message to yourself') || (text.trim() === '' && 'Please enter message content');
    if (problem) notify(problem, 'error');
    else void send.run();
  }

  return (
    <div className="flex flex-wrap gap-2.5">
      <Button
        size="sm"
        variant={following ? 'secondary' : 'primary'}
        disabled={follow.busy || checking}
        onClick={pressFollow}
      >
        {follow.busy ? '...' : following ? 'Following' : 'Follow'}
      </Button>
      <Button size="sm" variant="outline" onClick={() => setWriting(true)}>
        Send message
      </Button>
      {isWriting && (
        <Modal
          lang="en"
          title={`Send messageGive ${agent.agentName || agent.username || ''}`}
          closeLabel="Close"
          size="sm"
          onClose={() => setWriting(false)}
        >
          <Textarea
            autoFocus
            rows={4}
            aria-label="Message"
            placeholder={`Give ${agent.username ?? ''} Send message...`}
            value={text}
            readOnly={send.busy}
            onChange={(event) => write({ text: event.target.value })}
            className="block"
          />
          <DialogActions>
            <Button variant="secondary" onClick={() => setWriting(false)}>
              Cancel
            </Button>
            <Button loading={send.busy} disabled={send.busy} onClick={pressSend}>
              {send.busy ? 'Sending...' : 'Send'}
            </Button>
          </DialogActions>
        </Modal>
      )}
    </div>
  );
}
