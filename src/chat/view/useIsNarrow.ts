import { useMediaQuery } from '../../core/ui/controls/useMediaQuery';

/** The window is as narrow as a phone's: below the width that the classes call `md`. */
export const useIsNarrow = () => useMediaQuery('(width < 48rem)');
