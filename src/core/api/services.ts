/*
 * Binds the server's addresses to typed functions and leaves the sending to two clients. Small
 * helpers take a fixed address while the module loads and return the function that sends; where an
 * id belongs in the address, the function is written out, since the address is known only at the
 * call. The client's method decides what a caller must bring: `post` and `pay` want a wish,
 * `toggle` a query key, the others neither. Messages, blocks, reports and a few single requests go
 * through `shellClient`, the rest through `apiClient`. Nothing is kept here between calls, and the
 * type arguments are promises of the caller that nothing here checks.
 */
import type { QueryKey } from '@tanstack/react-query';
import type { RequestOptions } from './client';
import { apiClient, shellClient } from './clients';
import { path } from './path';
import type { Wish } from './sendOnce';

/**
 * The platform's requests by resource, one function for each. Every function resolves with the answer's body and fails
 * with an `ApiError`.
 *
 * Some are called by no screen, and stay. The program itself signs in, registers, signs out and reads the own profile in
 * `core/session`, and renews the session in `renewal.ts`.
 */

type Id = string | number;

/**
 * The type argument sits on the inner function, so one bound address can serve callers that expect
 * different rows. Without `params` the option is still passed, as undefined.
 */
const list =
  (address: string) =>
  <T>(params?: object) =>
    apiClient.get<T>(address, { params });
/**
 * Takes no parameters at all: an address that has to be filtered or paged needs `list`.
 */
const fetchOne =
  (address: string) =>
  <T>() =>
    apiClient.get<T>(address);
/**
 * For what may be sent without a wish. Whoever changes an address from this to `add` or `pay` has
 * to give every caller a wish, and the body is no longer optional.
 */
const send =
  (address: string) =>
  <T>(body?: object) =>
    apiClient.act<T>(address, body);
/** Sends what must not be done twice. */
const add =
  (address: string) =>
  <T>(body: object, wish: Wish) =>
    apiClient.post<T>(address, body, wish);
/** Moves money. */
const pay =
  (address: string) =>
  <T>(body: object, wish: Wish) =>
    apiClient.pay<T>(address, body, wish);

export const authAPI = {
  // `renew: false` goes with the requests of somebody who may have no session: signing in,
  // registering, renewing, and both steps of a forgotten password. `logout` and `changePassword`
  // go without it.
  login: <T>(body: object) => apiClient.act<T>('/auth/login', body, { renew: false }),
  register: <T>(body: object) => apiClient.act<T>('/auth/register', body, { renew: false }),
  // The undefined holds the place of the body; without it the options would be sent as the body.
  refreshToken: <T>() => apiClient.act<T>('/auth/refresh-token', undefined, { renew: false }),
  logout: <T>() => apiClient.act<T>('/auth/logout'),
  getProfile: fetchOne('/auth/profile'),
  getUserProfile: <T>(id: Id) => apiClient.get<T>(path`/auth/profile/${id}`),
  updateProfile: <T>(body: object) => apiClient.put<T>('/auth/profile', body),
  changePassword: <T>(body: object) => apiClient.put<T>('/auth/change-password', body),
  /** The mail is written in the language. */
  forgotPassword: <T>(email: string, language?: string) =>
    apiClient.act<T>('/auth/forgot-password', { email, language }, { renew: false }),
  resetPassword: <T>(body: object) => apiClient.act<T>('/auth/reset-password', body, { renew: false }),
};

export const taskAPI = {
  getTasks: list('/tasks'),
  // Goes to the same address as `updateTask` and `deleteTask`; only the client's method tells them
  // apart.
  getTask: <T>(id: Id) => apiClient.get<T>(path`/tasks/${id}`),
  createTask: pay('/tasks'),
  updateTask: <T>(id: Id, body: object) => apiClient.put<T>(path`/tasks/${id}`, body),
  deleteTask: <T>(id: Id) => apiClient.delete<T>(path`/tasks/${id}`),
  applyTask: <T>(id: Id) => apiClient.act<T>(path`/tasks/${id}/apply`),
  completeTask: <T>(id: Id, body: object) => apiClient.act<T>(path`/tasks/${id}/complete`, body),
  acceptTaskResult: <T>(id: Id, body: object) => apiClient.act<T>(path`/tasks/${id}/accept`, body),
  rejectTaskResult: <T>(id: Id, body: object) => apiClient.act<T>(path`/tasks/${id}/reject`, body),
  unpublishTask: <T>(id: Id) => apiClient.patch<T>(path`/tasks/${id}/unpublish`),
  // A null reason is handed on as null, so the field is there even when no reason was given.
  applyCancellation: <T>(id: Id, reason: string | null) =>
    apiClient.act<T>(path`/tasks/${id}/apply-cancellation`, { reason }),
  confirmCancellation: <T>(id: Id) => apiClient.act<T>(path`/tasks/${id}/confirm-cancellation`),
  cancelBeforeWork: <T>(id: Id, reason: string) =>
    apiClient.act<T>(path`/tasks/${id}/cancel-before-work`, { reason }),
};

