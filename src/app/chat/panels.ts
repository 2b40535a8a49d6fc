import type { ComponentType } from 'react';
import { ApprovalCards } from '../../assistant/approvals/ApprovalCards';
import { approvalRows } from '../../assistant/approvals/approvalRows';
import { BrowserTakeoverList } from '../../assistant/browser/BrowserTakeoverList';
import { LiveDeviceActivity } from '../../assistant/devices/DeviceActivityStrip';
import { deviceActivityRows } from '../../assistant/devices/deviceActivityRows';
import { DoctorRunningBanner } from '../../assistant/doctor/DoctorRunningBanner';
import { accountActionRows } from '../../assistant/firstSteps/accountActionRows';
import { SetupCard } from '../../assistant/firstSteps/SetupCard';
import { setupNudgeRows } from '../../assistant/firstSteps/setupNudgeRows';
import { ChatGoalsBar } from '../../assistant/goals/ChatGoalsBar';
import { ComputerUpdateNotice } from '../../assistant/updates/ComputerUpdateNotice';
import { ComputerUpdatePanel } from '../../assistant/updates/ComputerUpdatePanel';
import { WeniStatusCard } from '../../assistant/WeniStatusCard';
import type { ChatDialog, SidePanel } from '../../chat/model/pageNames';
import { InviteDialog } from '../../chat/people/InviteDialog';
import { MembersPanel } from '../../chat/people/MembersPanel';
import type { RowSource } from '../../chat/view/list/rowViews';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { onDemand } from '../../core/ui/loading/onDemand';
import { MemoryPlanDialog } from '../../memory/plans/MemoryPlanDialog';
import { TopUpDialog } from '../../memory/topUp/TopUpDialog';
import { AiBrowser } from './AiBrowser';
import { ChannelSummary } from './ChannelSummary';
import { ComputerPlan } from './ComputerPlan';
import { SpaceDetails } from './SpaceDetails';

type Panel = ComponentType;

/**
 * What other parts of the program put around the conversation. A panel reads the open space with `useOpenChat` and
 * the page with `useChatPage`. A place without a panel draws nothing, and neither do the buttons that lead there.
 */
export const panels: {
  /** In the sidebar: the assistant as its owner knows it. */
  assistant?: Panel;
  /** At the foot of the sidebar, for the owner of a private channel. */
  summary?: Panel;
  /** In the header of a private channel, before the settings button. */
  tools: readonly Panel[];
  /** Below the header of a private channel. */
  notice?: Panel;
  /** Among the messages: in this order before a message, and after a reply. */
  rows: readonly RowSource[];
  /** Above the text box, from top to bottom. */
  strips: readonly Panel[];
  /** In an empty conversation, in place of the greeting. */
  welcome?: Panel;
  /** Beside the conversation of a group: a column, or a sheet on narrow screens. */
  side: Partial<Record<SidePanel, Panel>>;
  dialogs: Partial<Record<ChatDialog, Panel>>;
} = {
  assistant: WeniStatusCard,
  summary: ChannelSummary,
  tools: [ComputerUpdatePanel],
  notice: ComputerUpdateNotice,
  rows: [approvalRows, deviceActivityRows, accountActionRows, setupNudgeRows],
  strips: [ChatGoalsBar, DoctorRunningBanner, LiveDeviceActivity, BrowserTakeoverList, ApprovalCards],
  welcome: SetupCard,
  side: {
    members: MembersPanel,
    memory: onDemand(() => import('../../memory/MemoryPanel'), 'MemoryPanel', { loading: LoadingLine }),
    task: SpaceDetails,
  },
  dialogs: {
    'ai-browser': AiBrowser,
    'computer-plan': ComputerPlan,
    invite: InviteDialog,
    'memory-plan': MemoryPlanDialog,
    'top-up': TopUpDialog,
  },
};
