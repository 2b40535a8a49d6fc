/*
 * Shows the full list of goals with their actions, or an introduction when the assistant doesn't
 * report any. One useReportedList call supplies both the list and the changes, and ReportFrame
 * wraps whatever is drawn from it. Goals splits the list by status and hands each goal to a
 * GoalCard, with the finished ones behind a fold.
 */
import { Target } from 'lucide-react';
import { useChatText } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { Fold } from '../../core/ui/controls/Fold';
import { useNow } from '../../core/ui/texts/useNow';
import { OldReportNote, ReportFrame } from '../reported/ReportedParts';
import { isReportOld, type ListChanges, reportPeriod } from '../reported/reportedList';
import { useReportedList } from '../reported/useReportedList';
import { GoalCard } from './GoalCard';
import { type Goal, type GoalAction, type GoalList, goalSource, isFinished, isInProgress } from './goals';

/**
 * Five minutes in milliseconds, the age that isReportOld gets as its limit.
 */
const GOAL_REPORT_STALE_MS = 5 * 60_000;

/** What the assistant works towards, and what its owner does about it. */
export function GoalsPanel() {
  const t = useChatText();
  // Unlike the bar in the chat, this doesn't turn questions off, so completing or dropping a goal
  // asks first.
  const report = useReportedList(goalSource, {
    failure: t('Could not send this. Please retry.', '没能提交，请重试。'),
    // Before the first reading there is no list, and the period is worked out from an empty one.
    every: (list) => reportPeriod(list?.goals ?? []),
    whileHidden: true,
  });
  const { list } = report;
  // Nothing is drawn inside the frame until there is a list. After that, a missing "available" is
  // treated like false and leads to the introduction card.
  return (
    <ReportFrame report={report} lost={t('Could not load goals. Please retry.', '没能读取目标，请重试。')}>
      {list && (list.available === true ? <Goals list={list} changes={report} /> : <NoGoalsYet />)}
    </ReportFrame>
  );
}

function Introduction() {
  const t = useChatText();
  return (
    <p className="max-w-[75ch] text-kv-body">
      {t(
        'Type /goal followed by what you want to achieve, e.g. "/goal hold a 10-minute conversation in Spanish by January". Your AI agrees the details with you, breaks it into steps, works on it and checks in on the rhythm you choose.',
        '在输入框输入 /goal 加上你想达成的事，例如「/goal 一月前能用西班牙语聊 10 分钟」。AI 会和你确认细节、拆成步骤、持续推进，并按你定的节奏跟进。',
      )}
    </p>
  );
}

/** For an assistant that doesn't report goals. */
function NoGoalsYet() {
  const t = useChatText();
  return (
    <Card className="flex flex-col items-start gap-3">
      <Target aria-hidden="true" className="size-6 text-kv-accent" />
      <h4 className="text-base font-semibold">{t('Goals', '目标')}</h4>
      <Introduction />
      <p className="text-kv-muted">
        {t(
          'Goals appear here once your AI has the latest plugin and reports them.',
          '你的 AI 更新到最新插件并同步后，目标会显示在这里。',
        )}
      </p>
    </Card>
  );
}

/**
 * The changes are the same report object that the panel reads its list from.
 */
interface GoalsProps {
  list: GoalList;
  changes: ListChanges<Goal, GoalAction>;
}

/**
 * The goals are undefined when the report had no array of them, and then count as none.
 */
function Goals({ list: { reportedAt, goals = [] }, changes }: GoalsProps) {
  const t = useChatText();
  const now = useNow(10_000);
  // A goal whose status is none of the four known ones, such as "asleep", lands in neither list
  // and isn't shown here.
  const current = goals.filter(isInProgress);
  const finished = goals.filter(isFinished);
  // Serves both lists. Finished goals need no variant of their own, because GoalCard offers them
  // no actions.
  const cards = (some: readonly Goal[]) => (
    <ul className="flex flex-col gap-3">
      {drawEach(some, (goal) => (
        <GoalCard key={goal.id} goal={goal} changes={changes} />
      ))}
    </ul>
  );
  // A null reportedAt has to reach isReportOld, as it means that the computer never reported. Only
  // undefined skips the note, so a check for truthiness would lose that case.
  return (
    <>
      <Introduction />
      {reportedAt !== undefined && isReportOld(reportedAt, GOAL_REPORT_STALE_MS, now) && <OldReportNote />}
      {current.length ? (
        cards(current)
      ) : (
        <p className="text-kv-muted">{t('No goals in progress.', '目前没有进行中的目标。')}</p>
      )}
      {finished.length > 0 && (
        <Fold
          title={t(`Show finished goals (${finished.length})`, `查看已结束的目标（${finished.length}）`)}
          openTitle={t('Hide finished goals', '收起已结束的目标')}
        >
          {cards(finished)}
        </Fold>
      )}
    </>
  );
}
