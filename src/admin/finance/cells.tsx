import { Badge, type BadgeTone } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { PageLink } from '../kit/PageLink';
import { SmallLine } from '../kit/SmallLine';
import { type Tone, tones } from '../kit/tones';

export type Id = number | string;

interface UserLinkProps {
  id?: Id;
  name?: string | null;
  /** What stands before the id of somebody without a name. */
  as?: string;
}

export const UserLink = ({ id, name, as = '用户' }: UserLinkProps) => (
  <PageLink to={`/admin/users/${id}`}>{name || `${as}${id}`}</PageLink>
);

/** Somebody with an address, in a table. */
export const UserCell = ({ email, ...user }: UserLinkProps & { email?: string }) => (
  <>
    <UserLink {...user} />
    <SmallLine>{email}</SmallLine>
  </>
);

/** An amount in the colour of its ledger. */
export const Money = ({ tone, children }: { tone: Tone; children: string }) => (
  <span className={mergeClasses('font-medium', tones[tone])}>{children}</span>
);

export type StatusLabels = Record<string, readonly [label: string, tone: BadgeTone]>;

interface StatusBadgeProps {
  of: StatusLabels;
  value: string | null | undefined;
  /** How every other value looks; one without a label is shown itself. */
  other: readonly [label: string | undefined, tone: BadgeTone];
}

export function StatusBadge({ of, value, other }: StatusBadgeProps) {
  const key = value ?? '';
  const [label = key, tone] = (Object.hasOwn(of, key) && of[key]) || other;
  return label && <Badge tone={tone}>{label}</Badge>;
}
