/*
 * Draws the bar above a group conversation: the space switcher, the token usage, and the buttons
 * for side panels and dialogs. Usage comes from the parent, while what a press does goes through
 * the page state. Links and side buttons appear only where the panels registry has something to
 * open, so a missing panel leaves no dead button behind.
 */
import { Menu, Users } from 'lucide-react';
import type { SpaceUsage } from '../../accounts/spaces/spaces';
import { useChatPage } from '../../chat/channel/chatPageContext';
import { useDialogLink } from '../../chat/channel/places';
import type { ChatDialog } from '../../chat/model/pageNames';
import type { TeamGroup } from '../../chat/model/records';
import { levelOf } from '../../chat/model/spaces';
import { IconButton } from '../../core/ui/controls/Button';
import { UsageBar } from '../../core/ui/controls/UsageBar';
import { panels } from './panels';
import { SpaceSwitcher } from './SpaceSwitcher';
import { sideButtons } from './sidePanels';
import { useSidePanel } from './useSidePanel';

interface GroupHeaderProps {
  space: TeamGroup;
  /**
   * Undefined until it has been read; the bar and both notices are then left out.
   */
  usage: SpaceUsage | undefined;
}

/** Above the conversation of a group. A group reads English for everybody. */
export function GroupHeader({ space, usage }: GroupHeaderProps) {
  const page = useChatPage();
  // A capped space shows a full bar whatever its percentage says, and the figures beside it stay
  // the real ones. The bar's order classes put it on a line of its own in a narrow header and
  // between title and buttons from 540 pixels of header width, not of window width.
  return (
    <header className="@container z-10 shrink-0 border-b border-kv-line px-2 py-1.5 md:px-4">
      <div className="flex flex-wrap items-center gap-2">
        <IconButton
          label="Team list"
          size={40}
          onClick={() => page.show({ sidebarOpen: true })}
          className="md:hidden"
        >
          <Menu aria-hidden="true" className="size-5" />
        </IconButton>
        <span className="hidden size-9 shrink-0 items-center justify-center rounded-full bg-kv-info-bg text-kv-info sm:flex">
          <Users aria-hidden="true" className="size-[18px]" />
        </span>
        <div className="min-w-0 flex-1">
          <SpaceSwitcher space={space} />
          <p className="-mt-1 flex min-w-0 items-center gap-2 px-2 pb-1 text-xs text-kv-muted">
            {space.description && <span className="truncate">{space.description}</span>}
            <DialogButton kind="memory-plan">Memory: {levelOf(space.tier)} ›</DialogButton>
          </p>
        </div>
        {usage && (
          <UsageBar
            value={usage.isCapped ? 100 : usage.percent}
            label="Analytics · Tokens consumed:"
            detail={`${usage.used.toLocaleString()} / ${usage.effective.toLocaleString()}`}
            className="order-last px-2 pb-1 sm:ml-11 @min-[540px]:order-none @min-[540px]:ml-0 @min-[540px]:w-50 @min-[540px]:shrink-0 @min-[540px]:p-0 @3xl:w-auto"
          />
        )}
        <SideButtons space={space} />
      </div>
      {usage?.isCapped && (
        <p className="flex flex-wrap items-center gap-x-3 px-2 py-1 text-xs text-kv-err sm:ml-11">
          🔴 LLM Tokens exhausted
          <DialogButton kind="top-up">recharge</DialogButton>
          <DialogButton kind="memory-plan">Upgrade Plan</DialogButton>
        </p>
      )}
      {usage?.isNearlyUsed && (
        <p className="px-2 py-1 text-xs text-kv-warn sm:ml-11">
          ⚡ AI usage reached 80% this month, will downgrade soon
        </p>
      )}
    </header>
  );
}

/** Opens a dialog of the page, where there is one. */
function DialogButton({ kind, children }: { kind: ChatDialog; children: React.ReactNode }) {
  const open = useDialogLink(kind);
  // Without a link the whole button goes, label included. The notice about exhausted tokens can
  // thus stand without any of its actions.
  if (!open) return null;
  return (
    <button
      type="button"
      onClick={open}
      className="shrink-0 font-medium text-kv-body underline-offset-2 hover:text-kv-ink hover:underline"
    >
      {children}
    </button>
  );
}

function SideButtons({ space }: { space: TeamGroup }) {
  const page = useChatPage();
  // Here tab is the panel now chosen, used to mark its button as pressed, and liesOver goes into
  // panelOpen with each press on a panel button.
  const { tab, liesOver } = useSidePanel(space);
  // An entry has to suit the space and also be registered, a tab under side and a dialog under
  // dialogs. Only tabs get a pressed state: with 'task' chosen, its button is pressed and other
  // tabs are not, while a dialog button carries no such attribute, as it is no toggle.
  return sideButtons
    .filter(
      ({ opens, fits }) =>
        fits(space) && ('tab' in opens ? panels.side[opens.tab] : panels.dialogs[opens.dialog]),
    )
    .map(({ opens, title, icon: Icon }) => (
      <IconButton
        key={title}
        label={title}
        size={40}
        aria-pressed={'tab' in opens ? opens.tab === tab : undefined}
        onClick={() =>
          page.show('tab' in opens ? { sidePanel: opens.tab, panelOpen: liesOver } : { dialog: opens.dialog })
        }
        className="aria-pressed:bg-kv-accent-bg aria-pressed:text-kv-accent"
      >
        <Icon aria-hidden="true" className="size-5" />
      </IconButton>
    ));
}
