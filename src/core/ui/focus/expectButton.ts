import { ApiError } from '../../api/errors';
import { isTouch } from '../controls/useIsTouch';
import { putKeyboardAway, wasReturn } from './focusKeeper';

/**
 * For what moves money, or says where it goes. On a touch screen people put the keyboard away with Return: it does that,
 * and calls off the rest.
 */
export function expectButton() {
  if (!isTouch() || !wasReturn()) return;
  putKeyboardAway();
  throw new ApiError({ lost: 'cancelled' });
}
