/*
 * Shows the details of a hire beside its chat: the end of the space, the order, the requirements
 * and both parties. One query loads the context, and its result feeds each section. The extension
 * state is created once in the panel and handed to both the section about the end and the dialog,
 * so that opening, choosing days and paying act on the same values. Until there is a context, a
 * placeholder takes the place of the whole panel.
 */
import { FileText } from 'lucide-react';
import { taskTeamAPI } from '../../core/api/services';
import { buttonClasses } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { formatDay, typedDay } from '../../core/ui/texts/dates';
import { MarketLink, NoContext, PanelSection, Party } from '../team/panelParts';
import { ExtensionDialog, TeamEnd } from '../team/TeamEnd';
import { type TeamContext, useTeamContext } from '../team/teamContext';
import { type Extension, useExtension } from '../team/useExtension';
import type { SkillHireRequest } from './orders/records';
import { chatStatus } from './orders/vocabulary';

/** What the chat space of a hire shows of the order. */
interface HireContext extends TeamContext {
  /**
   * The fields added here are all optional, so each section has to cope with an answer that lacks
   * some of them.
   */
  hireId?: SkillHireRequest['id'];
  skillTitle?: string;
  requestStatus?: string;
  budget?: SkillHireRequest['budget'];
  deadline?: string;
  requestDescription?: string;
  buyer?: { username?: string };
  seller?: { username?: string };
  /** "buyer" or "seller". */
  currentUserRole?: string;
}

interface SkillHirePanelProps {
  /**
   * Names the space, not the order; the order's own id arrives with the context as `hireId`.
   */
  teamId: string;
  onClose: () => void;
}

/** Beside the chat of a buyer and a seller: what was ordered, and when the space ends. */
export function SkillHirePanel({ teamId, onClose }: SkillHirePanelProps) {
  const query = useTeamContext<HireContext>(teamId, taskTeamAPI.getHireContext);
  const extension = useExtension(teamId, query);
  const { data: context, isPending } = query;
  // Covers both a load that is still running and one that ended without a context; `isPending`
  // tells the placeholder which of the two it is. Everything below may rely on a context being
  // there.
  if (!context) {
    return (
      <NoContext isLoading={isPending} onClose={onClose}>
        无法LoadSkill HireInfo
      </NoContext>
    );
  }
  // The role is only compared with "buyer" and "seller" to mark the user's own row. With another
  // value, or none, neither row is marked.
  const { currentUserRole: role, requestDescription } = context;
  return (
    <div lang="en" className="flex flex-col gap-6">
      <TeamEnd context={context} extension={extension}>
        After team is dissolved, all chat messages will be cleared..
        <br />
        Please backup important content first.
      </TeamEnd>
      <Order context={context} />
      {requestDescription && (
        <PanelSection title="Requirements">
          <p className="text-sm whitespace-pre-line wrap-anywhere text-kv-body">{requestDescription}</p>
        </PanelSection>
      )}
      <PanelSection title="Members">
        <ul className="divide-y divide-kv-hair">
          <Party person={context.buyer} side="👑 Buyer" isMe={role === 'buyer'} />
          <Party person={context.seller} side="⚡ Seller" isMe={role === 'seller'} />
        </ul>
      </PanelSection>
      {extension.isOpen && <HireExtension context={context} extension={extension} />}
    </div>
  );
}

/**
 * Lists the key facts of the order and links to its page. The deadline row is left out entirely
 * when there is no deadline, by spreading an empty array into the rows.
 */
function Order({ context }: { context: HireContext }) {
  // The budget is compared with `undefined` and not tested for truth, so a budget of 0 still reads
  // "0 USD".
  const { hireId, skillTitle, requestStatus, budget, deadline } = context;
  const { text, tone } = chatStatus(requestStatus);
  return (
    <section>
      <DetailRows
        rows={[
          ['Skill Name', skillTitle],
          [
            'Order Status',
            <Badge key="status" tone={tone}>
              {text}
            </Badge>,
          ],
          ['Hire Budget', budget !== undefined && `${budget} USD`],
          ...(deadline ? [['Deadline', formatDay(typedDay(deadline), 'zh')] as [string, string]] : []),
        ]}
      />
      <MarketLink page="/hire-order" id={hireId} className={`mt-4 ${buttonClasses('outline', 'sm')}`}>
        <FileText aria-hidden="true" className="size-4" />
        View Hire Order
      </MarketLink>
    </section>
  );
}

/**
 * Pairs of value and label, such as `[7, '7 days']`. The value is what `setDays` receives, so it
 * stays a number.
 */
const choices = [1, 3, 7, 15].map((days) => [days, `${days} days`] as const);

/**
 * Mounted only while the extension is open. The chosen days live in `extension` and not here,
 * where they would be out of reach for the rest of the panel.
 */
function HireExtension({ context, extension }: { context: HireContext; extension: Extension }) {
  // The fee shown is simply the number of days, at 1 per day: 7 days read "7 USD". Another price
  // would need a change to this text as well.
  const { days, setDays, busy } = extension;
  return (
    <ExtensionDialog strict context={context} extension={extension} title="Extend Dissolution Time">
      <p className="mb-2 text-sm font-medium">Extend days</p>
      <ChoiceButtons
        label="Extend days"
        look="tiles"
        options={choices}
        value={days}
        onChange={setDays}
        disabled={busy}
        className="sm:grid-cols-4"
      />
      <p className="mt-4 text-sm">
        Fee: <strong>{days} USD</strong> <span className="text-kv-muted">(1 credit/day)</span>
      </p>
    </ExtensionDialog>
  );
}
