/*
 * Shows one proof of identity with its personal data and pictures, and offers the decision while
 * it is pending. RecordPage loads the record under a query key and passes it to the function
 * inside. The same key goes to the review, which has the record reloaded after a decision; its new
 * status then takes the review off the page. Picture addresses come from the submission, so they
 * are filtered before they are used as a source or a link.
 */
import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { nativeApiBase } from '../../config';
import { path } from '../../core/api/path';
import { destination, safeLinkHref } from '../../core/links';
import { toNativeApiUrl } from '../../core/native/clientPlatform';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { formatDay, typedDay } from '../../core/ui/texts/dates';
import { adminClient } from '../kit/adminClient';
import { FormSection } from '../kit/FormSection';
import { logLoad } from '../kit/loggedFailures';
import { RecordPage } from '../kit/RecordPage';
import { KycReview } from './KycReview';
import { documentExpiry, idTypeLabel, type KycSubmission, kycExpiry, kycTones, userOf } from './kyc';

/** One proof of identity. While it waits, it can be approved or rejected. */
export function KycDetail({ id, list }: { id: string; list: QueryKey }) {
  // Contains the id, so each submission is cached by itself. The review receives this same key;
  // with a different one the page would keep showing "pending" after a decision.
  const key = ['console kyc', id];
  return (
    <RecordPage
      title="KYC 详情"
      back={{ to: '/admin/kyc', label: '返回列表' }}
      missing="KYC 不存在"
      queryKey={key}
      load={async () => {
        // The id comes from the address and is encoded by the path tag.
        const answer = adminClient.get<{ kycRequest: KycSubmission }>(path`/kyc/${id}`);
        // The catch belongs to the request, before the record is taken out of the answer, so
        // logLoad sees the original failure.
        return (await answer.catch(logLoad('获取 KYC 详情'))).data.kycRequest;
      }}
    >
      {(kyc) => (
        <>
          <Submission kyc={kyc} />
          {kyc.status === 'pending' && <KycReview kyc={kyc} queryKey={key} list={list} />}
        </>
      )}
    </RecordPage>
  );
}

function Submission({ kyc }: { kyc: KycSubmission }) {
  const { username, email } = userOf(kyc);
  // An address may be null, absent or empty; such a picture is left out below. If none is left,
  // empty:hidden also removes the box and its gap.
  const pictures: [label: string, address?: string | null][] = [
    ['Document Front', kyc.idFrontImage],
    ['Document Back', kyc.idBackImage],
    ['Selfie', kyc.selfieImage],
  ];
  return (
    <div className="grid grid-cols-1 items-start gap-4 lg:grid-cols-[minmax(0,2fr)_minmax(0,3fr)]">
      <FormSection title="基本信息">
        <DetailRows
          rows={[
            ['ID:', kyc.id],
            ['User:', username],
            ['Email:', email],
            [
              'Status:',
              <Badge key="status" tone={kycTones[kyc.status]}>
                {kyc.status}
              </Badge>,
            ],
          ]}
        />
      </FormSection>
      <FormSection title="Verification Info">
        <DetailRows
          rows={[
            ['Full Name:', kyc.fullName],
            ...(kyc.dateOfBirth ? [born(kyc.dateOfBirth)] : []),
            ['Document Type:', idTypeLabel(kyc.idType)],
            ['Document Number:', kyc.idNumber],
            ['Nationality:', kyc.nationality],
            ['Document Expiry:', documentExpiry(kyc)],
            ['KYC Expiry:', kycExpiry(kyc)],
          ]}
        />
        <div className="flex flex-wrap gap-5 empty:hidden">
          {pictures.map(
            ([label, address]) => address && <Picture key={label} label={label} address={address} />,
          )}
        </div>
      </FormSection>
    </div>
  );
}

/**
 * One row as a label and value pair. It is called just when there is a date, so the table has no
 * row for a missing one.
 */
const born = (date: string): [string, string] => ['Date of Birth:', formatDay(typedDay(date))];

/** A small picture that opens whole in a new tab. On somebody else's server only a picture opens, no page. */
function Picture({ label, address }: { label: string; address: string }) {
  // The address is first completed for the native client and then filtered. A javascript: address
  // ends up without a link.
  const source = safeLinkHref(toNativeApiUrl(address));
  // Tells whether the picture lies on the own server. An empty nativeApiBase is passed as
  // undefined, so that it doesn't count as a base address.
  const isOwn = destination(source, nativeApiBase || undefined)?.isInside;
  const [isShown, setShown] = useState(false);
  return (
    <figure className="text-sm text-kv-muted">
      <figcaption className="mb-1.5">{label}:</figcaption>
      <a
        href={isOwn || isShown ? source : undefined}
        target="_blank"
        rel="noreferrer"
        className="inline-block"
      >
        <img
          src={source}
          alt={label}
          onLoad={() => setShown(true)}
          className="max-h-[150px] max-w-[200px] rounded-xl border border-kv-line"
        />
      </a>
    </figure>
  );
}
