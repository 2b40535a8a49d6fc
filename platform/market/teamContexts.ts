/*
 * Answers what a member of a space may see of the task or hire behind it, and sells further days
 * before the space is dissolved. Each route starts with enter, which yields the caller and the
 * space; the two reading routes then follow the space's taskId or hireId into the matching market.
 * The paying route checks everything first, then moves the money and sets the new date on the
 * space.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Person, Space } from '../store.ts';

const day = 86_400_000;

/** What the members of a space that was made for a task or a hire see of it, and the way to keep it for longer. */
export const teamContexts: Feature = (api, { enter, now, store, wallets, taskMarket, hireMarket }) => {
  const nameOf = (id: number | undefined) => {
    const person = store.people.find((one) => one.id === id);
    return person && { username: person.username };
  };
  // The first side whose id is the caller's, or null for a member who is on neither.
  const roleOf = (me: Person, sides: Record<string, number | undefined>) =>
    Object.keys(sides).find((side) => sides[side] === me.id) ?? null;

  /** Whoever ordered the work pays for the space. */
  const endOf = ({ scheduledDismissAt, ownerId }: Space, me: Person) => ({
    scheduledDismissAt: scheduledDismissAt ?? null,
    canPayExtendDismiss: !!scheduledDismissAt && ownerId === me.id,
  });

  api.get('/team-groups/:space/task-context', (c) => {
    const { me, space } = enter(c);
    const task = taskMarket.tasks.find(({ id }) => id === space.taskId) ?? refuse(404, 'There is no task.');
    return done(c, {
      taskId: task.id,
      taskTitle: task.title,
      taskStatus: task.status,
      taskBudget: task.budget,
      taskDeadline: task.deadline || null,
      taskDescription: task.description,
      teamSource: space.teamSource,
      publisher: nameOf(task.creator),
      worker: nameOf(task.assignedTo),
      deliverables: task.deliverables
        .map(({ id, status, content, reviewComment, rejectionReason, createdAt }) => {
          // One field serves both outcomes: the comment of a review if there is one, else the
          // reason for the rejection, else null.
          return { id, status, content, reviewComment: reviewComment || rejectionReason || null, createdAt };
        })
        .reverse(),
      currentUserRole: roleOf(me, { publisher: task.creator, worker: task.assignedTo }),
      isMember: true,
      ...endOf(space, me),
    });
  });

  api.get('/team-groups/:space/hire-context', (c) => {
    const { me, space } = enter(c);
    const hire = hireMarket.hires.find(({ id }) => id === space.hireId) ?? refuse(404, 'There is no order.');
    return done(c, {
      hireId: hire.id,
      skillTitle: hireMarket.listingOf(hire)?.title ?? null,
      requestStatus: hire.status,
      budget: hire.budget,
      deadline: hire.deadline,
      requestDescription: hire.requirements,
      buyer: nameOf(hire.buyerId),
      seller: nameOf(hire.sellerId),
      currentUserRole: roleOf(me, { buyer: hire.buyerId, seller: hire.sellerId }),
      ...endOf(space, me),
    });
  });

  api.post('/team-groups/:space/extend-dismiss', async (c) => {
    const { me, space } = enter(c);
    const { days = 0 } = await bodyOf<{ days: number }>(c);
    // A missing number becomes 0 and is refused here with the fractions.
    if (!Number.isInteger(days) || days < 1 || days > 30)
      refuse(400, 'A space is kept for 1 to 30 days more.');
    const end = Date.parse(space.scheduledDismissAt ?? '');
    // A date that cannot be read gives NaN, and comparing with NaN is false. The negated form
    // refuses that too, where end <= now() would let it pass.
    if (!(end > now())) refuse(409, 'This space has been disbanded.');
    if (!endOf(space, me).canPayExtendDismiss) refuse(403, 'Only the owner of the space can do this.');
    if (wallets.of(me.id).available < days) refuse(400, 'Insufficient balance, please top up first.');
    wallets.move(me.id, -days, { type: 'expense', description: `${space.name}: ${days} more days` });
    // Days are added to the old end, not to today, so none already paid for are lost. Seven days
    // cost 7 and move the end by seven.
    space.scheduledDismissAt = new Date(end + days * day).toISOString();
    return done(c, endOf(space, me));
  });
};
