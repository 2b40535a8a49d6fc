import { type Language, textIn } from '../core/session/texts';
import { Badge } from '../core/ui/controls/Card';
import type { CustomKeyStatus } from './records';
import { CUSTOM_KEY_STATUS_LABELS, statusLabel } from './words';

interface StatusBadgeProps {
  status: CustomKeyStatus;
  /** The words of its kind; without them, those of an own key. */
  labels?: typeof CUSTOM_KEY_STATUS_LABELS;
  language: Language;
}

/** How the AI computer last found a key, a mailbox or an outside account. */
export function StatusBadge({ status, labels = CUSTOM_KEY_STATUS_LABELS, language }: StatusBadgeProps) {
  const [tone, ...label] = statusLabel(status, labels);
  return <Badge tone={tone}>{textIn(language)(...label)}</Badge>;
}