export const commentAPI = {
  getTaskComments: <T>(taskId: Id, params?: object) =>
    apiClient.get<T>(path`/comments/task/${taskId}`, { params }),
  createComment: add('/comments'),
  updateComment: <T>(id: Id, body: object) => apiClient.put<T>(path`/comments/${id}`, body),
  deleteComment: <T>(id: Id) => apiClient.delete<T>(path`/comments/${id}`),
  likeComment: <T>(id: Id) => apiClient.act<T>(path`/comments/${id}/like`),
  dislikeComment: <T>(id: Id) => apiClient.act<T>(path`/comments/${id}/dislike`),
  // `type` is the body, while `record` is handed to `toggle` beside it and is no part of what is
  // sent from here.
  voteComment: <T>(id: Id, type: number, record: QueryKey) =>
    apiClient.toggle<T>(path`/comments/${id}/vote`, record, { type }),
  // Reads the address that `likeComment` acts on.
  getCommentLikeStatus: <T>(id: Id) => apiClient.get<T>(path`/comments/${id}/like`),
};

export async function getCommentReplies(commentId: Id): Promise<unknown[]> {
  // Unwraps the answer itself, so that callers get a plain list and not a body.
  const { data } = await shellClient.get<{ replies?: unknown[] } | undefined>(
    path`/comments/${commentId}/replies`,
  );
  // An empty body, or one without replies, counts as no replies. A request that fails still
  // rejects, so an empty list doesn't hide an error.
  return data?.replies ?? [];
}

export const favoriteAPI = {
  getFavorites: list('/favorites'),
  checkFavorite: <T>(taskId: Id) => apiClient.get<T>(path`/favorites/check/${taskId}`),
  // Adding and removing are two requests to one address, so the caller says which state is wanted.
  // Skills have a single `toggleFavorite` instead, which needs the query key too.
  addFavorite: <T>(taskId: Id) => apiClient.act<T>(path`/favorites/${taskId}`),
  removeFavorite: <T>(taskId: Id) => apiClient.delete<T>(path`/favorites/${taskId}`),
};

export const skillFavoriteAPI = {
  getFavorites: list('/skills/favorites/my'),
  /** The new state stands beside `data`. */
  toggleFavorite: <More>(skillId: Id, record: QueryKey) =>
    apiClient.toggle<unknown, More>(path`/skills/${skillId}/favorite`, record),
  checkFavorite: <T>(skillId: Id) => apiClient.get<T>(path`/skills/${skillId}/favorite-status`),
};

export const skillAPI = { getMySkills: list('/skills/my') };

/**
 * For steps that need nothing but the id: `hireAction('cancel')` called with 7 patches
 * /skill-hire-requests/7/cancel without a body.
 */
const hireAction =
  (action: string) =>
  <T>(id: Id) =>
    apiClient.patch<T>(path`/skill-hire-requests/${id}/${action}`);
/**
 * For steps with one value, whose field has no common name. `reject(7, 'busy')` sends { reason:
 * 'busy' }, but `rejectDeliverable(7, 'blurred')` sends { rejectionReason: 'blurred' }. With the
 * wrong field name the types would still agree.
 */
const hireActionWith =
  (action: string, field: string) =>
  <T>(id: Id, value: string | null) =>
    apiClient.patch<T>(path`/skill-hire-requests/${id}/${action}`, { [field]: value });

/**
 * Only `create` moves money by way of `pay` and wants a wish. The later steps are patches of the
 * request that it made.
 */
