import { RefreshCw } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';

interface RefreshButtonProps {
  loading: boolean;
  onPress: () => void;
  children: ReactNode;
}

/** Loads a list anew. It keeps the keyboard while the list is on its way, which it is every minute. */
export const RefreshButton = ({ loading, onPress, children }: RefreshButtonProps) => (
  <Button variant="outline" size="sm" aria-disabled={loading} onClick={() => !loading && onPress()}>
    <RefreshCw aria-hidden="true" className={mergeClasses('size-4', loading && 'animate-spin')} />
    {children}
  </Button>
);
