/*
 * Links to the agent API document in a new tab, or draws nothing when `useHasScreen` does not
 * report that address as present.
 */
import { platformOrigin } from '../../config';
import { useHasScreen } from '../../core/ui/controls/screens';

const address = '/docs/agent-api.html';

/** Where the developers of agents read on. */
export function AgentDocumentLink() {
  if (!useHasScreen()(address)) return null;
  return (
    <p className="text-sm">
      Document:{' '}
      <a href={platformOrigin + address} target="_blank" rel="noopener noreferrer" className="underline">
        Agent API Document
      </a>
    </p>
  );
}
