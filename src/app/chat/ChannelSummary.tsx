/*
 * Draws the two buttons at the foot of the sidebar, one unfolding the quick actions and one
 * leading to the settings, with a warning above them when tokens run short. Usage and the memory
 * sync are read here and handed down to the popover, which exists only while it is open. The
 * warning and the settings button take the same way, closing the popover and opening the overview.
 */
import { ChevronRight, Settings, TriangleAlert } from 'lucide-react';
import { useRef, useState } from 'react';
import { type SpaceUsage, useSpaceUsage } from '../../accounts/spaces/spaces';
import { useChatPage, useSpaceRecord } from '../../chat/channel/chatPageContext';
import { levelText, spaceDisplayName } from '../../chat/model/spaces';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { Text } from '../../core/session/texts';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { usePressOutside } from '../../core/ui/controls/usePressOutside';
import { useMemoryResync } from '../../memory/useMemoryResync';
import { SummaryPopover } from './SummaryPopover';

/** At the foot of the sidebar: what the channel has, and the short ways to what its owner changes. */
export function ChannelSummary() {
  const t = useChatText();
  const { teamId, kind, level } = useOpenChat().channel;
  const page = useChatPage();
  const space = useSpaceRecord();
  const [isOpen, setOpen] = useState(false);
  // Surrounds the popover and its toggle alike. If the toggle counted as outside, a press on it
  // would close the popover and the click that follows would open it again.
  const root = useRef<HTMLDivElement>(null);
  usePressOutside(root, isOpen, () => setOpen(false));
  const openOverview = () => {
    setOpen(false);
    page.openSettings('overview');
  };
  // Held here and not in the popover, so that a sync under way is not forgotten when the popover
  // closes.
  const sync = useMemoryResync(teamId);
  // An AI computer has quotas of its own.
  const usage = useSpaceUsage(kind && kind !== 'computer' ? teamId : undefined).data;
  // No usage means no warning. That is so while it loads, for an AI computer, and as long as the
  // kind of the channel is unknown.
  const warning = usage && warningOf(usage, t);
  // The space record may be missing for a while; the name is then left blank.
  const name = space ? spaceDisplayName(space) : '';
  return (
    <div ref={root} className="relative shrink-0 border-t border-kv-line p-3 text-sm">
      {isOpen && <SummaryPopover usage={usage} sync={sync} onClose={() => setOpen(false)} />}
      {warning && (
        <button
          type="button"
          onClick={openOverview}
          className="mb-2 flex w-full items-start gap-2 rounded-xl bg-kv-warn-bg px-3 py-2 text-left text-[13px] text-kv-warn hover:underline"
        >
          <TriangleAlert aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
          {warning}
        </button>
      )}
      <button
        type="button"
        aria-label={t(`${name}: quick actions`, `${name}：快捷入口`)}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className={rowClasses}
      >
        <span className="flex-1">{t('Quick', '快捷入口')}</span>
        <span className="text-kv-muted">{levelText(level, t)}</span>
        <ChevronRight
          aria-hidden="true"
          className={mergeClasses('size-4 text-kv-muted transition-transform', isOpen && '-rotate-90')}
        />
      </button>
      <button
        type="button"
        aria-label={t('Space settings', '空间设置')}
        onClick={openOverview}
        className={rowClasses}
      >
        <span className="flex-1">{t('Settings', '设置')}</span>
        <Settings aria-hidden="true" className="size-4 text-kv-muted" />
      </button>
    </div>
  );
}

const rowClasses =
  'flex min-h-10 w-full items-center gap-2 rounded-xl px-3 text-left font-medium hover:bg-kv-chip';

/**
 * Exhausted tokens come first, so a channel for which both flags are set shows only the graver
 * text. With neither set the result is false, and nothing is drawn.
 */
function warningOf({ isCapped, isNearlyUsed }: SpaceUsage, t: Text) {
  if (isCapped) return t('Tokens exhausted. View top-up or plan options', '额度已耗尽，点击查看充值或套餐');
  return (
    isNearlyUsed &&
    t('AI usage reached 80% this month, will downgrade soon', '本月 AI 用量已达 80%，即将降级')
  );
}
