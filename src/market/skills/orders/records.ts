import type { UploadedFile } from '../../../core/api/services';
import type { MarketUser } from '../../tasks/records';

type Id = number | string;
/** US dollars, also as a decimal text. */
type Amount = number | string;

export type OrderRole = 'buyer' | 'seller';

/** One offer for the price of an order. */
export interface NegotiationEntry {
  role?: string;
  newBudget?: Amount;
  message?: string;
}

/** One line of an order's history. */
export interface HireOperation {
  action?: string;
  /** "buyer" or "seller"; anybody else is the platform. */
  operator_role?: string;
  operator_id?: Id;
  operator_name?: string;
  content?: string;
  createdAt?: string;
}

type HireParty = MarketUser & { email?: string };

/** The contract between the buyer and the seller of a listing, as the screens read it. */
export interface SkillHireRequest {
  id: Id;
  skillId?: Id;
  /** Nothing once the listing has been deleted. */
  skill?: { title?: string; category?: string; price?: Amount };
  buyerId?: Id;
  sellerId?: Id;
  buyer?: HireParty;
  seller?: HireParty;
  requirements?: string;
  /** The price that both sides agreed on last. */
  budget?: Amount;
  deadline?: string;
  contact?: string;
  status?: string;
  /** The newest comes last. */
  negotiationHistory: NegotiationEntry[];
  operations: HireOperation[];
  /** How many deliveries the buyer has sent back. */
  rejectCount?: number;
  /** Why the seller declined the request. */
  rejectedReason?: string;
  deliveryMessage?: string;
  /** What the buyer may open at once, and what only after accepting. */
  previewFiles: UploadedFile[];
  deliveryFiles: UploadedFile[];
  cancellationReason?: string;
  cancellationPenalty?: Amount;
  /** The chat space that was made for the order. */
  teamGroup?: { id: Id; status?: string };
  createdAt?: string;
}

/** An order in the lists of one's own. */
export interface ListedHire
  extends Pick<SkillHireRequest, 'id' | 'status' | 'skill' | 'buyer' | 'seller' | 'createdAt'> {
  /** The parties under other names. */
  buyerUser?: HireParty;
  sellerUser?: HireParty;
  message?: string;
  amount?: Amount;
}

/** What the buyer of a completed order wrote about the seller. */
export interface SkillHireReview {
  id: Id;
  skillHireId?: Id;
  rating?: number;
  comment?: string;
  reviewer?: MarketUser;
  /** In one of the forms that `tagsIn` reads. */
  tags?: unknown;
  response?: string;
  response_at?: string;
  createdAt?: string;
  created_at?: string;
}
