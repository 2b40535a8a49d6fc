/*
 * Lists each entry of memoryTypes as an option: its key becomes the value, and t picks the label
 * from the English and Chinese pair. A caller's props are spread after compact, so they can
 * override it.
 */
import type { ComponentProps } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { Select } from '../../core/ui/controls/fields';
import { memoryTypes } from './memoryCards';

/** Chooses a type of memory; other options come first. */
export function TypeSelect({ children, ...rest }: ComponentProps<typeof Select>) {
  const t = useChatText();
  return (
    <Select compact {...rest}>
      {children}
      {Object.entries(memoryTypes).map(([type, [english, chinese]]) => (
        <option key={type} value={type}>
          {t(english, chinese)}
        </option>
      ))}
    </Select>
  );
}
