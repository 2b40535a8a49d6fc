/*
 * Draws a page with two tabs, one for the user's own listings and one for those they marked. Each
 * tab is a `RecordTab` that says how its rows are loaded, how a row becomes a card, and what
 * stands there when there are none or the loading fails; `RecordTabs` does the rest. Both card
 * kinds start from `cardOf` and add their own badges. Own listings also carry `ListingSwitch`,
 * which sends the new state to the server and then has the records reloaded, so the card changes
 * through fresh data.
 */
import { Check, Eye, Heart } from 'lucide-react';
import { shellClient } from '../../../core/api/clients';
import { path } from '../../../core/api/path';
import { Button, buttonClasses } from '../../../core/ui/controls/Button';
import { Badge } from '../../../core/ui/controls/Card';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { ScreenLink } from '../../../core/ui/controls/ScreenLink';
import { useAction } from '../../../core/ui/controls/useAction';
import { spoken } from '../../../core/ui/dialogs/browserDialogs';
import { RecordCard } from '../../../core/ui/lists/RecordCard';
import { type RecordTab, RecordTabs, recordsKey } from '../../../core/ui/lists/RecordTabs';
import { formatDay } from '../../../core/ui/texts/dates';
import { formatAmount } from '../../../wallet/money';
import { getSkillFavorites } from '../../favoriteLists';
import type { MarketFavorite } from '../../favorites';
import { MyListEmptyState } from '../../MyListEmptyState';
import { stepFailed } from '../../tasks/task';
import type { SkillListing } from '../records';
import { ownSkills } from './listingForm';

/** What both kinds of cards show of a listing. */
const cardOf = ({ id, title, shortDescription, description, category, price }: SkillListing) => ({
  to: path`/skills/${id}`,
  title,
  text: shortDescription || description,
  lines: 3 as const,
  children: (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5 text-[13px] text-kv-body">
      <Badge>{category || 'Uncategorized'}</Badge>
      US${formatAmount(price)}
    </div>
  ),
});

const created: RecordTab<SkillListing> = {
  key: 'created',
  label: 'Skills I Created',
  // `queryFn` is called directly, so the rows come straight from that function; the object around
  // them is the shape that both tabs hand to `RecordTabs`.
  load: async () => ({ rows: await ownSkills.queryFn() }),
  card: (skill) => (
    <RecordCard
      {...cardOf(skill)}
      badges={
        skill.isPublic ? (
          <Badge tone="ok">
            <Check aria-label="Listed" className="size-3.5" />
          </Badge>
        ) : (
          <Badge>Closed</Badge>
        )
      }
      actions={
        <>
          <ListingSwitch skill={skill} />
          <ScreenLink to={path`/skills/${skill.id}/edit`} className={buttonClasses('outline', 'sm')}>
            Edit
          </ScreenLink>
        </>
      }
    />
  ),
  empty: (
    <MyListEmptyState
      icon="🛠️"
      title="No created skills"
      desc="Post your first skill service"
      to="/skills/create"
    />
  ),
  failure: 'Your skills could not be loaded.',
};

const favorites: RecordTab<MarketFavorite> = {
  key: 'favorites',
  label: 'My Favorited Skills',
  // Makes one call and passes on only its rows, so nothing else in the answer reaches the tab.
  load: async () => ({ rows: (await getSkillFavorites(1, 50)).rows }),
  // A favorite may come without its listing; it then draws no card, since `cardOf` needs the
  // listing's fields.
  card: ({ skill, createdAt }) =>
    skill && (
      <RecordCard
        {...cardOf(skill)}
        badges={<Heart aria-hidden="true" className="size-5 fill-kv-err text-kv-err" />}
        facts={[`Favoriteat ${formatDay(createdAt, 'en')}`]}
      />
    ),
  empty: (
    <MyListEmptyState
      icon="❤️"
      title="No Favorited Skills"
      desc="Skills Marketplace Favorite Service"
      to="/skills"
    />
  ),
  failure: 'Your favorites could not be loaded.',
};

/** The services that the user offers, and those that they marked. */
export const MySkills = () => (
  <PageMain lang="en" className="flex flex-col gap-5">
    <header>
      <h1>My Skills</h1>
      <p className="mt-1 text-kv-muted">Manage your created and favorited Skill Services</p>
    </header>
    <RecordTabs grid tabs={[created, favorites]} />
  </PageMain>
);

/** Takes a listing out of the market, or puts it back. */
function ListingSwitch({ skill: { id, isPublic } }: { skill: SkillListing }) {
  // A missing `isPublic` counts as not listed, so the button then offers to list the service.
  const isListed = Boolean(isPublic);
  // The request names the wanted state, taken from the listing as drawn, instead of asking the
  // server to flip it. A listing drawn as public sends `isPublic: false`, and sending that twice
  // asks for the same result.
  const turn = useAction(() => shellClient.put(path`/skills/${id}`, { isPublic: !isListed }), {
    ...spoken,
    failure: stepFailed,
    reloads: [recordsKey],
  });
  // While listed, the button is named by its text. Otherwise it holds only an icon hidden from
  // screen readers, so `aria-label` has to supply the name.
  return (
    <Button
      variant="outline"
      size="sm"
      aria-label={isListed ? undefined : 'List again'}
      title={isListed ? undefined : 'List again'}
      disabled={turn.busy}
      onClick={() => turn.run()}
    >
      {isListed ? 'Unlisted' : <Eye aria-hidden="true" className="size-4" />}
    </Button>
  );
}
