import { useEffect, useRef, useState } from 'react';
import { type Language, textIn } from '../core/session/texts';
import { Button } from '../core/ui/controls/Button';
import { Notice } from '../core/ui/controls/Notice';
import { useProblem } from '../core/ui/controls/useProblem';
import { smoothly } from '../core/ui/focus/smoothly';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { LoadingLine } from '../core/ui/loading/LoadingLine';
import { CapabilitiesView } from './CapabilitiesView';
import { ConnectionsView } from './ConnectionsView';
import { ConnectionsList } from './connections/ConnectionsList';
import { capabilitySummaryText } from './quotas/quotaTexts';
import { isChecking } from './records';
import { type TeamId, useCapabilities } from './useCapabilities';

interface PacCapabilityPanelProps {
  /** Another space gets another panel. */
  teamId: TeamId;
  language: Language;
  /** The list of capabilities is always open; else a button opens it. */
  embedded?: boolean;
  view?: 'capabilities' | 'connections';
  /** Brings the reset cards into sight. */
  focusReset?: boolean;
  /** Brings an account into sight: "email" or the id of a connection. */
  focusAccount?: string;
}

/** What the assistant on an AI computer may use, and what its owner may change about it. */
export function PacCapabilityPanel({
  teamId,
  language,
  embedded = false,
  view = 'capabilities',
  focusReset = false,
  focusAccount = '',
}: PacCapabilityPanelProps) {
  const t = textIn(language);
  const [isExpanded, setExpanded] = useState(false);
  const isFolding = !embedded && view === 'capabilities';
  const isOpen = !isFolding || isExpanded;
  const {
    data: snapshot,
    dataUpdatedAt,
    isError,
    refetch,
  } = useCapabilities(teamId, { every: (latest) => isOpen && !!latest && isChecking(latest) && 5000 });
  const problem = useProblem();
  const text = problem.unlessReadSince(dataUpdatedAt);
  // The chat may have read the record long ago.
  useEffect(() => void refetch(), [refetch]);

  const account = focusAccount.replace(/[^\w-]/g, '');
  const focus =
    view === 'connections'
      ? account && `[data-connection-section="${account}"]`
      : focusReset && '[data-reset-cards]';
  const place = useSight(focus, !!snapshot);

  if (!snapshot && isFolding) return null;
  if (snapshot === null) {
    return view === 'connections' ? (
      <ConnectionsList language={language} />
    ) : (
      <p className="text-sm text-kv-muted">
        {t('No capabilities or quota for this space.', '当前空间没有可用的能力与额度。')}
      </p>
    );
  }
  const failure = isError && (
    <LoadFailure onRetry={refetch}>{t('Could not load capabilities.', '没能读取能力信息。')}</LoadFailure>
  );
  if (!snapshot) return failure || <LoadingLine>{t('Loading…', '读取中…')}</LoadingLine>;

  const View = view === 'connections' ? ConnectionsView : CapabilitiesView;
  const summary = view === 'capabilities' && capabilitySummaryText(snapshot, t);
  return (
    <section ref={place} className="flex flex-col items-stretch gap-4 text-sm">
      {isFolding ? (
        <Button
          variant="secondary"
          size="sm"
          aria-expanded={isExpanded}
          onClick={() => {
            setExpanded(!isExpanded);
            if (!isExpanded) void refetch();
          }}
          className="self-start"
        >
          {t('Capabilities', '能力与额度')} {summary}
        </Button>
      ) : (
        summary && <p className="font-medium">{summary}</p>
      )}
      {isOpen && (
        <View
          teamId={teamId}
          language={language}
          snapshot={snapshot}
          report={problem.report}
          focusAccount={account}
        >
          {text && <Notice>{text}</Notice>}
          {failure}
        </View>
      )}
    </section>
  );
}

/** Leads to the part of the panel that a selector names, as soon as it is there: the view, and the focus if it takes it. */
function useSight(selector: string | false, isThere: boolean) {
  const place = useRef<HTMLElement>(null);
  useEffect(() => {
    const part = selector && isThere && place.current?.querySelector<HTMLElement>(selector);
    if (!part) return;
    part.scrollIntoView({ behavior: smoothly(), block: 'center' });
    part.focus({ preventScroll: true });
  }, [selector, isThere]);
  return place;
}