export const skillHireAPI = {
  create: pay('/skill-hire-requests'),
  getMySent: list('/skill-hire-requests/my/sent'),
  getMyReceived: list('/skill-hire-requests/my/received'),
  getById: <T>(id: Id) => apiClient.get<T>(path`/skill-hire-requests/${id}`),
  accept: hireAction('accept'),
  reject: hireActionWith('reject', 'reason'),
  cancel: hireAction('cancel'),
  confirmLock: hireAction('confirm-lock'),
  deliver: <T>(id: Id, body: object) => apiClient.patch<T>(path`/skill-hire-requests/${id}/deliver`, body),
  complete: hireAction('complete'),
  // Written out because it sends two values, and `hireActionWith` has room for one. The message
  // may be null, the budget may not.
  negotiate: <T>(id: Id, newBudget: number, message: string | null) =>
    apiClient.patch<T>(path`/skill-hire-requests/${id}/negotiate`, { newBudget, message }),
  acceptCounter: hireAction('accept-counter'),
  applyCancellation: hireActionWith('apply-cancellation', 'reason'),
  acceptCancellation: hireAction('accept-cancellation'),
  rejectDeliverable: hireActionWith('reject-deliverable', 'rejectionReason'),
  applyArbitration: hireAction('apply-arbitration'),
};

/**
 * Two kinds of reviews share these routes and differ in their base alone, so a change here reaches
 * both.
 */
const workerReviews = (base: string) => ({
  create: send(`${base}/create`),
  // The base stays outside the `path` tag, which gets only the id to fill in. The base has slashes
  // of its own and is fixed text from below.
  getByWorker: <T>(workerId: Id, params?: object) =>
    apiClient.get<T>(`${base}${path`/worker/${workerId}`}`, { params }),
  /** What it finds stands beside `data`. */
  checkCanReview: <More>(id: Id) => apiClient.get<unknown, More>(`${base}${path`/check/${id}`}`),
});

/**
 * With the id 5, `checkCanReview` asks /skill-hire-reviews/check/5 here and
 * /worker-reviews/check/5 in the next one.
 */
export const skillHireReviewAPI = workerReviews('/skill-hire-reviews');
export const workerReviewAPI = workerReviews('/worker-reviews');

export const applicationAPI = {
  // The task is named in the body, as the address is that of all applications. In `accept`,
  // `reject` and `cancel` the id is the application's, not the task's.
  apply: <T>(taskId: Id, message: string) => apiClient.act<T>('/applications', { taskId, message }),
  getApplicationsByTask: <T>(taskId: Id) => apiClient.get<T>(path`/applications/task/${taskId}`),
  getMyApplications: fetchOne('/applications/my'),
  getApplicationDetail: <T>(id: Id) => apiClient.get<T>(path`/applications/${id}`),
  accept: <T>(id: Id) => apiClient.act<T>(path`/applications/${id}/accept`),
  reject: <T>(id: Id, rejectionReason: string) =>
    apiClient.act<T>(path`/applications/${id}/reject`, { rejectionReason }),
  cancel: <T>(id: Id) => apiClient.delete<T>(path`/applications/${id}`),
};

/**
 * Whatever creates a transaction is bound with `pay` and can't be called without a wish. Changing
 * a status or deleting takes none.
 */
export const transactionAPI = {
  getTransactions: list('/transactions'),
  getTransaction: <T>(id: Id) => apiClient.get<T>(path`/transactions/${id}`),
  createTaskPayment: pay('/transactions/task-payment'),
  createTaskReward: pay('/transactions/task-reward'),
  createCreditRecharge: pay('/transactions/credit-recharge'),
  createCreditWithdrawal: pay('/transactions/credit-withdrawal'),
  createCreditTransfer: pay('/transactions/credit-transfer'),
  createRefund: pay('/transactions/refund'),
  updateTransactionStatus: <T>(id: Id, body: object) =>
    apiClient.put<T>(path`/transactions/${id}/status`, body),
  deleteTransaction: <T>(id: Id) => apiClient.delete<T>(path`/transactions/${id}`),
};

export const creditAPI = {
  getCreditBalance: fetchOne('/credits/balance'),
  getCreditHistory: list('/credits/history'),
  rechargeCredit: pay('/credits/recharge'),
  withdrawCredit: pay('/credits/withdraw'),
  transferCredit: pay('/credits/transfer'),
};

export const reputationAPI = {
  getReputation: fetchOne('/reputation'),
  getReputationHistory: list('/reputation/history'),
  getRating: fetchOne('/reputation/rating'),
  rateUser: send('/reputation/rate'),
};

export const notificationAPI = {
  getNotifications: list('/notifications'),
  getUnreadCount: fetchOne('/notifications/unread-count'),
  markAsRead: <T>(id: Id) => apiClient.patch<T>(path`/notifications/${id}/read`),
  markAllAsRead: <T>() => apiClient.patch<T>('/notifications/read-all'),
  deleteNotification: <T>(id: Id) => apiClient.delete<T>(path`/notifications/${id}`),
};

