/*
 * Loads the viewer's verification record and shows the state it is in, with a button to start or
 * repeat the process where that makes sense. The record chooses the view, and for an approved one
 * the expiry date chooses again. Each start button leads back to the same state, which opens one
 * dialog held beside the status.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useLocation } from 'react-router';
import { serverTime } from '../../core/api/serverClock';
import { useLanguage, useText } from '../../core/session/language';
import { useSession } from '../../core/session/session';
import { userIdOf } from '../../core/session/user';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { useArrival } from '../../core/ui/focus/useArrival';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { KovaloSpinner } from '../../core/ui/loading/Spinner';
import { formatDate } from '../../core/ui/texts/dates';
import { isUnderReview, type KycStatus, kycRecord, kycValidity } from './identity';
import { KycVerificationDialog } from './KycVerificationDialog';

/** Where the user's identity verification stands, with the way to start it. */
export function IdentityVerification() {
  // The record is queried for this id, and the dialog gets the same one, so both speak of the same
  // user.
  const viewer = useSession((state) => userIdOf(state.user));
  const { data, isFetching, refetch } = useQuery(kycRecord(viewer));
  const t = useText();
  const location = useLocation();
  // Only a location with the hash #identity is passed on, so other visits to the page do not count
  // as an arrival here. The tabIndex of -1 lets the target take focus from code without becoming a
  // tab stop.
  const place = useArrival<HTMLDivElement>(location.hash === '#identity' ? location : undefined);
  const [open, setOpen] = useState(false);
  // Loaded data is tested first, so a refetch keeps the status on screen and does not fall back to
  // the loading line. The failure with its retry appears only when there is neither data nor a
  // running request. The dialog also needs a record that is not under review: if a refetch brings
  // one that is, the dialog closes even though open is still true.
  return (
    <>
      <div ref={place} tabIndex={-1} className="scroll-mt-24 outline-none">
        {data ? (
          <Status kyc={data} onStart={() => setOpen(true)} />
        ) : isFetching ? (
          <LoadingLine />
        ) : (
          <LoadFailure onRetry={refetch}>
            {t('Unable to load your verification status.', '暂时无法加载认证状态。')}
          </LoadFailure>
        )}
      </div>
      <KycVerificationDialog
        viewer={viewer}
        open={open && !!data && !isUnderReview(data)}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

/**
 * Approval is tested before review, then rejection. Any other status ends at the "Verify now"
 * button, so a record with no verification yet needs no case of its own.
 */
function Status({ kyc, onStart }: { kyc: KycStatus; onStart: () => void }) {
  const t = useText();
  if (kyc.status === 'approved') return <Approved kyc={kyc} onStart={onStart} />;
  if (isUnderReview(kyc))
    return (
      <span className="inline-flex items-center gap-2 text-kv-warn">
        <KovaloSpinner size={18} />
        {t('Under review', '审核中')}
      </span>
    );
  if (kyc.status === 'rejected')
    return (
      <div className="flex flex-col items-start gap-1">
        <Badge tone="error">{t('Not approved', '认证未通过')}</Badge>
        {kyc.rejectedReason && (
          <p className="text-[13px] text-kv-body">
            {t('Reason: ', '原因：')}
            {kyc.rejectedReason}
          </p>
        )}
        <button
          type="button"
          onClick={onStart}
          className="min-h-9 text-sm font-medium text-kv-accent underline-offset-4 hover:underline"
        >
          {t('Resubmit', '重新提交')}
        </button>
      </div>
    );
  return (
    <Button variant="outline" size="sm" onClick={onStart}>
      {t('Verify now', '立即认证')}
    </Button>
  );
}

/**
 * Splits an approved record by its remaining validity: expired, expiring, or neither. The first
 * two offer a new verification, the last does not.
 */
function Approved({ kyc: { expiresAt }, onStart }: { kyc: KycStatus; onStart: () => void }) {
  const t = useText();
  const { language } = useLanguage();
  // Measured against the server's clock, so a wrong clock on the device does not shift the expiry.
  const validity = kycValidity(expiresAt, serverTime());
  const again = t('Verify again', '重新认证');
  const verified = t('Verified', '已认证');
  if (validity.state === 'expired')
    return (
      <span className="flex flex-wrap items-center gap-3">
        <Badge tone="error">{t('Expired', '已过期')}</Badge>
        <Button variant="danger" size="sm" onClick={onStart}>
          {again}
        </Button>
      </span>
    );
  // The badge still says verified, only in the warning tone, because the approval holds until the
  // date passes. The days come from kycValidity together with the state.
  if (validity.state === 'expiring')
    return (
      <span className="flex flex-wrap items-center gap-x-2 gap-y-2">
        <Badge tone="warn">{verified}</Badge>
        <span className="text-[13px] text-kv-warn">
          {t(`Expiring soon (${validity.days} days)`, `即将过期（${validity.days} 天）`)}
        </span>
        <Button variant="outline" size="sm" onClick={onStart}>
          {again}
        </Button>
      </span>
    );
  // The date line is left out when the record has no expiry.
  return (
    <div className="flex flex-col items-start gap-1 text-[13px] text-kv-muted">
      <Badge tone="ok">{verified}</Badge>
      <p>
        {t(
          'Verification enables withdrawals, +20 credit score and +50 experience.',
          '认证后可提现，并获得信用分 +20、经验 +50。',
        )}
      </p>
      {expiresAt && (
        <p>
          {t('Valid until', '有效期至')} {formatDate(expiresAt, language === 'zh')}
        </p>
      )}
    </div>
  );
}
