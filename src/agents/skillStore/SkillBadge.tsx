import { Check } from 'lucide-react';
import { useChatText } from '../../chat/view/openChat';
import { Badge } from '../../core/ui/controls/Card';
import { labelOf } from '../../core/ui/texts/labels';
import { SKILL_RISK_LABELS } from './skills';

/** How far a skill can be trusted: the platform has read it, or else how risky its check found it. */
export function SkillBadge({ reviewed, risk }: { reviewed?: boolean; risk?: string }) {
  const t = useChatText();
  if (reviewed) {
    return (
      <Badge tone="ok">
        <Check aria-hidden="true" className="mr-1 inline size-3.5 align-[-2px]" />
        {t('Kovalo reviewed', 'Kovalo 已审核')}
      </Badge>
    );
  }
  const label = labelOf(SKILL_RISK_LABELS, risk, 'itself');
  return label && <Badge tone={label.tone}>{t(...label.text)}</Badge>;
}
