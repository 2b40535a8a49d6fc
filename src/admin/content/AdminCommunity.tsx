import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../core/api/logFailure';
import { LoadingLine } from '../../core/ui/LoadingLine';
import { AdminPage } from '../kit/AdminPage';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { NumberCards } from '../kit/NumberCards';
import { PageCards } from '../kit/PageCards';
import { communityAdminApi } from './communityAdminApi';

/** The forum in figures, and the way to the pages that keep it in order. */
export function AdminCommunity() {
  const query = useQuery({
    queryKey: ['console community'],
    queryFn: () => communityAdminApi.getStats().catch(logFailure('加载统计数据失败:')),
  });
  const { totalPosts = 0, totalComments = 0, pendingReports = 0, todayPosts = 0 } = query.data ?? {};
  return (
    <AdminPage title="社区管理" line="管理帖子、评论、分类和举报">
      <FirstLoadFailure of={query} />
      {query.isFetching ? (
        <LoadingLine>加载中...</LoadingLine>
      ) : (
        <NumberCards
          cards={[
            { label: '总帖子数', figure: totalPosts },
            { label: '总评论数', figure: totalComments },
            { label: '待处理举报', figure: pendingReports, tone: 'warn' },
            { label: '今日新增帖子', figure: todayPosts, tone: 'ok' },
          ]}
        />
      )}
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
