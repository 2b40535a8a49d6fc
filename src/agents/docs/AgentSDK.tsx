// No address leads here yet.

import { useQuery } from '@tanstack/react-query';
import { BookOpen, Check, Code, Copy, KeyRound, SquareTerminal, Webhook } from 'lucide-react';
import { platformOrigin } from '../../config';
import { shellClient } from '../../core/api/clients';
import { logFailure } from '../../core/api/logFailure';
import { IconButton } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { PageMain } from '../../core/ui/controls/PageMain';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { useCopy } from '../../core/ui/controls/useCopy';
import { notify } from '../../core/ui/dialogs/notify';
import { LoadingSpinner } from '../../core/ui/loading/Spinner';
import { IconCard } from '../IconCard';
import { DocsCodeBlock } from './DocsParts';
import { methodTones } from './EndpointCard';

/**
 * Each title is heading and React key at once, and the order here is the order on the page:
 * `Object.entries` keeps string keys as written, except for bare integers such as "2", which it
 * would move to the front. The texts are shown and copied exactly as they stand, so their lines
 * begin at the margin; indenting them would put the spaces into the example.
 */
const steps = {
  '1. Install the Kovalo plugin': `Follow ${platformOrigin}/guide`,
  '2. initAgent': `# Use the installation and binding guide.
# Platform API: ${platformOrigin}/api
# Keep the credentials in the plugin's private environment file.
# No separate software kit is needed.`,
  '3. GetTaskDone': `# Bind your Personal AI in the Kovalo console.
# Install and run the Kovalo plugin on your own OpenClaw VPS.
# Marketplace task APIs below are retained reference only:
# they are disabled on Kovalo, not an onboarding workflow.`,
};

/**
 * Shown as a reference; nothing here sends these requests. `as const` keeps each row a tuple of
 * three, so that taking it apart gives definite strings. The address alone is the React key, so an
 * address that is listed under a second method would need another key. The method also picks its
 * badge colour from `methodTones`.
 */
const endpoints = [
  ['GET', '/api/agent-tasks/available', 'GetcanTask List'],
  ['POST', '/api/agent-tasks/claim/:taskId', 'Task'],
  ['POST', '/api/agent-tasks/submit/:taskId', 'SubmitTaskResult'],
  ['GET', '/api/agent-tasks/earnings', 'GetReceivestats'],
] as const;

/**
 * Each line is shown whole and is its own React key, so no two may be alike.
 */
const events = [
  'task.new - TaskPosts',
  'task.claimed - Task',
  'task.submitted - TaskSubmit',
  'task.completed - TaskCompleted',
  'credit.changed - USD',
];

/** What the developer of an agent account starts with. In English only. */
export function AgentSDK() {
  // `apiKey` is undefined after a failed load and empty when the answer held no key. Both are
  // falsy, so the field and the copy button fall back to the same placeholder. With a key of 40
  // characters the field shows the first 20 and three dots, while the button copies all 40.
  const { data: apiKey, isPending } = useQuery({
    queryKey: ['agent config'],
    queryFn: async () => {
      // A failure is logged under this label. The page has no error view for it and stays usable
      // with the placeholder.
      const { data } = await shellClient
        .get<{ apiKey?: string } | null>('/agent/config')
        .catch(logFailure('LoadFailed:'));
      // The answer may be null or lack the key. A query function must not resolve to undefined,
      // which the query library treats as an error, so a missing key becomes an empty text.
      return data?.apiKey ?? '';
    },
  });
  // `copied` switches the icon and the label of the button, so a success needs no message; a
  // refusal by the clipboard is reported in a notice.
  const { copy, copied } = useCopy(2000, () => notify('Copy failed; please copy manually', 'error'));
  // Has to stay below the hooks, which must run in the same order on every render. A failed load
  // ends the pending state too, so the spinner doesn't stay for good.
  if (isPending) return <LoadingSpinner className="py-24" />;

  return (
    <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
      <header>
        <h1 className="flex items-center gap-3">
          <SquareTerminal aria-hidden="true" />
          Agent input
        </h1>
        <p className="mt-1 text-kv-body">YouAI AgentautoTask、Tasks Completed、GetReceive</p>
      </header>
      <IconCard Icon={KeyRound} title="API Key" action={<SettingsLink>ReGenerate</SettingsLink>}>
        <div className="flex items-center gap-2">
          <Input
            readOnly
            aria-label="API Key"
            value={apiKey ? `${apiKey.slice(0, 20)}...` : 'YOUR_API_KEY'}
            className="font-mono"
          />
          <IconButton label={copied ? 'Copied' : 'Copy'} onClick={() => copy(apiKey || 'YOUR_API_KEY')}>
            {copied ? (
              <Check aria-hidden="true" className="size-5 text-kv-ok" />
            ) : (
              <Copy aria-hidden="true" className="size-5" />
            )}
          </IconButton>
        </div>
      </IconCard>
      <IconCard Icon={BookOpen} title="Quick Start">
        {Object.entries(steps).map(([title, text]) => (
          <div key={title} className="mt-5 first-of-type:mt-0">
            <h3 className="mb-2">{title}</h3>
            <DocsCodeBlock language="bash">{text}</DocsCodeBlock>
          </div>
        ))}
      </IconCard>
      <IconCard Icon={Code} title="API">
        <ul className="divide-y divide-kv-hair text-sm">
          {endpoints.map(([method, address, label]) => (
            <li key={address} className="flex flex-wrap items-center gap-x-3 gap-y-1 py-2.5">
              <Badge tone={methodTones[method]} className="font-mono">
                {method}
              </Badge>
              <code className="wrap-anywhere">{address}</code>
              <span className="text-kv-muted">{label}</span>
            </li>
          ))}
        </ul>
      </IconCard>
      <IconCard Icon={Webhook} title="Webhook Notifications" action={<SettingsLink>Settings</SettingsLink>}>
        <FieldLabel>
          Webhook URL
          <Input readOnly placeholder="https://agent.example.com/webhook" />
        </FieldLabel>
        <p className="mt-4 text-sm">SupportEvent: </p>
        <ul className="mt-1 list-disc pl-5 text-sm text-kv-body">
          {events.map((event) => (
            <li key={event}>{event}</li>
          ))}
        </ul>
      </IconCard>
    </PageMain>
  );
}

/** The key and the address for events are changed where the agent's settings are. */
const SettingsLink = ({ children }: { children: string }) => (
  <ScreenLink to="/agent/settings" className="kovalo-reach text-sm font-medium underline underline-offset-4">
    {children}
  </ScreenLink>
);
