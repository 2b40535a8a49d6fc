/*
 * Lets a buyer ask the seller of a listing for their service. `Hire` loads the listing and shows
 * the loading page, the failure or `HireRequest`, which holds the form and sends it. Once the
 * request is taken, the kept form is forgotten and `Sent` replaces the page. After a failure the
 * form stays filled in, with the reason above its button.
 */
import { type FormEvent, useState } from 'react';
import { useParams } from 'react-router';
import { reason, wasDeclined } from '../../../core/api/errors';
import { logBreakdown } from '../../../core/api/logFailure';
import { path } from '../../../core/api/path';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { Button, buttonClasses } from '../../../core/ui/controls/Button';
import { Card } from '../../../core/ui/controls/Card';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import { InSight } from '../../../core/ui/controls/InSight';
import { Notice } from '../../../core/ui/controls/Notice';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { ScreenLink } from '../../../core/ui/controls/ScreenLink';
import { useAction } from '../../../core/ui/controls/useAction';
import { tell } from '../../../core/ui/dialogs/browserDialogs';
import { useArrival } from '../../../core/ui/focus/useArrival';
import { LoadingPage } from '../../../core/ui/loading/LoadingPage';
import { formatAmount } from '../../../wallet/money';
import { BackToSkills, ListingFailure } from '../ListingFailure';
import { useListing } from '../listing';
import type { SkillListing } from '../records';
import { firstForm, type HireForm, sendRequest } from './hireRequest';

/**
 * Kept apart from `terms` so that the star can stand beside this field alone.
 */
const requirements: Field<keyof HireForm>[] = [
  {
    name: 'requirements',
    placeholder: 'PleaseDetailedDescriptionYou...',
    kind: 'textarea',
    rows: 6,
    required: true,
  },
];

/**
 * None of these has to be filled in.
 */
const terms: Field<keyof HireForm>[] = [
  { name: 'budget', label: 'You(USD)', placeholder: 'EnterUSDQuantity', kind: 'money' },
  { name: 'deadline', label: 'DoneTime', kind: 'date' },
  { name: 'contact', label: 'ContactWay', placeholder: '/Mobile/Email', wide: true },
];

/** Asks the seller of a listing for their service. */
export function Hire() {
  const { id = '' } = useParams();
  const { data: listing, error, refetch } = useListing(id);
  // The listing is asked for before the error, so a later failure to refresh does not take the
  // form away from somebody who is writing. The `key` gives another listing a fresh `HireRequest`;
  // otherwise `isSent` would carry over from one to the next.
  if (listing) return <HireRequest key={id} listing={listing} />;
  if (!error) return <LoadingPage language="en" />;
  return <ListingFailure error={error} missing="SkillsSave" onRetry={refetch} />;
}

function HireRequest({ listing }: { listing: SkillListing }) {
  // What is typed is kept under the listing's id, so requests to different listings do not mix.
  // `firstForm` supplies the values to begin with.
  const { form, change, forget } = useWaitingForm(`hire of skill ${listing.id}`, firstForm(listing));
  const [isSent, setSent] = useState(false);
  const send = useAction(
    async () => {
      // The error has to travel on past this `catch`: if it ended here, `forget` would run and the
      // request would be reported as sent.
      await sendRequest(listing, form).catch(logBreakdown('Failed to submit:'));
      // Reached only when the request was taken, so a failed one keeps its text.
      forget();
    },
    {
      // Only a failure that is not a refusal invites another try, as a declined request would
      // probably be declined again.
      failure: (error) => reason(error, wasDeclined(error) ? 'SubmitFailed' : 'SubmitFailed, PleaseRetry'),
      success: 'HireApplySubmit!',
      // Swaps the form for `Sent`, so the same request can't be submitted twice from here.
      done: () => setSent(true),
    },
  );
  const { busy } = send;

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load a page.
    event.preventDefault();
    // The promise is not awaited, since `useAction` looks after the outcome and the page reads it
    // from `send.error`.
    if (form.requirements) void send.run();
    else tell('Please fill in specific requirements');
  }

  // This has to stay below the hooks, which must run in the same order on each render.
  if (isSent) return <Sent />;
  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-5">
      <ScreenLink
        to={path`/skills/${listing.id}`}
        className="self-start text-sm text-kv-muted hover:text-kv-ink"
      >
        ← BackSkillsDetails
      </ScreenLink>
      <h1 className="wrap-anywhere">HireService: {listing.title}</h1>
      <Summary listing={listing} />
      <Card as="form" onSubmit={submit} className="flex flex-col gap-5">
        <div>
          <span aria-hidden="true" className="text-kv-err">
            *
          </span>
          <FieldTable fields={requirements} values={form} onChange={change} disabled={busy} />
        </div>
        <FieldTable fields={terms} values={form} onChange={change} disabled={busy} />
        <Notice tone="info">
          <p className="font-medium">HireIndicateYoubelow: </p>
          <p className="mt-1 whitespace-pre-wrap">• Failedcondition: {listing.failureConditions}</p>
          <p className="mt-1 whitespace-pre-wrap">• Refundthen: {listing.refundPolicy}</p>
        </Notice>
        {/* It covers no long text that is being corrected. */}
        <InSight className="in-[form:has(textarea:focus)]:static">
          {send.error && <Notice>{send.error}</Notice>}
        </InSight>
        <Button type="submit" size="lg" loading={busy} disabled={busy} className="self-start">
          {busy ? 'Submit...' : 'SubmitHireApply'}
        </Button>
      </Card>
    </PageMain>
  );
}

function Summary({ listing }: { listing: SkillListing }) {
  const { price, slaDays, acceptanceCriteria = '' } = listing;
  // The rows differ in what they do without a value. A price of 0 gives false, which React draws
  // as nothing, so the label stands alone, while a missing duration drops its whole row. The
  // criteria are cut to 50 characters, and the dots follow even a shorter text.
  const rows = [
    ['ServicePrice', Number(price) > 0 && `${formatAmount(price)} USD`],
    ...(slaDays ? [['Estimated', `${slaDays} days`]] : []),
    ['Deliverstandard', `${acceptanceCriteria.slice(0, 50)}...`],
  ];
  // The labels serve as keys, so no two rows may share one.
  return (
    <Card as="dl" tone="soft" className="flex flex-wrap gap-x-10 gap-y-4 text-sm">
      {rows.map(([label, value]) => (
        <div key={String(label)} className="min-w-0">
          <dt className="text-kv-muted">{label}</dt>
          <dd className="mt-0.5 font-medium wrap-anywhere">{value}</dd>
        </div>
      ))}
    </Card>
  );
}

function Sent() {
  // The state keeps one object for as long as the page is shown. A literal in its place would be a
  // different object on each render, and so a new reason each time.
  const [reason] = useState({});
  // The heading has a `tabIndex` of -1, which lets a script focus it without making it a stop for
  // the Tab key.
  const heading = useArrival<HTMLHeadingElement>(reason);
  return (
    <PageMain lang="en" className="flex max-w-xl flex-col items-center gap-4 py-20 text-center">
      <span aria-hidden="true" className="text-5xl">
        ✅
      </span>
      <h1 ref={heading} tabIndex={-1} className="outline-none">
        HireApplySubmit!
      </h1>
      <p className="wrap-anywhere text-kv-muted">
        ServiceProvidecanViewYouApply, ReceivetoStandNotifications
      </p>
      <div className="flex flex-wrap justify-center gap-3 pt-2">
        <BackToSkills />
        <ScreenLink to="/my-hires" className={buttonClasses()}>
          ViewMyHire
        </ScreenLink>
      </div>
    </PageMain>
  );
}
