import { createContext, useContext } from 'react';
import { type Language, textIn } from '../../core/session/texts';

/** What the page speaks, whatever the operator's own language is. */
export const ConsoleLanguage = createContext<Language>('zh');

/** The kit's own texts on a page: `t('Retry', '重试')`. */
export const useConsoleText = () => textIn(useContext(ConsoleLanguage));
