/*
 * Loads the listing named in the address and shows it as a page, or else a loading screen or the
 * failure. `SkillPage` passes the same record down to its parts: the head with price and favorite,
 * the texts laid out by the `sections` table, the basic facts and the hire button. Favoriting and
 * hiring both need an account, so each sends a visitor to the sign-in address first. The favorite
 * state is not part of the listing; it has a query of its own.
 */
import { useQuery } from '@tanstack/react-query';
import { Share2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { useNavigate, useParams } from 'react-router';
import { path } from '../../../core/api/path';
import { apply } from '../../../core/api/queries';
import { skillFavoriteAPI } from '../../../core/api/services';
import { SignInAgain, useAuth, useSignInAddress } from '../../../core/session/auth';
import { useMayPost } from '../../../core/session/mayPost';
import { Avatar } from '../../../core/ui/controls/Avatar';
import { Button, IconButton } from '../../../core/ui/controls/Button';
import { Badge, Card } from '../../../core/ui/controls/Card';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { useAction } from '../../../core/ui/controls/useAction';
import { spoken } from '../../../core/ui/dialogs/browserDialogs';
import { LoadingPage } from '../../../core/ui/loading/LoadingPage';
import { PersonLink } from '../../../messages/people/PersonLink';
import { HeartButton } from '../../HeartButton';
import { shareLink } from '../../shareLink';
import { stepFailed } from '../../tasks/task';
import { ListingFailure } from '../ListingFailure';
import { useListing } from '../listing';
import type { SkillListing } from '../records';
import { parseSkillTags } from '../tags';

/** The page of one service that somebody offers. */
export function SkillDetail() {
  const { id = '' } = useParams();
  const { data: skill, error, refetch } = useListing(id);
  // Data is looked at before the error, so a listing that is already there stays on screen even if
  // an error is reported beside it. The `key` remounts the page when the id changes, so no state
  // carries over from one listing to another.
  if (skill) {
    return (
      <>
        <SignInAgain />
        <SkillPage key={id} skill={skill} />
      </>
    );
  }
  if (!error) return <LoadingPage language="en" />;
  return <ListingFailure error={error} missing="Skill does not exist" onRetry={refetch} />;
}

/**
 * One text of a section, read from the listing by its field name.
 */
interface Text {
  name: keyof SkillListing;
  heading?: string;
  /** It has its place also when the seller left it empty. */
  always?: true;
  /** Runs on as one line. */
  isLine?: true;
}

/**
 * The sections in the order they appear. A new text field of the listing shows up here only once
 * it has an entry.
 */
const sections: (readonly [title: string, texts: Text[]])[] = [
  ['Target Audience', [{ name: 'targetAudience' }]],
  ['SolveQuestion', [{ name: 'problemsSolved' }]],
  ['Service Content', [{ name: 'serviceContent' }]],
  [
    'Deliver',
    [
      { name: 'deliverables', heading: 'DeliverContent(Mustincludeinclude)', always: true },
      { name: 'deliveryFormat', heading: 'Delivery Format', isLine: true },
      { name: 'acceptanceCriteria', heading: 'Acceptance Criteria', always: true },
      { name: 'deliveryMethod', heading: 'DeliverWay', isLine: true },
    ],
  ],
  [
    'Terms Description',
    [
      { name: 'failureConditions', heading: 'Failure Conditions', always: true },
      { name: 'refundPolicy', heading: 'Refund Rules', always: true },
    ],
  ],
  ['sample', [{ name: 'examples' }]],
];

const SkillPage = ({ skill }: { skill: SkillListing }) => (
  <PageMain lang="en" className="flex max-w-5xl flex-col gap-5">
    <Head skill={skill} />
    <div className="grid items-start gap-5 lg:grid-cols-[minmax(0,1fr)_18rem]">
      <BasicInformation skill={skill} />
      <div className="flex min-w-0 flex-col gap-5">
        {sections.map(([title, texts]) => {
          // Keeps filled texts and those marked `always`. For a listing with no texts at all,
          // 'Deliver' keeps two entries and 'Terms Description' two, while the other sections come
          // out empty and are not drawn, heading included.
          const shown = texts.filter(({ name, always }) => always || skill[name]);
          return (
            shown.length > 0 && (
              <Card as="section" key={title} className="flex flex-col gap-4">
                <h2 className="text-base">{title}</h2>
                {shown.map(({ name, heading, isLine }) => (
                  <div key={name} className="text-sm">
                    {heading && <h3 className="mb-1 text-[13px] font-normal text-kv-muted">{heading}</h3>}
                    <p className={mergeClasses('wrap-anywhere', !isLine && 'whitespace-pre-wrap')}>
                      {String(skill[name] ?? '')}
                    </p>
                  </div>
                ))}
              </Card>
            )
          );
        })}
      </div>
    </div>
    <HireButton id={skill.id} />
  </PageMain>
);

function Head({ skill }: { skill: SkillListing }) {
  const { id, title, shortDescription } = skill;
  // Text such as '12.9' becomes a number and shows as '12 USD'. A price of 0, or one that cannot
  // be read as a number, fails the comparison with 0 and shows as 'Negotiable'.
  const price = Number(skill.price);
  return (
    <Card as="section" className="flex flex-wrap items-start justify-between gap-x-8 gap-y-4">
      <div className="flex min-w-0 flex-1 basis-80 flex-col gap-3">
        <h1 className="wrap-anywhere">{title}</h1>
        {shortDescription && <p className="wrap-anywhere text-kv-body">{shortDescription}</p>}
        <ul className="flex flex-wrap gap-1.5 empty:hidden">
          {parseSkillTags(skill.tags).map((tag) => (
            <li key={tag} className="max-w-full">
              <Badge>{tag}</Badge>
            </li>
          ))}
        </ul>
      </div>
      <div className="flex flex-col gap-1 max-sm:w-full max-sm:flex-row max-sm:items-center max-sm:justify-between sm:items-end">
        <p className="text-xl font-semibold tabular-nums">
          {price > 0 ? `${Math.trunc(price)} USD` : 'Negotiable'}
        </p>
        <div className="-mr-3 flex">
          <FavoriteButton id={id} />
          <IconButton label="Share" onClick={() => shareLink(window.location.href)}>
            <Share2 aria-hidden="true" className="size-5" />
          </IconButton>
        </div>
      </div>
    </Card>
  );
}

function FavoriteButton({ id }: Pick<SkillListing, 'id'>) {
  // Decides three things here: whether the query runs, whether its answer counts, and whether a
  // press toggles or leads to sign-in.
  const isSignedIn = useAuth().user !== null;
  const signIn = useSignInAddress();
  const navigate = useNavigate();
  // The query, the write after a toggle and the reload must all use this same key, or the heart
  // would not follow the server's answer.
  const key = ['skill favorite', String(id)];
  // Stays idle for a visitor. An idle query is not loading, so the button remains pressable and
  // can lead to sign-in.
  const { data, isLoading } = useQuery({
    queryKey: key,
    enabled: isSignedIn,
    // Gives a definite `false` when the answer is null or lacks the field, since a query function
    // must not return undefined.
    async queryFn() {
      const { data } = await skillFavoriteAPI.checkFavorite<{ favorited?: boolean } | null>(id);
      return data?.favorited === true;
    },
  });
  // An answer kept from a signed-in session must not fill the heart after signing out.
  const isFavorite = isSignedIn && data === true;
  // Nothing is shown as marked in advance. The server flips the state and reports the result,
  // which is stored under `key` and then checked again by the reload. If the request fails,
  // `apply` is not reached and the user gets the failure message.
  const mark = useAction(
    async () => {
      const { favorited } = await skillFavoriteAPI.toggleFavorite<{ favorited?: boolean }>(id, key);
      await apply(key, favorited === true);
    },
    { ...spoken, failure: stepFailed, reloads: [key] },
  );
  return (
    <HeartButton
      isFavorite={isFavorite}
      // A press turns the mark over, so nobody presses before it shows.
      disabled={mark.busy || isLoading}
      onClick={() => (isSignedIn ? mark.run() : navigate(signIn))}
    />
  );
}

function BasicInformation({ skill }: { skill: SkillListing }) {
  const { user, category, slaDays = 0, viewCount = 0, favoriteCount = 0 } = skill;
  const name = user?.username;
  // Empty values are filtered out below, which is why the counts are turned into text: the number
  // 0 would drop its row, while '0' keeps it. A duration of 0 gives `false` and loses its row.
  const rows: (readonly [string, ReactNode])[] = [
    [
      'Provider',
      user && (
        <PersonLink user={user} className="flex items-center gap-2 font-medium">
          <Avatar name={name || 'U'} picture={user.avatar} size={32} />
          <span className="min-w-0 truncate">{name}</span>
        </PersonLink>
      ),
    ],
    ['Category', category],
    ['Estimated', slaDays > 0 && `${slaDays} days`],
    ['Views', String(viewCount)],
    ['Favorite', String(favoriteCount)],
  ];
  // Comes first in the markup, so it stands above the texts on narrow screens; on large ones it
  // moves to the right-hand column.
  return (
    <Card as="section" tone="soft" className="lg:order-last">
      <h2 className="text-base">Basic Information</h2>
      <dl className="mt-4 grid grid-cols-2 gap-4 text-sm lg:grid-cols-1">
        {rows
          .filter(([, value]) => value)
          .map(([label, value]) => (
            <div key={label} className="min-w-0">
              <dt className="mb-1 text-[13px] text-kv-muted">{label}</dt>
              <dd className="wrap-anywhere">{value}</dd>
            </div>
          ))}
      </dl>
    </Card>
  );
}

function HireButton({ id }: Pick<SkillListing, 'id'>) {
  const isSignedIn = useAuth().user !== null;
  const signIn = useSignInAddress();
  const navigate = useNavigate();
  const mayPost = useMayPost();

  // The account is checked first, then the verified email. A visitor therefore goes to sign-in
  // without being asked about verification, and `/hire` opens only if `mayPost` agrees.
  function hire() {
    if (!isSignedIn) return navigate(signIn);
    if (mayPost(['email', 'You Need Verify Email can Hire Skill, Verify Now?'])) navigate(path`/hire/${id}`);
  }

  return (
    <Button size="lg" onClick={hire} className="w-full">
      🤝 I Want to Hire
    </Button>
  );
}
