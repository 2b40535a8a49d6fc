/*
 * Keeps the tasks of the market in memory and moves them from state to state, together with the
 * money held or paid for them. A task is posted as pending, published, given to an applicant,
 * delivered, and then completed or sent back for another round; it can also be cancelled on the
 * way. Functions check the state first and refuse what doesn't fit, then change the record and the
 * wallets. The tasks and reviews arrays are handed out as they are, so they have to be changed in
 * place and never replaced. Samples fill them before the market is returned.
 */
import { refuse } from '../answers.ts';
import type { Person, Store } from '../store.ts';
import { cents, splitPayment, type Wallets } from '../wallet/walletRecords.ts';
import { type TaskSample, taskSamples } from './taskSamples.ts';

const day = 86_400_000;

/**
 * The url is also the key under which the content lies in the files map.
 */
interface StoredFile {
  url: string;
  name: string;
  size: number;
}

interface Application {
  id: number;
  taskId: number;
  applicantId: number;
  workerName: string;
  status: 'pending' | 'accepted' | 'rejected' | 'cancelled';
  message: string;
  rejectionReason?: string;
  reviewedAt?: string;
  createdAt: string;
}

/**
 * One round of work. A rejected one stays in the list and the next is added behind it, so the last
 * entry is the one that counts.
 */
export interface Deliverable {
  id: number;
  taskId: number;
  content: string;
  previewFiles: StoredFile[];
  deliveryFiles: StoredFile[];
  status: 'submitted' | 'accepted' | 'rejected';
  submitterId: number;
  reviewComment?: string;
  rejectionReason?: string;
  reviewedBy?: number;
  reviewedAt?: string;
  createdAt: string;
}

/**
 * A task has one at most. It starts as opened, and the end of the task turns it into resolved or
 * closed.
 */
export interface Dispute {
  id: number;
  taskId: number;
  status: 'opened' | 'investigating' | 'arbitrating' | 'resolved' | 'closed';
  reporterId: number;
  description: string;
  /** What the operator decided. */
  resolution?: string;
  createdAt: string;
}

/**
 * The worker in assignedTo is set when an application is accepted and stays when a delivery is
 * rejected, so the same person delivers again.
 */
export interface Task {
  id: number;
  title: string;
  description: string;
  requirements: string;
  type: string;
  category?: string;
  difficulty: string;
  budget: number;
  deadline: string;
  createdAt: string;
  status: string;
  creator: number;
  maxParticipants: number;
  assignedTo?: number;
  /** When it came into its present state. */
  since: number;
  /** Something a person did here has to be answered by those who play the other side. */
  isLive: boolean;
  applications: Application[];
  deliverables: Deliverable[];
  dispute?: Dispute;
  cancellation?: { type: 'apply_cancellation'; reason: string | null };
  /** What an operator wrote about it. */
  reviewNote?: string;
}

/**
 * Written by the publisher about the worker, once for a task.
 */
export interface WorkerReview {
  id: number;
  taskId: number;
  workerId: number;
  reviewerId: number;
  rating: number;
  comment: string;
  tags: string[] | null;
  created_at: string;
}

interface MarketContext {
  store: Store;
  wallets: Wallets;
  files: Map<string, File>;
  now: () => number;
}

export const isOver = ({ status }: Task) => ['completed', 'cancelled', 'expired'].includes(status);

/** The part of the budget that is held while a task looks for somebody. */
const depositFor = (budget: number) => Math.max(0.1, cents(budget / 10));

