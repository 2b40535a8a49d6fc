import { createContext, useContext } from 'react';
import { useLeave } from '../../core/ui/controls/leaveGuards';
import type { ChatDialog } from '../model/pageNames';
import { ChatPageContext } from './chatPageContext';

/** What the page can open for this space. A control that leads elsewhere isn't drawn. */
export interface Places {
  /** The categories of the settings. */
  settings: ReadonlySet<string>;
  dialogs: ReadonlySet<ChatDialog>;
}

export const PlacesContext = createContext<Places>({ settings: new Set(), dialogs: new Set() });

/** Opens a category of the settings, at the part that `focus` names; undefined where this channel has none. */
export function useSettingsLink(category: string) {
  const page = useContext(ChatPageContext);
  const { settings } = useContext(PlacesContext);
  const leave = useLeave();
  return page && settings.has(category)
    ? (focus?: string) => leave(() => page.openSettings(category, focus))
    : undefined;
}

/** Opens a dialog of the page; undefined where there is none. */
export function useDialogLink(dialog: ChatDialog) {
  const page = useContext(ChatPageContext);
  const { dialogs } = useContext(PlacesContext);
  return page && dialogs.has(dialog) ? () => page.show({ dialog, sidebarOpen: false }) : undefined;
}
