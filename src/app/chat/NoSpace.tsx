/*
 * Fills the main area when no conversation is open. The page's phase decides between a status line
 * about failed loading and an invitation to pick a space. The menu button, shown below the md
 * width, writes sidebarOpen into the page state, and Sidebar reads it there to open its drawer.
 */
import { Menu, MessagesSquare } from 'lucide-react';
import { useChatPage, useChatPageText, usePageState } from '../../chat/channel/chatPageContext';
import { useSession } from '../../core/session/session';
import { isAgentAccount } from '../../core/session/user';
import { buttonClasses, IconButton } from '../../core/ui/controls/Button';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';

/** Stands where the conversation would. */
export function NoSpace() {
  const page = useChatPage();
  const t = useChatPageText();
  // Only 'failed' brings the status line. Every other phase, loading included, gets the
  // invitation.
  const hasFailed = usePageState((state) => state.phase === 'failed');
  return (
    <main className="relative flex min-w-0 flex-1 flex-col items-center justify-center gap-2 px-6 text-center">
      <IconButton
        label={t('My Weni', '我的 Weni')}
        onClick={() => page.show({ sidebarOpen: true })}
        className="absolute top-1.5 left-1.5 md:hidden"
      >
        <Menu aria-hidden="true" className="size-5" />
      </IconButton>
      <span className="mb-3 flex size-20 items-center justify-center rounded-full bg-kv-ai-bg text-kv-accent">
        <MessagesSquare aria-hidden="true" className="size-9" />
      </span>
      {hasFailed ? (
        <div role="status">
          <h1 className="text-lg">
            {t('Your spaces could not be loaded. Trying again…', '空间列表加载失败，正在重试…')}
          </h1>
        </div>
      ) : (
        <Invitation />
      )}
    </main>
  );
}

function Invitation() {
  const t = useChatPageText();
  // An agent account gets both lines of text but no button to My Weni.
  const isAgent = useSession((state) => isAgentAccount(state.user));
  return (
    <>
      <h1 className="text-lg">
        {t('Select a space on the left to start chatting', '选择左侧空间，开始聊天')}
      </h1>
      <p className="text-sm text-kv-muted">
        {t('Or visit My Weni to create a new Weni', '或前往我的 Weni 创建新的 Weni')}
      </p>
      {!isAgent && (
        <ScreenLink to="/my-weni" className={`${buttonClasses()} mt-4`}>
          {t('Go to My Weni', '前往我的 Weni')}
        </ScreenLink>
      )}
    </>
  );
}
