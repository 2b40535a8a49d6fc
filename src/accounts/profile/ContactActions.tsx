/*
 * Lets the viewer follow or unfollow a user and open a dialog to write to them. The current follow
 * state comes from a shared hook, and the button sends the opposite of it as the wanted state.
 * That wanted state then picks the log label and the messages for success and failure.
 */
import { useState } from 'react';
import { wasDeclined } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { useText } from '../../core/session/language';
import type { Text } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { MessageDialog, type MessageTexts } from '../../messages/people/MessageDialog';
import { useFollow } from '../../messages/people/useFollow';
import type { UserProfile } from './profile';

/**
 * Supplies the dialog's texts in the current language. The username falls back to an empty string,
 * so the placeholder never contains the word "undefined".
 */
const messageTexts = (t: Text, username = ''): MessageTexts => ({
  placeholder: t(`Message ${username}…`, `给 ${username} 发消息…`),
  close: t('Close', '关闭'),
  send: t('Send', '发送'),
  hint: t('Press Enter to send, Shift + Enter for a new line.', '按 Enter 发送，Shift + Enter 换行。'),
  empty: t('Please enter a message.', '请输入消息内容。'),
  sent: t('Message sent.', '消息已发送。'),
  threadRefused: t('Could not start the conversation.', '会话创建失败。'),
  messageRefused: t('Send failed.', '发送失败。'),
  failed: t('Could not send the message.', '消息发送失败。'),
});

/** Following another user, and writing to them. */
export function ContactActions({ userId, user }: { userId: string; user: UserProfile }) {
  const t = useText();
  const [writing, setWriting] = useState(false);
  const { following, checking, change } = useFollow(userId);
  const follow = useAction(
    (wanted: boolean) => change(wanted).catch(logFailure(wanted ? 'FollowFailed:' : 'CancelFollowFailed:')),
    {
      // Both callbacks get the wanted state that run was called with, and do not look at
      // following, which may have changed by then. With following true, the button runs follow
      // with false, and the outcome is "Unfollowed." or "Could not unfollow.".
      failure: (error, wanted) => {
        if (wasDeclined(error)) return '';
        return wanted ? t('Could not follow.', '关注失败。') : t('Could not unfollow.', '取消关注失败。');
      },
      // A refusal changes nothing and says nothing.
      report: notify,
      success: (_, wanted) => (wanted ? t('Following.', '已关注。') : t('Unfollowed.', '已取消关注。')),
    },
  );

  // Until the follow state is known, a placeholder stands where the button goes, since neither
  // label nor action could be chosen yet. The id given to the dialog is set after the spread, so
  // userId replaces one that the profile may carry.
  return (
    <div className="grid grid-cols-[repeat(auto-fit,minmax(7rem,1fr))] gap-3">
      {checking ? (
        <p className="flex min-h-11 items-center justify-center rounded-full bg-kv-soft text-sm text-kv-muted">
          {t('Loading…', '正在加载…')}
        </p>
      ) : (
        <Button variant={following ? 'secondary' : 'primary'} onClick={() => follow.run(!following)}>
          {following ? t('Unfollow', '取消关注') : t('Follow', '关注')}
        </Button>
      )}
      <Button variant="outline" onClick={() => setWriting(true)}>
        {t('Message', '发消息')}
      </Button>
      <MessageDialog
        user={{ ...user, id: userId }}
        texts={messageTexts(t, user.username)}
        open={writing}
        onClose={() => setWriting(false)}
      />
    </div>
  );
}
