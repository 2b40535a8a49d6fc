/*
 * Gathers disputes about tasks and hire orders into one list for operators, shows what the two
 * sides wrote, and carries out the decision. Records of both kinds are brought into one shape,
 * with a list of former disputes made up at the start next to them. A decision is checked against
 * outcomes, then goes through settleTask or settleHire to the market that owns the record, and is
 * logged last. Every route calls enter before it does anything else.
 */
import type { Context } from 'hono';
import { isFound, pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Hire } from './hireRecords.ts';
import type { Dispute, Task } from './taskRecords.ts';

/**
 * disputedTasks narrows tasks to this type, so that the functions below can read the dispute
 * without checking for it again.
 */
type DisputedTask = Task & { dispute: Dispute };

/**
 * sender_name is null when the store has no person with the sender's id.
 */
interface Message {
  sender_name: string | null;
  message: string;
  created_at: string;
}

/** Operators settle what the two sides of a task or of a hire order can't agree about. */
export const disputeConsole: Feature = (api, platform) => {
  const { store, taskMarket, hireMarket, now } = platform;

  const enter = (c: Context) => platform.operator(c, 'admin.tasks.read');
  const personOf = (id: number | undefined) => store.people.find((person) => person.id === id);
  // The order of the arguments matters: first who complained, then the other side. For an id that
  // the store doesn't know, the id still goes out, with name and email undefined.
  function partiesOf(initiator_id: number, respondent_id: number) {
    const [initiator, respondent] = [personOf(initiator_id), personOf(respondent_id)];
    return {
      initiator_id,
      initiator_name: initiator?.username,
      initiator_email: initiator?.email,
      respondent_id,
      respondent_name: respondent?.username,
      respondent_email: respondent?.email,
    };
  }
  const messageOf = (sender: number | undefined, message: string, created_at: string): Message => ({
    sender_name: personOf(sender)?.username ?? null,
    message,
    created_at,
  });

  const disputedTasks = () => taskMarket.tasks.filter((task): task is DisputedTask => !!task.dispute);
  // An order can be disputed more than once, and the latest complaint counts. The result also
  // serves as a test: orders without one have no place in this console.
  const complaintOf = (hire: Hire) =>
    hire.operations.findLast(({ action }) => action === 'apply_arbitration');
  /** What an operator wrote when they ended the latest dispute about an order. */
  const decisionOf = ({ operations }: Hire) =>
    operations
      .slice(operations.findLastIndex(({ action }) => action === 'apply_arbitration'))
      .find(({ operator_role }) => operator_role === 'system')?.content || null;

  // The person who reported is the initiator and the task's creator the respondent. The prefix in
  // dispute_key keeps task dispute 5 apart from hire order 5, whose numbers may be the same. A
  // budget of 100 is already high priority.
  function taskRecord(task: DisputedTask) {
    const { id, status, reporterId, description, resolution = null, createdAt } = task.dispute;
    const dispute_key = `task-${id}`;
    return {
      ...{ dispute_key, source_type: 'task', source_id: id, id, status, description },
      ...{ title: task.title, priority: task.budget >= 100 ? 'high' : 'medium', created_at: createdAt },
      ...partiesOf(reporterId, task.creator),
      ...{ related_type: 'task', related_id: task.id, related_title: task.title, task_id: task.id },
      resolution,
    };
  }

  /** Disputes of former times, some by people who have left. They are over, and only stand in the list. */
  const ended = taskMarket.tasks.filter(({ status }) => status === 'completed');
  // With no completed task the length is 0 and no row is made, which also keeps the remainder
  // below from dividing by 0. Otherwise there are 24 rows, with the ids 300 down to 277.
  const former = Array.from({ length: ended.length && 24 }, (_, place) => {
    // The completed tasks are used in turn: with 5 of them, place 7 takes number 2.
    const task = ended[place % ended.length] as Task;
    // Places 0, 3, 6 and so on are closed without a payment, which makes 8 of the 24; the other 16
    // are resolved.
    const isPaid = place % 3 > 0;
    return {
      ...{ dispute_key: `task-${300 - place}`, source_type: 'task', source_id: 300 - place, id: 300 - place },
      ...{ status: isPaid ? 'resolved' : 'closed', priority: ['low', 'medium', 'high'][place % 3] },
      title: task.title,
      description: 'We could not agree about the delivery.',
      created_at: new Date(now() - (place + 30) * 86_400_000).toISOString(),
      ...partiesOf(place % 5 === 4 ? 9000 + place : (task.assignedTo ?? 0), task.creator),
      ...{ related_type: 'task', related_id: task.id, related_title: task.title, task_id: task.id },
      resolution: isPaid ? 'The worker was paid.' : null,
    };
  });

  // Meant for orders that complaintOf finds something for; both callers see to that. Whoever
  // applied for arbitration becomes the initiator, so buyer and seller change places when the
  // complaint is the seller's.
  function hireRecord(hire: Hire) {
    const { id, status, buyerId, sellerId } = hire;
    const complaint = complaintOf(hire);
    const title = hireMarket.listingOf(hire)?.title ?? '';
    const isBuyers = complaint?.operator_role === 'buyer';
    const dispute_key = `hire-${id}`;
    return {
      ...{ dispute_key, source_type: 'hire', source_id: id, id, status, description: hire.requirements },
      ...{
        title,
        priority: hire.budget >= 100 ? 'urgent' : 'medium',
        created_at: complaint?.createdAt ?? '',
      },
      ...(isBuyers ? partiesOf(buyerId, sellerId) : partiesOf(sellerId, buyerId)),
      ...{ related_type: 'skill_hire', related_id: id, related_title: title },
      resolution: decisionOf(hire),
    };
  }

  /** What both sides wrote with each delivery and each refusal of one. */
  const taskMessages = ({ deliverables }: Task) =>
    deliverables.flatMap((one) => [
      messageOf(one.submitterId, one.content, one.createdAt),
      ...(one.rejectionReason
        ? [messageOf(one.reviewedBy, one.rejectionReason, one.reviewedAt ?? one.createdAt)]
        : []),
    ]);
  // Steps without a text are left out, and so are the words of the system, which hireRecord shows
  // as the resolution.
  const hireMessages = ({ operations }: Hire) =>
    operations
      .filter(({ content, operator_role }) => content && operator_role !== 'system')
      .map((one) => messageOf(one.operator_id ?? undefined, one.content, one.createdAt));

  // Task disputes are found by the id of the dispute, not of the task; hire disputes have no id of
  // their own and go by that of the order.
  const taskOf = (id: number) =>
    disputedTasks().find(({ dispute }) => dispute.id === id) ?? refuse(404, 'The dispute does not exist.');
  const hireOf = (id: number) =>
    hireMarket.hires.find((hire) => hire.id === id && complaintOf(hire)) ??
    refuse(404, 'The dispute does not exist.');

  api.get('/admin/disputes', (c) => {
    enter(c);
    const { status, source } = c.req.query();
    // Dates in ISO form sort as text, so comparing other with one puts the newest first. The array
    // is a new one, and sorting it leaves the markets' own lists alone.
    const all = [
      ...disputedTasks().map(taskRecord),
      ...hireMarket.hires.filter(complaintOf).map(hireRecord),
      ...former,
    ].sort((one, other) => other.created_at.localeCompare(one.created_at));
    const found = all.filter(
      (row) =>
        (!status || row.status === status) &&
        (!source || row.source_type === source) &&
        isFound(c, row.title, row.initiator_name, row.respondent_name),
    );
    const { rows, pagination } = pageOf(c, found);
    // Counts over all rows rather than the found ones, so the figures stay the same while an
    // operator filters or searches.
    const count = (wanted: string) => all.filter((row) => row.status === wanted).length;
    return done(c, {
      list: rows,
      total: pagination.total,
      totalPages: pagination.totalPages,
      stats: {
        total: all.length,
        opened: count('opened'),
        investigating: count('investigating'),
        arbitrating: count('arbitrating'),
        resolved: count('resolved'),
        hire_disputed: count('disputed'),
      },
    });
  });

  api.get('/admin/disputes/:source/:id', (c) => {
    enter(c);
    const id = Number(c.req.param('id'));
    if (c.req.param('source') === 'hire') {
      const hire = hireOf(id);
      return done(c, { dispute: hireRecord(hire), messages: hireMessages(hire) });
    }
    // Former disputes exist in this list alone and taskOf doesn't know them, so they are looked
    // for first. They have no messages.
    const past = former.find((dispute) => dispute.id === id);
    if (past) return done(c, { dispute: past, messages: [] });
    const task = taskOf(id);
    return done(c, { dispute: taskRecord(task), messages: taskMessages(task) });
  });

  /** A dispute that is resolved pays the worker; one that is closed gives the publisher the money back. */
  function settleTask(task: DisputedTask, status: string, resolution?: string) {
    const { dispute } = task;
    // Checked before any money moves, so that a dispute that has ended can't pay the worker or the
    // publisher a second time.
    if (dispute.status === 'resolved' || dispute.status === 'closed') refuse(409, 'The dispute is over.');
    if (status === 'resolved') taskMarket.complete(task, resolution);
    else if (status === 'closed') taskMarket.cancel(task, resolution);
    else dispute.status = status as Dispute['status'];
  }

  // Here "completed" ends the order for the seller and "cancelled" for the buyer. The last branch
  // takes whatever is left, which is "in_progress" because outcomes lets no other state through.
  function settleHire(hire: Hire, status: string, note?: string) {
    if (hire.status !== 'disputed') refuse(409, 'The dispute is over.');
    if (status === 'completed') hireMarket.complete(hire, 'system', note);
    else if (status === 'cancelled') hireMarket.cancel(hire, note);
    else hireMarket.resume(hire, note);
  }

  // A state has to be listed here before it reaches the functions above, which don't check for
  // unknown ones. A new state needs an entry here and a branch there.
  const outcomes: Record<string, string[]> = {
    task: ['investigating', 'arbitrating', 'resolved', 'closed'],
    hire: ['completed', 'cancelled', 'in_progress'],
  };

  api.patch('/admin/disputes/:source/:id/status', async (c) => {
    const operator = enter(c);
    const { source } = c.req.param();
    const id = Number(c.req.param('id'));
    const { status = '', resolution } = await bodyOf<{ status: string; resolution: string }>(c);
    if (!outcomes[source]?.includes(status)) refuse(400, 'A dispute has no such state.');
    if (source === 'hire') settleHire(hireOf(id), status, resolution);
    else settleTask(taskOf(id), status, resolution);
    // Comes after the change, so a decision that was refused leaves no entry in the log.
    platform.logAndTell(operator, `dispute.${status}`, [source, id], { resolution });
    return done(c, null, { message: 'The dispute has been updated.' });
  });
};
