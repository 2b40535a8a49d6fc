/*
 * Loads one comment by its id and shows its facts and its text on a page of its own. The decision
 * buttons appear while the status is 'pending'; they stand together in OneAtATime and do their
 * work through send. Approving and rejecting reload the page's query, so the new status comes from
 * the server, whereas deleting leads back to the list.
 */
import { useNavigate } from 'react-router';
import { path } from '../../core/api/path';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { ActionButton } from '../kit/ActionButton';
import { adminClient } from '../kit/adminClient';
import { FormSection } from '../kit/FormSection';
import { explainOrLog, logLoad } from '../kit/loggedFailures';
import { OneAtATime } from '../kit/OneAtATime';
import { RecordPage } from '../kit/RecordPage';
import { unlessGone } from '../kit/sendEach';
import { commentTones, likesOf, type ModeratedComment } from './comments';

/** One comment. While it waits, it can be approved, rejected or deleted. */
export function CommentDetail({ id }: { id: string }) {
  const navigate = useNavigate();
  // The id is part of the key, so two comments do not share a cache entry. The approve and reject
  // buttons name this same key as what to reload; with another key there, the old status and the
  // buttons would stay on screen.
  const key = ['console comment', id];

  // The work is the last part of the address: 'approve' for comment 7 goes to /comments/7/approve.
  // Deleting takes this way too, as one more action on the comment.
  const send = (work: string) => adminClient.act(path`/comments/${id}/${work}`);

  return (
    <RecordPage
      title="评论详情"
      back={{ to: '/admin/comments', label: '返回列表' }}
      missing="评论不存在"
      queryKey={key}
      load={async () => {
        const { data } = await adminClient
          .get<{ comment?: ModeratedComment } | null>(path`/comments/${id}`)
          .catch(logLoad('获取评论详情'));
        // An answer whose data is null, or has no comment in it, gives undefined here instead of
        // throwing.
        return data?.comment;
      }}
    >
      {(comment) => (
        <>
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
              <OneAtATime>
                <ActionButton
                  variant="ok-outline"
                  work={() => send('approve')}
                  failure={explainOrLog('批准评论')}
                  reloads={[key]}
                >
                  批准
                </ActionButton>
                <ActionButton
                  variant="danger-outline"
                  work={() => send('reject')}
                  failure={explainOrLog('拒绝评论')}
                  reloads={[key]}
                >
                  拒绝
                </ActionButton>
                <ActionButton
                  variant="danger"
                  ask="确定要删除这条评论吗？"
                  work={() => unlessGone(send('delete'))}
                  failure={explainOrLog('删除评论')}
                  done={() => navigate('/admin/comments')}
                >
                  删除
                </ActionButton>
              </OneAtATime>
            </div>
          )}
        </>
      )}
    </RecordPage>
  );
}
