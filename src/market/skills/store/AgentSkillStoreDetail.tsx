/*
 * Shows one package of the store, found by the id in the address, with its price, guide, reviews
 * and terms. The loaded record is handed down to every part, and changes come back through the
 * cached entry under packageKey: the favorite button writes the server's answer there instead of
 * keeping a state of its own. Downloads start from two buttons that share one dialog. Visitors see
 * the page too, but downloading or marking a favorite takes them to the sign-in first.
 */
import { ArrowLeft, ChevronRight, Heart } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Navigate, useNavigate, useParams } from 'react-router';
import { isNotFound } from '../../../core/api/errors';
import { applyAnswer } from '../../../core/api/queries';
import { agentSkillStoreAPI } from '../../../core/api/services';
import { SignInAgain, useAuth, useSignInAddress } from '../../../core/session/auth';
import { Button } from '../../../core/ui/controls/Button';
import { Badge, Card } from '../../../core/ui/controls/Card';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { ScreenLink } from '../../../core/ui/controls/ScreenLink';
import { useAction } from '../../../core/ui/controls/useAction';
import { spoken } from '../../../core/ui/dialogs/browserDialogs';
import { LoadFailure } from '../../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../../core/ui/loading/LoadingPage';
import { stepFailed } from '../../tasks/task';
import type { AgentSkillPackage } from '../records';
import { readTags } from '../tags';
import { DownloadDialog } from './DownloadDialog';
import { PackageGuide } from './PackageGuide';
import { PackageReviews } from './PackageReviews';
import { packageCategory, packageIcon } from './packageCategories';
import { isPriced, packageKey, ratingOf, usePackage } from './packages';

/**
 * Both the way back in the breadcrumb and the redirect for a missing package use this address.
 */
const STORE = '/agent-skills-store';

/** The page of one package in the store of agent skills. */
export function AgentSkillStoreDetail() {
  const { id = '' } = useParams();
  const { data: skill, error, refetch } = usePackage(id);
  // The package is tested before the error, so a record that is already there stays on screen even
  // if an error comes along with it. The key on PackagePage starts a new page for another id;
  // otherwise an open download dialog would carry over to the next package.
  if (skill) {
    return (
      <>
        <SignInAgain />
        <PackagePage key={id} skill={skill} />
      </>
    );
  }
  // With neither a package nor an error, the answer is still awaited.
  if (!error) return <LoadingPage language="en" />;
  // The redirect replaces the history entry. Without that, the Back button would return to the
  // missing package and be sent away again.
  if (isNotFound(error)) return <Navigate to={STORE} replace />;
  return (
    <PageMain lang="en" className="max-w-3xl">
      <LoadFailure language="en" onRetry={refetch}>
        The skill could not be loaded.
      </LoadFailure>
    </PageMain>
  );
}

/**
 * Holds the one piece of state that the two download buttons share. The button in the head is
 * always there, the one in the guide only if the package has documentation.
 */
function PackagePage({ skill }: { skill: AgentSkillPackage }) {
  const isSignedIn = useAuth().user !== null;
  const signIn = useSignInAddress();
  const navigate = useNavigate();
  // Tells whether the download dialog is open, not whether a request is running. The dialog is
  // mounted only while this is true, so each opening starts it afresh.
  const [isLoading, setLoading] = useState(false);
  const download = () => (isSignedIn ? setLoading(true) : navigate(signIn));
  // Nothing comes back for some categories; the breadcrumb then ends at the store, without a
  // second arrow.
  const category = packageCategory('page', skill.category);
  // Either false or the text for the buttons: a price of 5 gives "(5USD)" and thus
  // "Download(5USD)", while false selects the wording for a free package.
  const price = isPriced(skill) && `(${skill.price}USD)`;

  return (
    <PageMain lang="en" className="flex flex-col gap-5">
      <nav aria-label="Breadcrumb" className="flex items-center gap-2 text-sm text-kv-muted">
        <ScreenLink to={STORE} className="flex items-center gap-1.5 hover:text-kv-ink">
          <ArrowLeft aria-hidden="true" className="size-4" /> Skills Store
        </ScreenLink>
        {category && <ChevronRight aria-hidden="true" className="size-4" />}
        {category}
      </nav>
      <Head skill={skill}>
        <Button onClick={download}>{price ? `Download${price}` : 'Free Download'}</Button>
      </Head>
      <div className="grid items-start gap-5 lg:grid-cols-[minmax(0,1fr)_20rem]">
        <div className="flex min-w-0 flex-col gap-5">
          {skill.skillDocumentation && (
            <PackageGuide folder={skill.zipName || 'skill-name'}>
              <Button onClick={download} className="self-start">
                {price ? `Download Skill Package${price}` : 'Free Download Skill Package'}
              </Button>
            </PackageGuide>
          )}
          <PackageReviews skill={skill} />
        </div>
        <Terms skill={skill} />
      </div>
      {isLoading && <DownloadDialog skill={skill} onClose={() => setLoading(false)} />}
    </PageMain>
  );
}

/**
 * Takes the download button as children, so that the dialog and its state stay with PackagePage.
 */
