/*
 * Shows one question of a set at a time, in a dialog drawn through a portal, and sends all answers
 * together after the last. The answers and the index live in a waiting form and not in the
 * component, which is why closing loses nothing; only a successful submission forgets them.
 * Choices arrive from `QuestionFields` through `change`, and `send` posts either the answers or a
 * skip, then asks for the status anew.
 */
import { useEffect, useId, useState } from 'react';
import { createPortal } from 'react-dom';
import { apiClient } from '../../../core/api/clients';
import { path } from '../../../core/api/path';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { Button } from '../../../core/ui/controls/Button';
import { useAction } from '../../../core/ui/controls/useAction';
import { watchRest } from '../../../core/ui/controls/watchRest';
import { isLost } from '../../../core/ui/focus/focusKeeper';
import { isWriting } from '../../../core/ui/focus/isWriting';
import { useFocusTrap } from '../../../core/ui/focus/useFocusTrap';
import {
  type Answer,
  answerTexts,
  isAnswered,
  noAnswer,
  type QuestionSet,
  setStateText,
} from '../../model/questions';
import { useFocusHeir } from '../composer/useFocusHeir';
import { useChatText, useOpenChat } from '../openChat';
import { QuestionFields } from './QuestionFields';

interface QuestionPanelProps {
  set: QuestionSet;
  eventId: string;
  isUnavailable: boolean;
  refresh: () => Promise<void>;
  onClose: () => void;
}

