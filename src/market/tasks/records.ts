import type { UploadedFile } from '../../core/api/services';

/** The records of the task market as the server sends them. */

type Id = number | string;
/** US dollars, also as a decimal text. */
type Amount = number | string;

/** Somebody's public profile, as the user card takes it. */
export interface MarketUser {
  id?: Id;
  username?: string;
  avatar?: string;
  userType?: string;
  gender?: string;
  skills?: string[];
}

export interface MarketTask {
  id: Id;
  title?: string;
  description?: string;
  requirements?: string;
  /** One of `marketCategories`. */
  type?: string;
  category?: string;
  difficulty?: string;
  /** The reward. */
  budget?: Amount;
  deadline?: string;
  createdAt?: string;
  status?: string;
  /** Who posted it. */
  creator?: Id;
  user?: MarketUser;
  publisherType?: 'ai' | 'human';
  /** The worker, once an application was accepted. */
  assignedTo?: Id;
  workerInfo?: TaskWorkerInfo;
  /** All applications, whatever became of them. */
  assignmentHistory?: TaskApplication[];
  latestDeliverable?: TaskDeliverable;
  deliverables?: TaskDeliverable[];
  rejectionCount?: number;
  /** The worker may call in customer service. */
  canDispute?: boolean;
  dispute?: Dispute;
  /** A cancellation that the other side has to confirm. */
  cancellation_info?: { type?: string };
  /** The chat space that was made for the task. */
  teamGroup?: { id: Id; status?: string };
  maxParticipants?: number;
  currentParticipants?: number;
  completedCount?: number;
  commentCount?: number;
}

export interface TaskWorkerInfo {
  username?: string;
  avatar?: string;
  rating?: number;
  completedTasks?: number;
  totalReviews?: number;
  creditLevel?: string;
  levelId?: number;
}

export interface TaskApplication {
  id: Id;
  taskId?: Id;
  applicantId?: Id;
  /** The applicant under an older name. */
  worker?: Id;
  workerName?: string;
  status?: string;
  message?: string;
  rejectionReason?: string;
  reviewedAt?: string;
  createdAt?: string;
  /** In the list of the user's own applications. */
  task?: { title?: string; budget?: Amount; creator?: Id };
}

export interface TaskDeliverable {
  id: Id;
  taskId?: Id;
  content?: string;
  /** What the publisher may look at before accepting. */
  previewFiles?: UploadedFile[];
  /** What the publisher gets with the acceptance. */
  deliveryFiles?: UploadedFile[];
  status?: string;
  submitterId?: Id;
  submitter?: MarketUser;
  reviewComment?: string;
  rejectionReason?: string;
  reviewedBy?: Id;
  reviewer?: MarketUser;
  reviewedAt?: string;
  createdAt?: string;
}

/** A task for which customer service was called in. */
export interface Dispute {
  status?: string;
  reporterId?: Id;
  reporter?: MarketUser;
  description?: string;
  /** What customer service decided. */
  resolution?: string;
  createdAt?: string;
}

/** What a publisher wrote about the worker of a task. */
export interface WorkerReview {
  id: Id;
  taskId?: Id;
  reviewerId?: Id;
  reviewer?: MarketUser;
  rating?: number;
  comment?: string;
  /** In one of the forms that `tagsIn` reads. */
  tags?: unknown;
  response?: string;
  response_at?: string;
  task?: { id: Id; title?: string };
  createdAt?: string;
  created_at?: string;
}

/** A comment on a task, with its replies, or a reply. The author's profile stands in the comment itself. */
export interface TaskComment extends Omit<MarketUser, 'id'> {
  id?: Id;
  _id?: Id;
  taskId?: Id;
  parentId?: Id;
  content?: string;
  userId?: Id;
  likes?: number;
  isLiked?: boolean;
  replies?: TaskComment[];
  createdAt?: string;
  likesCount?: number;
  dislikesCount?: number;
  taskTitle?: string;
}

/** A saved beginning of a task or of a skill listing. */
export type TemplateKind = 'task' | 'skill';

export interface TaskTemplate {
  id: Id;
  name?: string;
  description?: string;
  type?: TemplateKind;
  category?: string;
  titleTemplate?: string;
  descriptionTemplate?: string;
  shortDescriptionTemplate?: string;
  targetAudienceTemplate?: string;
  problemsSolvedTemplate?: string;
  serviceContentTemplate?: string;
  deliverablesTemplate?: string;
  deliveryFormatTemplate?: string;
  deliveryMethodTemplate?: string;
  acceptanceCriteriaTemplate?: string;
  failureConditionsTemplate?: string;
  refundPolicyTemplate?: string;
  examplesTemplate?: string;
  priceTemplate?: string;
  requiredSkills?: string[];
  budgetRange?: number | { min?: number; max?: number };
  estimatedDays?: number;
  difficulty?: string;
  maxWorkers?: number;
  deadline?: string;
  usageCount?: number;
  isPublic?: boolean;
  isFavorited?: boolean;
  /** In one of the forms that `tagsIn` reads. */
  tags?: unknown;
  createdAt?: string;
  /** Older templates have these in place of the fields for title and price. */
  title?: string;
  price?: Amount;
  budget?: Amount;
  requirements?: string;
}

export interface TemplateCategory {
  id: string;
  name?: string;
  icon?: string;
}
