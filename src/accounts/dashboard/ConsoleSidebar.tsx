/*
 * Draws the dashboard's navigation in one of two layouts around the same list of sections. Wide
 * screens get a column; narrow ones get a top bar whose button opens a drawer. The current section
 * and the handler for choosing another come from the page, and the drawer closes itself before it
 * passes a choice on. The only state is the section that the drawer was opened over.
 */
import { LogOut, Menu, MessageCircle, X } from 'lucide-react';
import { useId, useRef, useState } from 'react';
import { Link } from 'react-router';
import { useAuth } from '../../core/session/auth';
import { useText } from '../../core/session/language';
import { IconButton } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { Wordmark } from '../../core/ui/controls/pictures';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { useMediaQuery } from '../../core/ui/controls/useMediaQuery';
import { Drawer } from '../../core/ui/dialogs/Drawer';
import { consoleSections } from './consoleSections';

interface NavigationProps {
  current: string;
  onSelect: (section: string) => void;
}

/** The way through the dashboard: a column beside the page, or on narrow screens a drawer behind a button. */
export function ConsoleSidebar(props: NavigationProps) {
  // Belongs with min-[761px] in KovaloDashboard, where the page turns from a column into a row. At
  // 760px the bar lies above the content, at 761px the sidebar stands beside it, so both numbers
  // have to change together.
  const narrow = useMediaQuery('(max-width:760px)');
  const t = useText();
  if (narrow) return <TopBar {...props} />;
  return (
    <aside
      aria-label={t('Personal management navigation', '个人管理中心导航')}
      className="sticky-0 flex h-dvh w-[260px] shrink-0 flex-col overflow-y-auto border-r border-kv-line bg-white p-5"
    >
      <Link to="/dashboard" className="kovalo-reach mb-8 self-start rounded-lg px-2">
        <Wordmark />
      </Link>
      <Navigation {...props} />
      <p className="mt-4 px-3 text-[11px] whitespace-nowrap text-kv-muted">
        Your AI. Your Memory. Your Control.
      </p>
    </aside>
  );
}

/**
 * The drawer is mounted only while it is open, so each opening starts afresh.
 */
function TopBar(props: NavigationProps) {
  // The section that the drawer was opened over: another one closes it.
  const [openOver, setOpenOver] = useState<string>();
  // Set while rendering, so React renders again at once and the drawer isn't painted over the new
  // section. This also covers changes that didn't come from the drawer, such as the browser's Back
  // button. After the reset openOver is undefined, which ends the repetition.
  if (openOver && openOver !== props.current) setOpenOver(undefined);
  // Ties the menu button's aria-controls to the id of the drawer.
  const drawer = useId();
  const t = useText();
  return (
    <header className="sticky-0 z-40 flex items-center justify-between border-b border-kv-line bg-white px-4 py-2">
      <Link to="/dashboard" className="kovalo-reach rounded-lg">
        <Wordmark height={28} />
      </Link>
      <IconButton
        label={t('Open navigation menu', '打开导航菜单')}
        aria-expanded={!!openOver}
        aria-controls={drawer}
        onClick={() => setOpenOver(props.current)}
      >
        <Menu aria-hidden="true" className="size-5" />
      </IconButton>
      {openOver && <NavigationDrawer id={drawer} onClose={() => setOpenOver(undefined)} {...props} />}
    </header>
  );
}

function NavigationDrawer({
  id,
  onClose,
  onSelect,
  current,
}: NavigationProps & { id: string; onClose: () => void }) {
  // Sits on the close button and goes to the Drawer as its initial element.
  const close = useRef<HTMLButtonElement>(null);
  const t = useText();
  return (
    <Drawer
      id={id}
      label={t('Personal management navigation', '个人管理中心导航')}
      side="right"
      onClose={onClose}
      initial={close}
      className="p-4 pb-[max(1rem,env(safe-area-inset-bottom))]"
    >
      <div className="mb-4 flex items-center justify-between">
        <Link to="/dashboard" onClick={onClose} className="kovalo-reach rounded-lg px-2">
          <Wordmark height={28} />
        </Link>
        <IconButton ref={close} label={t('Close navigation menu', '关闭导航菜单')} onClick={onClose}>
          <X aria-hidden="true" className="size-5" />
        </IconButton>
      </div>
      <Navigation
        current={current}
        onSelect={(section) => {
          // Needed although TopBar closes the drawer on a change of section: choosing the section
          // that is already current changes nothing there, and the drawer would stay open.
          onClose();
          onSelect(section);
        }}
        onLeave={onClose}
      />
    </Drawer>
  );
}

/**
 * Shared by the section buttons, the chat link and the sign-out button, so that they look alike;
 * the current section adds its highlight on top.
 */
const entry =
  'flex min-h-11 w-full items-center gap-3 rounded-xl px-3 text-left text-[15px] text-kv-body hover:bg-kv-soft hover:text-kv-ink';

/**
 * The list itself, the same in both layouts. Only the drawer passes onLeave, because the column
 * has nothing to close when the user opens the chat or signs out. A section without an Icon gets
 * the smiling picture instead.
 */
function Navigation({ current, onSelect, onLeave }: NavigationProps & { onLeave?: () => void }) {
  const { logout } = useAuth();
  const t = useText();
  return (
    <>
      <nav aria-label={t('Personal management', '个人管理中心')} className="flex-1">
        <ul className="flex flex-col gap-1">
          {consoleSections.map(({ key, label, Icon }) => (
            <li key={key}>
              <button
                type="button"
                aria-current={key === current ? 'page' : undefined}
                data-section={key}
                onClick={() => onSelect(key)}
                className={mergeClasses(entry, key === current && 'bg-kv-chip font-medium text-kv-ink')}
              >
                {Icon ? (
                  <Icon aria-hidden="true" size={18} className="mx-0.5 shrink-0" />
                ) : (
                  <img src="/kovalo/ezu/ezu-smile.webp" alt="" width={22} height={22} />
                )}
                {t(...label)}
              </button>
            </li>
          ))}
        </ul>
      </nav>
      <div className="mt-6 flex flex-col gap-1 border-t border-kv-hair pt-4">
        <ScreenLink to="/team-chat" onClick={onLeave} className={entry}>
          <MessageCircle aria-hidden="true" size={18} className="mx-0.5 shrink-0" />
          {t('Open chat', '进入聊天')}
        </ScreenLink>
        <button
          type="button"
          className={entry}
          onClick={() => {
            // The drawer, where there is one, closes before the session ends.
            onLeave?.();
            logout();
          }}
        >
          <LogOut aria-hidden="true" size={18} className="mx-0.5 shrink-0" />
          {t('Sign out', '退出登录')}
        </button>
      </div>
    </>
  );
}
