/*
 * Turns one listing into a `RecordCard` that links to the page of the service. Listings may arrive
 * with gaps, so values are first given defaults or fallbacks, and parts without content are left
 * out.
 */
import { path } from '../../../core/api/path';
import { Avatar } from '../../../core/ui/controls/Avatar';
import { Badge } from '../../../core/ui/controls/Card';
import { RecordCard } from '../../../core/ui/lists/RecordCard';
import { ProfileLink } from '../../../messages/people/PersonLink';
import type { SkillListing } from '../records';
import { readTags } from '../tags';

/** A listing as the market shows it. */
export function SkillCard({ skill }: { skill: SkillListing }) {
  const { id, title, shortDescription, description, slaDays = 0, viewCount = 0, favoriteCount = 0 } = skill;
  const seller = skill.skillUser ?? skill.user;
  // The price may be text or a number. '0.00', a missing price and unreadable text all become 0,
  // which shows no price; 12.5 shows as US$13.
  const price = Number(skill.price) || 0;
  // Shows at most four tags, so a listing with five leaves out the last.
  const tags = readTags(skill.tags).slice(0, 4);
  // In `facts`, a duration of 0 yields `false`, which the filter drops; the two counts are texts
  // and stay even at 0.
  return (
    <RecordCard
      to={path`/skills/${id}`}
      title={title}
      badges={price !== 0 && <span className="font-semibold tabular-nums">US${Math.round(price)}</span>}
      person={
        seller && (
          <ProfileLink user={seller} className="flex items-center gap-2 text-[13px]">
            <Avatar name={seller.username || 'U'} picture={seller.avatar} size={28} />
            <span className="min-w-0 truncate font-medium">{seller.username}</span>
          </ProfileLink>
        )
      }
      text={shortDescription || description || 'No Description'}
      facts={[`👁 ${viewCount}`, `❤ ${favoriteCount}`, slaDays > 0 && `⏱ ${slaDays}days`].filter(Boolean)}
      open="I Want to Hire"
      wideOpen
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
