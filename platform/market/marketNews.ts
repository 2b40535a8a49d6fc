/*
 * Wraps the task market and the hire market so that the people concerned get a message once a step
 * has gone through. followed puts a follower behind each step that a table names; withTaskNews and
 * withHireNews hold the tables and turn the details of a step into a call of announce. There `by`
 * names the side that acted, where one is given. Steps whose news needs the result, or the state
 * before, are wrapped by hand below the tables.
 */
import type { Conversations } from '../messages/messageRecords.ts';
import { type Announce, aboutTask, type NewsKind } from '../messages/news.ts';
import type { Hire, HireMarket } from './hireRecords.ts';
import { isOver, type Task, type TaskMarket } from './taskRecords.ts';

/**
 * A follower takes the same details as its step, and its answer is ignored. Properties that are
 * not functions can't have one.
 */
type Followers<Market> = {
  [Name in keyof Market]?: Market[Name] extends (...details: infer Details) => unknown
    ? (...details: Details) => void
    : never;
};

/** Lets the followers hear of each step of their name, unless it was refused. */
function followed<Market extends object>(market: Market, followers: Followers<Market>): Market {
  type Step = (...details: unknown[]) => unknown;
  const steps = Object.entries(followers).map(([name, follow]) => {
    const step = market[name as keyof Market] as Step;
    const both: Step = (...details) => {
      // The step runs first: if it throws, the follower is never reached, and nobody hears of it.
      // It is called apart from its market, so it must not use `this`.
      const answer = step(...details);
      (follow as Step)(...details);
      return answer;
    };
    return [name, both];
  });
  // A new object. The market that was passed in stays silent, so steps called on it directly bring
  // no news.
  return { ...market, ...Object.fromEntries(steps) };
}

/** Where people read what others think of their work. */
const aboutReview = { actionUrl: '/my-received-reviews' };

/** A task market whose people hear what the other side did, or an operator. */
export function withTaskNews(market: TaskMarket, announce: Announce, conversations: Conversations) {
  const tell = (task: Task, kind: NewsKind, by?: number, text?: string | null) =>
    announce({ ...aboutTask(task), by, text }, [kind, task.creator, task.assignedTo]);

  /** Whoever still waits for an answer won't get the task any more. */
  function turnAway({ applications }: Task) {
    // Goes through `heard` and not `market`, so that each applicant gets the message. An
    // application that was just accepted must have left 'pending' by now, or it would be rejected
    // with the others.
    for (const one of applications) if (one.status === 'pending') heard.decide(one, 'rejected');
  }

  const heard = followed(market, {
    publish: (task) => tell(task, 'task_published'),
    apply: (task, worker, message) => tell(task, 'task_applied', worker.id, message),
    accept(task, { applicantId }) {
      conversations.open(task.creator, applicantId, task);
      tell(task, 'task_application_accepted', task.creator);
      turnAway(task);
    },
    decide({ taskId, applicantId }, status, reason) {
      // The details hold an application and not its task, so the task is looked up here. Without
      // it nothing is sent.
      const task = market.tasks.find(({ id }) => id === taskId);
      if (!task || status !== 'rejected') return;
      const about = { about: task.title, actionUrl: '/applications', by: task.creator, text: reason };
      announce(about, ['task_application_rejected', applicantId]);
    },
    deliver: (task, content) => tell(task, 'task_delivered', task.assignedTo, content),
    acceptDelivery: (task, comment) => tell(task, 'task_deliverable_accepted', task.creator, comment),
    rejectDelivery: (task, reason) => tell(task, 'task_deliverable_rejected', task.creator, reason),
    addReview: (task, { comment: text }) =>
      announce({ ...aboutReview, about: task.title, by: task.creator, text }, [
        'review_received',
        task.assignedTo,
      ]),
    askCancellation: (task, reason) => tell(task, 'cancellation_requested', task.creator, reason),
    confirmCancellation: (task) => tell(task, 'task_cancelled', task.assignedTo),
    complain: (task, description) => tell(task, 'dispute_opened', task.assignedTo, description),
    // From here on operators decide.
    reject: (task, reason) => tell(task, 'task_rejected', undefined, reason),
    // The same step closes a dispute if the task has one, and then the news says so.
    complete: (task, note) =>
      tell(task, task.dispute ? 'dispute_resolved' : 'task_completed', undefined, note),
    cancel(task, note) {
      if (task.dispute) tell(task, 'dispute_resolved', undefined, note);
      turnAway(task);
    },
    forceCancel(task, note) {
      tell(task, 'task_cancelled', undefined, note);
      turnAway(task);
    },
  });

  return {
    ...heard,
    /** What still goes on ends first. */
    remove(task: Task, note?: string) {
      // Has to happen before market.remove: forceCancel turns applicants away through decide,
      // which looks for the task in market.tasks and stays silent once it is gone.
      if (isOver(task)) tell(task, 'task_deleted', undefined, note);
      else heard.forceCancel(task, note);
      market.remove(task);
    },
  };
}

