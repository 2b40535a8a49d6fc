/*
 * Shows a rating out of five, as one labelled picture without `onPick` and as five buttons with
 * it. Both ways draw their stars with the same function, so the same comparison lights them.
 */
import { Star } from 'lucide-react';

const five = [1, 2, 3, 4, 5];

interface StarsProps {
  /** How many of the five are lit. */
  value: number;
  /** Whoever may choose presses a star. */
  onPick?: (stars: number) => void;
}

export function Stars({ value, onPick }: StarsProps) {
  // A `value` of 3.5 lights places 1 to 3 and leaves 4 dark: there are no half stars.
  const star = (place: number) => (
    <Star
      aria-hidden="true"
      size={onPick ? 28 : 16}
      className={place <= value ? 'fill-kv-warn text-kv-warn' : 'text-kv-faint'}
    />
  );
  if (!onPick) {
    return (
      <span role="img" aria-label={`${value} of 5 stars`} className="inline-flex gap-0.5">
        {five.map((place) => (
          <span key={place}>{star(place)}</span>
        ))}
      </span>
    );
  }
  // Every star up to `value` is lit, but only the button equal to it counts as pressed.
  return (
    <fieldset aria-label="Rating" className="inline-flex">
      {five.map((place) => (
        <button
          key={place}
          type="button"
          aria-label={place === 1 ? '1 star' : `${place} stars`}
          aria-pressed={place === value}
          onClick={() => onPick(place)}
          className="kovalo-reach rounded-full p-1"
        >
          {star(place)}
        </button>
      ))}
    </fieldset>
  );
}
