/*
 * Shows operators who has an invitation code, how many friends it brought and what those earned.
 * Setting up gives the first person of the crowd a long list of friends; after that both routes
 * only read. Rewards in dollars aren't stored but follow from the referral's id, and list and
 * detail use the same helper, so their sums agree.
 */
import { done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Person } from '../store.ts';
import { hasInviteCode, inviteCodeOf } from '../wallet/referralRecords.ts';
import { pageOf } from './lists.ts';

/** What the first task or hire of a friend earns the two of them, in dollars. */
const dollars = { inviter: 5, invitee: 2 };

/** How operators follow everybody's invitation codes. */
export const inviteConsole: Feature = (api, platform) => {
  const { store, crowd, now } = platform;
  const everybody = () => [...store.people, ...crowd];
  const owners = () => everybody().filter(hasInviteCode);

  // One code has more friends than fit a page; the latest have accounts here, too.
  const [busy, ...others] = crowd;
  // Runs once, when the feature is set up. The next eight of the crowd join as themselves, with
  // their own id and date; up to twenty more only lend their name to a friend without an account.
  for (const [index, person] of others.slice(0, 28).entries()) {
    // Six days apart, so index 10 registered 60 days ago.
    const createdAt = new Date(now() - index * 6 * 86_400_000).toISOString();
    const friend = index < 8 ? person : { username: `${person.username}.friend`, createdAt };
    if (busy) platform.referrals.add(busy.id, friend);
  }

  /** The friends of a code, each with what the invitation earned; every third has done nothing yet. */
  const friendsOf = ({ id }: Person) =>
    platform.referrals.of(id).map(({ id, friend, reward }) => {
      // Derived from the referral's id, so it is the same on each request: 7 is rewarded, 9 is
      // not.
      const rewardSent = id % 3 !== 0;
      const account = everybody().find((person) => person.id === friend.id);
      // Used only when no account is found. A name with characters beyond ASCII letters, digits,
      // underscore and dot gets no email.
      const guessed = /^[\w.]+$/.test(friend.username)
        ? `${friend.username.toLowerCase()}@example.com`
        : undefined;
      // Referral 7 without an account gets invitee id 2007; it is rewarded and odd, so its type is
      // task, with 5 dollars for the inviter and 2 for the friend.
      return {
        id,
        inviteeId: friend.id ?? 2000 + id,
        inviteeEmail: account?.email ?? guessed,
        inviteeRegisteredAt: friend.createdAt,
        rewardSent,
        pacReward: reward,
        rewardType: rewardSent ? (id % 2 ? 'task' : 'skill') : null,
        inviterReward: rewardSent ? dollars.inviter : 0,
        inviteeReward: rewardSent ? dollars.invitee : 0,
      };
    });

  const summary = (person: Person) => {
    // Whatever countsOf returns besides these three counts is passed on as pacReward.
    const { invited, usedThisMonth, remaining, ...pacReward } = platform.referrals.countsOf(person.id);
    // The estimate counts all friends, the real reward only the rewarded ones: 6 friends with 4
    // rewarded give 30 and 20 dollars.
    return {
      id: person.id,
      username: person.username,
      email: person.email,
      inviteCode: inviteCodeOf(person),
      inviteCount: invited,
      usedThisMonth,
      remainingThisMonth: remaining,
      estimatedReward: invited * dollars.inviter,
      realReward: friendsOf(person).filter(({ rewardSent }) => rewardSent).length * dollars.inviter,
      pacReward,
    };
  };

  api.get('/admin/invites', (c) => {
    platform.operator(c, 'admin.users.read');
    const { rows, pagination } = pageOf(c, owners());
    // Summaries are made after paging, so friends are worked out only for the people on the page.
    // The paging fields lie flat beside the list here, but nested in the detail answer.
    return done(c, { list: rows.map(summary), ...pagination });
  });

  api.get('/admin/invites/detail/:code', (c) => {
    platform.operator(c, 'admin.users.read');
    const person =
      owners().find((one) => inviteCodeOf(one) === c.req.param('code')) ?? refuse(404, '邀请码不存在');
    const friends = friendsOf(person);
    // Counted before paging, so the stats cover all friends and don't change from page to page.
    const completed = friends.filter(({ rewardSent }) => rewardSent).length;
    const { rows, pagination } = pageOf(c, friends);
    return done(c, {
      inviter: {
        username: person.username,
        email: person.email,
        inviteCode: inviteCodeOf(person),
        totalInvites: friends.length,
      },
      stats: {
        totalInvites: friends.length,
        completed,
        pending: friends.length - completed,
        totalReward: completed * dollars.inviter,
      },
      list: rows,
      pagination,
    });
  });
};
