import { useMediaQuery } from '../../../core/ui/useMediaQuery';

/** The window is as narrow as a phone's. */
export const useIsNarrow = () => useMediaQuery('(max-width: 767px)');
