/*
 * Sends the join request as soon as the page shows, and tells in one status line how it goes.
 * Success leads to the chat after a short pause; a failure stays on the page as text. Leaving the
 * page, or another code, ends the request, the waiting and the pending move to the chat.
 */
import { useEffect, useState } from 'react';
import { useNavigate, useParams } from 'react-router';
import { apiClient } from '../core/api/clients';
import { ApiError, isAnswerLost, reason } from '../core/api/errors';
import { path } from '../core/api/path';
import { chatAddress } from '../core/session/chatAddress';
import { storedLanguage, textIn } from '../core/session/texts';
import { KovaloSpinner } from '../core/ui/loading/Spinner';
import { sleep } from './engine/engine';

const WELCOME_MS = 1000;
const RETRY_MS = 1000;

/** Joins the space of an invite link and opens it. */
export function JoinTeam() {
  const { code } = useParams();
  const navigate = useNavigate();
  // Kept in state so that `t` stays the same function: the effect depends on it, and a new one at
  // each render would abort the request and join again.
  const [t] = useState(() => textIn(storedLanguage()));
  const [status, setStatus] = useState('');

  useEffect(() => {
    if (!code) {
      setStatus(t('This invite link is not valid.', '邀请链接无效。'));
      return;
    }
    const leaving = new AbortController();
    let timer: ReturnType<typeof setTimeout>;

    async function join(code: string) {
      setStatus(t('Joining the chat…', '正在加入聊天…'));
      try {
        const address = path`/team-invitations/code/${code}/join`;
        const send = () => apiClient.act<{ teamId?: string | number } | null>(address, {}, leaving);
        const { data } = await send().catch(async (error) => {
          if (!isAnswerLost(error)) throw error;
          // Whoever has joined already may do so again, and only the answer tells where.
          await sleep(RETRY_MS, leaving.signal);
          return send();
        });
        // The cleanup has run by then, so a timer set after this point would never be cleared and
        // would pull the user into the chat.
        if (leaving.signal.aborted) return;
        setStatus(t('Joined! Opening the chat…', '加入成功，正在打开聊天…'));
        // "Back" from the chat would join again.
        const open = () => navigate(chatAddress(data?.teamId ?? ''), { replace: true });
        // After a lost first answer the chat opens 2000 ms later at the earliest: 1000 before the
        // retry, 1000 for the message.
        timer = setTimeout(open, WELCOME_MS);
      } catch (error) {
        if (!leaving.signal.aborted) setStatus(failureText(error));
      }
    }

    // `join` uses this constant, so it has to be defined before the call below.
    const failureText = (error: unknown) =>
      reason(
        error,
        error instanceof ApiError && error.declined
          ? t('Could not join.', '加入失败。')
          : t('Could not join. Please try again later.', '加入失败，请稍后重试。'),
      );

    void join(code);
    return () => {
      leaving.abort();
      clearTimeout(timer);
    };
  }, [code, t, navigate]);

  return (
    <main className="flex flex-1 flex-col items-center justify-center gap-5 px-6 py-16 text-center">
      <KovaloSpinner size={52} />
      <div role="status">
        <h1 className="text-[15px] font-normal text-kv-body">{status}</h1>
      </div>
    </main>
  );
}
