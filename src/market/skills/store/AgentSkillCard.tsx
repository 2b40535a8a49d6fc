/*
 * Draws one package as a card that links to its own page, filling in or leaving out what the
 * record lacks. The short description wins; without it the long one goes through startOf and gets
 * dots even when it is short, so "Cut them" reads "Cut them...".
 */
import { BadgeCheck } from 'lucide-react';
import { path } from '../../../core/api/path';
import { Badge } from '../../../core/ui/controls/Card';
import { RecordCard } from '../../../core/ui/lists/RecordCard';
import { startOf } from '../../../core/ui/texts/wording';
import type { AgentSkillPackage } from '../records';
import { readTags } from '../tags';
import { packageIcon } from './packageCategories';
import { isPriced, ratingOf } from './packages';

/** A package as the catalogue shows it. */
export function AgentSkillCard({ skill }: { skill: AgentSkillPackage }) {
  // A record without an installCount reads "📥 0".
  const { id, name, nameEn, isOfficial, shortDescription, description, installCount = 0, price } = skill;
  // The card shows the first three tags at most, and the row is left out when readTags finds none,
  // as with null.
  const tags = readTags(skill.tags).slice(0, 3);
  return (
    <RecordCard
      to={path`/agent-skills-store/${id}`}
      icon={packageIcon(skill)}
      title={name}
      subtitle={nameEn}
      badges={Boolean(isOfficial) && <BadgeCheck aria-label="Official" className="size-5 text-kv-info" />}
      text={shortDescription || (description && `${startOf(description, 80)}...`)}
      facts={[`⭐ ${ratingOf(skill)}`, `📥 ${installCount}`]}
      actions={
        <span className="text-sm font-semibold text-kv-ink">{isPriced(skill) ? `${price}USD` : ' fee'}</span>
      }
    >
      {tags.length > 0 && (
        <div className="flex flex-wrap gap-1.5">
          {tags.map((tag) => (
            <Badge key={tag}>{tag}</Badge>
          ))}
        </div>
      )}
    </RecordCard>
  );
}
