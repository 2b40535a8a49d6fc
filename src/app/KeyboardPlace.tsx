import { useEffect } from 'react';
import { keepFocus } from '../core/ui/focus/focusKeeper';
import { useNewPage } from './useNewPage';

/** Keeps the keyboard's place, on a page and from one to the next. */
export function KeyboardPlace() {
  useEffect(keepFocus, []);
  useNewPage();
  return null;
}
