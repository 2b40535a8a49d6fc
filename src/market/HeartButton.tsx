/*
 * Renders a heart as a toggle whose label, pressed state and fill all follow isFavorite; it keeps
 * no state, so the caller has to change that value after a click.
 */
import { Heart } from 'lucide-react';
import { IconButton } from '../core/ui/controls/Button';

interface HeartButtonProps {
  isFavorite: boolean;
  disabled: boolean;
  onClick: () => unknown;
  className?: string;
}

/** Makes something a favorite, or no longer one. */
export const HeartButton = ({ isFavorite, ...rest }: HeartButtonProps) => (
  <IconButton label={isFavorite ? 'Remove from Favorites' : 'Favorite'} aria-pressed={isFavorite} {...rest}>
    <Heart aria-hidden="true" className={isFavorite ? 'size-5 fill-kv-err text-kv-err' : 'size-5'} />
  </IconButton>
);
