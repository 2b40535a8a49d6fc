/*
 * Serves the forum's routes on lists that the platform holds: posts, comments, votes and
 * favorites. Requests change the stored rows in place, while most answers carry copies with the
 * author, the counts and the viewer's own vote added. Deleting only sets a status, so rows stay in
 * their lists and the filters on reading hide them. New posts and comments also start a delayed
 * reaction, which goes through the same voting and writing functions as a request and so leaves
 * the same counts and news.
 */
import type { Context } from 'hono';
import { isFound, pageOf } from '../admin/lists.ts';
import { isPublic } from '../admin/reviewStatus.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { later } from '../later.ts';
import { publicProfile } from '../market/profiles.ts';
import { aboutPost } from '../messages/news.ts';
import type { Person } from '../store.ts';
import { type ForumComment, type ForumPost, isPublished, isShownTo } from './communityRecords.ts';

/** Its author deletes it while somebody reads it. */
const FLEETING = 'Read this before it is gone';

/** The forum. Everybody may read it; whoever writes has a verified address. */
export const community: Feature = (api, platform) => {
  const { store, me, now, files, news } = platform;
  const { categories, posts, comments, addComment, commentsOn, votes, favorites } = platform.community;

  // A request without the header reads as nobody, and `undefined` then stands for the viewer in
  // the functions below.
  const viewerOf = (c: Context) => (c.req.header('Authorization') ? me(c) : undefined);

  // Only new posts and new comments pass through here. Votes, favorites, changes and pictures need
  // a person, but no verified address.
  function writer(c: Context) {
    const person = me(c);
    if (!person.emailVerified) refuse(403, 'Please verify your e-mail address first.');
    return person;
  }

  // Filtered anew on each call, so a change of status shows in the next answer.
  const shown = () => posts.filter(isPublished);

  // Spreads the row into a new object, so the added fields never reach the stored one. The key
  // must have the form that `vote` writes; for a viewer who is nobody it matches no vote, and
  // `userVote` is 0.
  function recordFor<Row extends ForumPost | ForumComment>(viewer: Person | undefined, row: Row) {
    return {
      ...row,
      authorId: row.userId,
      author: publicProfile(store, row.userId),
      userVote: votes.get(`${viewer?.id}>${row.id}`) ?? 0,
    };
  }

  // Counts are worked out for each answer and kept nowhere. The status "published" exists only in
  // the answer: a new post is stored as "approved".
  const postFor = (viewer: Person | undefined, post: ForumPost) => ({
    ...recordFor(viewer, post),
    status: isPublished(post) ? 'published' : post.status,
    category: categories.find(({ id }) => id === post.categoryId),
    commentCount: commentsOn(post).length,
    favoriteCount: favorites.filter(({ postId }) => postId === post.id).length,
    userFavorited: favorites.some(({ postId, userId }) => postId === post.id && userId === viewer?.id),
  });

  // Ids from a path are text, hence `Number`. An unpublished post is refused like one that doesn't
  // exist.
  const postOf = (id: unknown) =>
    shown().find((post) => post.id === Number(id)) ?? refuse(404, 'This post does not exist.');
  const commentOf = (id: unknown) =>
    comments.find((comment) => comment.id === Number(id) && isPublic(comment)) ??
    refuse(404, 'This comment does not exist.');

  // Hands back the stored row itself, so what the caller changes on it lasts.
  function own<Row extends ForumPost | ForumComment>(c: Context, row: Row) {
    return row.userId === me(c).id ? row : refuse(403, 'This was written by somebody else.');
  }

  // Tells the parent's author, those mentioned and the post's author. It doesn't check that the
  // parent belongs to the post; the comment route does so before it calls.
  function write(userId: number, post: ForumPost, content: string, parentId?: number) {
    const parent = comments.find(({ id }) => id === parentId);
    news.announce(
      { ...aboutPost(post), by: userId, text: content },
      ['community_reply', parent?.userId],
      ['community_mention', ...news.mentionedIn(content)],
      ['community_comment', post.userId],
    );
    return addComment({ postId: post.id, parentId, userId, content });
  }

  // The same vote twice takes it back; the opposite one replaces it. With 10 up and 2 down,
  // someone who had voted up and now votes down leaves 9 up and 3 down.
  function vote(userId: number, row: ForumPost | ForumComment, type: 1 | -1) {
    const key = `${userId}>${row.id}`;
    const before = votes.get(key);
    const count = (one: 1 | -1, by: number) => {
      row[one === 1 ? 'upvotes' : 'downvotes'] += by;
    };
    // The earlier vote leaves its count first, whether it is withdrawn or replaced. Otherwise one
    // person would count twice.
    if (before) count(before, -1);
    if (before === type) return votes.delete(key);
    count(type, 1);
    // Only comments have a `postId`, which tells the two kinds of row apart.
    const comment = 'postId' in row ? row : undefined;
    const post = posts.find(({ id }) => id === (comment?.postId ?? row.id));
    // Votes down and withdrawn votes reach no one as news.
    if (type === 1 && post) {
      const kind = comment ? 'comment_liked' : 'community_like';
      news.announce({ ...aboutPost(post), by: userId, text: comment?.content }, [kind, row.userId]);
    }
    return votes.set(key, type);
  }

  /** Somebody likes what was written, and answers. */
  const answer = (row: ForumPost | ForumComment, post: ForumPost, content: string, parentId?: number) =>
    later(8000, () => {
      // In the eight seconds before this runs, the row or its post may have been deleted.
      if (!isPublic(row) || !isPublished(post)) return;
      // `vote` toggles, so a second call for the same row would take the like back. Both callers
      // pass a row that was just created.
      vote(5, row, 1);
      write(5, post, content, parentId);
    });

  api.get('/community/categories', (c) => {
    const rows = categories.toSorted((one, other) => one.sortOrder - other.sortOrder);
    // Filters the sorted rows, so the parts keep their order too. The tree has two levels: parts
    // of parts are not nested.
    const partsOf = (id: number) => rows.filter(({ parentId }) => parentId === id);
    const tree = rows
      .filter(({ parentId }) => !parentId)
      .map((category) => ({ ...category, children: partsOf(category.id) }));
    return done(c, { categories: tree, flat: false });
  });

  // The higher number comes first. Under "hot", 12 votes up and 5 down make 7.
  const orders: Record<string, (post: ReturnType<typeof postFor>) => number> = {
    hot: ({ upvotes, downvotes }) => upvotes - downvotes,
    newest: ({ createdAt }) => Date.parse(createdAt),
    comments: ({ commentCount }) => commentCount,
  };

  api.get('/community/posts', (c) => {
    const { categoryId, tag, authorId, sort = 'hot' } = c.req.query();
    const viewer = viewerOf(c);
    // For an unknown sort every post weighs the same, and the stable sort leaves the order of the
    // list, after the pinned ones.
    const order = orders[sort] ?? (() => 0);
    // `postFor` has to run before the filter by category, which reads the category it adds. That
    // filter also accepts the parent, so a main category finds the posts of its parts. Pinned
    // posts lead under every sort.
    const found = shown()
      .filter((post) => !tag || post.tags.includes(tag))
      .filter((post) => !authorId || String(post.userId) === authorId)
      .filter((post) => isFound(c, post.title, post.content))
      .map((post) => postFor(viewer, post))
      .filter(
        ({ category }) => !categoryId || [category?.id, category?.parentId].includes(Number(categoryId)),
      )
      .toSorted((one, other) => Number(other.isPinned) - Number(one.isPinned) || order(other) - order(one));
    const { rows, pagination } = pageOf(c, found);
    return done(c, { posts: rows, pagination });
  });

  // Must be registered before the route with `:id`. Hono tries routes in the order of
  // registration, and "my" would be taken for an id.
  api.get('/community/posts/my', (c) => {
    const person = me(c);
    // Pending and rejected posts are listed as well, so that authors see what became of them.
    const own = posts.filter(({ userId, status }) => userId === person.id && status !== 'deleted');
    const { rows, pagination } = pageOf(c, own.toReversed());
    return done(c, { posts: rows.map((post) => postFor(person, post)), pagination });
  });

  // `isShownTo` may let this viewer see more than the published posts; whatever it doesn't let
  // through is left to `postOf`.
  const postFrom = (c: Context) => {
    const id = Number(c.req.param('id'));
    const viewer = viewerOf(c)?.id;
    return posts.find((post) => post.id === id && isShownTo(viewer, post)) ?? postOf(id);
  };

  api.get('/community/posts/:id', (c) => {
    const post = postFrom(c);
    // Raised before the copy is made, so the answer already counts this view.
    post.viewCount += 1;
    if (post.title === FLEETING) {
      later(20_000, () => {
        post.status = 'deleted';
      });
    }
    return done(c, { post: postFor(viewerOf(c), post) });
  });

  // Returns just these four fields, so a request can't set votes, author or status. The category
  // must exist, and its stored id is used, even if the request sent the number as text.
  async function written(c: Context) {
    const { title = '', content = '', categoryId, tags = [] } = await bodyOf<ForumPost>(c);
    if (!title.trim() || !content.trim()) refuse(400, 'A post has a title and a text.');
    const category = categories.find(({ id }) => id === Number(categoryId));
    return { title, content, tags, categoryId: category?.id ?? refuse(400, 'This category does not exist.') };
  }

  api.post('/community/posts', async (c) => {
    const { id: userId } = writer(c);
    // The body is awaited first, and nothing waits between finding the highest id and `push`, so
    // two requests at once can't get the same number. Deleted posts stay in the list, and their
    // ids are not given out again.
    const post: ForumPost = {
      ...(await written(c)),
      id: Math.max(0, ...posts.map(({ id }) => id)) + 1,
      userId,
      status: 'approved',
      isPinned: false,
      upvotes: 0,
      downvotes: 0,
      viewCount: 0,
      createdAt: new Date(now()).toISOString(),
    };
    posts.push(post);
    answer(post, post, 'Thank you for writing this down!');
    return done(c, { post });
  });

  api.put('/community/posts/:id', async (c) => {
    const post = own(c, postFrom(c));
    // If the new text is refused, `written` throws before anything on the post has changed.
    Object.assign(post, await written(c));
    // An operator looks at it again.
    if (post.status === 'rejected') post.status = 'pending';
    return done(c, { post });
  });

  api.delete('/community/posts/:id', (c) => {
    // Searches all posts, not just the published ones, so authors can also delete what is pending
    // or rejected.
    own(c, posts.find(({ id }) => id === Number(c.req.param('id'))) ?? postOf('')).status = 'deleted';
    return done(c);
  });

  api.get('/community/posts/:id/comments', (c) => {
    const viewer = viewerOf(c);
    // A missing or unreadable number becomes `undefined`, which selects the comments that answer
    // no other.
    const parent = Number(c.req.query('parent_id')) || undefined;
    const rows = commentsOn(postFrom(c)).filter(({ parentId }) => parentId === parent);
    return done(c, { comments: rows.map((comment) => recordFor(viewer, comment)) });
  });

  api.post('/community/comments', async (c) => {
    const person = writer(c);
    const { postId, parentId, content = '' } = await bodyOf<ForumComment>(c);
    const post = postOf(postId);
    if (!content.trim()) refuse(400, 'The comment is empty.');
    // A reply has to stay under the post of its parent.
    if (parentId && commentOf(parentId).postId !== post.id) refuse(404, 'This comment does not exist.');
    const comment = write(person.id, post, content, parentId);
    // Keeps threads one level deep: the answer to comment 7 under comment 3 also goes under 3,
    // while a comment 7 at the top becomes the parent itself.
    answer(comment, post, `@${person.username} I see it like you.`, parentId ?? comment.id);
    return done(c, { comment: recordFor(person, comment) });
  });

  api.get('/community/comments/my', (c) => {
    const person = me(c);
    const own = comments.filter((comment) => comment.userId === person.id && isPublic(comment));
    const { rows, pagination } = pageOf(
      c,
      own.toSorted((one, other) => other.createdAt.localeCompare(one.createdAt)),
    );
    // Looks through all posts, so a comment keeps its title after the post was deleted.
    const titleOf = (postId: number) => posts.find(({ id }) => id === postId)?.title;
    return done(c, {
      comments: rows.map((comment) => ({
        ...recordFor(person, comment),
        postTitle: titleOf(comment.postId),
      })),
      pagination,
    });
  });

  api.delete('/community/comments/:id', (c) => {
    const comment = own(c, commentOf(c.req.param('id')));
    // Takes the comment and its direct replies, which would otherwise be left without a parent.
    for (const one of comments.filter(({ id, parentId }) => [id, parentId].includes(comment.id))) {
      one.status = 'deleted';
    }
    return done(c);
  });

  api.post('/community/vote', async (c) => {
    const { id } = me(c);
    const { type, postId, commentId } = await bodyOf<{ type: 1 | -1; postId: number; commentId: number }>(c);
    // Checked before `vote`, which would count anything other than 1 as a vote down.
    if (type !== 1 && type !== -1) refuse(400, 'This is no vote.');
    // If both ids are sent, the post gets the vote.
    vote(id, postId ? postOf(postId) : commentOf(commentId), type);
    return done(c);
  });

  api.get('/community/favorites', (c) => {
    const person = me(c);
    const own = favorites.filter(({ userId }) => userId === person.id);
    const { rows, pagination } = pageOf(c, own);
    const entries = rows.map(({ id, createdAt, postId }) => {
      const post = shown().find((one) => one.id === postId);
      // A favorite whose post is no longer shown stays in the list without a post, so the pages
      // still add up.
      return { id, createdAt, post: post && postFor(person, post) };
    });
    return done(c, { favorites: entries, pagination });
  });

  api.post('/community/favorites/:id', (c) => {
    const { id: userId } = me(c);
    const post = postOf(c.req.param('id'));
    const { id: postId } = post;
    // The route is a switch: a second call by the same person removes the favorite.
    const place = favorites.findIndex((one) => one.postId === postId && one.userId === userId);
    const id = Math.max(0, ...favorites.map((one) => one.id)) + 1;
    if (place >= 0) favorites.splice(place, 1);
    else {
      // Put at the front, because the list of favorites is served in stored order. Only adding one
      // sends news.
      favorites.unshift({ id, userId, postId, createdAt: new Date(now()).toISOString() });
      news.announce({ ...aboutPost(post), by: userId }, ['community_favorite', post.userId]);
    }
    return done(c);
  });

  api.post('/community/upload-image', async (c) => {
    const { id } = me(c);
    const { image } = await c.req.parseBody();
    if (!(image instanceof File)) refuse(400, 'The picture is missing.');
    // Person and time keep pictures of the same name apart, and encoding keeps a slash in the name
    // from adding a part to the path.
    const imageUrl = `/uploads/${id}-${now()}-${encodeURIComponent(image.name)}`;
    files.set(imageUrl, image);
    return done(c, { imageUrl });
  });

  api.get('/community/hot', (c) => {
    // Sorting and reversing make new arrays, so the last posts are still taken in the order of the
    // list.
    const all = shown().map((post) => ({ ...post, commentCount: commentsOn(post).length }));
    return done(c, {
      hotPosts: all.toSorted((one, other) => other.upvotes - one.upvotes).slice(0, 6),
      latestPosts: all.toReversed().slice(0, 3),
      hotTags: ['weni', 'paper', 'lamps & light', '中文'].map((tag) => ({ tag })),
    });
  });
};
