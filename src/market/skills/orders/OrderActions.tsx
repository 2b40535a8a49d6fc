/*
 * Draws what one side of a hire order can do and what its status means for them. stepsFor picks
 * the steps on offer, useOrderSteps carries them out, and the panel for the viewer's side arranges
 * the rest. That panel gets a buttons function instead of finished buttons, so it alone decides
 * where they stand among its texts and files. Delivering goes through a form, as it needs more
 * than a click. While a step runs, busy disables the buttons and shows a status line.
 */
import type { ReactNode } from 'react';
import { Button, type ButtonVariant, buttonClasses } from '../../../core/ui/controls/Button';
import { ScreenLink } from '../../../core/ui/controls/ScreenLink';
import { useTakeOver } from '../../../core/ui/focus/useTakeOver';
import { LoadingSpinner } from '../../../core/ui/loading/Spinner';
import { DeliveryForm } from './DeliveryForm';
import { HireFiles } from './HireFiles';
import { HireReview } from './HireReview';
import { type OrderStep, penaltyOf, rejectionsOf, stepsFor } from './orderRules';
import { orderSteps, useOrderSteps } from './orderSteps';
import type { OrderRole, SkillHireRequest } from './records';

/**
 * A step without an entry passes undefined, which leaves the look to Button itself.
 */
const variants: Partial<Record<OrderStep, ButtonVariant>> = {
  negotiate: 'outline',
  cancel: 'danger-outline',
  reject: 'danger-outline',
  rejectDelivery: 'danger-outline',
  applyCancellation: 'danger-outline',
  applyArbitration: 'outline',
};

interface PanelProps {
  order: SkillHireRequest;
  /** Those of these steps that the order offers now; without names, all of them. */
  buttons: (...steps: OrderStep[]) => ReactNode;
}

/** What the viewer can do with the order in its present state, and what there is to know about it. */
export function OrderActions({ order, role }: { order: SkillHireRequest; role: OrderRole | undefined }) {
  const { take, busy } = useOrderSteps(order);
  const offered = stepsFor(order, role);
  const parts = useTakeOver<HTMLDivElement>([order.status ?? '']);
  // This return has to stay below the hooks: React needs the same hooks in the same order on each
  // render, and the role may become known only later.
  if (!role) return null;

  // Some labels depend on the order and the viewer: negotiate reads "Continue Negotiation" for the
  // buyer and "Negotiation" for the seller.
  const labelOf = (step: OrderStep) => {
    const { label } = orderSteps[step];
    return typeof label === 'function' ? label(order, role) : label;
  };

  // The arguments only filter: buttons appear in the sequence of offered, not in that of the
  // arguments, and a named step that isn't on offer is dropped. So a panel may ask for
  // applyArbitration without checking the rejections; below three, it gets nothing. deliver is
  // left out even when no names are given, since DeliveryForm stands for it.
  function buttons(...wanted: OrderStep[]) {
    const shown = offered.filter(
      (step) => step !== 'deliver' && (wanted.length === 0 || wanted.includes(step)),
    );
    // Null instead of an empty row lets the wrapper below be truly empty, so that its empty:hidden
    // applies when the panel has nothing else to show.
    if (shown.length === 0) return null;
    return (
      <div className="flex flex-wrap gap-3">
        {shown.map((step) => (
          <Button
            key={step}
            variant={variants[step]}
            loading={busy === step}
            disabled={busy !== undefined}
            onClick={() => take(step)}
          >
            <span>
              {labelOf(step)}
              {step === 'applyArbitration' && (
                <small className="block text-xs font-normal text-kv-muted">
                  (Note: Multiple platform mediation requests may affect both account weight)
                </small>
              )}
            </span>
          </Button>
        ))}
      </div>
    );
  }

  const Panel = role === 'buyer' ? BuyerPanel : SellerPanel;
  // The key on the inner div makes React build its content anew when the status changes, so
  // nothing typed into a form outlives the state it was meant for. The outer div with the ref
  // stays in place meanwhile.
  return (
    <>
      <div ref={parts}>
        <div key={order.status} tabIndex={-1} className="flex flex-col items-start gap-4 empty:hidden">
          {offered.includes('deliver') && (
            <DeliveryForm
              orderId={order.id}
              busy={busy !== undefined}
              isSending={busy === 'deliver'}
              onDeliver={(delivery) => take('deliver', delivery)}
            />
          )}
          <Panel order={order} buttons={buttons} />
        </div>
      </div>
      {busy && (
        <p role="status" className="flex items-center gap-2 text-sm text-kv-muted">
          <LoadingSpinner size="sm" />
          Processing...
        </p>
      )}
    </>
  );
}

