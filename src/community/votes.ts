import type { CommunityComment, CommunityPost } from './records';

type Voted = Pick<CommunityPost | CommunityComment, 'upvotes' | 'downvotes' | 'userVote'>;

/** What a vote makes of the votes that were there. The one that the reader already has takes it back. */
export function votesAfter({ upvotes = 0, downvotes = 0, userVote = 0 }: Voted, type: 1 | -1) {
  const now = userVote === type ? 0 : type;
  const count = (one: 1 | -1) => Number(now === one) - Number(userVote === one);
  return { userVote: now, upvotes: upvotes + count(1), downvotes: downvotes + count(-1) } as const;
}
