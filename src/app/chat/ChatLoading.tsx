import { KovaloSpinner } from '../../core/ui/loading/Spinner';

/** Something of the chat is on its way. */
export const ChatLoading = () => (
  <div role="status" className="flex size-full flex-col items-center justify-center gap-3 text-kv-muted">
    <KovaloSpinner size={40} />
    <p className="text-[13px]">Loading...</p>
  </div>
);