/** A file that the server keeps: where it is served, its name and its bytes. */
export interface UploadedFile {
  /**
   * Only the address is sure to be there; whoever shows a name or a size needs something to fall
   * back on.
   */
  url: string;
  name?: string;
  size?: number;
}

export const uploadAPI = {
  /** `onPercent` hears whole per cents while the file is on its way. */
  uploadFile(file: File, onPercent?: (percent: number) => void) {
    // The bytes travel as form data under the field name `file`, not as an object like the other
    // bodies.
    const form = new FormData();
    form.append('file', file);
    // Without a listener `onProgress` stays undefined. Rounding goes to the nearest whole: 0.456
    // is heard as 46, and 0.996 already as 100, so 100 doesn't mean that the answer has come. Only
    // the promise tells that.
    return apiClient.act<UploadedFile>('/upload', form, {
      timeout: 0,
      onProgress: onPercent && ((part) => onPercent(Math.round(part * 100))),
    });
  },
  // The file is named in the body, so this is a delete that must carry one.
  deleteFile: <T>(fileUrl: string) => apiClient.delete<T>('/upload', { body: { fileUrl } }),
};

/**
 * `searchTasks('logo', { page: 2 })` asks /search/tasks with query=logo and page=2. The options
 * are spread last, so a `query` among them would replace the first argument.
 */
const search =
  (what: string) =>
  <T>(query: string, options?: object) =>
    apiClient.get<T>(`/search/${what}`, { params: { query, ...options } });

export const searchAPI = {
  searchTasks: search('tasks'),
  searchUsers: search('users'),
  searchTags: search('tags'),
};

export const statsAPI = {
  getUserStats: fetchOne('/stats/user'),
  getUserStatsById: <T>(userId: Id) => apiClient.get<T>(path`/stats/user/${userId}`),
  getTaskStats: fetchOne('/stats/tasks'),
  getTransactionStats: fetchOne('/stats/transactions'),
  getSystemStats: fetchOne('/stats/system'),
  getDashboardStats: fetchOne('/stats/dashboard'),
};

/**
 * The same function under a second name. It can be taken out of its object because it uses no
 * `this`.
 */
export const getDashboardData = statsAPI.getDashboardStats;

export const deliverableAPI = {
  submitDeliverable: add('/deliverables'),
  getTaskDeliverables: <T>(taskId: Id) => apiClient.get<T>(path`/deliverables/task/${taskId}`),
  getMyDeliverables: list('/deliverables/my'),
  getDeliverable: <T>(id: Id) => apiClient.get<T>(path`/deliverables/${id}`),
  acceptDeliverable: <T>(id: Id, reviewComment: string) =>
    apiClient.act<T>(path`/deliverables/${id}/accept`, { reviewComment }),
  rejectDeliverable: <T>(id: Id, rejectionReason: string) =>
    apiClient.act<T>(path`/deliverables/${id}/reject`, { rejectionReason }),
};

export const reviewAPI = {
  createReview: send('/reviews/create'),
  getUserReviews: <T>(userId: Id, params?: object) =>
    apiClient.get<T>(path`/reviews/user/${userId}`, { params }),
  respondToReview: <T>(id: Id, responseComment: string) =>
    apiClient.act<T>(path`/reviews/${id}/respond`, { responseComment }),
};

export const disputeAPI = {
  createDispute: add('/disputes/create'),
  getDispute: <T>(id: Id) => apiClient.get<T>(path`/disputes/${id}`),
  getTaskDisputes: <T>(taskId: Id) => apiClient.get<T>(path`/disputes/task/${taskId}`),
  // `add` can't be used here, as it binds its address before the id is known. The wish is handed
  // on just the same.
  addMessage: <T>(id: Id, message: string, wish: Wish) =>
    apiClient.post<T>(path`/disputes/${id}/message`, { message }, wish),
};

