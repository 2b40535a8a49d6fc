import { useContext } from 'react';
import { UnsavedNote as Note } from '../../core/ui/controls/UnsavedNote';
import { PageLanguage } from './pageLanguage';

interface UnsavedNoteProps {
  of: { isFound: boolean; forget: () => void };
}

/** In the console's language. */
export const UnsavedNote = ({ of: { isFound, forget } }: UnsavedNoteProps) => (
  <Note of={{ isFound, forgetFound: forget }} language={useContext(PageLanguage)} />
);
