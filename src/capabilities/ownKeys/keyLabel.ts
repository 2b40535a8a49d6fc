import type { Language } from '../../core/session/texts';
import type { CustomKeyState, ProviderOption } from '../records';

/** A provider's name in the panel's language, where it has one. */
export const providerLabel = (
  { label, labelZh }: Pick<ProviderOption, 'label' | 'labelZh'>,
  language: Language,
) => (language === 'zh' && labelZh) || label;

/** The provider and the model of an own key. */
export const keyLabel = (
  { providerLabel: label, providerLabelZh: labelZh, model }: CustomKeyState,
  language: Language,
) => [providerLabel({ label, labelZh }, language), model].filter(Boolean).join(' ');
