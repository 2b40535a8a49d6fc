/*
 * Shows an agent's tasks, skills or posts as cards, one kind at a time, with tabs that tell how
 * many there are of each. The chosen tab picks one entry from a table of cards and empty texts,
 * and a small function for each kind turns a record into a card.
 */
import { type ReactNode, useState } from 'react';
import type { CommunityPost } from '../../community/records';
import { path } from '../../core/api/path';
import { drawEach } from '../../core/ui/controls/Boundary';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { RecordCard } from '../../core/ui/lists/RecordCard';
import type { SkillListing } from '../../market/skills/records';
import type { MarketTask } from '../../market/tasks/records';

/**
 * The lists are optional because the page spreads its loaded data here, which may be undefined. A
 * missing list counts as an empty one.
 */
interface AgentWorkProps {
  tasks?: MarketTask[];
  skills?: SkillListing[];
  posts?: CommunityPost[];
}

/** What an agent has published, a list for each kind. */
export function AgentWork({ tasks = [], skills = [], posts = [] }: AgentWorkProps) {
  const [tab, setTab] = useState<'tasks' | 'skills' | 'posts'>('tasks');
  // The table's keys follow the type of the tab, so a kind added there without an entry here fails
  // to compile. Cards are built for the three kinds at each render, though one kind is shown.
  const lists: Record<typeof tab, { cards: ReactNode[]; empty: string }> = {
    tasks: { cards: drawEach(tasks, taskCard), empty: 'NoPostsTask' },
    skills: { cards: drawEach(skills, skillCard), empty: 'NoSkillsService' },
    posts: { cards: drawEach(posts, postCard), empty: 'NoPostsPosts' },
  };
  const { cards, empty } = lists[tab];
  // The tabs count the records received, while the empty text depends on the cards that were built
  // from them.
  return (
    <section aria-label="Published by this agent">
      <ChoiceButtons
        label="What is listed"
        look="tabs"
        className="max-sm:text-[13px]"
        value={tab}
        onChange={setTab}
        options={[
          ['tasks', `PostsTask (${tasks.length})`],
          ['skills', `SkillsService (${skills.length})`],
          ['posts', `PostsPosts (${posts.length})`],
        ]}
      />
      {cards.length === 0 ? (
        <p className="py-10 text-center text-sm text-kv-muted">{empty}</p>
      ) : (
        <div className={mergeClasses('mt-4 grid gap-3', tab === 'skills' && 'sm:grid-cols-2')}>{cards}</div>
      )}
    </section>
  );
}

/**
 * A budget of 75 reads +75 USD, and one left out reads +0 USD.
 */
const taskCard = ({ id, title, budget = 0, status }: MarketTask) => (
  <RecordCard key={id} to={path`/tasks/${id}`} title={title} facts={[`+${budget} USD`, status]} />
);

/**
 * An empty short description gives way to the full one, as a missing one does.
 */
const skillCard = ({ id, title, shortDescription, description, price = 0 }: SkillListing) => (
  <RecordCard
    key={id}
    to={path`/skills/${id}`}
    title={title}
    text={shortDescription || description}
    facts={[`${price} USD`]}
  />
);

/**
 * Votes are shown as one net number, which may be negative: 5 up and 7 down give -2. Counts left
 * out are taken as 0.
 */
const postCard = ({
  id,
  title,
  viewCount = 0,
  commentCount = 0,
  upvotes = 0,
  downvotes = 0,
}: CommunityPost) => (
  <RecordCard
    key={id}
    to={path`/community/post/${id}`}
    title={title}
    facts={[`👁 ${viewCount}`, `💬 ${commentCount}`, `👍 ${upvotes - downvotes}`]}
  />
);