/** A market of services whose buyers and sellers hear what the other side did, or an operator. */
export function withHireNews(market: HireMarket, announce: Announce): HireMarket {
  const titleOf = (hire: Hire) => market.listingOf(hire)?.title ?? 'Skill service';
  const tell = (hire: Hire, kind: NewsKind, side?: 'buyer' | 'seller', text?: string | null) =>
    announce(
      {
        by: side && hire[`${side}Id`],
        about: titleOf(hire),
        actionUrl: `/hire-order/${hire.id}`,
        text,
      },
      [kind, hire.buyerId, hire.sellerId],
    );
  const tellEnd = (hire: Hire, kind: NewsKind) => {
    // Counts on the step having added its own entry already. After an arbitration the last two are
    // 'apply_arbitration' and the decision, whose content becomes the text.
    const [before, end] = hire.operations.slice(-2);
    tell(hire, before?.action === 'apply_arbitration' ? 'dispute_resolved' : kind, undefined, end?.content);
  };

  return {
    ...followed(market, {
      // A price of 120 with the message 'By Friday' reads 'US$120, By Friday'; without a message
      // just 'US$120' is left.
      negotiate: (hire, side, price, message) =>
        tell(hire, 'skill_hire_negotiation', side, [`US$${price}`, message].filter(Boolean).join(', ')),
      acceptCounter: (hire) => tell(hire, 'skill_hire_accepted', 'buyer'),
      // The status is read after the step, so it tells whether a payment is still due.
      accept: (hire) =>
        tell(
          hire,
          hire.status === 'pending_payment' ? 'skill_hire_pending_payment' : 'skill_hire_accepted',
          'seller',
        ),
      lock: (hire) => tell(hire, 'skill_hire_credits_locked', 'buyer'),
      reject: (hire, reason) => tell(hire, 'skill_hire_rejected', 'seller', reason),
      withdraw: (hire) => tell(hire, 'skill_hire_cancelled', 'buyer'),
      deliver: (hire) => tell(hire, 'skill_hire_delivered', 'seller', hire.deliveryMessage),
      acceptDelivery: (hire) => tell(hire, 'skill_hire_completed', 'buyer'),
      rejectDelivery: (hire, reason) => tell(hire, 'task_deliverable_rejected', 'buyer', reason),
      addReview: (hire, { comment: text }) =>
        announce({ ...aboutReview, about: titleOf(hire), by: hire.buyerId, text }, [
          'review_received',
          hire.sellerId,
        ]),
      askCancellation: (hire, reason) => tell(hire, 'cancellation_requested', 'buyer', reason),
      confirmCancellation: (hire) => tell(hire, 'skill_hire_cancelled', 'seller'),
      complain: (hire, side) => tell(hire, 'skill_hire_disputed', side),
      // From here on operators decide.
      complete: (hire) => tellEnd(hire, 'skill_hire_completed'),
      cancel: (hire) => tellEnd(hire, 'skill_hire_cancelled'),
      resume: (hire) => tellEnd(hire, 'dispute_resolved'),
    }),

    // Not in the table above, because followers get the details of a step but not its answer, and
    // the new hire is the answer.
    create(...details) {
      const hire = market.create(...details);
      tell(hire, 'skill_hire_request', 'buyer', hire.requirements);
      return hire;
    },

    settleDeposits() {
      // Noted before the step, since afterwards the status no longer tells which hires were
      // waiting. Those that did not move on to 'in_progress' bring no news.
      const waiting = market.hires.filter(({ status }) => status === 'pending_payment');
      market.settleDeposits();
      for (const hire of waiting) {
        if (hire.status === 'in_progress') tell(hire, 'skill_hire_credits_locked');
      }
    },
  };
}
