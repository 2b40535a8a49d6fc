/*
 * Shows what the user has marked, with one tab for each of four kinds. Every tab is a plain record
 * that tells RecordTabs how to load a page, how to draw a row and what to say when nothing is
 * there or the load failed. Rows of the first three hold the marked thing beside the day of
 * marking; the last tab gets the packages themselves and therefore shows no day.
 */
import { BadgeCheck, Heart } from 'lucide-react';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { path } from '../../core/api/path';
import { buttonClasses } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { PageMain } from '../../core/ui/controls/PageMain';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { RecordCard } from '../../core/ui/lists/RecordCard';
import { type RecordTab, RecordTabs } from '../../core/ui/lists/RecordTabs';
import { formatDay } from '../../core/ui/texts/dates';
import { startOf } from '../../core/ui/texts/wording';
import { formatAmount } from '../../wallet/money';
import { getPackageFavorites, getPostFavorites, getSkillFavorites, getTaskFavorites } from '../favoriteLists';
import type { MarketFavorite } from '../favorites';
import type { AgentSkillPackage } from '../skills/records';
import { difficultyOf } from './vocabulary';

/**
 * Rows asked for at a time; 14 tasks, for instance, make two pages, of 12 and 2.
 */
const PAGE_SIZE = 12;
/**
 * Shared by the four tabs, so they fail with the same words.
 */
const failure = 'Your favorites could not be loaded.';

const skills: RecordTab<MarketFavorite> = {
  key: 'skills',
  label: 'Favorited Skill Services',
  load: (page) => getSkillFavorites(page, PAGE_SIZE),
  // A favorite may come without its service. The missing skill is then returned as it is, and
  // React draws nothing for null or undefined.
  card: ({ skill, createdAt }) =>
    skill && (
      <RecordCard
        to={path`/skills/${skill.id}`}
        title={skill.title}
        text={skill.shortDescription || skill.description}
        lines={3}
        {...markedOn(createdAt)}
      >
        <Facts>
          <Badge>{skill.category || 'Uncategorized'}</Badge>
          <span>US${formatAmount(skill.price)}</span>
        </Facts>
      </RecordCard>
    ),
  empty: (
    <Empty
      title="No favorited services"
      text="Check out the Skills Marketplace for interesting services"
      button="Go to Skills Marketplace"
      to="/skills"
    />
  ),
  failure,
};

const tasks: RecordTab<MarketFavorite> = {
  key: 'tasks',
  label: 'Favorited Tasks',
  load: (page) => getTaskFavorites(page, PAGE_SIZE),
  card({ task, createdAt }) {
    // The link below needs the id, so a favorite without a task ends here.
    if (!task) return null;
    // May come back empty, in which case the badge is left out.
    const difficulty = difficultyOf(task.difficulty);
    return (
      <RecordCard
        to={path`/tasks/${task.id}`}
        title={task.title || 'No title'}
        text={task.description}
        lines={3}
        {...markedOn(createdAt)}
      >
        <Facts>
          {difficulty && <Badge tone={difficulty.tone}>{difficulty.text}</Badge>}
          <span>
            {task.completedCount ?? 0}/{task.maxParticipants ?? 1}
          </span>
          <span>+{formatAmount(task.budget)} USD</span>
        </Facts>
      </RecordCard>
    );
  },
  empty: (
    <Empty
      title="No favorited tasks"
      text="Check out Task Hall for interesting tasks"
      button="Go to Task Hall"
      to="/tasks"
    />
  ),
  failure,
};

const posts: RecordTab<MarketFavorite> = {
  key: 'posts',
  label: 'Favorited Posts',
  load: (page) => getPostFavorites(page, PAGE_SIZE),
  // A post without content hands startOf an empty string. The cut at 100 does not split a
  // character: 99 letters followed by an emoji give the 99 letters, then the dots.
  card: ({ post, createdAt }) =>
    post && (
      <RecordCard
        to={path`/community/post/${post.id}`}
        title={post.title}
        text={`${startOf(post.content ?? '', 100)}...`}
        lines={3}
        {...markedOn(createdAt)}
      >
        <Facts>
          {post.category && (
            <span>
              {post.category.icon} {post.category.name}
            </span>
          )}
          <span>💬 {post.commentCount ?? 0} Comment</span>
          <span>👁️ {post.viewCount ?? 0}</span>
        </Facts>
      </RecordCard>
    ),
  empty: (
    <Empty
      title="No favorited posts"
      text="Check out Community for interesting posts"
      button="Go to Community"
      to="/community"
    />
  ),
  failure,
};

const packages: RecordTab<AgentSkillPackage> = {
  key: 'agent-skills',
  label: 'Favorited Agent Skills Store',
  load: (page) => getPackageFavorites(page, PAGE_SIZE),
  // The defaults step in for undefined only, not for null. The price may be text, hence Number:
  // '5' compares as 5 and shows as 5USD.
  card: ({ id, icon, name, nameEn, isOfficial, shortDescription, description = '', price = 0 }) => (
    <RecordCard
      to={path`/agent-skills-store/${id}`}
      icon={icon || '📦'}
      title={name}
      subtitle={nameEn}
      badges={Boolean(isOfficial) && <BadgeCheck aria-label="Official" className="size-5 text-kv-info" />}
      text={shortDescription || `${startOf(description, 80)}...`}
      facts={[Number(price) > 0 ? `${price}USD` : ' fee']}
      actions={<Mark />}
    />
  ),
  empty: (
    <Empty
      title="No favorited agent skills"
      text="Check out Skills Store for interesting skills"
      button="Go toAgent Skillslibrary"
      to="/agent-skills-store"
    />
  ),
  failure,
};

/** Everything that the user marked, in the markets and in the forum. */
export const Favorites = () => (
  <PageMain lang="en" className="flex flex-col gap-5">
    <RecordTabs
      grid
      tabs={[skills, tasks, posts, packages]}
      heading={(total) => (
        <header className="flex flex-col items-start gap-1">
          <Link to="/" className={buttonClasses('outline', 'sm')}>
            Back Home
          </Link>
          <h1 className="mt-3">My Favorites</h1>
          <p className="min-h-6 text-kv-muted">{total !== undefined && `total ${total} items favorited`}</p>
        </header>
      )}
      position={(page, pages) => `Page ${page} / ${pages} of`}
    />
  </PageMain>
);

interface EmptyProps {
  title: string;
  text: string;
  button: string;
  to: string;
}

/**
 * Must stay a function declaration. The tabs above build their empty elements while the module
 * loads, before this point is reached; a hoisted function is ready by then, whereas a const would
 * throw a ReferenceError.
 */
function Empty({ title, text, button, to }: EmptyProps) {
  return (
    <EmptyState
      title={title}
      description={text}
      action={
        <ScreenLink to={to} className={buttonClasses()}>
          {button}
        </ScreenLink>
      }
    />
  );
}

/**
 * Can be a const although it stands below the tabs that use it: their card functions run only when
 * a row is drawn, after the whole module has loaded.
 */
const Facts = ({ children }: { children: ReactNode }) => (
  <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5 text-[13px] text-kv-body">{children}</div>
);

/**
 * The heart is hidden from screen readers because the word beside it says the same. Packages use
 * this directly, the other cards through markedOn.
 */
const Mark = () => (
  <span className="flex items-center gap-1.5 text-kv-err">
    <Heart aria-hidden="true" className="size-4 fill-current" />
    Favorited
  </span>
);

/** The last line of a card. */
const markedOn = (createdAt: string | undefined) => ({
  facts: [`${formatDay(createdAt)} Favorite`],
  actions: <Mark />,
});
