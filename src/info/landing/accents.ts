export type Accent = 'cyan' | 'yellow' | 'purple' | 'pink' | 'green';

interface AccentLook {
  /** The border, with a stripe at the left. */
  card: string;
  text: string;
  button: string;
}

/** The colours that tell the cards of the landing page apart. */
export const accentColours: Record<Accent, AccentLook> = {
  cyan: {
    card: 'border-l-4 border-l-kv-info hover:border-kv-info',
    text: 'text-kv-info',
    button: 'bg-kv-info-bg text-kv-info',
  },
  yellow: {
    card: 'border-l-4 border-l-kv-warn hover:border-kv-warn',
    text: 'text-kv-warn',
    button: 'bg-kv-warn-bg text-kv-warn',
  },
  purple: {
    card: 'border-l-4 border-l-kv-accent hover:border-kv-accent',
    text: 'text-kv-accent',
    button: 'bg-kv-accent-bg text-kv-accent',
  },
  pink: {
    card: 'border-l-4 border-l-kv-err hover:border-kv-err',
    text: 'text-kv-err',
    button: 'bg-kv-err-bg text-kv-err',
  },
  green: {
    card: 'border-l-4 border-l-kv-ok hover:border-kv-ok',
    text: 'text-kv-ok',
    button: 'bg-kv-ok-bg text-kv-ok',
  },
};
