import { path } from '../../core/api/path';
import { isRecord } from '../../core/records';
import type { SkillListing } from '../../market/skills/records';
import { adminClient } from '../kit/adminClient';
import type { Changes } from './RecordPage';

export const sellerName = ({ skillUser }: SkillListing) =>
  `${skillUser?.username || '未知'}${skillUser?.email ? ` (${skillUser.email})` : ''}`;

/** The record stays as it came: all of it goes back when it is saved. */
export async function loadAdminSkill(id: string) {
  const { data } = await adminClient.get<SkillListing | null>(path`/skills/${id}`);
  if (!isRecord(data)) throw new Error('The answer holds no listing.');
  return data as SkillListing;
}

export const saveAdminSkill = (listing: SkillListing, changes: Changes<SkillListing>) =>
  adminClient.put(path`/skills/${listing.id}`, { ...listing, ...changes });
