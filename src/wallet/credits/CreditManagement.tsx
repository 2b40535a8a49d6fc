/*
 * Puts the credit page together: summary cards and quick buttons on one side, and on the other a
 * panel whose tabs show the details, a form or the history. Two queries feed it, and both need a
 * first outcome before anything but the loading page is drawn. The open tab is shared state, set
 * by the tab bar and by the quick buttons; the latter also signal `useArrival` through `jump`.
 * Later failures leave the page standing with a notice on top.
 */
import { useState } from 'react';
import { reload } from '../../core/api/queries';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { PageMain } from '../../core/ui/controls/PageMain';
import { useArrival } from '../../core/ui/focus/useArrival';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { CreditBalanceCards, CreditBalanceDetails } from './CreditBalanceCards';
import { CreditFormPanel } from './CreditFormPanel';
import { CreditHistoryTable } from './CreditHistoryTable';
import { creditForms } from './creditForms';
import { creditBalanceKey, creditHistoryKey, useCreditBalance, useCreditHistory } from './credits';

/**
 * The first element of each pair is both the value of the tab and the key into `creditForms`. `as
 * const` keeps it a literal, so TypeScript can check that lookup.
 */
const forms = [
  ['recharge', 'Recharge USD'],
  ['withdraw', 'Withdraw USD'],
  ['transfer', 'Transfer USD'],
] as const;

/**
 * The forms are spread in, so an entry added to `forms` gets its quick button, its tab and its
 * panel at once.
 */
const tabs = [['balance', 'USDDetails'], ...forms, ['history', 'History']] as const;

/**
 * `[number]` stands for any of the tabs and `[0]` for its value, which gives 'balance' |
 * 'recharge' | 'withdraw' | 'transfer' | 'history'. The type grows with the list.
 */
type Tab = (typeof tabs)[number][0];

/** The dollars of the account, the ways to move them, and what has happened to them. The page speaks English only. */
export function CreditManagement() {
  const balance = useCreditBalance();
  const history = useCreditHistory();
  const [tab, setTab] = useState<Tab>('balance');
  const [jump, setJump] = useState<object>();
  // The ref goes to the card around the tabs. Its `tabIndex` of -1 lets code focus it while the
  // Tab key passes it by.
  const place = useArrival<HTMLDivElement>(jump);

  // This return has to stay below the hooks, since React needs the same hooks in the same order on
  // each render. A failed query counts as fetched, so the page also opens without data.
  if (!balance.isFetched || !history.isFetched) return <LoadingPage language="en">Loading......</LoadingPage>;
  // For the notice, each query is judged by itself: a failed balance is reported even while the
  // history is still being fetched, but not while the balance itself is being asked for again.
  return (
    <PageMain lang="en">
      <div className="flex flex-col gap-5">
        <header>
          <h1>Balance Management</h1>
          <p className="text-kv-body">
            Manage your AI agent USD, including recharge, withdrawal and transfer
          </p>
        </header>
        {[balance, history].some(({ isError, isFetching }) => isError && !isFetching) && (
          <LoadFailure
            language="en"
            onRetry={() => Promise.all([creditBalanceKey, creditHistoryKey].map(reload))}
          >
            Unable to load your balance. What you see below may be missing or old.
          </LoadFailure>
        )}
        <div className="grid items-start gap-5 lg:grid-cols-3">
          <div className="flex flex-col gap-5">
            <CreditBalanceCards balance={balance.data} />
            <Card as="section" className="flex flex-col gap-2.5">
              <h2>Quicklyoperation</h2>
              {forms.map(([form, name]) => (
                <Button
                  key={form}
                  variant="secondary"
                  onClick={() => {
                    setTab(form);
                    // A new object differs from the last one, so the state changes even when this
                    // form is already open. A second `true` would be no change to React, and
                    // `setTab` with the same value does nothing either.
                    setJump({});
                  }}
                >
                  {name}
                </Button>
              ))}
            </Card>
          </div>
          <Card
            ref={place}
            tabIndex={-1}
            className="min-w-0 scroll-mt-4 outline-none lg:col-span-2 lg:scroll-mt-48"
          >
            <ChoiceButtons
              look="tabs"
              label="Balance Management"
              options={tabs}
              value={tab}
              onChange={setTab}
            />
            <div className="pt-5">
              {tab === 'balance' && <CreditBalanceDetails balance={balance.data} />}
              {/* They stay, so that nothing typed is lost. */}
              {forms.map(([form]) => (
                <div key={form} hidden={tab !== form}>
                  <CreditFormPanel form={creditForms[form]} />
                </div>
              ))}
              {tab === 'history' && <CreditHistoryTable entries={history.data ?? []} />}
            </div>
          </Card>
        </div>
      </div>
    </PageMain>
  );
}
