import { fileClient } from '../../core/api/clients';
import { expectRecord } from '../../core/api/errors';
import { newest } from '../../core/api/newest';
import { apply } from '../../core/api/queries';
import { recordsIn, tagsIn } from '../../core/records';
import { communityApi, type PostDraft } from '../communityApi';
import type { CommunityPost } from '../records';

const ownPosts = {
  queryKey: ['newest own posts'],
  queryFn: async () => recordsIn<CommunityPost>((await communityApi.getMyPosts())?.posts),
};

export const publishPost = (post: PostDraft) =>
  communityApi.createPost(post, { name: post.title, newest: newest(ownPosts, ({ title }) => [title]) });

/** Read for the form alone, which must not begin with what an earlier page has loaded. */
export const storedPost = (id: string) => ({
  queryKey: ['community post to edit', id],
  async queryFn() {
    const post = await communityApi.getPost(id);
    expectRecord(post);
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

const draftOf = ({ tags, categoryId, ...texts }: PostForm): PostDraft => ({
  ...texts,
  categoryId: Number.parseInt(categoryId, 10),
  tags: tags
    .split(',')
    .map((tag) => tag.trim())
    .filter(Boolean),
});

/** Changes a post, also where its form stands. */
export async function savePost(id: string, form: PostForm) {
  const draft = draftOf(form);
  await communityApi.updatePost(id, draft);
  await apply<CommunityPost>(storedPost(id).queryKey, (post) => post && { ...post, ...draft });
}

/** Stores a picture for a post, and gives its address. */
export async function uploadImage(image: File) {
  const form = new FormData();
  form.append('image', image);
  const { data } = await fileClient.act<{ imageUrl?: string } | null>('/community/upload-image', form);
  if (!data?.imageUrl) throw new Error('The answer names no picture.');
  return data.imageUrl;
}
