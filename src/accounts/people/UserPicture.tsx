/*
 * Draws a user as a round image when an avatar address exists, and otherwise as a circle with one
 * letter.
 */
import { toNativeApiUrl } from '../../core/native/clientPlatform';
import { mergeClasses } from '../../core/ui/mergeClasses';

interface UserPictureProps {
  user: { username?: string; avatar?: string };
  size: number;
  className?: string;
}

/** A person's round picture, or the first letter of the name. */
export function UserPicture({ user: { username = '', avatar }, size, className }: UserPictureProps) {
  const round = mergeClasses('shrink-0 rounded-full bg-kv-ai-bg', className);
  if (avatar) {
    return (
      <img
        src={toNativeApiUrl(avatar)}
        alt={username}
        style={{ width: size, height: size }}
        className={mergeClasses(round, 'object-cover')}
      />
    );
  }
  // Spreading the name splits it by code point, so an emoji at the start stays whole. An empty
  // name gives 'U'. The letter scales with the circle: size 50 gives 21px.
  return (
    <span
      style={{ width: size, height: size, fontSize: size * 0.42 }}
      className={mergeClasses(
        round,
        'inline-flex items-center justify-center font-semibold text-kv-accent select-none',
      )}
    >
      {([...username][0] ?? 'U').toUpperCase()}
    </span>
  );
}
