/*
 * Draws two containers, a card and a small badge, that look up their colours by `tone` and pass
 * other props on to their element. The tone types come from the keys of the tables, so a new tone
 * needs just an entry.
 */
import type { ComponentProps, ElementType } from 'react';
import { mergeClasses } from './mergeClasses';

const cardTones = {
  bordered: 'border border-kv-line bg-white',
  soft: 'bg-kv-soft',
  elevated: 'border border-kv-line bg-white shadow-kv-float',
};

interface CardProps extends ComponentProps<'div'> {
  as?: ElementType;
  tone?: keyof typeof cardTones;
}

/**
 * Renamed to `Element` because JSX takes a lower-case name for a literal tag.
 */
export function Card({ as: Element = 'div', tone = 'bordered', className, ...rest }: CardProps) {
  return <Element className={mergeClasses('rounded-3xl p-5 sm:p-6', cardTones[tone], className)} {...rest} />;
}

const badgeTones = {
  info: 'bg-kv-info-bg text-kv-info',
  ok: 'bg-kv-ok-bg text-kv-ok',
  warn: 'bg-kv-warn-bg text-kv-warn',
  error: 'bg-kv-err-bg text-kv-err',
  accent: 'bg-kv-accent-bg text-kv-accent',
  neutral: 'bg-kv-neutral-bg text-kv-neutral',
  ink: 'bg-kv-ink text-white',
};

export type BadgeTone = keyof typeof badgeTones;

interface BadgeProps extends ComponentProps<'span'> {
  tone?: BadgeTone;
  dot?: boolean;
}

/**
 * The text has a span of its own that cuts it with an ellipsis, while the dot keeps its size. The
 * dot takes the badge's text colour and is hidden from screen readers, so the text has to carry
 * the meaning.
 */
export function Badge({ tone = 'neutral', dot = false, className, children, ...rest }: BadgeProps) {
  return (
    <span
      className={mergeClasses(
        'inline-flex h-6 max-w-full items-center gap-1.5 rounded-full px-2.5 text-xs font-medium whitespace-nowrap',
        badgeTones[tone],
        className,
      )}
      {...rest}
    >
      {dot && <span aria-hidden="true" className="size-1.5 shrink-0 rounded-full bg-current" />}
      <span className="truncate">{children}</span>
    </span>
  );
}
