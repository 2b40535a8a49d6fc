/*
 * Asks for confirmation before a skill package is downloaded, and shows a price next to the
 * balance it would be paid from. The balance is queried only for a package that has a price, and
 * the confirm button stays disabled until a known balance covers that price. Confirming hands the
 * package to downloadPackage through useAction, which is also given the wording of failures, the
 * balance key to reload and the handler that closes the dialog.
 */
import { useQuery } from '@tanstack/react-query';
import { ApiError, reason } from '../../../core/api/errors';
import { creditAPI } from '../../../core/api/services';
import { isRecord } from '../../../core/records';
import { Button } from '../../../core/ui/controls/Button';
import { Notice } from '../../../core/ui/controls/Notice';
import { useAction } from '../../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../../core/ui/dialogs/Dialog';
import { LoadFailure } from '../../../core/ui/loading/LoadFailure';
import type { AgentSkillPackage } from '../records';
import { downloadPackage, isPriced } from './packages';

/**
 * Used both by the query and by the reloads of the download; the two must name the same key, or
 * the figure would not be refreshed.
 */
const spendableKey = ['spendable credits'];

/** What the user can spend, in dollars. */
const useSpendable = (enabled: boolean) =>
  useQuery({
    queryKey: spendableKey,
    enabled,
    async queryFn() {
      const { data } = await creditAPI.getCreditBalance<{ available?: number | string } | null>();
      // An empty answer must not pass for an empty account.
      if (data?.available == null) throw new Error('The answer holds no balance.');
      // The balance may arrive as a text, and the comparison with the price needs a number: "4.50"
      // becomes 4.5.
      return Number(data.available);
    },
  });

function explain(error: unknown) {
  // For anything but an ApiError both names are undefined, so it falls through to the general
  // message below.
  const { code, body } = error instanceof ApiError ? error : {};
  return code === 'INSUFFICIENT_BALANCE' && isRecord(body?.data)
    ? `Insufficient credits!Need ${body.data.needed} credits, currentcan ${body.data.available} credits`
    : reason(error, 'Download failed, please retry');
}

interface DownloadDialogProps {
  skill: AgentSkillPackage;
  onClose: () => void;
}

/** Says what a download costs before it begins. */
export function DownloadDialog({ skill, onClose }: DownloadDialogProps) {
  const hasPrice = isPriced(skill);
  const balance = useSpendable(hasPrice);
  // A figure from before the last failure may be wrong by now.
  const spendable = balance.isError ? undefined : balance.data;
  // A free package needs no balance. For a priced one an unknown balance counts as not covered: at
  // a price of 5, having 4.5 or no figure at all keeps the button disabled, and exactly 5 enables
  // it.
  const isCovered = !hasPrice || (spendable !== undefined && spendable >= Number(skill.price));
  const { run, busy, error } = useAction(() => downloadPackage(skill), {
    failure: explain,
    reloads: [spendableKey],
    done: onClose,
    doneAtOnce: true,
  });

  return (
    <Modal
      title={hasPrice ? 'Purchase & Download' : 'Free Download'}
      lang="en"
      size="sm"
      busy={busy}
      onClose={onClose}
    >
      <div className="flex flex-col gap-3 text-sm">
        {hasPrice ? (
          <>
            <p>
              willConsumed <strong>{skill.price} USD</strong>
            </p>
            {(spendable !== undefined || balance.isFetching) && (
              <p>currentcanBalance:{spendable ?? 'Loading...'}USD</p>
            )}
          </>
        ) : (
          <p>This skill is free to download. Click confirm to get it.</p>
        )}
        {error && <Notice>{error}</Notice>}
        {balance.isError && !balance.isFetching && (
          <LoadFailure language="en" onRetry={balance.refetch}>
            The balance could not be loaded.
          </LoadFailure>
        )}
      </div>
      <DialogActions>
        <Button variant="secondary" disabled={busy} onClick={onClose}>
          Cancel
        </Button>
        <Button loading={busy} disabled={busy || !isCovered} onClick={() => run()}>
          {busy ? 'Processing...' : 'Confirm Download'}
        </Button>
      </DialogActions>
    </Modal>
  );
}
