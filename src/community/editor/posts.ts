import { fileClient } from '../../core/api/clients';
import { unlessAdded } from '../../core/api/lostAnswers';
import { apply, unlessDone } from '../../core/api/queries';
import { recordsIn, tagsIn } from '../../core/records';
import { communityApi, type PostDraft } from '../communityApi';
import type { CommunityPost } from '../records';

export const ownPosts = {
  queryKey: ['newest own posts'],
  queryFn: async () => recordsIn<CommunityPost>((await communityApi.getMyPosts())?.posts),
};

/** Publishes a post, once: where the answer gets lost, the own posts tell whether it is there. */
export async function publishPost(post: PostDraft) {
  const outcome = await unlessAdded(() => communityApi.createPost(post), {
    list: ownPosts,
    body: post,
    isIt: ({ title, categoryId }) => title === post.title && Number(categoryId) === post.categoryId,
    isWaiting: true,
  });
  return 'added' in outcome ? outcome.added : outcome.answer;
}

/** Read for the form alone, which must not begin with what an earlier page has loaded. */
export const storedPost = (id: string) => ({
  queryKey: ['community post to edit', id],
  async queryFn() {
    const post = await communityApi.getPost(id);
    if (!post) throw new Error('The answer holds no post.');
    return post;
  },
});

/** What the form of a known post holds. */
export const formOf = ({ title, content, categoryId, tags }: CommunityPost) => ({
  title: title ?? '',
  content: content ?? '',
  categoryId: String(categoryId ?? ''),
  tags: tagsIn(tags).join(', '),
});

export type PostForm = ReturnType<typeof formOf>;

export const draftOf = ({ tags, categoryId, ...texts }: PostForm): PostDraft => ({
  ...texts,
  categoryId: Number.parseInt(categoryId, 10),
  tags: tags
    .split(',')
    .map((tag) => tag.trim())
    .filter(Boolean),
});

/** Changes a post, also where its form stands. Where the answer gets lost, the post tells whether it did. */
export async function savePost(id: string, form: PostForm) {
  const key = storedPost(id).queryKey;
  const draft = draftOf(form);
  const isSaved = (post: CommunityPost | undefined) =>
    post !== undefined && JSON.stringify(draftOf(formOf(post))) === JSON.stringify(draft);
  await unlessDone(communityApi.updatePost(id, draft), key, isSaved);
  await apply<CommunityPost>(key, (post) => post && { ...post, ...draft });
}

/** Stores a picture for a post, and gives its address. */
export async function uploadImage(image: File) {
  const form = new FormData();
  form.append('image', image);
  const { data } = await fileClient.post<{ imageUrl?: string } | null>('/community/upload-image', form);
  if (!data?.imageUrl) throw new Error('The answer names no picture.');
  return data.imageUrl;
}
