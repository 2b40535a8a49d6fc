/*
 * Draws the summary page of a channel from several independent sources: the open channel, its
 * space record, its occupation and its token usage. Each part appears when its own data or link is
 * there, so a slow or missing source leaves a gap and doesn't hold back the rest. The core memory
 * viewer stands between the two cards and depends on none of these values.
 */
import { useSpaceUsage } from '../../accounts/spaces/spaces';
import { useSpaceRecord } from '../../chat/channel/chatPageContext';
import { useDialogLink, useSettingsLink } from '../../chat/channel/places';
import { levelText, spaceDisplayName } from '../../chat/model/spaces';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { CoreMemoryViewer } from '../../memory/core/CoreMemoryViewer';
import { occupationTitle } from '../occupation/occupation';
import { useOccupation } from '../occupation/useOccupation';
import { usePlanLink } from '../usePlanLink';

/** What the channel is: its name, persona and plan, what its assistant knows, and the tokens that are left. */
export function ChannelOverview() {
  const t = useChatText();
  const { channel } = useOpenChat();
  const space = useSpaceRecord();
  // Decides two requests below: the occupation hook is told of it, and the usage hook gets no
  // space id for a computer.
  const isComputer = channel.kind === 'computer';
  // A link can be missing, and then its button isn't drawn; the same holds for the occupation,
  // plan and top-up links.
  const openPersona = useSettingsLink('persona');
  const openOccupation = useSettingsLink('occupation');
  const state = useOccupation(channel.teamId, isComputer).data;
  // Stays undefined until the state has arrived. The occupation button needs both this title and
  // its link, so it never shows an empty title.
  const occupation = state && occupationTitle(state, t);
  const openPlan = usePlanLink();
  const topUp = useDialogLink('top-up');
  // Hooks must run on every render in the same order, so the condition sits in the argument and
  // not around the call. Without usage data the whole token card is left out, the top-up button
  // included.
  const usage = useSpaceUsage(isComputer ? undefined : channel.teamId).data;
  return (
    <div className="flex flex-col gap-5">
      <Card>
        <p className="text-[17px] font-semibold">{space && spaceDisplayName(space)}</p>
        {space?.description && <p className="mt-1 text-sm text-kv-muted">{space.description}</p>}
        <div className="mt-4 flex flex-wrap gap-2 empty:hidden">
          {openPersona && (
            <Button variant="outline" size="sm" onClick={() => openPersona()}>
              {t('Persona: ', '人格：')}
              {channel.personaLabel}
            </Button>
          )}
          {openPlan && (
            <Button variant="outline" size="sm" onClick={openPlan}>
              {t('Plan: ', '套餐级别：')}
              {levelText(channel.level, t)}
            </Button>
          )}
          {openOccupation && occupation && (
            <Button variant="outline" size="sm" onClick={() => openOccupation()}>
              {t('Occupation: ', '职业：')}
              {occupation}
            </Button>
          )}
        </div>
      </Card>
      <CoreMemoryViewer />
      {usage && (
        <Card>
          <p>
            {t('Tokens used', '已用 Token')}: {usage.used.toLocaleString()} /{' '}
            {usage.effective.toLocaleString()}
          </p>
          <p className="mt-1">
            {t('Remaining tokens', '剩余 Token')}: {usage.remaining.toLocaleString()}
          </p>
          {topUp && (
            <Button variant="outline" size="sm" className="mt-4" onClick={topUp}>
              {t('Top up quota', '充值额度')}
            </Button>
          )}
        </Card>
      )}
    </div>
  );
}
