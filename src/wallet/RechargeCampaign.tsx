/*
 * Takes an amount and a payment channel and places a top-up order. One query brings campaigns and
 * channels; until it succeeds, both count as empty and nothing can be submitted. Tiles and text
 * field write to the same typed string, from which amount, bonus and button text are derived on
 * each render. The order holds the bare amount, as the bonus is worked out here for display only.
 * Once a mock order is through, the offer is loaded again.
 */
import { CircleCheck, Gift, Wallet } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { reason } from '../core/api/errors';
import { reload } from '../core/api/queries';
import { drawEach } from '../core/ui/controls/Boundary';
import { Button } from '../core/ui/controls/Button';
import { Badge, Card } from '../core/ui/controls/Card';
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import { FieldLabel } from '../core/ui/controls/fields';
import { MoneyInput } from '../core/ui/controls/MoneyInput';
import { useAction } from '../core/ui/controls/useAction';
import { notify } from '../core/ui/dialogs/notify';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { LoadingPage } from '../core/ui/loading/LoadingPage';
import { ChannelButtons } from './ChannelButtons';
import { createPaymentOrder } from './payments';
import { bonusOf, offerKey, type RechargeCampaignRule, useRechargeOffer } from './rechargeCampaigns';
import { WalletMain } from './WalletMain';

/**
 * Compared with the amount in use, so typing 200 also chooses the tile of 200, while 300 matches
 * none.
 */
const quickAmounts = [50, 100, 200, 500, 1000];

