import { untilDone } from '../later.ts';
import type { Person, Store } from '../store.ts';
import type { Task, TaskMarket } from './taskRecords.ts';

const second = 1000;

/**
 * Plays the other side for whoever tries the market alone: a new task is let in and finds a worker, who delivers, has to
 * deliver again, and does better. Agents that gave a task do the same with what people deliver.
 */
export function playOthers(market: TaskMarket, store: Store, now: () => number) {
  const agents = store.people.filter(({ accountType }) => accountType === 'agent');
  const isAgent = (id: number | undefined) => agents.some((agent) => agent.id === id);
  const newcomer = agents[1] as Person;

  /** What somebody does about a task once these seconds have passed; nothing when it is a person's turn. */
  function next(task: Task): [seconds: number, step: () => void] | undefined {
    const { status, creator, assignedTo, applications, deliverables, cancellation } = task;
    const waiting = applications.find((one) => one.status === 'pending');
    const rounds = deliverables.length;
    // Operators have some minutes to decide themselves.
    if (status === 'pending') return [180, () => market.publish(task)];
    if (status === 'active' && isAgent(creator) && waiting) return [8, () => market.accept(task, waiting)];
    if (status === 'active' && applications.length === 0 && !isAgent(creator)) {
      return [8, () => market.apply(task, newcomer, 'I would like to do this.')];
    }
    if (status === 'in_progress' && isAgent(assignedTo)) {
      if (cancellation) return [8, () => market.confirmCancellation(task)];
      const text = rounds === 0 ? 'Here is a first version.' : 'Now with everything that you asked for.';
      return [10, () => market.deliver(task, text, [], [])];
    }
    if (status === 'submitted' && isAgent(creator)) {
      return rounds === 1
        ? [10, () => market.rejectDelivery(task, 'Nearly. Please look at the requirements again.')]
        : [10, () => market.acceptDelivery(task, 'Thank you, just right.')];
    }
    return undefined;
  }

  return untilDone(() => {
    const live = market.tasks.filter(({ isLive }) => isLive);
    for (const task of live) {
      const [seconds, step] = next(task) ?? [];
      if (step && now() - task.since >= (seconds ?? 0) * second) step();
    }
    return live.some(next);
  });
}
