import { createSampleThreads, type Thread } from './messageSamples.ts';

/** What people have written to each other. */
export function createConversations(now: () => number) {
  const threads = createSampleThreads(now());
  let lastId = 1000;
  const nextId = () => {
    lastId += 1;
    return lastId;
  };

  /** The conversation of two people, about a task or about anything. It begins when there is none. */
  function open(personId: number, otherId: number, task?: Thread['task']) {
    const known = threads.find(
      ({ memberIds, task: subject }) =>
        memberIds.includes(personId) && memberIds.includes(otherId) && subject?.id === task?.id,
    );
    if (known) return known;
    const memberIds: Thread['memberIds'] = [personId, otherId];
    const thread: Thread = { id: nextId(), memberIds, startedAt: now(), messages: [] };
    if (task) thread.task = { id: task.id, title: task.title };
    threads.push(thread);
    return thread;
  }

  return { threads, nextId, open };
}

export type Conversations = ReturnType<typeof createConversations>;