function Head({ skill, children }: { skill: AgentSkillPackage; children: ReactNode }) {
  const { name, nameEn, isOfficial, shortDescription, description, priceUnit } = skill;
  // A package that nobody has rated or installed may lack these counts, and then reads 0.
  const { ratingCount = 0, installCount = 0 } = skill;
  // Decides on both the number and the unit beside it. A price of 5 with the unit per_task reads
  // "5" and "USD/times"; other units are printed as they are stored.
  const hasPrice = isPriced(skill);
  return (
    <Card as="section" className="flex flex-wrap items-start gap-x-8 gap-y-5">
      <div className="flex min-w-0 flex-1 basis-96 gap-4">
        <span aria-hidden="true" className="text-4xl">
          {packageIcon(skill)}
        </span>
        <div className="flex min-w-0 flex-col gap-2">
          <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
            <h1 className="wrap-anywhere">{name}</h1>
            {Boolean(isOfficial) && <Badge tone="info">Official Verified</Badge>}
          </div>
          {nameEn && <p className="text-sm text-kv-muted">{nameEn}</p>}
          <p className="wrap-anywhere text-kv-body">{shortDescription || description}</p>
          <p className="flex flex-wrap gap-x-4 gap-y-1 text-sm text-kv-muted">
            <span>
              ⭐ {ratingOf(skill)} ({ratingCount})
            </span>
            <span>📥 {installCount}timesUse</span>
            <span>{packageCategory('page', skill.category)}</span>
          </p>
        </div>
      </div>
      <div className="flex flex-col gap-3 max-sm:w-full sm:items-end">
        <p className="flex items-baseline gap-1.5">
          <span className="text-2xl font-semibold tabular-nums">{hasPrice ? skill.price : ' fee'}</span>
          {hasPrice && (
            <span className="text-sm text-kv-muted">
              USD/{priceUnit === 'per_task' ? 'times' : priceUnit}
            </span>
          )}
        </p>
        <div className="flex flex-wrap gap-2">
          <FavoriteButton skill={skill} />
          {children}
        </div>
      </div>
    </Card>
  );
}

/**
 * Toggles the favorite mark. The button has no optimistic state: it changes when the answer has
 * been written into the cached package, so a refused request leaves it as it was and is reported
 * by an alert.
 */
function FavoriteButton({ skill: { id, isFavorited } }: { skill: AgentSkillPackage }) {
  const isSignedIn = useAuth().user !== null;
  const signIn = useSignInAddress();
  const navigate = useNavigate();
  // Only a real true counts; a record without the field reads as not marked.
  const isFavorite = isFavorited === true;
  // The request says "toggle" and not which state is wanted, so a second one would undo the first;
  // the button is disabled while one runs. From the answer only favorited === true marks the
  // package. If no package is cached, the update leaves the entry as it is.
  const mark = useAction(
    () =>
      applyAnswer<{ favorited?: boolean } | null, AgentSkillPackage>(
        packageKey(id),
        agentSkillStoreAPI.toggleFavorite(id, packageKey(id)),
        (answer, skill) => skill && { ...skill, isFavorited: answer?.favorited === true },
      ),
    { ...spoken, failure: stepFailed, reloads: [packageKey(id)] },
  );
  // The label names the present state and not what a click does: "Favorited" is shown for a
  // package that is marked.
  return (
    <Button
      variant="outline"
      aria-pressed={isFavorite}
      disabled={mark.busy}
      onClick={() => (isSignedIn ? mark.run() : navigate(signIn))}
    >
      <Heart aria-hidden="true" className={isFavorite ? 'size-4 fill-kv-err text-kv-err' : 'size-4'} />
      {isFavorite ? 'Favorited' : 'Favorites'}
    </Button>
  );
}

/** What the package promises, beside its guide. */
function Terms({ skill }: { skill: AgentSkillPackage }) {
  const tags = readTags(skill.tags);
  // Terms that are missing or empty get no card. The titles also serve as React keys, so they have
  // to differ from each other.
  const texts = [
    ['Target Audience', skill.targetAudience],
    ['🎯 Problems Solved', skill.problemsSolved],
    ['Acceptance Criteria', skill.acceptanceCriteria],
    ['⚠️ Refund Policy', skill.refundPolicy],
  ].filter(([, text]) => text);
  // With no terms and no tags the column has no children, and empty:hidden takes it out of the
  // grid.
  return (
    <div className="flex min-w-0 flex-col gap-5 empty:hidden">
      {texts.map(([title, text]) => (
        <Card as="section" key={title}>
          <h2 className="text-base">{title}</h2>
          <p className="mt-2 text-sm whitespace-pre-wrap wrap-anywhere text-kv-body">{text}</p>
        </Card>
      ))}
      {tags.length > 0 && (
        <Card as="section">
          <h2 className="text-base">Tags</h2>
          <ul className="mt-3 flex flex-wrap gap-1.5">
            {tags.map((tag) => (
              <li key={tag} className="max-w-full">
                <Badge>{tag}</Badge>
              </li>
            ))}
          </ul>
        </Card>
      )}
    </div>
  );
}
