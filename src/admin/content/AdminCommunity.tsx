/*
 * Shows the forum's key figures and links to the pages for posts, categories and reports. One
 * query fetches the figures, and `Loaded` stands between it and the cards, so they are drawn from
 * an answer and not from an empty start.
 */
import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../core/api/logFailure';
import { AdminPage } from '../kit/AdminPage';
import { Loaded } from '../kit/Loaded';
import { type NumberCard, NumberCards } from '../kit/NumberCards';
import { PageCards } from '../kit/PageCards';
import { type CommunityStats, communityAdminApi } from './communityAdminApi';

/**
 * Each figure has its own default, so one that the answer lacks shows 0 without touching the
 * others. Defaults apply to undefined, not to null.
 */
const cards: NumberCard<CommunityStats>[] = [
  { label: '总帖子数', figure: ({ totalPosts = 0 }) => totalPosts },
  { label: '总评论数', figure: ({ totalComments = 0 }) => totalComments },
  { label: '待处理举报', figure: ({ pendingReports = 0 }) => pendingReports, tone: 'warn' },
  { label: '今日新增帖子', figure: ({ todayPosts = 0 }) => todayPosts, tone: 'ok' },
];

/** The forum in figures, and the way to the pages that keep it in order. */
export function AdminCommunity() {
  const query = useQuery({
    queryKey: ['console community'],
    queryFn: () => communityAdminApi.getStats().catch(logFailure('加载统计数据失败:')),
  });
  return (
    <AdminPage title="社区管理" line="管理帖子、评论、分类和举报">
      <Loaded of={query}>{(stats) => <NumberCards of={stats} cards={cards} />}</Loaded>
      <h2 className="text-base">快捷操作</h2>
      <PageCards
        cards={[
          ['📝', '帖子管理', '查看和管理所有帖子', '/admin/community/posts'],
          ['📁', '分类管理', '创建和编辑分类', '/admin/community/categories'],
          ['🚨', '举报处理', '处理用户举报', '/admin/community/reports'],
        ]}
      />
    </AdminPage>
  );
}
