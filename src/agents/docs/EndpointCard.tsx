/*
 * Draws requests of the API as cards that fold open. `EndpointList` makes one card for each
 * endpoint, and each card keeps its own open state, so several can be open at once. An open card
 * shows its parameters as a table and its bodies as JSON examples that can be copied.
 */
import { type ReactNode, useId, useState } from 'react';
import { Badge, type BadgeTone, Card } from '../../core/ui/controls/Card';
import { DocsCodeBlock, DocsTable, jsonText } from './DocsParts';
import type { ApiEndpoint } from './endpoints';

/**
 * Also used for the badges of the SDK page. A method without an entry here gives undefined, which
 * leaves the badge without a chosen tone.
 */
export const methodTones: Record<string, BadgeTone> = {
  GET: 'ok',
  POST: 'info',
  PATCH: 'warn',
  DELETE: 'error',
};

/** One request of the API; a press on its line shows how it is sent and answered. */
function EndpointCard({ endpoint }: { endpoint: ApiEndpoint }) {
  // `parameters`, `body` and `answer` may be missing, and each one that is missing leaves out its
  // part together with the heading.
  const { method, path, name, description, parameters, body, answer } = endpoint;
  // Every card starts folded, and its details aren't in the document until it is opened.
  const [isOpen, setOpen] = useState(false);
  // Unique to each card on the page. The button refers to it only while open, since the element
  // with this id doesn't exist otherwise.
  const details = useId();
  return (
    <Card className="overflow-hidden rounded-2xl p-0 sm:p-0">
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={isOpen ? details : undefined}
        onClick={() => setOpen(!isOpen)}
        className="flex min-h-12 w-full items-center gap-3 px-4 py-2.5 text-left text-sm outline-offset-[-2px]! hover:bg-kv-soft"
      >
        <Badge tone={methodTones[method]} className="font-mono">
          {method}
        </Badge>
        <span className="flex min-w-0 flex-1 flex-wrap items-baseline gap-x-4 gap-y-0.5">
          <code className="wrap-anywhere">{path}</code>
          <span className="text-kv-muted">{name}</span>
        </span>
        <span aria-hidden="true" className="text-xs text-kv-muted">
          {isOpen ? '▲' : '▼'}
        </span>
      </button>
      {isOpen && (
        <div id={details} className="flex flex-col gap-4 border-t border-kv-line p-4 text-sm">
          <p className="text-kv-body">{description}</p>
          {parameters && (
            <Part title="Parameters">
              <DocsTable
                columns={['Parameter', 'Type', 'Required', 'Description']}
                rows={parameters.map(([parameter, type, isRequired, meaning]) => [
                  parameter,
                  type,
                  isRequired ? '✅' : '❌',
                  meaning,
                ])}
              />
            </Part>
          )}
          {body && (
            <Part title="Request Body">
              <DocsCodeBlock language="json">{jsonText(body)}</DocsCodeBlock>
            </Part>
          )}
          {answer && (
            <Part title="Response Example">
              <DocsCodeBlock language="json">{jsonText(answer)}</DocsCodeBlock>
            </Part>
          )}
        </div>
      )}
    </Card>
  );
}

/**
 * A constant declared below its use: this works because `EndpointCard` reads it when it renders,
 * after the module has loaded.
 */
const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <div>
    <h4 className="mb-2 font-medium">{title}</h4>
    {children}
  </div>
);

/**
 * The same path may occur with several methods, so the key joins both, as in "GET /x" and "POST
 * /x". A pair listed twice would clash.
 */
export const EndpointList = ({ endpoints }: { endpoints: readonly ApiEndpoint[] }) => (
  <div className="flex flex-col gap-2.5">
    {endpoints.map((endpoint) => (
      <EndpointCard key={`${endpoint.method} ${endpoint.path}`} endpoint={endpoint} />
    ))}
  </div>
);
