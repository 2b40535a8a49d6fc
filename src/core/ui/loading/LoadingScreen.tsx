/*
 * Fills the screen with the mark and one line of text, and reads the language straight from
 * storage instead of through a hook.
 */
import { readStored } from '../../session/storage';

/** A whole page that waits. */
export function LoadingScreen({ message }: { message?: string }) {
  // An empty `message` stays empty; any stored language but `zh` gives English.
  const text = message ?? (readStored('language') === 'zh' ? '正在加载…' : 'Loading…');
  return (
    <div
      role="status"
      aria-live="polite"
      className="kovalo-loading flex min-h-dvh items-center justify-center bg-white"
    >
      <div className="kovalo-loading-content flex flex-col items-center gap-3.5">
        <img
          src="/kovalo/loading-sheen.svg"
          alt=""
          width={64}
          height={64}
          draggable={false}
          className="kovalo-loading-logo select-none"
        />
        <p className="text-[13px] text-kv-muted">{text}</p>
      </div>
    </div>
  );
}