/** Asks for a top-up that may earn a bonus. The page speaks English only. */
export function RechargeCampaign() {
  // After the first attempt isFetched stays true, even if that attempt failed, so the loading page
  // doesn't come back during a retry.
  const { data: offer, isFetched, isSuccess, isError, isFetching } = useRechargeOffer();
  // A failed reload leaves the old data in the query but ends isSuccess. Checking both keeps an
  // outdated offer from being used.
  const { campaigns, channels } = (isSuccess && offer) || { campaigns: [], channels: [] };
  // Kept as text, so that the field can be empty or half typed.
  const [typed, setTyped] = useState('100');
  // Whole dollars only: '12.9' gives 12, while an empty or unreadable text gives 0, which keeps
  // the button disabled.
  const amount = Math.trunc(Number(typed)) || 0;
  // Holds only what was pressed; the channel in use is derived from it below.
  const [wanted, setWanted] = useState<string>();
  // A pressed channel counts only while the offer still has it. Otherwise the first one is taken,
  // and mock where there are none, so an order always names a channel.
  const channel = channels.find(({ id }) => id === wanted)?.id ?? channels[0]?.id ?? 'mock';
  const bonus = bonusOf(amount, campaigns);

  const { run, busy } = useAction(
    async () => {
      // However fast the answer is, the second click of a double click still finds the button at work.
      const doubleClick = new Promise((resolve) => setTimeout(resolve, 500));
      // A promise returned from finally holds back success and failure alike and leaves the result
      // as it is. The timer starts before the request: an answer after 80 ms waits another 420,
      // one after 700 ms doesn't wait.
      const order = await createPaymentOrder({ amount, channel, campaignId: null }).finally(
        () => doubleClick,
      );
      // Turns an empty answer into a failure; done takes the order apart and would break on null.
      if (!order) throw new Error('The answer holds no order.');
      return order;
    },
    {
      // A refusal is told in the server's words where it has any; the error thrown above reads
      // 'rechargeFailed'.
      failure: (error) => reason(error, 'rechargeFailed'),
      report: notify,
      done({ mock, payParams, prepay_id }) {
        if (mock) {
          notify('rechargeSuccess!', 'success');
          // Back to the first channel of the offer. The typed amount stays.
          setWanted(undefined);
          void reload(offerKey);
        } else if (payParams || prepay_id) notify('parameterGet, PleaseIntegrateSDK', 'info');
      },
    },
  );

  // Without preventDefault the browser would load the page anew. Enter in the amount field leads
  // here as well, but not while the submit button is disabled, so the conditions on that button
  // hold for both ways.
  function submit(event: FormEvent) {
    event.preventDefault();
    void run();
  }

  if (!isFetched) return <LoadingPage language="en" />;
  // The failure notice stands above the form instead of replacing it, so what was typed survives a
  // retry; it is hidden while the retry runs.
  return (
    <WalletMain lang="en" className="*:max-w-2xl">
      <header>
        <h1 className="flex items-center gap-2.5">
          <Gift aria-hidden="true" className="size-6" />
          recharge
        </h1>
        <p className="text-kv-body">rechargeUSD, , </p>
      </header>
      {isError && !isFetching && (
        <LoadFailure language="en" onRetry={() => reload(offerKey)}>
          Unable to load the payment methods. Please retry before you recharge.
        </LoadFailure>
      )}
      <form onSubmit={submit} className="flex flex-col gap-5">
        <Card as="section" className="flex flex-col gap-4">
          <h2>SelectrechargeAmount</h2>
          <ChoiceButtons
            look="tiles"
            label="SelectrechargeAmount"
            options={quickAmounts.map((value) => [value, <QuickAmount key={value} amount={value} />])}
            value={amount}
            onChange={(value) => setTyped(String(value))}
            className="grid-cols-3 sm:grid-cols-5"
          />
          <FieldLabel>
            customAmount
            <MoneyInput min={1} step={1} value={typed} onChange={setTyped} />
          </FieldLabel>
        </Card>
        {channels.length > 0 && (
          <Card as="section" className="flex flex-col gap-4">
            <h2>Payment Method</h2>
            <ChannelButtons
              label="Payment Method"
              channels={channels}
              chosen={channel}
              onChoose={setWanted}
            />
          </Card>
        )}
        {bonus > 0 && (
          <p className="flex items-start gap-2 rounded-2xl bg-kv-ok-bg px-4 py-3 text-kv-ok">
            <CircleCheck aria-hidden="true" className="mt-0.5 size-5 shrink-0" />
            <span className="min-w-0 wrap-anywhere">
              : recharge {amount} USD, Send {bonus} USD!
            </span>
          </p>
        )}
        <Button type="submit" size="lg" loading={busy} disabled={busy || !isSuccess || amount < 1}>
          {busy ? (
            'Processing...'
          ) : (
            <>
              <Wallet aria-hidden="true" className="size-5 shrink-0" />
              <span className="min-w-0 wrap-anywhere">recharge {amount + bonus} USD</span>
            </>
          )}
        </Button>
      </form>
      {campaigns.length > 0 && <CampaignsCard campaigns={campaigns} />}
    </WalletMain>
  );
}

/**
 * Only the face of a tile; the press is handled by ChoiceButtons.
 */
const QuickAmount = ({ amount }: { amount: number }) => (
  <span className="flex flex-col items-center tabular-nums">
    <span className="text-lg font-semibold">{amount}</span>
    <span className="text-[13px] font-normal text-kv-muted">USD</span>
  </span>
);

/**
 * A campaign with a min_amount of 100 and a bonus_percentage of 10 reads '100+ Send 10%'.
 */
const CampaignsCard = ({ campaigns }: { campaigns: RechargeCampaignRule[] }) => (
  <Card as="section">
    <h2>In Progress</h2>
    <ul className="mt-2 divide-y divide-kv-hair">
      {drawEach(campaigns, ({ id, name, description, min_amount, bonus_percentage }) => (
        <li key={id} className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2 py-4 last:pb-0">
          <div className="min-w-0 wrap-anywhere">
            <h3 className="text-base">{name}</h3>
            <p className="text-sm text-kv-body">{description}</p>
          </div>
          <Badge tone="ok">
            {min_amount}+ Send {bonus_percentage}%
          </Badge>
        </li>
      ))}
    </ul>
  </Card>
);