/**
 * Typed texts keep their line breaks, and a long word without spaces wraps instead of widening the
 * page.
 */
const Line = ({ children }: { children: ReactNode }) => (
  <p className="text-sm whitespace-pre-wrap wrap-anywhere">{children}</p>
);

/** A remark that brings its own sign. */
const box = 'w-full rounded-2xl px-4 py-3 text-sm wrap-anywhere';

/**
 * States without a case of their own, such as pending or in_progress, show just their buttons.
 */
function BuyerPanel({ order, buttons }: PanelProps) {
  const { status, deliveryMessage, previewFiles, deliveryFiles, rejectedReason } = order;
  const rejections = rejectionsOf(order);
  switch (status) {
    case 'pending_payment':
      return (
        <div className="flex flex-wrap gap-3">
          <ScreenLink to="/wallet/deposit" className={buttonClasses()}>
            recharge
          </ScreenLink>
          {buttons()}
        </div>
      );
    // The steps are split over two calls: mediation stands at the top, while accepting and
    // rejecting follow the files they are about. A new buyer step for this state has to be named
    // in one of the calls, or it won't appear.
    case 'delivered':
      return (
        <>
          {buttons('applyArbitration')}
          <Line>Delivery: {deliveryMessage}</Line>
          <HireFiles title="Preview: " files={previewFiles} />
          <HireFiles title="Full file: " files={deliveryFiles} later="(Accepted afterDownload)" />
          {buttons('complete', 'rejectDelivery')}
          {rejections > 0 && (
            <Line>
              Rejected {rejections} times{rejections >= 3 && ', SuggestionRequested platform mediation'}
            </Line>
          )}
        </>
      );
    // No buttons here, as the step table has no entry for a buyer in this state.
    case 'cancellation_pending':
      return (
        <div className={`${box} bg-kv-info-bg text-kv-body`}>
          <p className="font-medium">⏳ WaitingSellerReview</p>
          <p>You submitted cancellation request, waiting for Seller confirm</p>
        </div>
      );
    case 'completed':
      return (
        <>
          <Line>✅ OrderCompleted</Line>
          <HireReview order={order} />
          <HireFiles title="Preview: " files={previewFiles} />
          <HireFiles title="Full file: " files={deliveryFiles} />
        </>
      );
    case 'rejected':
      return <Line>❌ ApplyReject{rejectedReason && `: ${rejectedReason}`}</Line>;
    case 'cancelled':
      return <Line>🚫 ApplyCancelled</Line>;
    default:
      return buttons();
  }
}

function SellerPanel({ order, buttons }: PanelProps) {
  const { status, budget = 0, cancellationReason } = order;
  const rejections = rejectionsOf(order);
  switch (status) {
    // penaltyOf takes the amount stored with the order, or half the budget if that is missing or
    // 0: a budget of 25 with a penalty of 0 shows 12.5.
    case 'cancellation_pending':
      return (
        <>
          <div className={`${box} bg-kv-warn-bg text-kv-warn`}>
            <p className="font-medium">⚠️ BuyerRequested cancellation</p>
            <p>Penalty: {penaltyOf(order)} USD</p>
            <p className="whitespace-pre-wrap">Reason: {cancellationReason || 'Description'}</p>
          </div>
          {buttons()}
        </>
      );
    // The only step a seller can have here is applyArbitration, so the button row stays away until
    // the third rejection.
    case 'delivered':
      return (
        <>
          <Line>📦 Deliverable submitted, waiting Buyer to accept</Line>
          {rejections > 0 && <Line>Rejected {rejections} times</Line>}
          {buttons()}
        </>
      );
    case 'completed':
      return <Line>✅ OrderCompleted, {budget} USDReceived</Line>;
    case 'rejected':
      return <Line>❌ RejectedshouldHireApply</Line>;
    // For in_progress this gives at most the mediation button, because the form for delivering is
    // drawn outside the panel. For pending_payment it gives nothing.
    default:
      return buttons();
  }
}
