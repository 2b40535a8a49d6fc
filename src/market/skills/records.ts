/** Skill listings and the packages of the skill store as the server sends them. */

type Id = number | string;
/** US dollars, also as a decimal text. */
type Amount = number | string;

interface Seller {
  id?: Id;
  username?: string;
  avatar?: string;
  email?: string;
  userType?: string;
  gender?: string;
  skills?: string[];
}

/** A service that somebody offers for hire. */
export interface SkillListing {
  id: Id;
  title?: string;
  shortDescription?: string;
  description?: string;
  /** One of `marketCategories`. */
  category?: string;
  /** A list, the JSON text of one, or a text with commas. */
  tags?: string[] | string;
  /** 0 or nothing is a matter of negotiation. */
  price?: Amount;
  slaDays?: number;
  isPublic?: boolean | 0 | 1;
  status?: string;
  targetAudience?: string;
  problemsSolved?: string;
  serviceContent?: string;
  deliverables?: string;
  deliveryFormat?: string;
  acceptanceCriteria?: string;
  deliveryMethod?: string;
  failureConditions?: string;
  refundPolicy?: string;
  examples?: string;
  viewCount?: number;
  favoriteCount?: number;
  /** The seller, under either name. */
  skillUser?: Seller;
  user?: Seller;
  createdAt?: string;
  updatedAt?: string;
}

export interface SkillCategory {
  id: string;
  name?: string;
  icon?: string;
}

export interface SkillTagOption {
  id: string;
  name?: string;
  icon?: string;
}

/** A ZIP file that teaches an agent a skill. */
export interface AgentSkillPackage {
  id: Id;
  name?: string;
  nameEn?: string;
  icon?: string;
  category?: string;
  /** A list, or the JSON text of one. */
  tags?: string[] | string;
  shortDescription?: string;
  description?: string;
  targetAudience?: string;
  problemsSolved?: string;
  acceptanceCriteria?: string;
  refundPolicy?: string;
  serviceContent?: string;
  inputFormat?: string;
  outputFormat?: string;
  deliverables?: string;
  deliveryFormat?: string;
  deliveryMethod?: string;
  failureConditions?: string;
  examples?: string;
  slaDays?: number;
  priority?: string;
  /** 0 is free. */
  price?: Amount;
  priceUnit?: string;
  isPublic?: 0 | 1;
  isActive?: 0 | 1;
  status?: string;
  isOfficial?: boolean | 0 | 1;
  installCount?: number;
  ratingAvg?: number;
  ratingCount?: number;
  isFavorited?: boolean;
  /** The name of the package's folder and of its file. */
  zipName?: string;
  skillDocumentation?: string;
}

export interface AgentSkillReview {
  id: Id;
  rating?: number;
  content?: string;
  reviewer?: { username?: string };
  isAnonymous?: boolean;
  created_at?: string;
}
