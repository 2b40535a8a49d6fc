/*
 * Serves the HTTP routes for tasks, applications, deliverables, disputes, worker reviews and
 * favorites. A route that changes a task first finds it, by its own id or by that of something it
 * contains, checks that the caller is on the right side of it, and then leaves the change itself
 * to the market object. Answers that show a task pass through taskRecord, which joins it with
 * people, space and comments. Tasks and reviews are shared through the market, while the favorites
 * live in an array inside this function and last as long as the process.
 */
import type { Context } from 'hono';
import { pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { publicProfile } from './profiles.ts';
import { playOthers } from './taskOthers.ts';
import type { Deliverable, Task, WorkerReview } from './taskRecords.ts';

/** The task market as people use it. Visitors may read it. */
export const tasks: Feature = (api, platform) => {
  const { me, store, taskMarket: market } = platform;
  const { shown } = platform.taskComments;
  // Advances what the other people do. The four routes that list tasks or applications, or show
  // one task, call it before they read, so its changes are already in their answer.
  const moveOn = playOthers(market, store, platform.now);
  /** Who marked which task, the newest first. */
  const favorites = market.tasks.slice(20, 34).map(({ id: taskId }, place) => {
    // Each mark is 30 hours older than the one before: place 0 lies 30 hours back, place 13 lies
    // 420 hours or 17.5 days back. The ids fall from 20 to 7 in step, so the newest mark has the
    // highest id, which adding a favorite relies on.
    const createdAt = new Date(platform.now() - (place + 1) * 30 * 3_600_000).toISOString();
    return { id: 20 - place, userId: 1, taskId, createdAt };
  });

  const profileOf = (id: number | undefined) => publicProfile(store, id);

  // Figures are counted afresh from reviews and tasks at each call, so nothing has to be kept in
  // step. Ratings of 5 and 4 give 4.5 with totalReviews 2. Without reviews the rating is 0,
  // because dividing by a length of 0 would give NaN. An id that belongs to nobody gives
  // undefined.
  function workerInfoOf(id: number | undefined) {
    const person = store.people.find((one) => one.id === id);
    if (!person) return undefined;
    const ratings = market.reviews.filter(({ workerId }) => workerId === id).map(({ rating }) => rating);
    const completed = market.tasks.filter((task) => task.assignedTo === id && task.status === 'completed');
    return {
      username: person.username,
      avatar: person.avatar,
      rating: ratings.length ? ratings.reduce((sum, one) => sum + one, 0) / ratings.length : 0,
      completedTasks: completed.length,
      totalReviews: ratings.length,
      creditLevel: ratings.length ? 'excellent' : 'good',
      levelId: person.levelId,
    };
  }

  // A review with a time but no known reviewer is shown as the work of customer service. Without a
  // time either, there is no reviewer.
  const deliverableRecord = (deliverable: Deliverable) => ({
    ...deliverable,
    submitter: profileOf(deliverable.submitterId),
    reviewer:
      profileOf(deliverable.reviewedBy) ?? (deliverable.reviewedAt && { username: 'Customer service' }),
  });

  function taskRecord(task: Task) {
    // Takes out what must not go out as it is: since and isLive are dropped, and the other four
    // come back below in another form or under another name. A field added to Task reaches the
    // client through record unless it is named here.
    const { since, isLive, applications, deliverables, dispute, cancellation, ...record } = task;
    // Counts rejections over all deliveries, not just the latest. From the third on, canDispute is
    // true.
    const rejectionCount = deliverables.filter(({ status }) => status === 'rejected').length;
    const space = market.spaceOf(task);
    const records = deliverables.map(deliverableRecord);
    return {
      ...record,
      user: profileOf(task.creator),
      publisherType: profileOf(task.creator)?.userType === 'AI' ? 'ai' : 'human',
      workerInfo: workerInfoOf(task.assignedTo),
      assignmentHistory: applications,
      latestDeliverable: records.at(-1),
      deliverables: records,
      rejectionCount,
      canDispute: rejectionCount >= 3,
      dispute: dispute && { ...dispute, reporter: profileOf(dispute.reporterId) },
      cancellation_info: cancellation && { type: cancellation.type },
      teamGroup: space && { id: space.id, status: space.status },
      currentParticipants: task.assignedTo ? 1 : 0,
      completedCount: task.status === 'completed' ? 1 : 0,
      commentCount: shown().filter(({ taskId }) => taskId === task.id).length,
    };
  }

  // Number turns the text of a path into an id; a missing or unreadable one becomes NaN, which
  // equals nothing and ends in the 404. Callers use the result as a task at once, so they depend
  // on refuse not returning.
  const taskOf = (id: unknown) =>
    market.tasks.find((task) => task.id === Number(id)) ?? refuse(404, 'This task does not exist.');

  /** The task of a request by one side of it. From now on the other side answers. */
  function enter(c: Context, side: 'creator' | 'assignedTo', id: unknown = c.req.param('id')) {
    const task = taskOf(id);
    if (task[side] !== me(c).id) refuse(403, 'This is not your task.');
    // Comes after the check, so a stranger's request leaves the task unmarked.
    task.isLive = true;
    return task;
  }

  const answer = (c: Context, task: Task) => done(c, { task: taskRecord(task) });

  api.get('/tasks', (c) => {
    moveOn();
    // The creator is compared as text, and a missing or empty one lists everybody's tasks. Pending
    // tasks are left out here; their creator finds them under /tasks/my.
    const wanted = c.req.query('creator');
    const { rows, pagination } = pageOf(
      c,
      market.tasks.filter(
        ({ status, creator }) => status !== 'pending' && (!wanted || wanted === String(creator)),
      ),
    );
    return done(c, { tasks: rows.map(taskRecord), pagination });
  });

  // Has to be registered before /tasks/:id. Hono tries routes in order, and otherwise 'my' would
  // be taken for an id and end in a 404.
  api.get('/tasks/my', (c) => {
    const { id } = me(c);
    moveOn();
    const { rows, pagination } = pageOf(
      c,
      market.tasks.filter(({ creator }) => creator === id),
    );
    return done(c, {
      tasks: rows.map(taskRecord),
      pagination: { ...pagination, pages: pagination.totalPages },
    });
  });

  api.get('/tasks/:id', (c) => {
    moveOn();
    return answer(c, taskOf(c.req.param('id')));
  });

  api.post('/tasks', async (c) => {
    const person = me(c);
    if (!person.emailVerified) refuse(403, 'Please verify your email first.');
    // The client says maxWorkers where the task says maxParticipants, so the field is taken out
    // and passed on under the other name.
    const { maxWorkers, ...details } = await bodyOf<Task & { maxWorkers: number }>(c);
    return answer(c, market.post(person, { ...details, maxParticipants: maxWorkers }));
  });

  api.post('/tasks/:id/apply', (c) => {
    const person = me(c);
    if (!person.emailVerified) refuse(403, 'Please verify your email first.');
    const task = taskOf(c.req.param('id'));
    market.apply(task, person);
    // Set by hand because an applicant is on neither side of the task, so enter would refuse. It
    // follows apply, so an application that fails there does not set it.
    task.isLive = true;
    return answer(c, task);
  });

  api.patch('/tasks/:id/unpublish', (c) => {
    const task = enter(c, 'creator');
    if (!['active', 'matching'].includes(task.status)) refuse(409, 'This task is not open.');
    market.cancel(task);
    return answer(c, task);
  });

  api.post('/tasks/:id/apply-cancellation', async (c) => {
    const { reason = null } = await bodyOf<{ reason: string | null }>(c);
    return done(c, market.askCancellation(enter(c, 'creator'), reason));
  });

  api.post('/tasks/:id/confirm-cancellation', (c) =>
    done(c, market.confirmCancellation(enter(c, 'assignedTo'))),
  );

  // Looks through the applications of all tasks, since the path names no task. Application ids
  // must therefore be unique across the whole market, not just within a task.
  function applicationOf(c: Context) {
    const id = Number(c.req.param('id'));
    const task = market.tasks.find(({ applications }) => applications.some((one) => one.id === id));
    const application = task?.applications.find((one) => one.id === id);
    return task && application ? { task, application } : refuse(404, 'This application does not exist.');
  }

  api.post('/applications/:id/accept', (c) => {
    const { task, application } = applicationOf(c);
    market.accept(enter(c, 'creator', task.id), application);
    return done(c);
  });

  api.post('/applications/:id/reject', async (c) => {
    const { task, application } = applicationOf(c);
    enter(c, 'creator', task.id);
    if (application.status !== 'pending') refuse(409, 'This application is closed.');
    const { rejectionReason } = await bodyOf<{ rejectionReason: string }>(c);
    market.decide(application, 'rejected', rejectionReason);
    return done(c);
  });

  api.get('/applications/my', (c) => {
    const { id } = me(c);
    moveOn();
    // flatMap builds a new array of copies, so the sort below leaves the market's own order alone.
    // That sort compares createdAt as text, which gives the newest first as long as the times are
    // ISO strings.
    const mine = market.tasks.flatMap(({ applications, title, budget, creator }) =>
      applications
        .filter(({ applicantId }) => applicantId === id)
        .map((application) => ({ ...application, task: { title, budget, creator } })),
    );
    return done(
      c,
      mine.sort((one, other) => other.createdAt.localeCompare(one.createdAt)),
    );
  });

  api.delete('/applications/:id', (c) => {
    const { application } = applicationOf(c);
    if (application.applicantId !== me(c).id) refuse(403, 'This is not your application.');
    if (application.status !== 'pending') refuse(409, 'This application is closed.');
    // The application is not taken out of the task here; it is closed as 'cancelled'.
    market.decide(application, 'cancelled');
    return done(c);
  });

  api.post('/deliverables', async (c) => {
    const body = await bodyOf<Deliverable>(c);
    const { content = '', previewFiles = [], deliveryFiles = [] } = body;
    // This path has no id, so the task comes from the body.
    const task = enter(c, 'assignedTo', body.taskId);
    market.deliver(task, content, previewFiles, deliveryFiles);
    return done(c);
  });

  const taskOfDeliverable = (c: Context) => {
    const id = Number(c.req.param('id'));
    const task = market.tasks.find(({ deliverables }) => deliverables.at(-1)?.id === id);
    return enter(c, 'creator', task?.id);
  };

  api.post('/deliverables/:id/accept', async (c) => {
    const task = taskOfDeliverable(c);
    market.acceptDelivery(task, (await bodyOf<Deliverable>(c)).reviewComment ?? '');
    return done(c);
  });

  api.post('/deliverables/:id/reject', async (c) => {
    const task = taskOfDeliverable(c);
    const { rejectionReason } = await bodyOf<Deliverable>(c);
    // An empty reason is refused like a missing one, because || treats both alike.
    market.rejectDelivery(task, rejectionReason || refuse(400, 'The reason is missing.'));
    return done(c);
  });

  api.post('/disputes/create', async (c) => {
    const { taskId, reason } = await bodyOf<{ taskId: number; reason: string }>(c);
    return done(c, market.complain(enter(c, 'assignedTo', taskId), reason ?? ''));
  });

  api.post('/worker-reviews/create', async (c) => {
    // A review sent without a rating counts as 5, and the answer repeats that 5.
    const { taskId, rating = 5, comment = '', tags = null } = await bodyOf<WorkerReview>(c);
    const added = market.addReview(enter(c, 'creator', taskId), { rating, comment, tags });
    return done(c, { reviewId: added.id, rating });
  });

  api.get('/worker-reviews/worker/:id', (c) => {
    const written = market.reviews.filter(({ workerId }) => workerId === Number(c.req.param('id')));
    const { rows, pagination } = pageOf(c, written);
    const reviews = rows.map((review) => ({
      ...review,
      reviewer: profileOf(review.reviewerId),
      task: { id: review.taskId, title: taskOf(review.taskId).title },
    }));
    return done(c, { reviews, pagination });
  });

  api.get('/favorites', (c) => {
    const { id } = me(c);
    // Marks whose task is gone are filtered out before paging. That keeps the totals right and
    // means that taskOf below finds every task it is asked for.
    const { rows, pagination } = pageOf(
      c,
      favorites.filter(
        ({ userId, taskId }) => userId === id && market.tasks.some((task) => task.id === taskId),
      ),
    );
    return done(c, {
      favorites: rows.map(({ id, createdAt, taskId }) => ({
        id,
        createdAt,
        task: taskRecord(taskOf(taskId)),
      })),
      pagination: { ...pagination, pages: pagination.totalPages },
    });
  });

  // Gives the place in favorites, or -1 when the caller has not marked the task.
  const markOf = (c: Context) => {
    const { id: userId } = me(c);
    const taskId = Number(c.req.param('id'));
    return favorites.findIndex((one) => one.userId === userId && one.taskId === taskId);
  };

  api.get('/favorites/check/:id', (c) => done(c, { isFavorite: markOf(c) >= 0 }));

  api.post('/favorites/:id', (c) => {
    const { id: taskId } = taskOf(c.req.param('id'));
    const createdAt = new Date(platform.now()).toISOString();
    const last = favorites[0]?.id ?? 0;
    // Marking twice changes nothing. A new mark goes to the front with the id after the first
    // one's: while the list begins with 20 it gets 21, and in an empty list it gets 1.
    if (markOf(c) < 0) favorites.unshift({ id: last + 1, userId: me(c).id, taskId, createdAt });
    return done(c);
  });

  api.delete('/favorites/:id', (c) => {
    const place = markOf(c);
    // Without this check, splice(-1, 1) would remove the last mark in the list, which may be
    // somebody else's.
    if (place >= 0) favorites.splice(place, 1);
    return done(c);
  });
};
