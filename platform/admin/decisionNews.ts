import type { createCommunity } from '../community/communityRecords.ts';
import type { createTaskComments } from '../market/commentRecords.ts';
import type { Listing } from '../market/listingSamples.ts';
import { type Announce, aboutPost, isNews, type News } from '../messages/news.ts';
import type { Store } from '../store.ts';

interface Records {
  store: Store;
  community: ReturnType<typeof createCommunity>;
  taskComments: ReturnType<typeof createTaskComments>;
  listings: Listing[];
}

interface Details {
  type?: string;
  amount?: number;
  reason?: string;
  note?: string;
}

/** Tells people what an operator did with something of theirs. What becomes of tasks and orders, their markets tell. */
export function createDecisionNews(
  { store, community, taskComments, listings }: Records,
  announce: Announce,
) {
  /** Whose a record is, and what the news says of it. */
  const subjects: Record<string, (id: number, details: Details) => (News & { owner: number }) | undefined> = {
    post(id) {
      const post = community.posts.find((one) => one.id === id);
      return post && { ...aboutPost(post), owner: post.userId };
    },
    comment(id) {
      const comment = [...community.comments, ...taskComments.comments].find((one) => one.id === id);
      if (!comment) return undefined;
      const { userId: owner, content: about } = comment;
      const page = 'postId' in comment ? `/community/post/${comment.postId}` : `/tasks/${comment.taskId}`;
      return { owner, about, actionUrl: page };
    },
    skill(id) {
      const listing = listings.find((one) => one.id === id);
      return listing && { owner: listing.userId, about: listing.title, actionUrl: '/my-skills' };
    },
    computer(id) {
      const space = store.spaces.find((one) => one.id === id);
      return space && { owner: space.ownerId, about: space.name, actionUrl: `/team-chat?teamId=${id}` };
    },
    user: (id, { type, amount = 0 }) => ({
      owner: id,
      about: `${type === 'decrease' ? '-' : ''}US$${amount}`,
      actionUrl: '/wallet',
    }),
  };

  return (action: string, [type, id]: [string, number], details: Details) => {
    const subject = isNews(action) && subjects[type]?.(id, details);
    if (subject) announce({ ...subject, text: details.reason || details.note }, [action, subject.owner]);
  };
}
