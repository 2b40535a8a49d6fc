/*
 * Defines the columns for the members and the commitments of a space. Each cell takes the fields
 * it needs from a row and falls back to a dash or a default badge when they are absent. Roles and
 * statuses are looked up in tables of label and tone, so a value that has no entry still gets a
 * badge.
 */
import { listOf } from '../../../core/records';
import { Badge, type BadgeTone } from '../../../core/ui/controls/Card';
import type { Column } from '../../kit/AdminTable';
import { shanghaiTime } from '../../kit/formats';
import type { AdminTeamCommitment, AdminTeamMember } from './records';

/** A label with the tone of its badge, by value. */
type Badges = Record<string, readonly [label: string, tone: BadgeTone]>;

/**
 * Only the roles that stand out are listed. Everyone else, including a member without a role,
 * becomes a neutral 成员 in the role column.
 */
const roles: Badges = { owner: ['群主', 'error'], admin: ['管理员', 'warn'] };

/**
 * With 8 topics, `Topics` draws 6 badges and then "+2"; with exactly 6 there is no such remainder.
 */
const shownTopics = 6;

export const memberColumns: Column<AdminTeamMember>[] = [
  { head: '类型', cell: ({ memberType }) => (memberType === 'human' ? '用户' : 'Agent') },
  { head: '用户名', cell: ({ user, agentId }) => user?.username || agentId || '-' },
  { head: '邮箱', cell: ({ user }) => user?.email || '-' },
  {
    head: '角色',
    cell: ({ role = '' }) => {
      // A missing role has become '' by now, which has no entry and so takes the default pair.
      const [label, tone] = roles[role] ?? ['成员', 'neutral'];
      return <Badge tone={tone}>{label}</Badge>;
    },
  },
  { head: '昵称', cell: ({ nickname }) => nickname || '-' },
  { head: '关注话题', whole: true, cell: (member) => <Topics of={member} /> },
  { head: '加入时间', cell: ({ joinedAt }) => shanghaiTime(joinedAt) || '-' },
];

/**
 * People get a dash whatever their record holds, since topics belong to agents. The entries are
 * turned into strings because the field is `unknown` and each one serves as both key and text.
 */
function Topics({ of: { memberType, agentFocusTopics } }: { of: AdminTeamMember }) {
  const topics = memberType === 'human' ? [] : listOf(agentFocusTopics).map(String);
  if (topics.length === 0) return '-';
  return (
    <div className="flex flex-wrap items-center gap-1">
      {topics.slice(0, shownTopics).map((topic) => (
        <Badge key={topic}>{topic}</Badge>
      ))}
      {topics.length > shownTopics && `+${topics.length - shownTopics}`}
    </div>
  );
}

/**
 * There is no entry for a commitment that is still open: a missing or different status is shown as
 * 进行中 in the warning tone.
 */
const commitmentStatuses: Badges = {
  done: ['已完成', 'ok'],
  overdue: ['已逾期', 'error'],
  cancelled: ['已取消', 'neutral'],
};

export const commitmentColumns: Column<AdminTeamCommitment>[] = [
  { head: '内容', whole: true, cell: ({ content }) => content },
  { head: '负责人', cell: ({ assigneeName, assignee }) => assigneeName || assignee?.username || '-' },
  { head: '截止时间', cell: ({ dueDate }) => shanghaiTime(dueDate) || '-' },
  {
    head: '状态',
    cell: ({ status = '' }) => {
      const [label, tone] = commitmentStatuses[status] ?? ['进行中', 'warn'];
      return <Badge tone={tone}>{label}</Badge>;
    },
  },
  { head: '创建时间', cell: ({ createdAt }) => shanghaiTime(createdAt) || '-' },
];
