import { type ComponentProps, useContext } from 'react';
import { UnsavedNote as Note } from '../../core/ui/controls/UnsavedNote';
import { PageLanguage } from './pageLanguage';

/** In the console's language. */
export const UnsavedNote = ({ of }: Pick<ComponentProps<typeof Note>, 'of'>) => (
  <Note of={of} language={useContext(PageLanguage)} />
);
