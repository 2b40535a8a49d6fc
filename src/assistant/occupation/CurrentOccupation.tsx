/*
 * Draws the occupation that is set: its title, market and description, the buttons to browse or
 * clear, and below them skill progress, coaching and lessons as far as the state has any. Browsing
 * itself belongs to the parent, which passes the flag and the callbacks. Clearing runs here
 * through the parent's action runner, and the parent hears of it only when it succeeded.
 */
import { useChatText } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { labelOf } from '../../core/ui/texts/labels';
import { Coaching } from './Coaching';
import { Lessons } from './Lessons';
import { OCCUPATION_MARKETS, type OccupationState, occupationTitle } from './occupation';
import { SkillInstallation } from './SkillInstallation';
import { clearOccupation } from './useOccupation';
import type { OccupationAction, Tell } from './useOccupationAction';

interface CurrentOccupationProps {
  state: OccupationState;
  /**
   * Made by the parent. While it is busy with anything, Clear is disabled.
   */
  choice: OccupationAction;
  tell: Tell;
  isBrowsing: boolean;
  /**
   * Called for both labels of the button, so the parent has to toggle isBrowsing itself.
   */
  onBrowse: () => void;
  onCleared: () => void;
}

/** What the assistant works as, how far its skills are, and what it practises. */
export function CurrentOccupation({
  state,
  choice,
  tell,
  isBrowsing,
  onBrowse,
  onCleared,
}: CurrentOccupationProps) {
  const t = useChatText();
  const { occupation, selection, skillProgress, lessons } = state;
  // A custom occupation has no catalogue entry and so no market to look up. The badge is left out
  // when no label is found.
  const market = labelOf(OCCUPATION_MARKETS, occupation?.market);
  // A catalogue entry is described by its summary, a custom one by the notes its owner typed,
  // whose line breaks are kept. Empty notes draw no paragraph.
  const about = occupation ? t(occupation.summaryEn, occupation.summaryZh) : selection.customNotes;

  async function clear() {
    const isCleared = await choice.run(clearOccupation, {
      question: t(
        'Clear your current occupation? Work standards, deliverables, and red lines will be removed (installed skills are kept and can be managed under Settings → Skills).',
        '确认清除当前职业？职业工作标准、交付格式与行业红线将移除（已安装的官方技能会保留，如需卸载可去「设置 → 技能」操作）。',
      ),
      info: t('Occupation cleared. Installed skills were kept.', '已清除当前职业，已安装的技能已保留。'),
    });
    // Without a truthy result, as after a refused request, the parent is not told and the view
    // stays as it was.
    if (isCleared) onCleared();
  }

  // A progress total of 0 draws no installation row, since there is nothing to count towards.
  return (
    <div className="flex flex-col gap-4">
      <Card className="flex flex-col gap-4">
        <div className="flex flex-wrap items-center justify-between gap-x-6 gap-y-3">
          <div className="flex min-w-0 flex-wrap items-center gap-x-3 gap-y-2">
            <h4 className="text-[17px] font-semibold wrap-anywhere">{occupationTitle(state, t)}</h4>
            {market && <Badge>{t(...market.text)}</Badge>}
          </div>
          <div className="flex gap-2">
            <Button variant="outline" size="sm" aria-expanded={isBrowsing} onClick={onBrowse}>
              {isBrowsing ? t('Hide catalog', '收起职业库') : t('Switch occupation', '更换职业')}
            </Button>
            <Button variant="ghost" size="sm" disabled={choice.busy} onClick={clear}>
              {t('Clear', '清除')}
            </Button>
          </div>
        </div>
        {about && <p className="max-w-[75ch] break-words whitespace-pre-line text-kv-body">{about}</p>}
        <p className="max-w-[75ch] text-[13px] text-kv-muted">
          {t(
            'Role work standards, deliverables, and red lines are synced silently without changing your Weni personality or private memories.',
            '职业工作标准、交付格式与行业红线已静默同步到 AI 电脑，不会覆盖你原有的 Weni 性格、称呼与私人记忆。',
          )}
        </p>
        {skillProgress && skillProgress.total > 0 && <SkillInstallation progress={skillProgress} />}
      </Card>
      <Coaching state={state} tell={tell} />
      {lessons.length > 0 && <Lessons lessons={lessons} tell={tell} />}
    </div>
  );
}
