/*
 * Lists the lessons learnt, each as a card with its source and a delete button. The heading counts
 * all lessons, while GrowingList hands over those to be drawn. Deleting changes nothing locally:
 * the card goes when the lessons passed in no longer contain it.
 */
import { Trash2 } from 'lucide-react';
import { useChatText } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { IconButton } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { GrowingList } from '../../core/ui/lists/GrowingList';
import { type Lesson, lessonSource } from './occupation';
import { deleteLesson } from './useOccupation';
import { type Tell, useOccupationAction } from './useOccupationAction';

/** What the assistant has learnt in its occupation. */
export function Lessons({ lessons, tell }: { lessons: Lesson[]; tell: Tell }) {
  const t = useChatText();
  return (
    <div className="flex flex-col gap-3">
      <div className="flex flex-wrap items-baseline justify-between gap-x-6 gap-y-1">
        <h4 className="text-[15px] font-medium">
          {t(`Learned role experience (${lessons.length})`, `已沉淀的岗位实战经验（${lessons.length} 条）`)}
        </h4>
        <p className="text-[13px] text-kv-muted">
          {t('Synced into your AI computer · delete any item anytime', '已自动同步至 AI 电脑 · 随时可删')}
        </p>
      </div>
      <GrowingList items={lessons}>
        {(drawn) => (
          <ul className="flex flex-col gap-3">
            {drawEach(drawn, (lesson) => (
              <LessonCard key={lesson.id} lesson={lesson} tell={tell} />
            ))}
          </ul>
        )}
      </GrowingList>
    </div>
  );
}

/**
 * A component of its own because the action runner is a hook, which can not be called inside the
 * drawing callback of the list.
 */
function LessonCard({ lesson, tell }: { lesson: Lesson; tell: Tell }) {
  const t = useChatText();
  // One runner for each card, so deleting a lesson disables its own button and leaves the others
  // usable.
  const { run, busy } = useOccupationAction(tell);

  // Runs without options, so no question and no success message are passed along.
  const remove = () => run(deleteLesson(lesson));

  // Drawn as a list item because its parent is the ul. The title and text may hold long unbroken
  // words, hence the wrapping classes.
  return (
    <Card as="li" className="flex items-start gap-4 p-4 sm:p-5">
      <div className="min-w-0 flex-1">
        <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5">
          <h5 className="font-medium wrap-anywhere">{lesson.title}</h5>
          <Badge>{lessonSource(lesson, t)}</Badge>
        </div>
        <p className="mt-1.5 max-w-[75ch] break-words whitespace-pre-line text-kv-body">
          {lesson.lessonText}
        </p>
      </div>
      <IconButton label={t('Delete lesson', '删除经验')} size={36} disabled={busy} onClick={remove}>
        <Trash2 aria-hidden="true" className="size-4" />
      </IconButton>
    </Card>
  );
}
