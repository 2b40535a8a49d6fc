/*
 * Draws the brand's pictures from fixed addresses. The avatar is a round frame around the symbol,
 * and the other pictures are plain images. The wordmark alone has a text for screen readers; the
 * rest are decoration, with an empty `alt` or hidden.
 */
import { mergeClasses } from './mergeClasses';

const symbol = '/kovalo/brand/kovalo-symbol-gradient.svg';

export function Wordmark({ height = 32, className }: { height?: number; className?: string }) {
  // Keeps the proportion of 27 to 7: the default height of 32 gives a width of about 123.
  return (
    <img
      src="/kovalo/brand/kovalo-logo-horizontal-wordmark.svg"
      alt="Kovalo"
      width={(height * 27) / 7}
      height={height}
      className={className}
    />
  );
}

export function BrandSymbol({ size }: { size: number }) {
  return <img src={symbol} alt="" width={size} height={size} />;
}

type EzuMood = 'cheer' | 'curious' | 'focused' | 'happy' | 'love' | 'question' | 'smile' | 'surprised';

/** The mascot. */
export function EzuSystemImage({ mood = 'happy', className }: { mood?: EzuMood; className?: string }) {
  // The mood is part of the file name, so a new one needs a picture named after it.
  return (
    <img
      src={`/kovalo/ezu/ezu-${mood}.webp`}
      alt=""
      width={80}
      height={80}
      className={mergeClasses('mx-auto size-20 object-contain motion-reduce:animate-none', className)}
    />
  );
}

/** The assistant where it has no picture of its own. */
export function AiAvatar({ size = 36, className }: { size?: number; className?: string }) {
  // The symbol takes 58 per cent of the circle: 36 gives 20.88, rounded to 21.
  return (
    <span
      aria-hidden="true"
      style={{ width: size, height: size }}
      className={mergeClasses(
        'inline-flex shrink-0 items-center justify-center rounded-full bg-kv-ai-bg',
        className,
      )}
    >
      <BrandSymbol size={Math.round(size * 0.58)} />
    </span>
  );
}