/** Leads the user through a set of questions, above the text box. Whoever closes it goes on later where they were. */
export function QuestionPanel({ set, eventId, isUnavailable, refresh, onClose }: QuestionPanelProps) {
  const { channel } = useOpenChat();
  const t = useChatText();
  const titleId = useId();
  // Looked up once, so the panel stays in one place for as long as it is mounted. Without an
  // anchor it goes to the end of the body.
  const [place] = useState(() => document.querySelector('[data-private-question-anchor]') ?? document.body);
  const panel = useFocusTrap<HTMLDivElement>({ onEscape: onClose, beside: true });
  // The name holds both the set and the run, so that the drafts of two sets don't mix.
  const waiting = useWaitingForm(`answers to ${set.id} of run ${eventId}`, {
    index: 0,
    answers: {} as Record<string, Answer>,
  });
  const { index, answers } = waiting.form;
  const heir = useFocusHeir();
  const setIndex = (index: number) => waiting.change({ index });
  // The panel may open when the user is about to type: no letter may press a button.
  useEffect(() => {
    if (!isWriting()) panel.current?.focus();
  }, [panel]);
  // A question goes with the option that answered it, and "Next" may be disabled: the focus must not go with them.
  // biome-ignore lint/correctness/useExhaustiveDependencies: another question is the reason
  useEffect(() => {
    // Only a focus that has been lost is fetched back; one that still stands somewhere, as in a
    // text field, is left alone.
    if (isLost()) panel.current?.focus();
    if (panel.current) panel.current.scrollTop = 0;
  }, [panel, index]);

  const send = useAction(
    async (kind: 'answer' | 'skip') => {
      // Covers every question of the set, and one without an entry gets the texts of `noAnswer`. A
      // skip sends only its `kind`, without these.
      const given = set.questions.map(({ questionId }) => [
        questionId,
        answerTexts(answers[questionId] ?? noAnswer),
      ]);
      const address = path`/team-chat/${channel.teamId}/private-events/${eventId}/questions/${set.id}/answer`;
      try {
        await apiClient.act(address, {
          kind,
          ...(kind === 'answer' && { answers: Object.fromEntries(given) }),
        });
        // Reached only when the request has succeeded. After a failure the draft stays and the
        // panel remains open, so the user can try again.
        waiting.forget();
      } finally {
        // The server may have the answer even when none came back.
        void refresh();
      }
    },
    {
      failure: t('Submission needs confirmation. Refresh the status.', '提交结果待确认，请刷新状态。'),
      done: onClose,
    },
  );

  const question = set.questions[index];
  // A remembered index may lie outside the set, and a set may be empty. The hooks stand above this
  // line because they have to run in each drawing.
  if (!question) return null;
  const answer = answers[question.questionId] ?? noAnswer;
  const isLast = index === set.questions.length - 1;
  // While the status is unknown or a submission is under way, nothing can be changed or sent;
  // closing the panel remains possible.
  const isBusy = send.busy || set.submitting || isUnavailable;
  // Of three questions, the first two need only an answer of their own for "Next"; on the third,
  // "Submit" waits until all three are answered.
  const canGoOn = isLast
    ? set.questions.every((one) => isAnswered(one, answers[one.questionId]))
    : answerTexts(answer).length > 0;
  // The first that applies is shown: the failure of the last attempt, then an unknown status, then
  // a submission under way.
  const note =
    send.error ||
    (isUnavailable && t('Status needs confirmation', '状态待确认')) ||
    (set.submitting && setStateText(set, true, t));

  function change(next: Answer, isChoice: boolean) {
    if (!question) return;
    waiting.change({ answers: { ...answers, [question.questionId]: next } });
    // Pressing an option of a single-choice question leads on: from index 0 to 1 of three. At
    // index 2 it stays, so that sending always takes a press of its own. Arrow steps, typing and
    // multiple choice don't move either, since the user may not be done. The two changes name
    // different fields, so the index doesn't overwrite the answer.
    if (isChoice && !question.multiSelect && !isLast) setIndex(index + 1);
  }

  return createPortal(
    // In a low window it has what is free, and scrolls as a whole.
    <div
      ref={panel}
      {...heir}
      role="dialog"
      aria-labelledby={titleId}
      tabIndex={-1}
      className="relative z-10 mb-2 flex max-h-90 min-h-[clamp(7.5rem,100dvh-8.5rem,13rem)] animate-kv-rise flex-col overflow-y-auto overscroll-contain rounded-3xl border border-kv-line bg-white text-sm shadow-kv-float outline-none"
    >
      <div className="flex items-center justify-between px-5 pt-3.5 text-[13px] text-kv-muted">
        <span>
          {t('Questions', '问题')} {index + 1}/{set.questions.length}
        </span>
        <button type="button" onClick={onClose} className="rounded-full px-2 py-1 hover:bg-kv-soft">
          {t('Collapse', '收起')}
        </button>
      </div>
      <div
        key={question.questionId}
        ref={watchRest}
        className="peer min-h-0 flex-1 overflow-y-auto px-5 py-2 data-more-below:mask-b-from-[calc(100%-2rem)] [@media(height<21.5rem)]:flex-none"
      >
        <div className="space-y-3">
          <h2 id={titleId} className="text-[15px] font-semibold wrap-anywhere whitespace-pre-wrap">
            {question.question || question.header}
          </h2>
          <QuestionFields question={question} answer={answer} disabled={isBusy} onChange={change} />
        </div>
      </div>
      <div className="flex flex-wrap items-center gap-2 rounded-b-3xl px-4 pt-2 pb-4 peer-data-more-below:border-t peer-data-more-below:border-kv-line peer-data-more-below:shadow-[0_-8px_8px_-8px_rgb(7_17_38/0.25)]">
        {note && (
          <p role="status" className="w-full px-1 text-[13px] text-kv-warn">
            {note}
          </p>
        )}
        <Button
          size="sm"
          variant="ghost"
          disabled={index === 0 || isBusy}
          onClick={() => setIndex(index - 1)}
        >
          {t('Back', '返回')}
        </Button>
        <Button
          size="sm"
          variant="ghost"
          className="ml-auto"
          disabled={isBusy}
          onClick={() => void send.run('skip')}
        >
          {t('Skip', '跳过')}
        </Button>
        <Button
          // The keyboard leaves it with its question.
          key={index}
          size="sm"
          disabled={isBusy || !canGoOn}
          loading={send.busy}
          onClick={() => (isLast ? void send.run('answer') : setIndex(index + 1))}
        >
          {isLast ? t('Submit', '提交') : t('Next', '下一题')}
        </Button>
      </div>
    </div>,
    place,
  );
}
