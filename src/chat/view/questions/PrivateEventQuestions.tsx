/*
 * Lists what a run has asked, one line per question, with the given answer or the state of its
 * set. The sets and `refresh` come from the caller; answering happens elsewhere, in the panel that
 * `useShowQuestions` opens.
 */
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Button } from '../../../core/ui/controls/Button';
import { isAwaitingAnswer, type QuestionSet, setStateText } from '../../model/questions';
import type { PrivateEvent } from '../../model/records';
import { isRunWorking } from '../../model/runs';
import { useChatText } from '../openChat';
import { useShowQuestions } from './QuestionDesk';
import type { RunQuestions } from './usePrivateEventQuestions';

interface PrivateEventQuestionsProps {
  run: PrivateEvent;
  questions: RunQuestions;
}

/** What a run has asked, with the answers. */
export function PrivateEventQuestions({ run, questions }: PrivateEventQuestionsProps) {
  const { sets, isUnavailable, refresh } = questions;
  const t = useChatText();
  const show = useShowQuestions();
  const isActive = isRunWorking(run);
  // With no sets there is still something to say when the status couldn't be read and the run is
  // known to have questions: then the refresh button stands alone.
  if (!sets.length && !(isUnavailable && run.hasQuestions)) return null;
  // The button to answer needs both a working run and a set that waits. Once the run has ended,
  // the lines stay and the button goes.
  return (
    <div className="mt-2 space-y-2 rounded-2xl bg-kv-soft px-3.5 py-2.5 text-left text-[13px] text-kv-body">
      {drawEach(sets, (set) => (
        <div key={set.id} className="space-y-1.5">
          {drawEach(set.questions, (question) => (
            <p key={question.questionId} className="wrap-anywhere">
              {question.header || question.question}:{' '}
              <span className="font-medium text-kv-ink">
                {givenAnswer(set, question.questionId) || setStateText(set, isActive, t)}
              </span>
            </p>
          ))}
          {isActive && isAwaitingAnswer(set) && (
            <Button size="sm" variant="outline" onClick={() => show({ eventId: run.eventId, setId: set.id })}>
              {t('View questions', '查看问题')}
            </Button>
          )}
        </div>
      ))}
      {isUnavailable && (
        <button type="button" className="text-kv-accent underline" onClick={() => void refresh()}>
          {t('Status unavailable — refresh', '状态待确认，点击刷新')}
        </button>
      )}
    </div>
  );
}

/**
 * Falsy when there is nothing to show, so that the caller falls back to the state of the set.
 * Several answers are joined: "red" and "blue" become "red, blue".
 */
const givenAnswer = (set: QuestionSet, questionId: string) =>
  set.status === 'answered' ? set.answers.get(questionId)?.join(', ') : '';
