import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useHasScreen } from '../../core/ui/controls/screens';
import { figureIn } from './figures';
import { type Tone, tones } from './tones';

export interface NumberCard<Answer> {
  label: string;
  figure: (answer: Answer) => ReactNode;
  /** A small line under the figure. */
  line?: (answer: Answer) => ReactNode;
  tone?: Tone;
  /** The page that a press opens. */
  to?: string;
  /** What a press does instead: it sets filters. */
  onPress?: () => void;
}

interface NumberCardsProps<Answer> {
  /** What the figures are read from. */
  of: Answer | undefined;
  cards: NumberCard<Answer>[];
}

/** Figures side by side: two in a row on a phone, four on a wide screen, or three where that fills the rows. */
export function NumberCards<Answer>({ of, cards }: NumberCardsProps<Answer>) {
  const inThrees = cards.length % 3 === 0 && cards.length % 4 !== 0;
  return (
    <div className={mergeClasses('grid grid-cols-2 gap-3', inThrees ? 'md:grid-cols-3' : 'md:grid-cols-4')}>
      {cards.map(({ figure, line, ...card }) => (
        <Card key={card.label} {...card} line={line && (of === undefined ? '' : line(of))}>
          {figureIn(of, figure)}
        </Card>
      ))}
    </div>
  );
}

interface CardProps extends Omit<NumberCard<never>, 'figure' | 'line'> {
  line: ReactNode;
  /** The figure. */
  children: ReactNode;
}

const look = 'flex min-w-0 flex-col rounded-2xl border border-kv-line bg-white px-4 py-3 text-left';
const pressable = `${look} transition-shadow hover:shadow-kv-float`;

function Card({ label, line, tone = 'ink', to, onPress, children }: CardProps) {
  const hasScreen = useHasScreen();
  const content = (
    <>
      <span className="text-[13px] text-kv-muted">{label}</span>
      <strong
        className={mergeClasses('text-lg font-semibold break-words sm:text-xl tabular-nums', tones[tone])}
      >
        {children}
      </strong>
      {/* It keeps its room while nothing is known. */}
      {line !== undefined && <span className="min-h-4 text-xs text-kv-muted">{line}</span>}
    </>
  );
  if (onPress) {
    return (
      <button type="button" onClick={onPress} className={pressable}>
        {content}
      </button>
    );
  }
  if (!to || !hasScreen(to)) return <div className={look}>{content}</div>;
  return (
    <Link to={to} className={pressable}>
      {content}
    </Link>
  );
}
