import { type ComponentProps, useContext } from 'react';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { ConsoleLanguage } from './consoleLanguage';

/** In the console's language. */
export const ConsoleUnsavedNote = ({ of }: Pick<ComponentProps<typeof UnsavedNote>, 'of'>) => (
  <UnsavedNote of={of} language={useContext(ConsoleLanguage)} />
);
