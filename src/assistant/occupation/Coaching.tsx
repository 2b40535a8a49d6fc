/*
 * Draws the card that turns background coaching on and off and, while it is on, adds the web
 * lookup option, a progress line and a button that queues one drill. Everything shown comes from
 * the state passed in. Presses go through two action runners that report through the same tell
 * callback but keep separate busy flags.
 */
import { useChatText } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { Switch } from '../../core/ui/controls/Switch';
import { coachingLine, hasGraduated, isDrillPending, type OccupationState } from './occupation';
import { runDrill, setCoaching } from './useOccupation';
import { type Tell, useOccupationAction } from './useOccupationAction';

/** Whether the assistant practises its occupation while it has nothing else to do. */
export function Coaching({ state, tell }: { state: OccupationState; tell: Tell }) {
  const t = useChatText();
  // Serves both the switch and the web lookup checkbox, so while one option is being saved neither
  // can be changed.
  const options = useOccupationAction(tell);
  // Kept apart from the options, so queueing a drill spins its own button and leaves the switch
  // usable.
  const drill = useOccupationAction(tell);
  const { occupation, selection } = state;
  // The switch is controlled by this value: a press sends the opposite, and the switch moves only
  // once a new state arrives.
  const isOn = selection.autoCoachingEnabled;
  // Comes from the state, whereas drill.busy covers just the request. Either one disables the
  // button, and pending wins for the label: it reads "Queueing…" during the request and "Queued…"
  // once the state says so.
  const isPending = isDrillPending(state);
  const title = t('Allow background auto-coaching', '允许后台自动调教');
  const queued = t(
    'Queued 1 onboarding drill in the background. It will run silently when your AI computer is idle and add a learned lesson card below.',
    '已排队 1 节后台上岗演练，AI 电脑空闲时将静默完成并在下方沉淀实战经验卡片（不刷屏聊天）。',
  );
  // The lower half exists only while coaching is on. Within it the drill button also needs a
  // catalogue occupation that has not graduated, so someone with a custom title sees the progress
  // line without a button.
  return (
    <Card className="flex flex-col gap-4">
      <div>
        <div className="flex items-start justify-between gap-4">
          <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5">
            <h4 className="text-[15px] font-medium">{title}</h4>
            <Badge tone={isOn ? 'ok' : 'neutral'}>
              {isOn ? t('On', '已开启') : t('Off (default)', '已关闭（默认）')}
            </Badge>
          </div>
          <Switch
            checked={isOn}
            disabled={options.busy}
            aria-label={title}
            onChange={() => options.run(setCoaching('autoCoachingEnabled', !isOn))}
          />
        </div>
        <p className="mt-2 max-w-[75ch] text-[13px] text-kv-muted">
          {t(
            'When enabled, Kovalo runs this role’s tailored coaching plan during idle time (onboarding drills + nightly review of real work) so your Personal AI excels at your job. Note: background coaching uses a small portion of your space’s token quota (capped daily, yields immediately when you chat, turn off anytime).',
            '开启后，Kovalo 会按该职业专属教案在后台空闲时带 AI 做上岗实战演练与真实工作复盘，让你的 Personal AI 更胜任这个职业。备注：后台自动调教会消耗少量你的空间 Token 额度（受单日上限保护，主人发消息时立刻让路，可随时关闭）。',
          )}
        </p>
      </div>
      {isOn && (
        <div className="flex flex-col gap-3 border-t border-kv-hair pt-4">
          <label className="flex items-center gap-2.5">
            <input
              type="checkbox"
              checked={selection.allowWebReadInDrills}
              disabled={options.busy}
              onChange={({ target }) => options.run(setCoaching('allowWebReadInDrills', target.checked))}
            />
            {t(
              'Allow read-only web lookup during onboarding drills (no logins/emails/orders)',
              '阶段 1 上岗演练允许只读联网查最新行业规范（严禁登录、发信或下单）',
            )}
          </label>
          <div className="flex flex-wrap items-center justify-between gap-x-6 gap-y-2">
            <p className="text-kv-muted tabular-nums">{coachingLine(state, t)}</p>
            {occupation && !hasGraduated(selection) && (
              <Button
                variant="outline"
                size="sm"
                loading={drill.busy}
                disabled={drill.busy || isPending}
                onClick={() => drill.run(runDrill, { info: queued })}
              >
                {isPending
                  ? t('Queued…', '已排队，空闲即跑…')
                  : drill.busy
                    ? t('Queueing…', '排队中…')
                    : t('Run 1 drill now', '立即演练 1 节')}
              </Button>
            )}
          </div>
        </div>
      )}
    </Card>
  );
}