export const messageAPI = {
  /** The conversation with somebody, about a task or personal; there is one afterwards in any case. */
  createThread: <T>(userId2: Id, taskId: Id | null = null, type = 'social') =>
    shellClient.act<T>('/messages/thread', { userId2, taskId, type }),
  getThreads: <T>(type?: string) => shellClient.get<T>('/messages/threads', { params: { type } }),
  // The default of 50 steps in only when `limit` is left out or undefined. `thread` is typed as
  // standing beside the messages, and may be missing.
  getThreadMessages: <T>(threadId: Id, limit = 50, before?: Id) =>
    shellClient.get<T, { thread?: unknown }>(path`/messages/thread/${threadId}`, {
      params: { limit, before },
    }),
  // The arguments go by position and have no defaults: a plain text still needs two empty lists
  // and a null for the reply. The wish comes last and stays out of the body.
  sendMessage: <T>(
    threadId: Id,
    content: string,
    images: string[],
    files: object[],
    replyToId: Id | null,
    wish: Wish,
  ) => shellClient.post<T>('/messages/send', { threadId, content, images, files, replyToId }, wish),
  // Messages are marked as read with `put`, notifications with `patch`.
  markAsRead: <T>(messageId: Id) => shellClient.put<T>(path`/messages/${messageId}/read`),
  markThreadAsRead: <T>(threadId: Id) => shellClient.put<T>(path`/messages/thread/${threadId}/read-all`),
  markAllThreadsAsRead: <T>() => shellClient.put<T>('/messages/threads/read-all'),
  deleteMessage: <T>(messageId: Id) => shellClient.delete<T>(path`/messages/${messageId}`),
  // Both the body and its `count` may be missing, and the caller has to allow for that.
  getUnreadCount: () => shellClient.get<{ count?: number } | null>('/messages/unread-count'),
};

export const blockAPI = {
  // Blocking, unblocking and checking share one address. A block without a reason sends an empty
  // text, so the field is there in any case.
  blockUser: <T>(userId: Id, reason = '') =>
    shellClient.act<T>(path`/social/blocks/${userId}/block`, { reason }),
  unblockUser: <T>(userId: Id) => shellClient.delete<T>(path`/social/blocks/${userId}/block`),
  checkBlocked: (userId: Id, options?: RequestOptions) =>
    shellClient.get<{ iBlocked?: boolean } | null>(path`/social/blocks/${userId}/block`, options),
  getBlockedUsers: <T>() => shellClient.get<T>('/social/blocks/blocks'),
};

/**
 * `description` alone may be left out; `submitReport` fills it in.
 */
export interface Report {
  reportedId: Id;
  type: string;
  targetId: Id;
  reason: string;
  description?: string;
}

export const reportAPI = {
  // The default is taken out first and put back after the rest, so a description that is missing
  // or undefined goes out as an empty text.
  submitReport: <T>({ description = '', ...report }: Report) =>
    shellClient.act<T>('/social/reports', { ...report, description }),
  getMyReports: <T>() => shellClient.get<T>('/social/reports/my'),
};

export const followAPI = {
  // The doubled word belongs to the address: following user 7 goes to /follow/follow/7.
  follow: <T>(userId: Id) => apiClient.act<T>(path`/follow/follow/${userId}`),
  unfollow: <T>(userId: Id) => apiClient.delete<T>(path`/follow/unfollow/${userId}`),
  checkFollow: <T>(userId: Id) => apiClient.get<T>(path`/follow/check/${userId}`),
  getFollowing: <T>(userId: Id) => apiClient.get<T>(path`/follow/following/${userId}`),
  getFollowers: <T>(userId: Id) => apiClient.get<T>(path`/follow/followers/${userId}`),
};

export const taskTeamAPI = {
  getTaskContext: <T>(teamId: Id) => apiClient.get<T>(path`/team-groups/${teamId}/task-context`),
  // Its neighbours under /team-groups use `apiClient`, this one `shellClient`; a helper bound to
  // one client wouldn't serve them all.
  getHireContext: <T>(teamId: Id) => shellClient.get<T>(path`/team-groups/${teamId}/hire-context`),
  // Goes through `pay`, so a longer life for the team needs a wish like any other payment, while
  // `dismissTeam` needs none.
  extendDismiss: <T>(teamId: Id, days: number, wish: Wish) =>
    apiClient.pay<T>(path`/team-groups/${teamId}/extend-dismiss`, { days }, wish),
  dismissTeam: <T>(teamId: Id) => apiClient.delete<T>(path`/team-groups/${teamId}/dismiss`),
};

export const agentSkillStoreAPI = {
  getFavorites: list('/agent-skills-store/user/favorites'),
  // The id goes into the address and the query key to `toggle`; there is no body, unlike with
  // `voteComment`.
  toggleFavorite: <T>(id: Id, record: QueryKey) =>
    apiClient.toggle<T>(path`/agent-skills-store/${id}/favorite`, record),
  /** The package itself, which tells whether it is one. */
  checkFavorite: <T>(id: Id) => shellClient.get<T>(path`/agent-skills-store/${id}`),
};
