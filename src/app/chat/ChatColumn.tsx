/*
 * Puts together the middle of the chat page: a header that depends on whether the channel is
 * private, the messages, and the text box with the strips above it. The column reads members,
 * usage, commands and open approvals and passes them down, while the message list takes its extra
 * rows from the panels registry. What an empty conversation shows and what the "/" menu offers are
 * worked out in two hooks below.
 */
import { useLayoutEffect, useMemo, useRef } from 'react';
import { useSpaceUsage } from '../../accounts/spaces/spaces';
import { useCatalogCommands } from '../../agents/catalogue/useCatalogCommands';
import { useLedgerCommands } from '../../agents/catalogue/useLedgerCommands';
import { ApprovalModeMenu } from '../../assistant/approvals/ApprovalModeMenu';
import { usePrivateApprovals } from '../../assistant/approvals/usePrivateApprovals';
import { useChannelSettings } from '../../chat/channel/channelSettings';
import { useDialogLink } from '../../chat/channel/places';
import { useMembers } from '../../chat/channel/useMembers';
import type { TeamGroup, TeamMember } from '../../chat/model/records';
import { filterSlashCommands, type SlashSource } from '../../chat/model/slashCommands';
import { isArchived } from '../../chat/model/spaces';
import { Composer } from '../../chat/view/composer/Composer';
import { MessageList } from '../../chat/view/list/MessageList';
import { useOpenChat } from '../../chat/view/openChat';
import { Boundary, drawEach } from '../../core/ui/controls/Boundary';
import { GroupHeader } from './GroupHeader';
import { PrivateHeader } from './PrivateHeader';
import { panels } from './panels';

/**
 * One shared array, so that children get the same value on each drawing while the members are
 * still loading.
 */
const nobody: readonly TeamMember[] = [];
const MINUTE_MS = 60_000;
/** Until then, a press is meant for what was there before. */
const READING_MS = 1000;

/** The conversation, with its header above and the text box below. */
export function ChatColumn({ space }: { space: TeamGroup }) {
  const { channel } = useOpenChat();
  const members = useMembers(space.id).data?.list ?? nobody;
  const usage = useSpaceUsage(space.id, MINUTE_MS).data;
  const catalog = useCatalogCommands();
  const sources = useSlashSources(catalog.source);
  const topUp = useDialogLink('top-up');
  const approvals = usePrivateApprovals().pending;
  // Joins the ids into one string, such as "a,b", so the effect below runs when the requests
  // change and not whenever a new array with the same ones comes in.
  const asked = approvals.map(({ approvalId }) => approvalId).join();
  const strips = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a request has come or gone, and everything has moved
  useLayoutEffect(() => {
    // Strips ignore the pointer for 1000 ms after the set of requests has changed, so a click
    // aimed at one button does not hit another that has just moved there. A layout effect starts
    // this before the new arrangement is painted, and the animation ends by itself, leaving no
    // style to remove.
    strips.current?.animate({ pointerEvents: ['none', 'none'] }, READING_MS);
  }, [asked]);
  // A group gets no notice, and a private channel gets one only if the registry has it.
  const Notice = channel.isPrivate ? panels.notice : undefined;
  return (
    <main className="kovalo-chat-column flex min-w-0 flex-1 flex-col bg-white">
      {channel.isPrivate ? <PrivateHeader space={space} /> : <GroupHeader space={space} usage={usage} />}
      <Boundary>{Notice && <Notice />}</Boundary>
      <MessageList sources={panels.rows} empty={useWelcome()} />
      <Composer
        members={members}
        sources={sources}
        isArchived={isArchived(space)}
        isCapped={usage?.isCapped === true}
        onTopup={topUp}
        approvals={approvals}
        skills={catalog.skills}
        approvalMenu={channel.hasApprovals && <ApprovalModeMenu />}
      >
        <div ref={strips}>
          {drawEach(panels.strips, (Strip) => (
            <Strip />
          ))}
        </div>
      </Composer>
    </main>
  );
}

/** What an empty conversation shows in place of the greeting. Whether it is with an AI computer has to be read first. */
function useWelcome() {
  const { teamId, isPrivate, isOwner, isComputerOwner } = useOpenChat().channel;
  const isOwn = isPrivate && isOwner;
  const { isPending } = useChannelSettings(teamId, isOwn);
  // The owner sees a loading text first, as the ordinary greeting might otherwise flash up before
  // the computer's welcome. Anybody else skips the wait, because isOwn is asked before isPending.
  if (isOwn && isPending) return 'Loading...';
  // Undefined leaves the message list to its own greeting.
  return isComputerOwner && panels.welcome ? <panels.welcome /> : undefined;
}

/** Where the entries of the "/" menu come from. */
function useSlashSources(catalog: SlashSource): readonly SlashSource[] {
  const { language, kind } = useOpenChat().channel;
  const ledgers = useLedgerCommands();
  // Memoized so that the composer gets the same array until a source changes. The built-in
  // commands come first, and the first function closes over language and kind, so both have to be
  // among the dependencies.
  return useMemo(
    () => [(query) => filterSlashCommands(query, language, kind === 'computer'), ledgers, catalog],
    [language, kind, ledgers, catalog],
  );
}
