/*
 * Lists hire orders for operators, shows one with its history and the money held for it, and lets
 * them complete or cancel it. recordOf turns an order into the flat row that both the list and the
 * single view use, reading its dates from the operations. Changes go through the hire market, and
 * what the wallets hold decides whether an order may be completed.
 */
import type { Context } from 'hono';
import { isFound, pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Hire } from './hireRecords.ts';

/** Operators look into hire orders, and end those that are stuck. */
export const hireConsole: Feature = (api, platform) => {
  const { store, wallets, hireMarket: market } = platform;

  const enter = (c: Context) => platform.operator(c, 'admin.tasks.read');
  const hireOf = (c: Context) =>
    market.hires.find(({ id }) => id === Number(c.req.param('id'))) ??
    refuse(404, 'The order does not exist.');
  const personOf = (id: number | null) => store.people.find((person) => person.id === id);

  function recordOf(hire: Hire) {
    const [buyer, seller] = [personOf(hire.buyerId), personOf(hire.sellerId)];
    // Gives the times of these actions in the order they were recorded, so [0] is the first and
    // at(-1) the last. After deliver, reject, deliver there are two deliveries and the two dates
    // differ; after a single one they are the same.
    const timesOf = (...actions: string[]) =>
      hire.operations.filter(({ action }) => actions.includes(action)).map(({ createdAt }) => createdAt);
    const deliveries = timesOf('deliver');
    return {
      id: hire.id,
      skill_title: market.listingOf(hire)?.title ?? null,
      buyer_name: buyer?.username ?? null,
      buyer_email: buyer?.email ?? null,
      seller_name: seller?.username ?? null,
      seller_email: seller?.email ?? null,
      budget: hire.budget,
      status: hire.status,
      requirements: hire.requirements,
      delivery_message: hire.deliveryMessage,
      created_at: hire.createdAt,
      accepted_at: timesOf('accept', 'accept_counter', 'confirm_lock')[0] ?? null,
      first_delivered_at: deliveries[0] ?? null,
      last_delivered_at: deliveries.at(-1) ?? null,
      completed_at: timesOf('complete')[0] ?? null,
    };
  }

  api.get('/admin/skill-hires', (c) => {
    enter(c);
    const { status } = c.req.query();
    // Rows are built before filtering, because the search looks at titles, names and emails that
    // the order itself doesn't hold. Missing ones are searched as empty text.
    const found = market.hires
      .map(recordOf)
      .filter(
        (hire) =>
          (!status || hire.status === status) &&
          isFound(
            c,
            ...[String(hire.id), hire.skill_title ?? '', hire.buyer_name ?? '', hire.buyer_email ?? ''],
            ...[hire.seller_name ?? '', hire.seller_email ?? ''],
          ),
      );
    const { rows, pagination } = pageOf(c, found);
    // States that aren't named here, such as cancelled, count in the total alone, so the figures
    // needn't add up to it.
    const states = ['pending', 'in_progress', 'delivered', 'completed', 'disputed'];
    const count = (wanted: string) => market.hires.filter((hire) => hire.status === wanted).length;
    return done(c, {
      list: rows,
      total: pagination.total,
      totalPages: pagination.totalPages,
      stats: {
        total: market.hires.length,
        ...Object.fromEntries(states.map((state) => [state, count(state)])),
      },
    });
  });

  api.get('/admin/skill-hires/:id', (c) => {
    enter(c);
    const hire = hireOf(c);
    // When nothing is held for the order, escrow goes out as null rather than as an amount of 0.
    const amount = wallets.heldFor(hire.buyerId, 'skill_hire', hire.id);
    const operations = hire.operations.map(({ action, operator_id, createdAt }) => ({
      action,
      operator_name: personOf(operator_id)?.username ?? null,
      created_at: createdAt,
    }));
    return done(c, {
      hire: recordOf(hire),
      operations,
      escrow: amount > 0 ? { amount, status: 'frozen' } : null,
    });
  });

  api.patch('/admin/skill-hires/:id/status', async (c) => {
    const operator = enter(c);
    const { status } = await bodyOf<{ status: string }>(c);
    const hire = hireOf(c);
    // Comes before the new status is looked at, so an order that has ended is refused with 409
    // whatever was asked for.
    if (['completed', 'cancelled'].includes(hire.status)) refuse(409, 'The order has ended already.');
    if (status === 'completed') {
      // The whole budget has to be held: with a budget of 80, 50 is refused and 80 goes through.
      // Cancelling needs no such check, so an unpaid order can still be ended.
      const isPaid = wallets.heldFor(hire.buyerId, 'skill_hire', hire.id) >= hire.budget;
      if (!isPaid) refuse(409, 'The buyer has not paid for this order yet.');
      market.complete(hire, 'system');
    } else if (status === 'cancelled') market.cancel(hire);
    else refuse(400, 'An order can only be completed or cancelled.');
    platform.logAndTell(operator, `hire.${status}`, ['skill_hire', hire.id]);
    return done(c, null, { message: 'The order has been updated.' });
  });
};
