/*
 * Puts together the assistant's card from the record of the space, the live state of its team, the
 * messages of the conversation and the channel. Without a record nothing is drawn. An active run
 * of the user's own marks the portrait and lays a badge over it. The quota rings are a component
 * of their own, mounted only for the owner of the computer, so this card asks for the capabilities
 * only then.
 */
import { useStore } from 'zustand';
import { chatWindows } from '../capabilities/records';
import { useCapabilities } from '../capabilities/useCapabilities';
import { usePageState, useSpaceRecord } from '../chat/channel/chatPageContext';
import { findActiveOwnRun } from '../chat/model/runs';
import { levelText, spaceDisplayName, withLiveFields } from '../chat/model/spaces';
import { useImageGallery } from '../chat/view/media/galleryContext';
import { useChatText, useOpenChat } from '../chat/view/openChat';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { KovaloSpinner } from '../core/ui/loading/Spinner';
import { QuotaRing } from './QuotaRing';

/** The assistant as it is now: portrait, persona and plan, whether it works, and how much chat is left. */
export function WeniStatusCard() {
  const t = useChatText();
  const { channel, conversation, user } = useOpenChat();
  const space = useSpaceRecord();
  // Selects just this team's entry, which may be undefined when nothing live is known of it.
  const live = usePageState((state) => state.live.get(channel.teamId));
  // The selector yields a boolean, so new messages redraw the card only when the answer turns from
  // one to the other.
  const isWorking = useStore(conversation.store, ({ messages }) => !!findActiveOwnRun(messages, user.userId));
  // The hooks stand above this return, because their number and order must be the same in each
  // render.
  if (!space) return null;
  // The live fields are laid over the record. While the result is undefined no dot is drawn, as
  // unknown is neither online nor offline.
  const online = withLiveFields(space, live).agentOnline;
  return (
    <div className="flex flex-col items-center gap-4 pt-4 text-center">
      <div className="relative flex w-full justify-center">
        <Portrait title={spaceDisplayName(space)} isWorking={isWorking} />
        {/* Over the portrait it comes and goes without moving what stands below. */}
        {isWorking && (
          <p className="pointer-events-none absolute bottom-3 flex items-center gap-2 rounded-full bg-white px-3 py-1 text-[13px] text-kv-accent shadow-kv-float">
            <span aria-hidden="true" className="size-1.5 animate-pulse rounded-full bg-current" />
            {t('Working…', '正在工作中…')}
          </p>
        )}
      </div>
      <div className="max-w-full">
        <p className="flex items-center justify-center gap-2 text-[17px] font-semibold tracking-tight">
          <span className="max-w-[180px] truncate">{spaceDisplayName(space)}</span>
          {online !== undefined && (
            <span
              role="img"
              title={online ? t('Online', '在线') : t('Offline', '离线')}
              aria-label={online ? t('Online', '在线') : t('Offline', '离线')}
              className={mergeClasses('size-2 shrink-0 rounded-full', online ? 'bg-kv-ok' : 'bg-kv-faint')}
            />
          )}
        </p>
        <p className="mt-1 text-[13px] text-kv-muted">
          {channel.personaLabel || t('No persona', '未设置人格')} · {levelText(channel.level, t)}
        </p>
      </div>
      {channel.isComputerOwner && <QuotaRings teamId={channel.teamId} />}
    </div>
  );
}

/**
 * Shows the avatar as a button that opens it in the gallery. Without an avatar it is a plain box,
 * with a spinner while one is loading and the default picture otherwise, so there is nothing to
 * press.
 */
function Portrait({ title, isWorking }: { title: string; isWorking: boolean }) {
  const t = useChatText();
  const { assistantAvatar: avatar, isAvatarLoading } = useOpenChat().channel;
  const { open } = useImageGallery();
  // The box and the button share this frame, so the portrait keeps its size and shape when the
  // avatar arrives, and the card below doesn't jump.
  const frame = mergeClasses(
    'group flex aspect-4/5 w-full max-w-[216px] items-center justify-center overflow-hidden rounded-3xl border border-kv-line bg-linear-to-b from-kv-ai-bg to-kv-accent/15',
    isWorking && 'border-kv-accent shadow-kv-float ring-2 ring-kv-accent/30',
  );
  // Only the picture's name falls back; the box keeps the title as it is, even when empty.
  const name = title || 'Weni';
  if (!avatar) {
    return (
      <div title={title} className={frame}>
        {isAvatarLoading ? (
          <span className="flex flex-col items-center gap-2 text-[13px] text-kv-muted">
            <KovaloSpinner size={28} />
            {t('Loading…', '加载中…')}
          </span>
        ) : (
          <img src="/kovalo/weni-default-portrait.png" alt={name} className="size-full object-contain p-4" />
        )}
      </div>
    );
  }
  // The label on the button takes the place of the picture's `alt` for screen readers, so it tells
  // what a press does.
  return (
    <button
      type="button"
      title={t('Click to view full portrait', '点击查看大图')}
      aria-label={t('Click to view full portrait', '点击查看大图')}
      onClick={() => open({ src: avatar, name })}
      className={mergeClasses(frame, 'cursor-zoom-in')}
    >
      <img
        src={avatar}
        alt={name}
        className="size-full object-cover transition-transform group-hover:scale-102"
      />
    </button>
  );
}

const MINUTE_MS = 60_000;
/**
 * Kept outside the component, so each render passes the same function and not a new one.
 */
const everyMinute = () => MINUTE_MS;

/** How much of the chat quota is used; only where the platform enforces one. */
function QuotaRings({ teamId }: { teamId: string }) {
  const chat = useCapabilities(teamId, { every: everyMinute, onRun: true }).data?.chat;
  // Until the first answer `chat` is undefined, which ends here too: the rings appear once the
  // data is there, with no placeholder before.
  if (!chat?.enforced || !chat.windows) return null;
  const { windows } = chat;
  return (
    <div className="flex justify-center gap-6">
      {chatWindows.map((name) => {
        // `chatWindows` sets the order. A window that the answer leaves out gets no ring, so one
        // ring can stand alone.
        const window = windows[name];
        return window && <QuotaRing key={name} name={name} window={window} />;
      })}
    </div>
  );
}
