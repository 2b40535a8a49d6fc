import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { isAwaitingAnswer } from '../../model/questions';
import type { PrivateEvent } from '../../model/records';
import { QuestionPanel } from './QuestionPanel';
import { usePrivateEventQuestions } from './usePrivateEventQuestions';

type OpenSet = { eventId: string; setId: string };
type Show = (set: OpenSet | undefined) => void;

const ShowContext = createContext<Show>(() => {});

/** Opens a set of questions. */
export const useShowQuestions = () => useContext(ShowContext);

interface QuestionDeskProps {
  /** Those at work. */
  runs: readonly PrivateEvent[];
  children: ReactNode;
}

/**
 * Where the questions of runs at work are answered. It stands beside the message list and not in it: the panel and what
 * has been written there stay, wherever the reader scrolls.
 */
export function QuestionDesk({ runs, children }: QuestionDeskProps) {
  const [wanted, show] = useState<OpenSet>();
  const open = runs.some(({ eventId }) => eventId === wanted?.eventId) ? wanted : undefined;
  return (
    <ShowContext value={show}>
      {children}
      {drawEach(runs, (run) => (
        <AskedQuestions key={run.eventId} run={run} open={open} show={show} />
      ))}
    </ShowContext>
  );
}

interface AskedQuestionsProps {
  run: PrivateEvent;
  /** The set that is open, of whichever run. */
  open: OpenSet | undefined;
  show: Show;
}

/** A set that waits opens by itself, once. */
function AskedQuestions({ run, open, show }: AskedQuestionsProps) {
  const { eventId } = run;
  const { sets, isUnavailable, refresh } = usePrivateEventQuestions(run);
  const shown = useRef(new Set<string>());
  const isOpenHere = open?.eventId === eventId;
  const set = isOpenHere ? sets.find((one) => one.id === open.setId && isAwaitingAnswer(one)) : undefined;

  useEffect(() => {
    if (isOpenHere && !set) show(undefined);
    if (open || isUnavailable) return;
    const next = sets.find((one) => isAwaitingAnswer(one) && !one.submitting && !shown.current.has(one.id));
    if (!next) return;
    shown.current.add(next.id);
    show({ eventId, setId: next.id });
  }, [open, isOpenHere, set, isUnavailable, sets, eventId, show]);

  if (!set) return null;
  return (
    <QuestionPanel
      key={set.id}
      set={set}
      eventId={eventId}
      isUnavailable={isUnavailable}
      refresh={refresh}
      onClose={() => show(undefined)}
    />
  );
}
