/*
 * Provides the building blocks of the landing page's demonstrations: a section that sets text,
 * features and a link beside a panel, a small line above headings, a panel head, and a log.
 * DemoSection puts its children into the panel, and a demonstration can fill it with PanelHead and
 * DemoLog. Nothing here keeps state; the caller supplies the log entries and passes new ones to
 * make it move.
 */
import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { drawEach } from '../../core/ui/controls/Boundary';
import { buttonClasses } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { formatParts } from '../../core/ui/texts/dates';
import type { LogLine } from './demonstrations';

interface DemoSectionProps {
  eyebrow: string;
  /**
   * The two lines of the heading. The second is set in a block element, so it starts its own line
   * at every width.
   */
  heading: readonly [string, string];
  text: string;
  /** A plain text gets a tick. */
  features: readonly ReactNode[];
  /**
   * The first part is the text on the button, the second the route that it leads to.
   */
  link: readonly [label: string, to: string];
  /** On wide screens the text stands right of the panel. */
  isMirrored?: boolean;
  children: ReactNode;
}

/** What a demonstration shows in words, beside its panel. */
export function DemoSection({
  eyebrow,
  heading,
  text,
  features,
  link,
  isMirrored,
  children,
}: DemoSectionProps) {
  // Mirroring changes only the visual order, and only from the lg width on. In the markup the text
  // comes first either way, so narrow screens and screen readers get it before the panel. A
  // feature that isn't a plain string is drawn without the tick and has to bring any marker of its
  // own.
  return (
    <section className="grid items-center gap-8 lg:grid-cols-2 lg:gap-14">
      <div className={mergeClasses('flex flex-col items-start gap-4', isMirrored && 'lg:order-last')}>
        <div>
          <Eyebrow>{eyebrow}</Eyebrow>
          <h2 className="mt-1 text-[28px]">
            {heading[0]}
            <span className="block">{heading[1]}</span>
          </h2>
        </div>
        <p className="leading-relaxed text-kv-body">{text}</p>
        <ul className="grid gap-3 text-sm">
          {features.map((feature, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the features never change
            <li key={index} className="flex items-start gap-2.5">
              {typeof feature === 'string' && (
                <Check aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-kv-ok" />
              )}
              <span>{feature}</span>
            </li>
          ))}
        </ul>
        <Link to={link[1]} className={buttonClasses()}>
          {link[0]}
        </Link>
      </div>
      <Card tone="elevated" className="flex min-w-0 flex-col gap-4 text-sm">
        {children}
      </Card>
    </section>
  );
}

export const Eyebrow = ({ children }: { children: ReactNode }) => (
  <p className="text-[13px] font-medium text-kv-accent">{children}</p>
);

export const PanelHead = ({ title, state }: { title: string; state: string }) => (
  <div className="flex flex-wrap items-center justify-between gap-2">
    <p className="font-mono text-[13px]">{title}</p>
    <span className="text-[13px] text-kv-ok">{state}</span>
  </div>
);

/**
 * DemoLog looks up the class by the tone of a log line, so a tone that is added to LogLine needs
 * an entry here as well.
 */
const tones = {
  muted: 'text-kv-muted',
  accent: 'text-kv-info',
  work: 'text-kv-warn',
  success: 'text-kv-ok',
};

interface DemoLogProps {
  /**
   * The id is the React key of a line and must be unique within the list, also when two entries
   * share the same time.
   */
  entries: readonly { id: number; at: Date; entry: LogLine }[];
}

/** Who did what when, the newest at the bottom. */
export function DemoLog({ entries }: DemoLogProps) {
  // Nothing here sorts the entries, so the caller has to append the newest at the end. The height
  // is fixed and a longer log scrolls inside it, which keeps the panel from growing. An empty list
  // shows a placeholder line instead.
  return (
    <ol className="h-56 overflow-y-auto rounded-2xl bg-kv-soft p-4 font-mono text-xs leading-relaxed">
      {entries.length === 0 && <li className="text-kv-muted">Starting...</li>}
      {drawEach(entries, ({ id, at, entry: [actor, message, tone] }) => (
        <li key={id} className="wrap-anywhere">
          <time className="text-kv-muted">{clock(at)}</time> [{actor}]{' '}
          <span className={tones[tone]}>{message}</span>
        </li>
      ))}
    </ol>
  );
}

/**
 * With h23 the hours run from 00 to 23, so midnight is 00 rather than 24 or 12. The const
 * assertion keeps the literal types; as plain strings the options wouldn't fit the types of Intl.
 */
const clockParts = { hour: '2-digit', minute: '2-digit', second: '2-digit', hourCycle: 'h23' } as const;
/**
 * Defined below DemoLog, which works because it is called only during rendering, after the whole
 * module has run. The language is fixed to English.
 */
const clock = (at: Date) => formatParts(at, 'en', clockParts);
