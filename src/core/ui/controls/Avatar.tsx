import { useState } from 'react';
import { toNativeApiUrl } from '../../native/clientPlatform';
import { mergeClasses } from './mergeClasses';
import { AiAvatar } from './pictures';

interface AvatarProps {
  name: string;
  picture?: string | undefined;
  isAgent?: boolean;
  size?: number;
}

/** The round picture of a person or an assistant; without one, an initial or the brand's symbol. */
export function Avatar({ name, picture, isAgent = false, size = 32 }: AvatarProps) {
  // Keeps the address that failed instead of a flag, so another `picture` is tried at once without
  // any reset.
  const [broken, setBroken] = useState<string>();
  if (picture && picture !== broken) {
    return (
      <img
        src={toNativeApiUrl(picture)}
        alt={name}
        width={size}
        height={size}
        style={{ width: size, height: size }}
        onError={() => setBroken(picture)}
        className={mergeClasses('shrink-0 rounded-full object-cover', isAgent ? 'bg-kv-ai-bg' : 'bg-kv-chip')}
      />
    );
  }
  if (isAgent) return <AiAvatar size={size} />;
  // Spreading splits the name by code points, so an emoji in front isn't cut in half. An empty
  // name leaves the disc blank.
  return (
    <span
      aria-hidden="true"
      style={{ width: size, height: size, fontSize: size * 0.42 }}
      className="inline-flex shrink-0 items-center justify-center rounded-full bg-kv-ink font-semibold text-white select-none"
    >
      {[...name][0]?.toUpperCase()}
    </span>
  );
}
