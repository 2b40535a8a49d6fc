/*
 * Draws what a team space remembers and how its people and agents relate, one card for each
 * record. Both cards only display the record they are given: they load nothing and keep no state.
 * `Entity` is the small badge that a relationship uses for either of its ends.
 */
import { tagsIn } from '../../../core/records';
import { Badge } from '../../../core/ui/controls/Card';
import { shanghaiTime } from '../../kit/formats';
import type { AdminTeamMemory, TeamRelationship } from './records';

/** Something that the space remembers. */
export function MemoryCard({ memory }: { memory: AdminTeamMemory }) {
  // A type other than `long` is shown as short-term. Importance falls back to a dash only when it
  // is null or undefined, so a 0 is still shown, while an empty summary or creator name becomes a
  // dash as well. `!!` on `isPinned` matters if it comes as a number, since React would print a
  // bare 0. The tags serve as React keys and so should not repeat within one memory.
  const { memoryType, importance, isPinned, summary, content, memoryTags, creator, createdAt } = memory;
  return (
    <div className="flex flex-col gap-2 break-words">
      <p className="flex items-center gap-2 text-[13px] text-kv-muted">
        {memoryType === 'long' ? <Badge tone="info">长期记忆</Badge> : <Badge>短期记忆</Badge>}
        {`重要度: ${importance ?? '-'}`}
        {!!isPinned && <span>📌</span>}
      </p>
      <p className="text-kv-muted">摘要: {summary || '-'}</p>
      <p className="whitespace-pre-wrap">{content}</p>
      <p className="flex flex-wrap gap-1 empty:hidden">
        {tagsIn(memoryTags).map((tag) => (
          <Badge key={tag}>{tag}</Badge>
        ))}
      </p>
      <p className="text-xs text-kv-muted">
        {`创建者: ${creator?.username || '-'} | ${shanghaiTime(createdAt) || '-'}`}
      </p>
    </div>
  );
}

/** What two people or agents are to each other. */
export function RelationshipCard({ relationship }: { relationship: TeamRelationship }) {
  // The arrow runs from A to B, so swapping the two changes what the card says. The line with the
  // context is left out when there is none.
  const { entityAName, entityAType, entityBName, entityBType, strength } = relationship;
  return (
    <div className="flex flex-col gap-2 break-words">
      <p className="flex flex-wrap items-center gap-2">
        <Entity name={entityAName} type={entityAType} />→<Entity name={entityBName} type={entityBType} />
        <span className="ml-auto text-[13px] text-kv-muted">强度: {strength}</span>
      </p>
      <p>关系: {relationship.relationshipType}</p>
      {relationship.context && <p className="text-kv-muted">上下文: {relationship.context}</p>}
    </div>
  );
}

/**
 * Only `human` gets the `info` tone; every other type, a missing one included, is coloured like an
 * agent.
 */
const Entity = ({ name, type }: { name: string | undefined; type: string | undefined }) => (
  <Badge tone={type === 'human' ? 'info' : 'ok'}>{name}</Badge>
);
