import { type QueryKey, useQuery } from '@tanstack/react-query';
import { useEffect, useId } from 'react';
import { reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { Button } from '../../core/ui/Button';
import { Badge } from '../../core/ui/Card';
import { DetailRows } from '../../core/ui/DetailRows';
import { DialogActions, Modal } from '../../core/ui/Dialog';
import { formatDateTime } from '../../core/ui/dates';
import { notify } from '../../core/ui/toasts';
import { FormSection } from '../kit/FormSection';
import { LoadingLine } from '../kit/LoadingLine';
import { labelIn } from '../kit/labelIn';
import { PageLink } from '../kit/PageLink';
import { SmallLine } from '../kit/SmallLine';
import { useAdminAction } from '../kit/useAdminAction';
import type { Id } from '../kit/useSelection';
import {
  type AdminDispute,
  type DisputeMessage,
  type DisputeSource,
  type DisputeWork,
  disputeStatusLabels,
  disputeTones,
  hasSaidNo,
  loadDispute,
  updateDisputeStatus,
  worksOn,
} from './disputes';

export const DisputeStatus = ({ status = '' }: { status: string | undefined }) => (
  <Badge tone={disputeTones[status]}>{labelIn(disputeStatusLabels, status)}</Badge>
);

interface DisputeDetailsProps {
  source: DisputeSource;
  id: Id;
  reloads: QueryKey[];
  onClose: () => void;
}

/** A dispute with what both sides wrote. The dialog opens at once, and stays empty when it can't be loaded. */
export function DisputeDetails({ source, id, reloads, onClose }: DisputeDetailsProps) {
  const { data, error, isLoading } = useQuery({
    queryKey: ['console dispute', useId()],
    queryFn: () => loadDispute(source, id),
  });
  useEffect(() => {
    if (error && !hasSaidNo(error)) notify('Failed to load details');
  }, [error]);
  const update = useAdminAction(
    (dispute: AdminDispute, { status }: DisputeWork, resolution?: string) =>
      updateDisputeStatus(source, dispute, status, resolution),
    {
      report: notify,
      success: (message) => message,
      failure: (error) => reason(error, 'Update failed'),
      reloads,
      done: onClose,
    },
  );

  function start(dispute: AdminDispute, work: DisputeWork) {
    if (update.busy) return;
    const resolution = work.details?.();
    if (resolution !== null) update.run(dispute, work, resolution);
  }

  const dispute = data?.dispute;
  const title = dispute ? dispute.title || `Dispute #${dispute.id}` : 'Dispute';
  return (
    <Modal lang="en" title={title} closeLabel="Close details" size="lg" onClose={onClose}>
      <Badge className="self-start">{source === 'hire' ? 'Hire Dispute' : 'Task Dispute'}</Badge>
      {isLoading && <LoadingLine />}
      {data && <Details source={source} {...data} />}
      <DialogActions className="flex-wrap items-center">
        <span className="basis-full text-sm text-kv-muted">Admin Actions:</span>
        {dispute &&
          worksOn(source, dispute.status).map((work) => (
            <Button
              key={work.status}
              size="sm"
              variant={work.variant ?? 'outline'}
              loading={update.pending?.[1] === work}
              onClick={() => start(dispute, work)}
            >
              {work.label}
            </Button>
          ))}
        <Button size="sm" variant="ghost" onClick={onClose}>
          Close
        </Button>
      </DialogActions>
    </Modal>
  );
}

interface DetailsProps {
  source: DisputeSource;
  dispute: AdminDispute;
  messages: DisputeMessage[];
}

function Details({ source, dispute, messages }: DetailsProps) {
  const taskId = dispute.related_id || dispute.task_id;
  const texts = [
    ['Description', dispute.description],
    ['Resolution', dispute.resolution],
  ] as const;
  const party = (side: 'initiator' | 'respondent') => (
    <>
      {dispute[`${side}_name`] || `用户 #${dispute[`${side}_id`] ?? ''} (Deleted)`}
      {dispute[`${side}_email`] && <SmallLine>{dispute[`${side}_email`]}</SmallLine>}
    </>
  );
  const related =
    source === 'hire' ? (
      <PageLink to="/admin/skill-hires">{`Skill Hire #${dispute.id}`}</PageLink>
    ) : (
      <PageLink to={path`/admin/tasks/${taskId ?? ''}`}>
        {`#${taskId ?? ''} ${dispute.related_title ?? ''}`}
      </PageLink>
    );
  return (
    <div className="mt-3 flex flex-col gap-4 text-sm">
      <DetailRows
        rows={[
          ['Status', <DisputeStatus key="status" status={dispute.status} />],
          ['Priority', dispute.priority],
          ['Initiator', party('initiator')],
          ['Respondent', party('respondent')],
          ['Related', related],
          ['Created At', formatDateTime(dispute.created_at, 'zh')],
        ]}
      />
      {texts.map(
        ([title, text]) =>
          text && (
            <FormSection key={title} title={title}>
              <p className="wrap-anywhere whitespace-pre-wrap">{text}</p>
            </FormSection>
          ),
      )}
      {messages.length > 0 && (
        <FormSection title={`Communication History (${messages.length})`}>
          <ul className="divide-y divide-kv-hair">
            {messages.map(({ sender_name, message, content, created_at }) => (
              <li key={`${created_at} ${sender_name} ${message || content}`} className="py-2">
                <div className="flex flex-wrap gap-x-3">
                  <strong className="font-medium wrap-anywhere">{sender_name || 'User'}</strong>
                  <span className="text-kv-muted">{formatDateTime(created_at, 'zh')}</span>
                </div>
                <p className="mt-1 wrap-anywhere whitespace-pre-wrap">{message || content || '-'}</p>
              </li>
            ))}
          </ul>
        </FormSection>
      )}
    </div>
  );
}
