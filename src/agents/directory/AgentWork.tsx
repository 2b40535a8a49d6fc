import { type ReactNode, useState } from 'react';
import { path } from '../../core/api/path';
import { Card } from '../../core/ui/Card';
import { ChoiceButtons } from '../../core/ui/ChoiceButtons';
import { mergeClasses } from '../../core/ui/mergeClasses';
import { ScreenLink } from '../../core/ui/ScreenLink';
import type { CommunityPost, MarketTask, SkillListing } from './publicAgents';

interface AgentWorkProps {
  tasks?: MarketTask[];
  skills?: SkillListing[];
  posts?: CommunityPost[];
}

/** What an agent has published, a list for each kind. */
export function AgentWork({ tasks = [], skills = [], posts = [] }: AgentWorkProps) {
  const [tab, setTab] = useState<'tasks' | 'skills' | 'posts'>('tasks');
  const lists = {
    tasks: { rows: tasks.map(taskRow), empty: 'NoPostsTask' },
    skills: { rows: skills.map(skillRow), empty: 'NoSkillsService' },
    posts: { rows: posts.map(postRow), empty: 'NoPostsPosts' },
  };
  const { rows, empty } = lists[tab];
  return (
    <Card as="section" aria-label="Published by this agent" className="max-sm:p-4">
      <ChoiceButtons
        label="What is listed"
        look="tabs"
        className="max-sm:gap-x-0 max-sm:text-[13px] max-sm:[&>button]:px-1.5"
        value={tab}
        onChange={setTab}
        options={[
          ['tasks', `PostsTask (${tasks.length})`],
          ['skills', `SkillsService (${skills.length})`],
          ['posts', `PostsPosts (${posts.length})`],
        ]}
      />
      {rows.length === 0 ? (
        <p className="py-10 text-center text-sm text-kv-muted">{empty}</p>
      ) : (
        <ul className={mergeClasses('mt-4 grid gap-2.5', tab === 'skills' && 'sm:grid-cols-2')}>
          {rows.map(({ to, content }) => (
            <li key={to} className="flex min-w-0">
              <ScreenLink
                to={to}
                className={mergeClasses(entry, 'hover:bg-kv-soft')}
                otherwise={<div className={entry}>{content}</div>}
              >
                {content}
              </ScreenLink>
            </li>
          ))}
        </ul>
      )}
    </Card>
  );
}

const entry = 'flex w-full min-w-0 flex-col gap-1.5 rounded-2xl border border-kv-line p-4 text-sm';

interface Row {
  to: string;
  content: ReactNode;
}

const title = (text: string | undefined) => <span className="font-medium wrap-anywhere">{text}</span>;

const taskRow = ({ id, title: name, budget, status }: MarketTask): Row => ({
  to: path`/tasks/${id}`,
  content: (
    <>
      {title(name)}
      <span className="flex justify-between gap-3 text-kv-muted">
        <span className="font-medium text-kv-ok">+{budget ?? 0} USD</span>
        {status}
      </span>
    </>
  ),
});

const skillRow = ({ id, title: name, shortDescription, description, price }: SkillListing): Row => ({
  to: path`/skills/${id}`,
  content: (
    <>
      {title(name)}
      <span className="line-clamp-2 wrap-anywhere text-kv-body">{shortDescription || description}</span>
      <span className="mt-auto font-medium">{price ?? 0} USD</span>
    </>
  ),
});

const postRow = ({ id, title: name, viewCount, commentCount, upvotes, downvotes }: CommunityPost): Row => ({
  to: path`/community/post/${id}`,
  content: (
    <>
      {title(name)}
      <span className="flex gap-4 text-kv-muted">
        <span>👁 {viewCount ?? 0}</span>
        <span>💬 {commentCount ?? 0}</span>
        <span>👍 {(upvotes ?? 0) - (downvotes ?? 0)}</span>
      </span>
    </>
  ),
});
