import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { buttonClasses } from '../controls/Button';
import { Card } from '../controls/Card';
import { mergeClasses } from '../controls/mergeClasses';
import { useHasScreen } from '../controls/screens';

interface RecordCardProps {
  /** Where the whole card leads; nowhere while there is no such screen. */
  to: string | undefined;
  /** An emoji or a picture before the title. */
  icon?: ReactNode;
  title: ReactNode;
  titleLines?: 2 | 3;
  /** A line below the title. */
  subtitle?: ReactNode;
  /** Beside the title: states, a price, a heart. */
  badges?: ReactNode;
  /** Whose record it is; they keep their own card or link. */
  person?: ReactNode;
  text?: ReactNode;
  /** How much of the text shows. */
  lines?: 1 | 2 | 3;
  /** Short pieces on one line, which wraps. */
  facts?: readonly ReactNode[];
  /** Whatever else the record shows, between its text and the facts. */
  children?: ReactNode;
  /** The text of what looks like a button: "View". A press goes through it to the card's link. */
  open?: string;
  /** That button takes a line of its own. */
  wideOpen?: boolean;
  /** Buttons and links with an action of their own. */
  actions?: ReactNode;
}

const clamps = { 1: 'line-clamp-1', 2: 'line-clamp-2', 3: 'line-clamp-3' };

/** Lifts controls above the link that covers the card. */
const ownControls = '[&_:is(a,button)]:relative [&_:is(a,button)]:z-1';

/** An entry of a list as a card that is one link. */
export function RecordCard({
  to,
  icon,
  title,
  titleLines = 2,
  subtitle,
  badges,
  person,
  text,
  lines = 2,
  facts = [],
  children,
  open,
  wideOpen = false,
  actions,
}: RecordCardProps) {
  const hasScreen = useHasScreen();
  const leads = to !== undefined && hasScreen(to);
  return (
    <Card
      as="article"
      className={mergeClasses(
        'relative flex h-full flex-col gap-3 transition-shadow',
        leads && 'hover:shadow-kv-float',
      )}
    >
      <div className="flex flex-wrap items-start gap-x-3 gap-y-2">
        {icon && (
          <span aria-hidden="true" className="text-2xl leading-none">
            {icon}
          </span>
        )}
        <div className="min-w-3/5 flex-1">
          <h3 className={mergeClasses('wrap-anywhere', clamps[titleLines])}>
            {leads ? (
              <Link
                to={to}
                className="outline-none after:absolute after:inset-0 after:rounded-3xl focus-visible:outline-none focus-visible:after:outline-2 focus-visible:after:outline-offset-2 focus-visible:after:outline-kv-ink"
              >
                {title}
              </Link>
            ) : (
              title
            )}
          </h3>
          {subtitle && <p className="mt-0.5 text-[13px] wrap-anywhere text-kv-muted">{subtitle}</p>}
        </div>
        {badges && (
          <div className={mergeClasses('flex max-w-full flex-wrap items-center gap-1.5', ownControls)}>
            {badges}
          </div>
        )}
      </div>
      {person && <div className="relative z-1 w-fit max-w-full">{person}</div>}
      {text && <p className={mergeClasses('text-sm wrap-anywhere text-kv-body', clamps[lines])}>{text}</p>}
      {children && <div className={ownControls}>{children}</div>}
      {(facts.length > 0 || open || actions) && (
        <div className="mt-auto flex flex-wrap items-center gap-x-4 gap-y-2 pt-1 text-[13px] text-kv-muted">
          {facts.map((fact, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the facts of a record keep their order
            <span key={index} className="wrap-anywhere">
              {fact}
            </span>
          ))}
          <div
            className={mergeClasses('ml-auto flex flex-wrap items-center gap-2 empty:hidden', ownControls)}
          >
            {actions}
            {open && leads && !wideOpen && (
              <span aria-hidden="true" className={`${buttonClasses('outline', 'sm')} pointer-events-none`}>
                {open}
              </span>
            )}
          </div>
          {open && leads && wideOpen && (
            <span
              aria-hidden="true"
              className={`${buttonClasses('secondary')} pointer-events-none mt-1 w-full`}
            >
              {open}
            </span>
          )}
        </div>
      )}
    </Card>
  );
}
