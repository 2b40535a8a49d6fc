/*
 * Draws the settings dialog of a private channel whenever the page state names a place in it, and
 * nothing otherwise. The place gives the category and perhaps a spot to focus; picking or closing
 * writes it back to the page, so the page state alone decides what is open. Until the settings
 * have been read, a locked dialog offers a retry instead of the panels. Two hooks work around the
 * dialog, one opening it for a channel that needs its key and one looking after the keyboard once
 * it has closed.
 */
import { useEffect, useRef, useState } from 'react';
import { SettingsDialog } from '../../assistant/settings/SettingsDialog';
import { SettingsNotReady } from '../../assistant/settings/SettingsNotReady';
import { useChannelSettings } from '../../chat/channel/channelSettings';
import { useChatPage, usePageState } from '../../chat/channel/chatPageContext';
import type { PrivateChannelSettings } from '../../chat/model/channelContext';
import type { TeamGroup } from '../../chat/model/records';
import { spaceDisplayName } from '../../chat/model/spaces';
import { useOpenChat } from '../../chat/view/openChat';
import { useIsTouch } from '../../core/ui/controls/useIsTouch';
import { type SettingsBody, sectionsFor, settingsSections } from './settingsSections';

/** The settings of the open channel, for its owner. */
export function ChannelSettings({ space }: { space: TeamGroup }) {
  const page = useChatPage();
  const place = usePageState((state) => state.settings);
  const { kind, language } = useOpenChat().channel;
  const settings = useChannelSettings(space.id);
  // Both hooks must run before the early return: the first opens the dialog while no place is set
  // yet, and the second has to see it close.
  useFirstSetup(settings.data);
  useFocusAfterwards(!!place);
  if (!place) return null;

  const categories = sectionsFor(kind);
  const [overview] = categories;
  // A place may name a category that this kind of channel does not have; the first section then
  // stands in.
  const current = categories.find(({ id }) => id === place.category) ?? overview;
  if (!overview || !current) return null;
  const close = () => page.show({ settings: undefined });
  const frame = { name: spaceDisplayName(space), language, place, onClose: close };
  // Covers a reading under way as well as one that failed, as neither has data.
  if (!settings.data) {
    return (
      <SettingsDialog
        {...frame}
        key="locked"
        categories={settingsSections}
        current={overview}
        locked
        onPick={() => {}}
      >
        <SettingsNotReady language={language} onRetry={settings.refetch} />
      </SettingsDialog>
    );
  }
  return (
    <SettingsDialog
      {...frame}
      categories={categories}
      current={current}
      onPick={(id) => page.openSettings(id)}
    >
      <Bodies categories={categories} current={current} focus={place.focus} />
    </SettingsDialog>
  );
}

/** A new channel without a key opens its settings by itself, once each time somebody comes to it. */
function useFirstSetup(settings: PrivateChannelSettings | undefined) {
  const page = useChatPage();
  const needsKey =
    !!settings?.canGenerateToken &&
    settings.privateChannelStatus === 'setup_pending' &&
    !settings.channelReady &&
    !settings.bindingId &&
    settings.bindingStatus !== 'active';
  // Lasts as long as the component is mounted, so settings that were closed without making a key
  // do not open again when needsKey changes later in the same visit.
  const [isDone, setDone] = useState(false);
  useEffect(() => {
    if (!needsKey || isDone) return;
    setDone(true);
    page.openSettings('connection');
  }, [page, needsKey, isDone]);
}

/** What led to the settings may have done its part and be gone: the keyboard then goes on to the text box. */
function useFocusAfterwards(isOpen: boolean) {
  const { composer } = useOpenChat().conversation;
  const isTouch = useIsTouch();
  const wasOpen = useRef(false);
  useEffect(() => {
    // Needs an earlier run in which the dialog was open, so a channel that starts with it closed
    // does not pull the focus.
    const isClosed = wasOpen.current && !isOpen;
    wasOpen.current = isOpen;
    // The browser falls back to the body when the focused element is gone. If focus has found
    // another element, it is left there.
    if (isClosed && !isTouch && document.activeElement === document.body) composer.focus();
  }, [isOpen, isTouch, composer]);
}

interface Category {
  id: string;
  body: SettingsBody;
}

interface BodiesProps {
  categories: readonly Category[];
  current: Category;
  focus: string | undefined;
}

/** The body of the open category, and hidden beside it those that keep what they hold. */
function Bodies({ categories, current, focus }: BodiesProps) {
  // Each body that was seen, with the category that it shows.
  const [kept, keep] = useState<ReadonlyMap<SettingsBody, string>>(new Map());
  // Reuses the kept map when it already holds this pair, and otherwise adds the pair to a copy. A
  // body that does not stay is thus in the map for this drawing only and is unmounted when another
  // is picked.
  const shown = kept.get(current.body) === current.id ? kept : new Map(kept).set(current.body, current.id);
  // Sets state while drawing, which React allows for a component's own state. It ends after one
  // repeat, as the kept map then holds the pair and shown equals kept.
  if (current.body.stays && shown !== kept) keep(shown);
  return categories.map(({ id: key, body }, index) => {
    const category = shown.get(body);
    // Categories may share a body, which is then drawn once, under the key of the first. If A and
    // B share one and B is open, it stands in A's place with category B, so moving between them
    // keeps its state.
    if (!category || categories.findIndex((other) => other.body === body) !== index) return null;
    const isOpen = body === current.body;
    return (
      <div key={key} hidden={!isOpen}>
        <body.Panel category={category} focus={isOpen ? focus : undefined} />
      </div>
    );
  });
}
