import type { Language } from '../../core/session/texts';
import { OnlineDevices } from './OnlineDevices';
import { ThisComputer } from './ThisComputer';

/** What the assistant may use on the person's own devices; on a computer with the desktop shell, on that one. */
export function DeviceNodePanel({ language = 'en' }: { language?: Language }) {
  const node = window.kovaloDesktop?.deviceNode;
  return (
    <div className="flex flex-col gap-5 rounded-3xl border border-kv-line p-4 text-sm sm:p-5">
      {node ? <ThisComputer node={node} language={language} /> : <OnlineDevices language={language} />}
    </div>
  );
}
