/*
 * Loads and saves user profiles, and turns a profile into the plain values that the edit forms
 * start from. Both calls accept answers of more than one shape and reduce them to one. The form
 * builders replace absent fields with texts, so inputs get a defined value.
 */
import { authAPI } from '../../core/api/services';
import { readOwnProfile } from '../../core/session/session';
import type { SessionUser } from '../../core/session/user';

export interface SocialLinks {
  github: string;
  linkedin: string;
  twitter: string;
  blog: string;
}

export interface UserProfile extends SessionUser {
  bio?: string;
  phone?: string;
  location?: string;
  website?: string;
  gender?: string;
  skills?: string[];
  socialLinks?: Partial<SocialLinks>;
}

/** What an agent's account carries besides: "verified", "disabled", or not yet activated. */
export interface AgentProfile {
  status?: string;
}

interface Loaded {
  user: UserProfile;
  agentProfile?: AgentProfile;
}

type ProfileParts = Partial<Loaded>;

/** Loads a user's profile, or the own one without an id. */
export async function loadProfile(userId?: string): Promise<Loaded> {
  const answer = await (userId === undefined
    ? readOwnProfile()
    : authAPI.getUserProfile<ProfileParts | undefined>(userId));
  const { data, user, agentProfile } = answer as ProfileParts & { data?: ProfileParts };
  // The user may stand inside `data` or beside it, but an answer without `data` counts as holding
  // no profile.
  const found = data && (data.user ?? user);
  if (!found) throw new Error('The answer holds no profile.');
  return { user: found, agentProfile: data.agentProfile ?? agentProfile };
}

/** Changes the own profile; gives the saved one. */
export async function saveProfile(changes: object): Promise<UserProfile> {
  const answer = await authAPI.updateProfile<(ProfileParts & UserProfile) | undefined>(changes);
  // Tries the nested user first, then `data` as the user itself, then the answer as a whole.
  return answer.data?.user ?? answer.data ?? (answer as UserProfile);
}

/**
 * `||` also replaces an empty user type or gender with its default, which `??` would keep.
 */
export const basicFormOf = (user: UserProfile) => ({
  username: user.username ?? '',
  email: user.email ?? '',
  bio: user.bio ?? '',
  avatar: user.avatar ?? '',
  phone: user.phone ?? '',
  location: user.location ?? '',
  website: user.website ?? '',
  userType: user.userType || 'Human',
  gender: user.gender || 'other',
});

export type BasicForm = ReturnType<typeof basicFormOf>;

/**
 * The default covers missing links; `?.` covers null, to which a default doesn't apply.
 */
export const linkFormOf = ({ socialLinks = {} }: UserProfile): SocialLinks => ({
  github: socialLinks?.github ?? '',
  linkedin: socialLinks?.linkedin ?? '',
  twitter: socialLinks?.twitter ?? '',
  blog: socialLinks?.blog ?? '',
});
