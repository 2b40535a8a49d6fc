import { Fragment, type ReactNode } from 'react';
import { Card } from '../../core/ui/controls/Card';
import { CodeBlock, CodeButton } from '../../core/ui/controls/CodeBlock';
import { copyText } from '../../core/ui/controls/useCopy';
import { notify } from '../../core/ui/dialogs/notify';

/** An example with a button that copies it. Only a refusal of the clipboard is worth a word. */
export const DocsCodeBlock = ({ language, children }: { language: string; children: string }) => (
  <CodeBlock
    name={language.toUpperCase()}
    label={`Example in ${language}`}
    className="wrap-anywhere text-kv-ink [&>pre]:whitespace-pre-wrap"
    tools={
      <CodeButton
        onClick={() => copyText(children).catch(() => notify('Copy failed; please copy manually', 'error'))}
      >
        📋 Copy
      </CodeButton>
    }
  >
    <code>{children}</code>
  </CodeBlock>
);

export const jsonText = (value: object) => JSON.stringify(value, null, 2);

interface DocsSectionProps {
  id?: string;
  title: string;
  intro?: ReactNode;
  children: ReactNode;
}

/** A part of the page, which its anchor leads to. */
export const DocsSection = ({ id, title, intro, children }: DocsSectionProps) => (
  <section id={id} className="flex scroll-mt-6 flex-col gap-4">
    <div className="flex max-w-[70ch] flex-col gap-2">
      {id === 'overview' ? <h1>{title}</h1> : <h2>{title}</h2>}
      {intro && <p className="text-kv-body">{intro}</p>}
    </div>
    {children}
  </section>
);

export const DocsCard = ({ title, children }: { title: ReactNode; children: ReactNode }) => (
  <Card className="flex min-w-0 flex-col gap-2 text-sm text-kv-body sm:p-5">
    <h3 className="text-kv-ink">{title}</h3>
    {children}
  </Card>
);

/** The steps of a process, in a row with arrows. */
export const Flow = ({ title, steps }: { title: string; steps: readonly string[] }) => (
  <Card tone="soft" className="sm:p-5">
    <h3>{title}</h3>
    <ol className="mt-3 flex flex-wrap items-center gap-2 text-sm font-medium">
      {steps.map((step, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two steps may have the same name
        <li key={index} className="flex items-center gap-2">
          {index > 0 && (
            <span aria-hidden="true" className="text-kv-faint">
              →
            </span>
          )}
          <span className="rounded-full border border-kv-line bg-white px-3 py-1.5">{step}</span>
        </li>
      ))}
    </ol>
  </Card>
);

interface DocsTableProps {
  columns: readonly string[];
  rows: readonly (readonly string[])[];
}

/** Names break where their parts meet, and only there. */
const breakable = (text: string) =>
  text.split(/(?<=[._/])/).map((part, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a text that stays as it is
    <Fragment key={index}>
      {index > 0 && <wbr />}
      {part}
    </Fragment>
  ));

/** A table whose first column holds names that stand in code. */
export const DocsTable = ({ columns, rows }: DocsTableProps) => (
  <table className="w-full text-left text-sm">
    <thead className="border-b border-kv-line text-[13px] text-kv-muted">
      <tr>
        {columns.map((column) => (
          <th key={column} className="py-2 pr-3 font-medium last:pr-0">
            {column}
          </th>
        ))}
      </tr>
    </thead>
    <tbody className="divide-y divide-kv-hair">
      {rows.map((row) => (
        <tr key={row.join()} className="align-baseline">
          {row.map((value, index) => (
            <td key={columns[index]} className="py-2.5 pr-3 break-words text-kv-body last:pr-0">
              {index === 0 ? (
                <code className="text-[13px] text-kv-ink">{breakable(value)}</code>
              ) : (
                breakable(value)
              )}
            </td>
          ))}
        </tr>
      ))}
    </tbody>
  </table>
);
