import { usePageState } from './chatPageContext';
import { panels } from './panels';

/** The dialog that is open over the page, if any. */
export function PageDialogs() {
  const dialog = usePageState((state) => state.dialog);
  const hasSettings = usePageState((state) => state.settings !== undefined);
  const Settings = hasSettings ? panels.settings : undefined;
  const Dialog = dialog && panels.dialogs[dialog.kind];
  return (
    <>
      {Settings && <Settings />}
      {Dialog && <Dialog />}
    </>
  );
}
