/*
 * Plays an assistant's run for each message, from the first status to the reply, and sends every
 * change to the team's live channel. Taking up a message starts a walk in the background and hands
 * back the run, which the walk keeps changing. The walk sleeps through waits that can be stopped,
 * while cancelling and answering come from outside and wake it through callbacks kept in the
 * shared work record. A stopped walk throws and leaves the closing to the cancellation. An
 * ordinary walk closes its run itself, and a spoken reply gets its sound only after that.
 */
import { lineKey, replied, withPicture } from '../chat/chatHistory.ts';
import type { ChatMessage, Run } from '../chat/chatMessages.ts';
import { type Plan, planFor, type Question, sampleReply, wantsSpeech } from '../chat/chatWords.ts';
import { spoken } from '../chat/mediaSamples.ts';
import type { PlatformContext } from '../context.ts';
import { later } from '../later.ts';
import type { Space } from '../store.ts';

interface QuestionSet {
  id: string;
  status: 'pending' | 'answered' | 'cancelled';
  answerable: boolean;
  submitting: boolean;
  skipped: boolean;
  answers: Record<string, string[]>;
  questions: Question[];
}

/**
 * One run with all that its walk shares with cancel and answer. The callbacks exist only once the
 * walk has come to a wait that sets them.
 */
interface Work {
  space: Space;
  message: ChatMessage;
  run: Run;
  sets: QuestionSet[];
  /** Goes on after a question. */
  resume?: () => void;
  /** Ends what the run waits for. */
  stop?: () => void;
}

/** Milliseconds: how long a step takes, and a piece of the reply. */
const STEP = 900;
/**
 * Passes after each piece of three words.
 */
const PIECE = 60;

const beingSpoken = { mode: true, state: 'pending', audioAttachmentId: null, canShowText: true } as const;

/** Ends the walk through a run that was stopped. */
class Stopped extends Error {}

