/*
 * Shows the occupation of a channel's assistant and, below it, the catalogue from which another
 * can be picked. Two records feed it: the occupation, without which nothing else is drawn, and the
 * catalogue, whose loading or failure stays inside its own section. Changes run through one shared
 * action, handed to both parts, so that each sees when the other is busy. The action reports back
 * through `tell`, which fills the lines at the top, while `onChosen` closes the catalogue and
 * leads back to the head.
 */
import { useEffect, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { detailOf } from '../../core/api/errors';
import { Card } from '../../core/ui/controls/Card';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';
import { useArrival } from '../../core/ui/focus/useArrival';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { usePageVisible } from '../../core/ui/loading/usePageVisible';
import { CurrentOccupation } from './CurrentOccupation';
import { OccupationCatalog } from './OccupationCatalog';
import { hasOccupation, isDrillPending, isInstalling } from './occupation';
import { useOccupation, useOccupationCatalog } from './useOccupation';
import { type OccupationNews, useOccupationAction } from './useOccupationAction';

const PERIOD_MS = 5000;

/** The occupation of the assistant: what it has learnt for it, and the others to choose from. */
export function OccupationPanel() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // Used only for the drill: polling for skills goes on in a hidden page, polling for a drill that
  // is pending does not.
  const isVisible = usePageVisible();
  const occupation = useOccupation(teamId, {
    every: (state) =>
      !!state && (isInstalling(state.skillProgress) || (isVisible && isDrillPending(state))) && PERIOD_MS,
  });
  const catalog = useOccupationCatalog(teamId);
  const { data: state, refetch } = occupation;
  // The chat may have read it long ago.
  useEffect(() => void refetch(), [refetch]);

  // An empty string hides a line just as a missing one does, since both are falsy where the
  // notices are drawn.
  const [news, setNews] = useState<OccupationNews>({});
  // Merges into the lines as they are at that moment, so `{ error: '' }` leaves an info standing
  // and two calls in a row do not undo each other.
  const tell = (change: OccupationNews) => setNews((lines) => ({ ...lines, ...change }));
  const choice = useOccupationAction(tell);
  // Each choice leads to the head of the panel, and each look at the catalogue to where it opens.
  const [choosing, setChoosing] = useState<object>();
  // An object rather than true, because a fresh `{}` differs from the one before and so counts as
  // a new arrival; undefined means closed.
  const [browsing, setBrowsing] = useState<object>();
  const head = useArrival<HTMLDivElement>(choosing);
  const shelf = useArrival<HTMLDivElement>(browsing);

  // An occupation described by the owner counts too, although it has no slug and no catalogue
  // item.
  const isChosen = !!state && hasOccupation(state);

  // Runs after clearing as well as after choosing. It empties only the error, so an info that the
  // change has just told stays readable.
  function onChosen() {
    tell({ error: '' });
    setBrowsing(undefined);
    setChoosing({});
  }

  // The button disappears together with the notice, so the focus is moved to the head first hand
  // instead of getting lost; the page does not scroll for it.
  function closeInfo() {
    tell({ info: '' });
    head.current?.focus({ preventScroll: true });
  }

  const notLoaded = (error: unknown, onRetry: () => unknown) => (
    <LoadFailure onRetry={onRetry}>
      {t('Could not load occupations: ', '没能读取职业信息：')}
      {detailOf(error)}
    </LoadFailure>
  );
  const loading = <LoadingLine>{t('Loading occupation catalog…', '正在加载权威职业库…')}</LoadingLine>;
  // An error counts only while there is no state: if a later read fails, the panel stays with what
  // it has.
  if (!state) return occupation.isError ? notLoaded(occupation.error, refetch) : loading;
  // The catalogue is hidden only when an occupation is chosen and nobody browses. It stays mounted
  // meanwhile, so what its components hold in state survives closing and opening.
  return (
    <section className="flex flex-col gap-6 text-sm">
      {news.error && (
        <InSight>
          <Notice>{news.error}</Notice>
        </InSight>
      )}
      {news.info && (
        <Notice tone="success">
          {news.info}{' '}
          <button type="button" onClick={closeInfo} className="font-medium underline underline-offset-4">
            {t('Close', '关闭')}
          </button>
        </Notice>
      )}
      <div ref={head} tabIndex={-1} className="scroll-mt-80 outline-none">
        {isChosen ? (
          <CurrentOccupation
            state={state}
            choice={choice}
            tell={tell}
            isBrowsing={!!browsing}
            onBrowse={() => setBrowsing(browsing ? undefined : {})}
            onCleared={onChosen}
          />
        ) : (
          <Introduction />
        )}
      </div>
      <div ref={shelf} tabIndex={-1} hidden={isChosen && !browsing} className="scroll-mt-6 outline-none">
        {catalog.data ? (
          <OccupationCatalog catalog={catalog.data} state={state} choice={choice} onChosen={onChosen} />
        ) : catalog.isError ? (
          notLoaded(catalog.error, catalog.refetch)
        ) : (
          loading
        )}
      </div>
    </section>
  );
}

/**
 * Takes the place of the current occupation as long as there is neither a slug nor a title of the
 * owner's own.
 */
function Introduction() {
  const t = useChatText();
  return (
    <Card tone="soft">
      <h4 className="text-base font-semibold">
        {t('Give your Personal AI a professional role', '为你的 Personal AI 选择专属职业')}
      </h4>
      <p className="mt-2 max-w-[75ch] text-kv-body">
        {t(
          'Search from 100 authoritative occupations (or enter your own). Selecting a role automatically equips its official skills and work standards in the background without overwriting your Weni personality.',
          '从 100 个权威职业中搜索选择（或自定义输入）。选定后，系统会在后台自动配齐该岗位官方技能与专业工作标准，不阻塞聊天、也不覆盖你调好的 Weni 性格。',
        )}
      </p>
    </Card>
  );
}
