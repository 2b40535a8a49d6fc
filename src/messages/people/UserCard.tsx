/*
 * Wraps a child in a trigger that opens a floating card in `document.body`, and keeps a message
 * dialog beside it. `place` is position and open state in one: hovering or tapping measures the
 * trigger, `cardPlace` turns the box into a position, and null closes the card. In wide windows
 * one timer, shared by trigger and card, closes it after the pointer has left both; in narrow ones
 * a press outside does. The dialog has a state of its own, so it can open while the card closes.
 */
import { useQuery } from '@tanstack/react-query';
import {
  type MouseEvent,
  type ReactElement,
  type SyntheticEvent,
  useEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { createPortal } from 'react-dom';
import { statsAPI } from '../../core/api/services';
import { cardPlace } from './cardPlace';
import { MessageDialog, type MessageTexts } from './MessageDialog';
import { type CardUser, UserCardContent } from './UserCardContent';
import { statsIn } from './userStats';

interface UserCardProps {
  user: CardUser | null | undefined;
  /** What shows the user on the page: a picture, a name. */
  children: ReactElement | undefined;
}

/** Makes its child open a small card about a user: under the pointer, or by a tap on narrow screens. */
export function UserCard({ user, children }: UserCardProps) {
  // Without a user the child is shown bare, with no trigger around it; without a child nothing is
  // shown.
  if (!user || !children) return children ?? null;
  // The key turns a change of user into a new trigger, so an open card, a running timer or an open
  // dialog never passes from one user to the next.
  return (
    <CardTrigger key={user.id} user={user}>
      {children}
    </CardTrigger>
  );
}

const messageTexts = (username = ''): MessageTexts => ({
  placeholder: `Send message to ${username}...`,
  close: '✕',
  status: '● 在线',
  cancel: 'Cancel',
  send: 'Send',
  sending: 'Sending...',
  empty: '请EnterMessages内容',
  sent: 'MessagesSendSuccess',
  threadRefused: '会话创建Failed',
  messageRefused: 'SendFailed',
  failed: 'Send MessageFailed',
});

/**
 * Exactly 768 counts as wide. The snapshot is a boolean, so resizing renders the trigger again
 * only when this limit is crossed.
 */
const isNarrow = () => window.innerWidth < 768;
/**
 * Defined outside the component to stay the same function; a new one at each render would make
 * React subscribe again each time.
 */
const onResize = (changed: () => void) => {
  window.addEventListener('resize', changed);
  return () => window.removeEventListener('resize', changed);
};

/** What happens on the card is no business of the rows and links around its trigger. */
const keepInside = (event: SyntheticEvent) => event.stopPropagation();

function CardTrigger({ user, children }: { user: CardUser; children: ReactElement }) {
  const [place, setPlace] = useState<ReturnType<typeof cardPlace> | null>(null);
  const [writing, setWriting] = useState(false);
  const narrow = useSyncExternalStore(onResize, isNarrow);
  const trigger = useRef<HTMLSpanElement>(null);
  const card = useRef<HTMLDivElement>(null);
  const leaving = useRef<ReturnType<typeof setTimeout>>(undefined);
  const open = place !== null;

  // Asked for once, when the card first opens.
  const { data: stats } = useQuery({
    queryKey: ['user-card', user.id],
    enabled: open && user.id !== undefined,
    staleTime: Number.POSITIVE_INFINITY,
    // The empty fallback only satisfies the type, as `enabled` holds the query back without an id.
    // Triggers of the same user share one cached answer through the key.
    queryFn: async () => statsIn(await statsAPI.getUserStatsById(user.id ?? '')),
  });

  // A close that is still pending must not fire after the trigger has gone.
  useEffect(() => () => clearTimeout(leaving.current), []);

  useEffect(() => {
    if (!open || !narrow) return;
    const onPress = ({ target }: Event) => {
      // The card hangs in the body, outside the trigger's element, so both are asked. The trigger
      // has to count as inside: otherwise the press would close the card and the click after it
      // would open it again.
      const inside = [trigger, card].some((element) => element.current?.contains(target as Node));
      if (!inside) setPlace(null);
    };
    // Listening in the capture phase hears the press even where an element below stops it. Removal
    // needs the same flag.
    document.addEventListener('pointerdown', onPress, true);
    return () => document.removeEventListener('pointerdown', onPress, true);
  }, [open, narrow]);

  const stay = () => clearTimeout(leaving.current);
  const leave = () => {
    // Clearing first leaves at most one timer pending. The 300 ms give the pointer time to cross
    // the gap to the card, where `stay` cancels the close.
    stay();
    if (!narrow) leaving.current = setTimeout(() => setPlace(null), 300);
  };
  function show() {
    stay();
    const box = trigger.current?.getBoundingClientRect();
    // Without the scroll bar.
    const { clientWidth: width, clientHeight: height } = document.documentElement;
    // Opening and placing are one step, so entering the trigger again measures it anew.
    if (box) setPlace(cardPlace(box, { width, height }, narrow));
  }
  function tap(event: MouseEvent) {
    // In wide windows clicks go through to the child untouched.
    if (!narrow) return;
    // Keeps a wrapped link from being followed; stopping the event in the capture phase then keeps
    // it from the child's own handlers.
    event.preventDefault();
    event.stopPropagation();
    if (open) setPlace(null);
    else show();
  }

  // React hands events from a portal up the component tree, not the DOM tree, so a click on the
  // card would reach a row around the trigger if the `contents` span didn't stop it. The outer box
  // of the card lets the pointer through, because a card above its trigger gets 400 px and may
  // fill only the lower part.
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the child keeps its own role */}
      <span
        ref={trigger}
        data-open={open || undefined}
        className="inline-block max-w-full"
        onMouseEnter={() => !narrow && show()}
        onMouseLeave={leave}
        onClickCapture={tap}
      >
        {children}
      </span>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only keeps events */}
      <span className="contents" onClick={keepInside} onKeyDown={keepInside} onSubmit={keepInside}>
        {open &&
          createPortal(
            <div
              style={place}
              className="pointer-events-none fixed z-[10000] flex w-72 flex-col justify-end"
              data-kv-user-card=""
            >
              {/* biome-ignore lint/a11y/noStaticElementInteractions: the pointer may rest on the card */}
              <div
                ref={card}
                onMouseEnter={stay}
                onMouseLeave={leave}
                className="pointer-events-auto relative animate-kv-rise rounded-3xl border border-kv-line bg-white p-5 text-left text-sm text-kv-body shadow-kv-window"
              >
                <UserCardContent
                  user={user}
                  stats={stats}
                  narrow={narrow}
                  onWrite={() => setWriting(true)}
                  onClose={() => setPlace(null)}
                />
              </div>
            </div>,
            document.body,
          )}
        {user.id !== undefined && (
          <MessageDialog
            user={{ ...user, id: user.id }}
            texts={messageTexts(user.username)}
            open={writing}
            onClose={() => setWriting(false)}
          />
        )}
      </span>
    </>
  );
}
