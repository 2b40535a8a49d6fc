/*
 * Shows one post in a dialog: its facts in rows, then its text and the comments on it. The record
 * comes loaded from the caller, which also decides when the dialog goes away. Post and comment
 * texts are rendered as plain React children, so markup that somebody typed appears as letters,
 * and the line breaks of the post are kept by its style.
 */
import { recordsIn } from '../../core/records';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { formatDateTime } from '../../core/ui/texts/dates';
import { labelIn } from '../kit/labelIn';
import { type ModeratedPost, postLabels } from './posts';

/** A post with what was written below it. */
export function PostDetails({ post, onClose }: { post: ModeratedPost; onClose: () => void }) {
  // Gives a list to count and draw even for a post that came without comments. The number in the
  // heading is that of this list, and an empty one leaves out heading and list together.
  const comments = recordsIn<NonNullable<ModeratedPost['comments']>[number]>(post.comments);
  return (
    <Modal title="帖子详情" closeLabel="关闭" onClose={onClose}>
      <DetailRows
        rows={[
          ['ID:', post.id],
          ['标题:', post.title],
          ['作者:', post.author?.username || '未知'],
          [
            '状态:',
            <Badge key="status" tone={post.status === 'approved' ? 'ok' : 'warn'}>
              {labelIn(postLabels, post.status)}
            </Badge>,
          ],
          ['发布时间:', formatDateTime(post.createdAt, 'zh')],
        ]}
      />
      <h3 className="mt-5 mb-1.5 text-sm font-normal text-kv-muted">内容:</h3>
      <p className="text-sm wrap-anywhere whitespace-pre-wrap">{post.content}</p>
      {comments.length > 0 && (
        <>
          <h3 className="mt-5 mb-1.5 text-sm font-normal text-kv-muted">评论 ({comments.length}):</h3>
          <ul className="flex flex-col gap-1.5 text-sm">
            {drawEach(comments, ({ id, author, content }) => (
              <li key={id} className="wrap-anywhere">
                <strong className="font-medium">{author?.username || '未知'}:</strong> {content}
              </li>
            ))}
          </ul>
        </>
      )}
    </Modal>
  );
}
