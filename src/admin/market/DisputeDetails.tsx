/*
 * Shows one dispute in a modal and lets an operator settle it. The query result arrives from
 * outside: its data fills both the modal's title and the details, while the buttons below come
 * from worksOn for the dispute's current status. A click goes through start, which may ask a
 * question or collect typed text first, and then through update, which rechecks the dispute before
 * it sends the new status. RelatedTask and DisputeStatus are exported so that they can be used
 * outside the modal as well.
 */
import type { QueryKey, UseQueryResult } from '@tanstack/react-query';
import { isFromPlatform } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { ask } from '../../core/ui/dialogs/browserDialogs';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { withTyped } from '../../core/ui/dialogs/withTyped';
import { formatDateTime } from '../../core/ui/texts/dates';
import { adminClient } from '../kit/adminClient';
import { FormSection } from '../kit/FormSection';
import { Loaded } from '../kit/Loaded';
import { labelIn } from '../kit/labelIn';
import { PageLink } from '../kit/PageLink';
import { SmallLine } from '../kit/SmallLine';
import { useAdminAction } from '../kit/useAdminAction';
import {
  type AdminDispute,
  type DisputeSource,
  type DisputeWork,
  disputeStatusLabels,
  disputeTones,
  type loadDispute,
  worksOn,
} from './disputes';
import { TextSection } from './TextSection';

/**
 * An undefined status becomes an empty string, so both the tone table and the label lookup get a
 * string key.
 */
export const DisputeStatus = ({ status = '' }: { status: string | undefined }) => (
  <Badge tone={disputeTones[status]}>{labelIn(disputeStatusLabels, status)}</Badge>
);

/** The task that a dispute is about; only its title where nobody knows which one that was. */
export function RelatedTask({ related_id, task_id, related_title }: AdminDispute) {
  // An empty or zero related_id gives way to task_id: with related_id 0 and task_id 12 the link
  // goes to /admin/tasks/12 and its text starts with "#12". Without either number there is nothing
  // to link to, so the bare title is returned, or a dash.
  const id = related_id || task_id;
  if (!id) return related_title || '-';
  return <PageLink to={path`/admin/tasks/${id}`}>{`#${id} ${related_title ?? ''}`}</PageLink>;
}

/**
 * Follows the loader's own return type, so a change to what loadDispute resolves to shows up here
 * as a type error.
 */
type LoadedDispute = Awaited<ReturnType<typeof loadDispute>>;

interface DisputeDetailsProps {
  source: DisputeSource;
  of: UseQueryResult<LoadedDispute>;
  /** Refuses a decision about a dispute that has moved on. */
  expectShown: () => Promise<void>;
  reloads: QueryKey[];
  onClose: () => void;
}

/** A dispute with what both sides wrote, and the buttons that settle it. */
export function DisputeDetails({ source, of, expectShown, reloads, onClose }: DisputeDetailsProps) {
  // The arguments of a run are what update.pending holds, in this order: the dispute, the work,
  // the resolution. The buttons read index 1 to find out which of them shows as loading, so a
  // change to the order of these parameters must be carried over there.
  const update = useAdminAction(
    async ({ id }: AdminDispute, { status }: DisputeWork, resolution?: string | null) => {
      // Has to be awaited before the patch: if it rejects, the request is not sent and the
      // rejection reaches the failure handler below.
      await expectShown();
      return adminClient.patch(path`/disputes/${source}/${id}/status`, { status, resolution });
    },
    {
      report: notify,
      success: ({ message = '' }) => message,
      // A platform error with a message is shown in its own words. One with an empty message, like
      // an error from elsewhere, falls back to the fixed text.
      failure: (error) => (isFromPlatform(error) && error.message) || 'Update failed',
      reloads,
      done: onClose,
    },
  );

  function start(dispute: AdminDispute, work: DisputeWork) {
    // Busy is tested first, so a click during a running update doesn't even raise the question.
    // Work without a question goes straight on.
    if (update.busy || (work.question && !ask(work.question))) return;
    // Binds the dispute and the work of this click, so only the resolution is left to be supplied.
    // It stays undefined for work without a prompt.
    const decide = (resolution?: string | null) => update.run(dispute, work, resolution);
    // Names source, dispute and target status, so the place differs for each decision: for example
    // "hire dispute 7, resolved" for a work whose status is "resolved".
    const place = `${source} dispute ${dispute.id}, ${work.status}`;
    void (work.prompt ? withTyped({ ...work.prompt, place }, decide) : decide());
  }

  // Undefined until the query has data, and then no action buttons are drawn. The title is
  // "Dispute" in that time; later a dispute 7 without a title of its own is called "Dispute #7".
  const dispute = of.data?.dispute;
  const title = dispute ? dispute.title || `Dispute #${dispute.id}` : 'Dispute';
  return (
    <Modal lang="en" title={title} closeLabel="Close details" size="lg" onClose={onClose}>
      <Badge className="self-start">{source === 'hire' ? 'Hire Dispute' : 'Task Dispute'}</Badge>
      <Loaded of={of} missing="Dispute does not exist">
        {(loaded) => <Details source={source} {...loaded} />}
      </Loaded>
      <DialogActions className="items-center justify-start">
        <span className="basis-full text-sm text-kv-muted">Admin Actions:</span>
        {dispute &&
          worksOn(source, dispute.status).map((work) => (
            <Button
              key={work.status}
              aria-label={work.name}
              size="sm"
              variant={work.variant ?? 'outline'}
              loading={update.pending?.[1] === work}
              onClick={() => start(dispute, work)}
            >
              {work.label}
            </Button>
          ))}
        <Button size="sm" variant="ghost" className="ml-auto" onClick={onClose}>
          Close
        </Button>
      </DialogActions>
    </Modal>
  );
}

/**
 * Rendered by Loaded with the loaded data spread into props, so dispute and messages are present
 * here and need no checks of their own.
 */
function Details({ source, dispute, messages }: LoadedDispute & { source: DisputeSource }) {
  // Builds the field names from the side, so 'initiator' reads initiator_name, initiator_id and
  // initiator_email. An empty name is taken for a deleted account and replaced by the user's
  // number; the email line is left out when there is none.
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
      <RelatedTask {...dispute} />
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
      <TextSection title="Description" text={dispute.description} />
      <TextSection title="Resolution" text={dispute.resolution} />
      {messages.length > 0 && (
        <FormSection title={`Communication History (${messages.length})`}>
          <ul className="divide-y divide-kv-hair">
            {messages.map(({ sender_name, message, content, created_at }, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two messages may be the same
              <li key={index} className="py-2">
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
