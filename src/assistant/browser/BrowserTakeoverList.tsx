/*
 * Draws one strip for each open request, with a countdown, a button that opens the browser viewer
 * and one that puts the request off. The requests come from the record in `takeoverRequests`, and
 * both ways of answering are handed the key of that record, so a strip goes when the list is read
 * again without its request. The clock and the postponing action are shared by the strips, while
 * each strip remembers for itself whether its viewer is open.
 */
import { AppWindow } from 'lucide-react';
import { useState } from 'react';
import { BrowserTakeoverViewer } from '../../capabilities/browser/BrowserTakeoverViewer';
import { type BrowserTakeover, postponeTakeover } from '../../capabilities/browser/takeovers';
import { secondsLeft } from '../../capabilities/browser/viewerRules';
import { Strip } from '../../chat/view/composer/Strip';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { useNow } from '../../core/ui/texts/useNow';
import { reasonLabel, requestsKey, useTakeoverRequests } from './takeoverRequests';

/** The steps for which the assistant needs its owner at the browser of its computer. */
export function BrowserTakeoverList() {
  const { teamId, isComputerOwner } = useOpenChat().channel;
  const { data: requests } = useTakeoverRequests(teamId, isComputerOwner);
  // Draws nothing until the first answer is in or while the list is empty. The clock that ticks
  // each second sits in `RequestStrips`, so it runs only while there is something to count down.
  return isComputerOwner && !!requests?.length && <RequestStrips teamId={teamId} requests={requests} />;
}

interface RequestStripsProps {
  teamId: string;
  requests: readonly BrowserTakeover[];
}

function RequestStrips({ teamId, requests }: RequestStripsProps) {
  const t = useChatText();
  // One clock for the section keeps the countdowns in step. It only feeds the display: a strip
  // leaves with its request, not because its seconds have run out.
  const now = useNow(1000);
  const key = requestsKey(teamId);
  // One action serves every strip, so while it is busy all their buttons are disabled, and its
  // first pending argument tells which strip shows the spinner. With requests A and B, putting off
  // A makes both busy but marks only A as postponed. After a failure the request stays and the
  // error appears below the strips.
  const postpone = useAction((id: string) => postponeTakeover(teamId, id), {
    failure: t('Could not save your decision. Please retry.', '没能保存你的决定，请重试。'),
    reloads: [key],
  });
  return (
    <section aria-label={t('Browser handover requests', '浏览器接管请求')}>
      {drawEach(requests, (request) => (
        <RequestStrip
          key={request.takeoverId}
          request={request}
          now={now}
          isBusy={postpone.busy}
          isPostponed={postpone.pending?.[0] === request.takeoverId}
          onPostpone={() => postpone.run(request.takeoverId)}
        />
      ))}
      {postpone.error && <Notice className="mb-2">{postpone.error}</Notice>}
    </section>
  );
}

interface RequestStripProps {
  request: BrowserTakeover;
  now: number;
  /** One of the requests is being put off. */
  isBusy: boolean;
  /** This is the one. */
  isPostponed: boolean;
  onPostpone: () => void;
}

function RequestStrip({ request, now, isBusy, isPostponed, onPostpone }: RequestStripProps) {
  const { teamId, language } = useOpenChat().channel;
  const t = useChatText();
  // Strips are keyed by `takeoverId`, so an open viewer survives a reload that still lists its
  // request, and goes with the strip when the request is dropped.
  const [isOpen, setOpen] = useState(false);
  return (
    <Strip
      data-asks
      icon={<AppWindow className="size-5 text-kv-accent" />}
      actions={
        <>
          <Button size="sm" disabled={isBusy} onClick={() => setOpen(true)}>
            {t('Open browser', '打开浏览器')}
          </Button>
          <Button variant="outline" size="sm" disabled={isBusy} loading={isPostponed} onClick={onPostpone}>
            {t('Do it later', '稍后处理')}
          </Button>
        </>
      }
    >
      <p role="status">
        <strong className="font-semibold">{t('Your AI needs you', 'AI 需要你完成')}</strong>:{' '}
        {t(...reasonLabel(request.reason))}
      </p>
      {request.note && <p className="whitespace-pre-line text-kv-body">{request.note}</p>}
      <p className="text-[13px] text-kv-muted tabular-nums">
        {t('Remaining', '剩余')} {secondsLeft(request.expiresAt, now)} {t('seconds', '秒')}
      </p>
      {isOpen && (
        <BrowserTakeoverViewer
          teamId={teamId}
          item={request}
          queryKey={requestsKey(teamId)}
          language={language}
          onClose={() => setOpen(false)}
        />
      )}
    </Strip>
  );
}