/** The tasks of all people, and each way from one state to the next, with the money that it moves. */
export function createTaskMarket({ store, wallets, files, now }: MarketContext) {
  // One counter serves tasks, applications, deliveries, disputes, reviews and the addresses of
  // sample files, so the numbers it gives out don't repeat among them. The first is 1001.
  let lastId = 1000;
  const nextId = () => {
    lastId += 1;
    return lastId;
  };
  // The default is worked out at each call, so time() is the moment of the call and not of the
  // market's creation.
  const time = (at = now()) => new Date(at).toISOString();
  const nameOf = (id: number) => store.people.find((person) => person.id === id)?.username ?? `User ${id}`;

  const tasks: Task[] = [];
  const reviews: WorkerReview[] = [];

  // Later changes of state go through here so that since restarts with them; the players of the
  // other side measure their delay from it.
  function enter(task: Task, status: string) {
    task.status = status;
    task.since = now();
  }

  function hold(task: Task, amount: number, freezeType: string) {
    wallets.freeze(task.creator, {
      taskId: task.id,
      taskTitle: task.title,
      // A getter, because the task moves on while the money is held: the deposit is taken at
      // pending and still held at active, and a plain value would stay at pending.
      get taskStatus() {
        return task.status;
      },
      taskBudget: task.budget,
      amount,
      freezeType,
      source: 'task',
      frozenAt: time(),
    });
  }

  // Frees by task and not by kind, so callers needn't know whether the deposit or the whole budget
  // is held.
  const release = (task: Task) => wallets.release(task.creator, 'task', task.id);

  /** Refuses what the wallet can't cover; the amount that is needed goes with it. */
  function demand(personId: number, amount: number) {
    // Having exactly the amount is enough. This only checks; holding the money is a separate step.
    if (wallets.of(personId).available >= amount) return;
    const text = 'balanceInsufficient: Insufficient balance, please top up first.';
    refuse(400, text, 'INSUFFICIENT_BALANCE', { data: { required: amount } });
  }

  /** The chat space that was made for a task. */
  const spaceOf = (task: Task) => store.spaces.find(({ taskId }) => taskId === task.id);

  /** With a task end its chat space and the dispute about it, which an operator may have decided. */
  function end(task: Task, status: 'completed' | 'cancelled', resolution?: string) {
    enter(task, status);
    // A task that ends before anybody was accepted has no space. Otherwise the planned dismissal
    // is cleared, as the space is archived now.
    const space = spaceOf(task);
    if (space) Object.assign(space, { status: 'archived', scheduledDismissAt: undefined });
    if (task.dispute) {
      // Completion resolves a dispute, cancellation closes it. Without a note the resolution is
      // undefined.
      Object.assign(task.dispute, { status: status === 'completed' ? 'resolved' : 'closed', resolution });
    }
  }

  function post(creator: Person, details: Partial<Task>) {
    const budget = cents(Number(details.budget));
    // The negated comparison refuses NaN as well as a budget below 1.
    if (!details.title || !details.description || !(budget >= 1)) refuse(400, 'The task is not complete.');
    const deposit = depositFor(budget);
    // Checked before the task exists, so a publisher who can't pay the deposit leaves no record
    // behind. A budget of 50 needs a tenth, 5.
    demand(creator.id, deposit);
    const task: Task = {
      id: nextId(),
      title: details.title,
      description: details.description,
      requirements: details.requirements ?? '',
      type: details.type ?? 'other',
      category: details.category,
      difficulty: details.difficulty ?? 'medium',
      budget,
      deadline: details.deadline ?? '',
      maxParticipants: Number(details.maxParticipants) || 1,
      createdAt: time(),
      status: 'pending',
      creator: creator.id,
      since: now(),
      isLive: true,
      applications: [],
      deliverables: [],
    };
    // New tasks go to the front, ahead of the samples.
    tasks.unshift(task);
    hold(task, deposit, 'publish_10%');
    return task;
  }

  /** It takes applications from now on. */
  const publish = (task: Task) => enter(task, 'active');

  function apply(task: Task, worker: Person, message = '') {
    if (!['active', 'matching'].includes(task.status)) refuse(409, 'This task takes no applications.');
    if (task.creator === worker.id) refuse(400, 'This is your own task.');
    // Any earlier application counts, a rejected one too, so nobody applies twice to the same
    // task.
    if (task.applications.some(({ applicantId }) => applicantId === worker.id)) {
      refuse(409, 'You have already applied.');
    }
    const application: Application = {
      id: nextId(),
      taskId: task.id,
      applicantId: worker.id,
      workerName: worker.username,
      status: 'pending',
      message,
      createdAt: time(),
    };
    task.applications.push(application);
    // The state stays the same, but the delay until the publisher's side answers has to start from
    // this application.
    task.since = now();
    return application;
  }

  // Leaving out the reason also clears one that was there, since the assignment writes undefined
  // over it.
  function decide(application: Application, status: Application['status'], rejectionReason?: string) {
    Object.assign(application, { status, rejectionReason, reviewedAt: time() });
  }

  /** The whole budget is held in place of the deposit, and both sides get a chat space. */
  function accept(task: Task, application: Application) {
    if (application.status !== 'pending' || task.assignedTo) refuse(409, 'This application is closed.');
    const held = wallets.heldFor(task.creator, 'task', task.id);
    // Only the difference has to be available, as the deposit is about to be freed: with a budget
    // of 100 and 10 held, that is 90. It comes before the first change, so a refusal leaves task
    // and wallet as they were.
    demand(task.creator, cents(task.budget - held));
    release(task);
    decide(application, 'accepted');
    task.assignedTo = application.applicantId;
    enter(task, 'in_progress');
    // Has to follow release, which would otherwise free this new hold along with the deposit.
    hold(task, task.budget, 'accept_full');
    store.addSpace(task.creator, task.title, {
      memberIds: [task.creator, application.applicantId],
      teamSource: 'task',
      taskId: task.id,
      createdAt: time(),
      scheduledDismissAt: time(now() + 30 * day),
    });
  }

  function deliver(task: Task, content: string, previewFiles: StoredFile[], deliveryFiles: StoredFile[]) {
    // While a delivery waits the task is submitted, so a second one can't be added before the
    // first is decided.
    if (task.status !== 'in_progress' || !task.assignedTo) refuse(409, 'Nothing can be delivered now.');
    task.deliverables.push({
      id: nextId(),
      taskId: task.id,
      content,
      previewFiles,
      deliveryFiles,
      status: 'submitted',
      submitterId: task.assignedTo,
      createdAt: time(),
    });
    enter(task, 'submitted');
  }

  // Gives the delivery that is still to be decided. Both task and delivery must be submitted, so
  // the same delivery can't be accepted or rejected twice.
  function waiting(task: Task) {
    const latest = task.deliverables.at(-1);
    return task.status === 'submitted' && latest?.status === 'submitted'
      ? latest
      : refuse(409, 'This delivery has been decided.');
  }

  const review = (task: Task) => ({ reviewedBy: task.creator, reviewedAt: time() });

  function acceptDelivery(task: Task, reviewComment: string) {
    // Marked before complete runs, which then finds nothing waiting and leaves the comment and the
    // reviewer as they are written here.
    Object.assign(waiting(task), { status: 'accepted', reviewComment, ...review(task) });
    complete(task);
  }

  function rejectDelivery(task: Task, rejectionReason: string) {
    Object.assign(waiting(task), { status: 'rejected', rejectionReason, ...review(task) });
    // The budget stays held and the worker stays assigned, ready for the next round.
    enter(task, 'in_progress');
  }

  /** The worker is paid. Where an operator decides that, it accepts the delivery that waits, too. */
  function complete(task: Task, note?: string) {
    // Refuses before any money moves when there is nobody to pay.
    const worker = task.assignedTo ?? refuse(409, 'Nobody works on this task.');
    const latest = task.deliverables.at(-1);
    if (latest?.status === 'submitted') Object.assign(latest, { status: 'accepted', reviewedAt: time() });
    // The hold has to go first, or the budget would be held and paid at once.
    release(task);
    const { fee: platformFee, earned: workerPayment } = splitPayment(task.budget);
    const both = { task: task.id, payer: task.creator, payee: worker, description: task.title };
    // The publisher pays the whole budget, while the worker below gets only the earned part of the
    // split. The metadata keeps both parts and the fee.
    wallets.move(task.creator, -task.budget, {
      ...both,
      type: 'task_payment',
      payeeUsername: nameOf(worker),
      metadata: { budget: task.budget, workerPayment, platformFee, taskTitle: task.title },
    });
    wallets.move(worker, workerPayment, {
      ...both,
      type: 'task_reward',
      payerUsername: nameOf(task.creator),
    });
    end(task, 'completed', note);
  }

  /** Whatever is held goes back. */
  function cancel(task: Task, note?: string) {
    release(task);
    end(task, 'cancelled', note);
  }

  /** An operator ends it, and may keep what was held. */
  function forceCancel(task: Task, note?: string, isRefunded = true) {
    // Read before cancel, which releases the hold; afterwards there would be nothing left to
    // measure the penalty by.
    const held = wallets.heldFor(task.creator, 'task', task.id);
    cancel(task, note);
    // With a refund, or with nothing held, releasing was all. Otherwise the penalty is exactly
    // what was held: the deposit while the task looked for somebody, the whole budget once it was
    // accepted.
    if (isRefunded || !held) return;
    const penalty = { type: 'task_cancellation_penalty', task: task.id, description: task.title };
    wallets.move(task.creator, -held, { ...penalty, metadata: { penalty: held } });
  }

  /** With a task go the reviews of it. */
  function remove(task: Task) {
    // The task must be in the list: for a missing one indexOf gives -1, and splice would take out
    // the last task instead.
    tasks.splice(tasks.indexOf(task), 1);
    const left = reviews.filter(({ taskId }) => taskId !== task.id);
    // Refilled in place, because the returned market holds this same array.
    reviews.splice(0, reviews.length, ...left);
  }

  /** What a cancellation costs the publisher, and who gets it. */
  function penaltyOf({ budget }: Task) {
    // Half the budget: 100 gives a penalty of 50 and a refund of 50. The penalty is then split
    // between worker and platform in the same way as a payment.
    const penalty = cents(budget / 2);
    const { fee: platformAmount, earned: workerAmount } = splitPayment(penalty);
    return { penalty, workerAmount, platformAmount, refundAmount: cents(budget - penalty) };
  }

  function askCancellation(task: Task, reason: string | null) {
    if (task.status !== 'in_progress' || task.cancellation) refuse(409, 'This task cannot be cancelled now.');
    // Only a request: the state stays in_progress and no money moves until it is confirmed. The
    // amounts are returned so that the caller can tell what it will cost.
    task.cancellation = { type: 'apply_cancellation', reason };
    task.since = now();
    return penaltyOf(task);
  }

  function confirmCancellation(task: Task) {
    if (task.status !== 'in_progress' || !task.cancellation) refuse(409, 'Nobody asked for a cancellation.');
    const worker = task.assignedTo ?? 0;
    const amounts = penaltyOf(task);
    // Frees the whole budget first; the penalty is then taken from it. For a budget of 100, 100 is
    // released and 50 moved away, which leaves the refund of 50 without a movement of its own.
    cancel(task);
    wallets.move(task.creator, -amounts.penalty, {
      type: 'task_cancellation_penalty',
      task: task.id,
      description: task.title,
      metadata: { penalty: amounts.penalty },
    });
    wallets.move(worker, amounts.workerAmount, {
      type: 'task_cancellation_income',
      task: task.id,
      description: task.title,
    });
    return amounts;
  }

  function complain(task: Task, description: string) {
    // A dispute that is closed blocks a new one too, as it stays on the task.
    if (task.dispute) refuse(409, 'Customer service knows of it already.');
    // The reporter is the worker of the task. Its state doesn't change, so work and payment can go
    // on.
    task.dispute = {
      id: nextId(),
      taskId: task.id,
      status: 'opened',
      reporterId: task.assignedTo ?? 0,
      description,
      createdAt: time(),
    };
    return task.dispute;
  }

  function addReview(task: Task, details: Pick<WorkerReview, 'rating' | 'comment' | 'tags'>) {
    if (task.status !== 'completed' || !task.assignedTo) refuse(409, 'This task is not completed.');
    // The task alone decides this, since its publisher is the only reviewer.
    if (reviews.some(({ taskId }) => taskId === task.id)) refuse(409, 'You have already written a review.');
    const added = {
      id: nextId(),
      taskId: task.id,
      workerId: task.assignedTo,
      reviewerId: task.creator,
      created_at: time(),
      ...details,
    };
    reviews.unshift(added);
    return added;
  }

  // Writes a task straight into the state that the sample names, without passing the checks on the
  // way or moving payments.
  function addSample(sample: TaskSample) {
    const { creator, worker, daysAgo = 1, applicants = [], turnedAway = [], rejections = 0 } = sample;
    const id = sample.id ?? nextId();
    // Turns a share of the task's life into a time: for a task of 10 days, 0 is its creation 10
    // days ago, 0.3 is 7 days ago and 1 is now.
    const ago = (part: number) => time(now() - daysAgo * day * (1 - part));
    // Takes the status first and gives back a function of the applicant, so that it can be handed
    // to map for each group below.
    const application = (status: Application['status']) => (applicantId: number) => ({
      id: nextId(),
      taskId: id,
      applicantId,
      workerName: nameOf(applicantId),
      status,
      message: 'I would like to do this.',
      ...(status === 'rejected' && { rejectionReason: 'Does not meet requirements' }),
      ...(status !== 'pending' && { reviewedAt: ago(0.3) }),
      createdAt: ago(0.2),
    });
    // Puts a small text file into the shared map, so that the url in the delivery leads to real
    // content and the size is its true one.
    const file = (name: string) => {
      const stored = new File([`${sample.title}: ${name}`], name, { type: 'text/plain' });
      const url = `/uploads/${nextId()}-${name}`;
      files.set(url, stored);
      return { url, name, size: stored.size };
    };
    // Rounds lie a tenth of the task's life apart: the first is delivered at 0.4 and reviewed at
    // 0.45, the second at 0.5 and 0.55.
    const delivery = (round: number, status: Deliverable['status']): Deliverable => ({
      id: nextId(),
      taskId: id,
      content: round === 0 ? 'Here is everything.' : 'I have changed what you asked for.',
      previewFiles: [file('preview.txt')],
      deliveryFiles: [file('complete.txt')],
      status,
      submitterId: worker ?? 0,
      createdAt: ago(0.4 + round * 0.1),
      ...(status === 'rejected' && { rejectionReason: 'Please look at the requirements again.' }),
      ...(status !== 'submitted' && { reviewedBy: creator, reviewedAt: ago(0.45 + round * 0.1) }),
    });
    // Other states give undefined, and then no final delivery is added.
    const last = ({ submitted: 'submitted', completed: 'accepted' } as const)[sample.status];
    const { title, description, requirements = '', type, difficulty, budget, status } = sample;
    // Not live, so those who play the other side leave it alone. An expired sample has a deadline
    // two days back; one that is 8 days old has 14 - 2, so 12 days left.
    const task: Task = {
      ...{ id, title, description, requirements, type, difficulty, budget, status, creator },
      deadline: time(now() + (status === 'expired' ? -2 : 14 - daysAgo / 4) * day),
      createdAt: ago(0),
      maxParticipants: 1,
      assignedTo: worker,
      since: now(),
      isLive: false,
      applications: [
        ...turnedAway.map(application('rejected')),
        ...(worker ? [worker] : []).map(application('accepted')),
        ...applicants.map(application('pending')),
      ],
      deliverables: Array.from({ length: rejections }, (_, round) => delivery(round, 'rejected')),
    };
    // Comes behind the rejected rounds: with 2 rejections, rounds 0 and 1 are rejected and this is
    // round 2.
    if (last) task.deliverables.push(delivery(rejections, last));
    if (sample.isCancelling) task.cancellation = { type: 'apply_cancellation', reason: null };
    tasks.push(task);
    if (sample.complaint) {
      // A disputed sample gets its budget held, so that an operator who ends it has money to give
      // back or keep.
      hold(task, budget, 'accept_full');
      complain(task, sample.complaint);
    }
    if (sample.isReviewed) {
      // Goes through the usual checks, so such a sample must be completed and have a worker, or
      // creating the market fails.
      addReview(task, { rating: 5, comment: 'Quick and careful.', tags: ['fast', 'responsible'] });
    }
  }
  for (const sample of taskSamples) addSample(sample);

  return {
    tasks,
    reviews,
    post,
    publish,
    apply,
    decide,
    accept,
    deliver,
    acceptDelivery,
    rejectDelivery,
    complete,
    /** An operator doesn't let it in. */
    reject: cancel,
    cancel,
    forceCancel,
    remove,
    askCancellation,
    confirmCancellation,
    complain,
    addReview,
    spaceOf,
  };
}

/**
 * Derived from the returned object, so a function added there belongs to the type at once.
 */
export type TaskMarket = ReturnType<typeof createTaskMarket>;
