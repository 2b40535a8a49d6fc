/** The forum's records as the server sends them. */

type Id = number | string;
/** Up, down, or none. */
type Vote = 1 | -1 | 0;

interface Author {
  id?: Id;
  username?: string;
  avatar?: string;
  bio?: string;
}

interface Written {
  id: Id;
  author?: Author;
  authorId?: Id;
  /** Whose it is. */
  userId?: Id;
  upvotes?: number;
  downvotes?: number;
  userVote?: Vote;
  createdAt?: string;
}

/** Guests have written nothing. */
export const isBy = (viewer: string, { userId }: Written) => viewer !== '' && viewer === String(userId);

export interface CommunityPost extends Written {
  title?: string;
  /** Markdown. */
  content?: string;
  categoryId?: number;
  category?: { id?: number; name?: string; icon?: string };
  /** In one of the forms that `tagsIn` reads. */
  tags?: unknown;
  userFavorited?: boolean;
  isPinned?: boolean;
  viewCount?: number;
  commentCount?: number;
  favoriteCount?: number;
  status?: string;
}

/** A comment on a post, or a reply to one: there are no replies to replies. */
export interface CommunityComment extends Written {
  postId?: Id;
  parentId?: Id | null;
  content?: string;
  /** The page puts them here once they are loaded. */
  replies?: CommunityComment[];
  /** They couldn't be loaded: these are what was known before. */
  hasOldReplies?: boolean;
  /** In the list of the user's own comments. */
  postTitle?: string;
}

export interface CommunityCategory {
  id: number;
  name?: string;
  icon?: string;
  color?: string;
  parentId?: number | null;
  children?: CommunityCategory[];
  suggestedTags?: string[];
  description?: string;
  sortOrder?: number;
  postCount?: number;
}

/** What the forum talks about. */
export interface CommunityHotData {
  hotPosts?: Pick<CommunityPost, 'id' | 'title' | 'upvotes' | 'commentCount'>[];
  latestPosts?: Pick<CommunityPost, 'id' | 'title' | 'createdAt'>[];
  hotTags?: { tag: string }[];
}
