/*
 * Names a listing's seller, adding the e-mail in brackets where there is one.
 */
import type { SkillListing } from '../../market/skills/records';

export const sellerName = ({ skillUser }: SkillListing) =>
  `${skillUser?.username || '未知'}${skillUser?.email ? ` (${skillUser.email})` : ''}`;
