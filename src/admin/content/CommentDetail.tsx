import { type QueryKey, useQuery } from '@tanstack/react-query';
import { useNavigate } from 'react-router';
import { reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { isRecord } from '../../core/records';
import { buttonClasses } from '../../core/ui/Button';
import { Badge } from '../../core/ui/Card';
import { DetailRows } from '../../core/ui/DetailRows';
import { LoadFailure } from '../../core/ui/LoadFailure';
import { LoadingLine } from '../../core/ui/LoadingLine';
import { ScreenLink } from '../../core/ui/ScreenLink';
import { ActionButton } from '../kit/ActionButton';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { deleteEach } from '../kit/deleteEach';
import { FormSection } from '../kit/FormSection';
import { useKeptFocus } from '../kit/useKeptFocus';
import { commentTones, likesOf, type ModeratedComment } from './comments';

interface CommentDetailProps {
  id: string;
  /** The list, which may be on the screen again before a decision is answered. */
  list: QueryKey;
}

/** One comment. While it waits, it can be approved, rejected or deleted. */
export function CommentDetail({ id, list }: CommentDetailProps) {
  const navigate = useNavigate();
  const keptFocus = useKeptFocus<HTMLDivElement>();
  const key = ['console comment', id];
  const {
    data: comment,
    isFetching,
    refetch,
  } = useQuery({
    queryKey: key,
    queryFn: async () => {
      const { data } = await adminClient.get<{ comment: ModeratedComment }>(path`/comments/${id}`);
      if (!isRecord(data?.comment)) throw new Error('The answer holds no comment.');
      return data.comment;
    },
  });
  const send = (work: string) => adminClient.post(path`/comments/${id}/${work}`);

  return (
    <AdminPage
      title="评论详情"
      actions={
        <ScreenLink to="/admin/comments" className={buttonClasses('outline', 'sm')}>
          返回列表
        </ScreenLink>
      }
    >
      {comment ? (
        <div {...keptFocus} className="flex flex-col gap-4 outline-none">
          <FormSection title="基本信息">
            <DetailRows
              rows={[
                ['ID:', comment.id],
                ['用户:', comment.user?.username],
                ['任务:', comment.task?.title],
                [
                  '状态:',
                  <Badge key="status" tone={commentTones[comment.status ?? '']}>
                    {comment.status}
                  </Badge>,
                ],
                ['点赞数:', likesOf(comment)],
              ]}
            />
          </FormSection>
          <FormSection title="内容">
            <p className="text-sm wrap-anywhere whitespace-pre-wrap">{comment.content}</p>
          </FormSection>
          {comment.status === 'pending' && (
            <div className="flex flex-wrap gap-2">
              <ActionButton
                variant="ok-outline"
                work={() => send('approve')}
                failure={(error) => reason(error, '批准评论失败')}
                reloads={[key, list]}
              >
                批准
              </ActionButton>
              <ActionButton
                variant="danger-outline"
                work={() => send('reject')}
                failure={(error) => reason(error, '拒绝评论失败')}
                reloads={[key, list]}
              >
                拒绝
              </ActionButton>
              <ActionButton
                variant="danger"
                ask="确定要删除这条评论吗？"
                work={() => deleteEach([id], () => send('delete'))}
                failure={(error) => reason(error, '删除评论失败')}
                reloads={[list]}
                done={() => navigate('/admin/comments')}
              >
                删除
              </ActionButton>
            </div>
          )}
        </div>
      ) : isFetching ? (
        <LoadingLine>加载中...</LoadingLine>
      ) : (
        <LoadFailure language="zh" onRetry={refetch}>
          评论不存在
        </LoadFailure>
      )}
    </AdminPage>
  );
}
