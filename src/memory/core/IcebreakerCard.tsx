/*
 * Shows whether the assistant asks questions to get to know its owner, with a button that starts
 * or stops this. The record comes from useIcebreaker and its wording from icebreakerTexts; a press
 * runs changeIcebreaker through useAction, which also gets the record's key to reload. While a
 * start or a stop is pending there is no button, so no second change can be sent from here before
 * the first one counts.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { useAction } from '../../core/ui/controls/useAction';
import { changeIcebreaker, icebreakerKey, icebreakerTexts, useIcebreaker } from './icebreaker';

/** Lets the assistant ask its owner questions in the chat, or stops it. */
export function IcebreakerCard() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const icebreaker = useIcebreaker(teamId).data;
  const change = useAction((next: 'start' | 'stop') => changeIcebreaker(teamId, next), {
    failure: t('Could not save. Please try again.', '没能保存，请重试。'),
    reloads: [icebreakerKey(teamId)],
  });
  // Covers a record that is still loading, one that is null and one that is not available. It must
  // stay below the hooks, which React needs in the same order in each render.
  if (!icebreaker?.available) return null;
  const { title, about } = icebreakerTexts(icebreaker, t);
  // Both "done" and any state that is off offer to start; only "active" offers to stop.
  const isActive = icebreaker.status === 'active';
  return (
    <Card tone="soft" className="flex flex-wrap items-center justify-between gap-x-6 gap-y-3 text-sm">
      <div className="min-w-0 flex-1 basis-72">
        <p className="font-semibold">{title}</p>
        <p className="mt-1 text-kv-body">
          {about}{' '}
          {change.error && (
            <span role="alert" className="text-kv-err">
              {change.error}
            </span>
          )}
        </p>
      </div>
      {!icebreaker.startPending && !icebreaker.stopPending && (
        <Button
          variant={isActive ? 'outline' : 'primary'}
          size="sm"
          loading={change.busy}
          disabled={change.busy}
          onClick={() => change.run(isActive ? 'stop' : 'start')}
        >
          {isActive ? t('Turn off', '关闭') : t('Start getting to know me', '开始了解我')}
        </Button>
      )}
    </Card>
  );
}
