/*
 * Serves three routes under `/invite` for the person whom `me` finds: the code with a ready
 * registration link, the list of friends with totals, and the reward. Counts and rows come from
 * the shared `platform.referrals`. The totals cover all invitations, while `list` holds only the
 * page asked for.
 */
import { done } from '../answers.ts';
import type { Feature } from '../context.ts';
import { cards, inviteCodeOf } from './referralRecords.ts';

/** What people see of the friends whom they invited. */
export const referrals: Feature = (api, platform) => {
  const { me } = platform;

  api.get('/invite/my-code', (c) => {
    const person = me(c);
    const invite_code = inviteCodeOf(person);
    const { invited, remaining } = platform.referrals.countsOf(person.id);
    return done(c, {
      invite_code,
      inviteUrl: `${new URL(c.req.url).origin}/register?code=${invite_code}`,
      inviteCount: invited,
      remainingUses: remaining,
    });
  });

  api.get('/invite/my-invites', (c) => {
    const { id } = me(c);
    const { invited, activated, grantedCards, pendingCards } = platform.referrals.countsOf(id);
    // Pages are cut by position: without parameters entries 0 to 49 are sent, and
    // `offset=50&limit=20` gives 50 to 69.
    const offset = Number(c.req.query('offset') ?? 0);
    return done(c, {
      list: platform.referrals
        .of(id)
        .slice(offset, offset + Number(c.req.query('limit') ?? 50))
        .map(({ id, friend: { username, createdAt }, reward }) => ({
          id,
          invitee: { username, createdAt },
          createdAt,
          pacReward: reward,
        })),
      stats: { invited, activated, grantedCards, pendingCards },
    });
  });

  api.get('/invite/config', (c) => {
    me(c);
    return done(c, { pacReward: { cards } });
  });
};
