import { createContext, useContext } from 'react';

/** Tells whether an address has a screen in this build. The application's route table answers. */
export const ScreensContext = createContext<(address: string) => boolean>(() => true);

/** Gives that function: links stand only where they lead somewhere. */
export const useHasScreen = () => useContext(ScreensContext);
