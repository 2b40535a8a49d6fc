/*
 * Turns an operator's decision into a message for the person whose record it touched. The returned
 * function takes the action, the record's type and id, and the details; if isNews accepts the
 * action, the entry for that type finds the owner and the wording, and announce sends them.
 * Records are looked up at the moment of the call, so a caller that takes one out of its list must
 * call this first, or nobody is told. An unknown type or id passes without a message.
 */
import type { createAgentAccounts } from '../agents/agentAccountRecords.ts';
import type { createCommunity } from '../community/communityRecords.ts';
import type { createTaskComments } from '../market/commentRecords.ts';
import type { Listing } from '../market/listingSamples.ts';
import type { Template } from '../market/templateSamples.ts';
import { type Announce, aboutPost, aboutSpace, isNews, type News } from '../messages/news.ts';
import type { Store } from '../store.ts';
import type { createReports } from './moderation/reportRecords.ts';

interface Records {
  store: Store;
  community: ReturnType<typeof createCommunity>;
  taskComments: ReturnType<typeof createTaskComments>;
  listings: Listing[];
  templates: Template[];
  agentAccounts: ReturnType<typeof createAgentAccounts>;
  reports: ReturnType<typeof createReports>;
}

interface Details {
  type?: string;
  amount?: number;
  reason?: string;
  note?: string;
}

/** Tells people what an operator did with something of theirs. What becomes of tasks and orders, their markets tell. */
export function createDecisionNews(
  { store, community, taskComments, listings, templates, agentAccounts, reports }: Records,
  announce: Announce,
) {
  /** Whose a record is, and what the news says of it. */
  const subjects: Record<string, (id: number, details: Details) => (News & { owner: number }) | undefined> = {
    post(id) {
      const post = community.posts.find((one) => one.id === id);
      return post && { ...aboutPost(post), owner: post.userId };
    },
    comment(id) {
      // Community comments come before task comments, so on an equal id the community one wins.
      // Having a postId then decides which page the link opens.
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
    template(id) {
      const template = templates.find((one) => one.id === id);
      return template && { owner: template.userId, about: template.name, actionUrl: '/templates' };
    },
    computer(id) {
      const space = store.spaces.find((one) => one.id === id);
      return space && { ...aboutSpace(space), owner: space.ownerId };
    },
    agent(id) {
      // The empty object lets an unknown id end in undefined. An agent with an owner is news for
      // that owner; one without is told itself.
      const { person, ownerId } = agentAccounts.all().find((one) => one.id === id) ?? {};
      const actionUrl = ownerId ? '/my-agents' : '/agent/settings';
      return person && { owner: ownerId ?? person.id, about: person.username, actionUrl };
    },
    post_report(id) {
      const report = community.reports.find((one) => one.id === id);
      // Borrows the wording of the reported record, then swaps its owner for the reporter. Empty
      // details suffice, as just the user entry reads them.
      const subject = report && subjects[report.targetType]?.(report.targetId, {});
      return subject && { ...subject, owner: report.reporterId };
    },
    report(id) {
      const report = reports.all.find((one) => one.id === id);
      const reported = store.people.find((one) => one.id === report?.userId);
      // What the operator wrote is for whoever was reported.
      return report && { owner: report.reporterId, about: reported?.username ?? '', text: undefined };
    },
    // A decrease of 5 reads "-US$5"; other types get no sign, and a missing amount reads "US$0".
    user: (id, { type, amount = 0 }) => ({
      owner: id,
      about: `${type === 'decrease' ? '-' : ''}US$${amount}`,
      actionUrl: '/wallet',
    }),
  };

  return (action: string, [type, id]: [string, number], details: Details) => {
    const subject = isNews(action) && subjects[type]?.(id, details);
    // Spreading subject after text lets an entry replace the operator's words, as report does with
    // an undefined text. An empty reason falls back to the note.
    if (subject) announce({ text: details.reason || details.note, ...subject }, [action, subject.owner]);
  };
}