/** The stand-in's assistant: it reports what it does, asks when it has to choose, and writes its reply bit by bit. */
export function createAssistant({ live, now, errands, atWork, history }: PlatformContext) {
  // Finished runs stay here, so their questions can still be read.
  const works = new Map<string, Work>();
  // Shared by all runs, so a progress id is not given twice.
  let lastLine = 1_000_000;
  let lastRun = 0;
  const time = () => new Date(now()).toISOString();

  const wait = (ms: number) => new Promise<void>((resolve) => later(ms, resolve));

  const tell = ({ space, run }: Work, event: string, payload: Record<string, unknown> = {}) =>
    live.send(`team:${space.id}`, event, { teamId: space.id, eventId: run.eventId, ...payload });

  // A call without a text clears the former one. The start time is set by the first call and then
  // kept. Progress lines are left out of the event, because each was sent by itself when it was
  // reported.
  function setStatus(work: Work, agentRunStatus: string, statusText: string | null = null) {
    Object.assign(work.run, { agentRunStatus, statusText, statusUpdatedAt: time() });
    work.run.startedAt ??= time();
    const { progressMessages, ...privateEvent } = work.run;
    tell(work, 'team:private-event:status', { privateEvent });
  }

  function report(work: Work, text: string) {
    lastLine += 1;
    const { eventId, progressMessages } = work.run;
    const progress = { id: lastLine, messageKey: lineKey(eventId, text), text, createdAt: time() };
    progressMessages.push(progress);
    tell(work, 'team:private-event:progress', { progress });
  }

  // The end time is set before the last status goes out, so that event carries it. Questions still
  // open are cancelled first, and an answer that comes later is turned away.
  function end(work: Work, status: string, statusText: string | null = null) {
    atWork.delete(work);
    work.run.finishedAt = time();
    for (const set of work.sets) {
      if (set.status === 'pending') Object.assign(set, { status: 'cancelled', answerable: false });
    }
    if (work.sets.length) tell(work, 'team:private-event:questions');
    setStatus(work, status, statusText);
  }

  // The status covers the time between the wish to cancel and the end, and the end time covers
  // what comes after, when the status has changed again.
  const isStopped = ({ run }: Work) => run.agentRunStatus === 'cancel_requested' || run.finishedAt !== null;

  // Waits for the event or for a stop, whichever is first. The check before the race catches a run
  // that was stopped while nobody waited, and the one after it turns a stop into a throw. Each
  // call replaces the stop callback, so only the latest wait can be woken.
  async function until<T>(work: Work, event: Promise<T>): Promise<T> {
    const stopped = new Promise<void>((resolve) => {
      work.stop = resolve;
    });
    if (!isStopped(work)) await Promise.race([event, stopped]);
    if (isStopped(work)) throw new Stopped();
    return event;
  }

  const pause = (work: Work, ms: number) => until(work, wait(ms));

  /** Asks, and waits until the set has been answered or skipped. */
  async function ask(work: Work, questions: Question[]): Promise<string[]> {
    // The id comes from the run alone, which is enough because a walk asks at most once.
    const set: QuestionSet = {
      id: `q-${work.run.eventId}`,
      status: 'pending',
      answerable: true,
      submitting: false,
      skipped: false,
      answers: {},
      questions,
    };
    work.sets.push(set);
    work.run.hasQuestions = true;
    setStatus(work, 'still_working');
    tell(work, 'team:private-event:questions');
    // Nothing is awaited between adding the set and storing this callback, so no answer can slip
    // in before there is something to wake.
    const answered = new Promise<void>((resolve) => {
      work.resume = resolve;
    });
    await until(work, answered);
    // Answers like { a: ['x'], b: ['y', 'z'] } become ['x', 'y', 'z']. A skipped set has none and
    // gives an empty list.
    return Object.values(set.answers).flat();
  }

  async function write(work: Work, reply: string) {
    // Splits behind each whitespace character, so joining the pieces restores the text exactly.
    // Text without spaces stays in one piece.
    const words = reply.split(/(?<=\s)/);
    let seq = 0;
    // Each draft repeats the text from its beginning. Five words give two drafts, the first with
    // three words and the second with all five, as slice stops at the end of the list.
    for (let end = 3; end < words.length + 3; end += 3) {
      seq += 1;
      const text = words.slice(0, end).join('');
      tell(work, 'team:private-event:stream-draft', {
        runId: `run-${work.run.eventId}`,
        seq,
        phase: 'streaming',
        text,
      });
      await pause(work, PIECE);
    }
    tell(work, 'team:private-event:stream-draft', { seq: seq + 1, phase: 'done' });
  }

  async function runErrands(work: Work) {
    const { space, message, run } = work;
    let outcome: string | undefined;
    // The word must be a pattern without the g flag, since test would otherwise remember its
    // position from one message to the next.
    for (const errand of errands.filter(({ word }) => word.test(message.content))) {
      const said = await errand.carryOut({
        space,
        text: message.content,
        eventId: run.eventId,
        report: (step) => report(work, step),
        pause: () => pause(work, STEP),
        until: (event) => until(work, event),
      });
      // An errand that says nothing keeps the earlier outcome, and of several that speak the last
      // one counts.
      outcome = said ?? outcome;
    }
    return outcome;
  }

  async function carryOut(work: Work, plan: Plan) {
    // Looks again every 900 ms until the assistant is online. A cancelled run leaves the loop too,
    // because the pause throws.
    while (!work.space.agentOnline) await pause(work, STEP);
    atWork.add(work);
    await pause(work, STEP);
    setStatus(work, 'agent_running');
    for (const step of plan.steps) {
      await pause(work, STEP);
      report(work, step);
    }
    const outcome = await runErrands(work);
    const answers = plan.questions ? await ask(work, plan.questions) : [];
    await pause(work, STEP);
    // A planned failure comes after the steps, errands and questions, and ends the run without a
    // reply.
    if (plan.failure) return end(work, 'failed', plan.failure);
    const isSpoken = wantsSpeech(work.message.content);
    // The plan's own reply goes first, then what an errand said, then a sample.
    const written = plan.reply?.(answers) ?? outcome ?? sampleReply(work.message.content);
    // Takes out the marks of formatting, which should not be read aloud.
    const reply = isSpoken ? written.replace(/[*`|]/g, '') : written;
    if (!isSpoken) await write(work, reply);
    const { eventId } = work.run;
    const message = history.add(work.space, {
      ...replied(work.space, reply, eventId, time()),
      ...(plan.picture && withPicture(plan.picture)),
      ...(isSpoken && { voiceReply: beingSpoken }),
    });
    // Set before the end, whose status event carries it.
    work.run.hasAgentReply = true;
    live.send(`team:${work.space.id}`, 'team:message', message);
    end(work, 'replied');
    // The run is over by now, so the waiting in there must not go through until, which would throw
    // at once.
    if (isSpoken) await speak(work.space, message);
  }

  /** The sound comes some time after the text. */
  async function speak(space: Space, message: ChatMessage) {
    await wait(2 * STEP);
    // The message keeps the files as mediaAttachments, while the event calls them attachments.
    const { mediaAttachments: attachments, ...speech } = spoken(message.id, message.content);
    Object.assign(message, speech, { mediaAttachments: attachments });
    live.send(`team:${space.id}`, 'team:message:attachments', {
      messageId: message.id,
      attachments,
      ...speech,
    });
  }

  return {
    /** Takes up a message, which waits for an assistant that is offline. */
    take(space: Space, message: ChatMessage): Run {
      // Keeps the ids of runs apart that begin in the same millisecond.
      lastRun += 1;
      const run: Run = {
        eventId: `evt-${now().toString(36)}-${String(lastRun).padStart(12, '0')}`,
        agentRunStatus: space.agentOnline ? 'pulled' : 'pending',
        statusText: null,
        statusUpdatedAt: time(),
        startedAt: null,
        finishedAt: null,
        error: null,
        hasAgentReply: false,
        hasQuestions: false,
        progressMessages: [],
      };
      const work: Work = { space, message, run, sets: [] };
      works.set(run.eventId, work);
      // Not awaited, so the caller gets the run at once. Stopped is an expected end and is
      // swallowed, and other errors are thrown on.
      carryOut(work, planFor(message.content)).catch((error) => {
        if (!(error instanceof Stopped)) throw error;
      });
      return run;
    },

    async cancel(eventId: string) {
      const work = works.get(eventId);
      if (!work || work.run.finishedAt) return;
      // The status has to change before the wait is woken, because the woken walk reads it to see
      // that it was stopped.
      setStatus(work, 'cancel_requested');
      work.stop?.();
      // A plain wait, since a pause would throw for a run that is being cancelled.
      await wait(STEP);
      end(work, 'cancelled');
    },

    questionsOf: (eventId: string) => works.get(eventId)?.sets ?? [],

    answer(eventId: string, setId: string, kind: string, answers: Record<string, string[]>) {
      const work = works.get(eventId);
      const set = work?.sets.find(({ id }) => id === setId);
      // An unknown run, an unknown set and a set that is no longer pending all give false.
      if (!work || set?.status !== 'pending') return false;
      const skipped = kind === 'skip';
      Object.assign(set, { status: skipped ? 'cancelled' : 'answered', answerable: false, skipped });
      // Stored before the walk is woken, which reads the answers straight away.
      if (!skipped) set.answers = answers;
      tell(work, 'team:private-event:questions');
      work.resume?.();
      return true;
    },
  };
}
