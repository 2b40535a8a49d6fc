/*
 * Turns a risk value into a toned badge, handing labelOf the raw value or a dash as a fallback,
 * with a filled style for blocked packages.
 */
import { Badge } from '../../../core/ui/controls/Card';
import { labelOf } from '../../../core/ui/texts/labels';
import { CATALOG_RISK_LABEL } from './catalog';

/** How risky the safety check found a package. */
export function RiskBadge({ risk }: { risk: string | undefined }) {
  const { text, tone } = labelOf(CATALOG_RISK_LABEL, risk, ['—', risk || '—']);
  return (
    <Badge tone={tone} className={risk === 'blocked' ? 'bg-kv-err text-white' : undefined}>
      {text[1]}
    </Badge>
  );
}
