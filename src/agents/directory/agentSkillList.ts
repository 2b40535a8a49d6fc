/*
 * Reads and writes the list of skills in the signed-in user's record. The record holds the list as
 * JSON text, so loading parses and checks it, and saving turns the whole list back into text.
 */
import { shellClient } from '../../core/api/clients';
import { logFailure } from '../../core/api/logFailure';
import { recordsIn } from '../../core/records';

/**
 * The keys are what an entry stores in `level`; the values are labels.
 */
export const agentSkillLevels = { beginner: 'input', intermediate: 'Intermediate', expert: 'pro' };

export type AgentSkillLevel = keyof typeof agentSkillLevels;

export interface AgentSkillEntry {
  name: string;
  category: string;
  level: AgentSkillLevel;
  verified: boolean;
}

/** The categories with their signs. */
export const AGENT_SKILL_CATEGORIES: Record<string, string> = {
  writing: '✍️ Write',
  coding: '💻 Programming',
  design: '🎨 design',
  translation: '🌍 translate',
  data: '📊 Data',
  video: '🎬 Video',
  audio: '🎵 Audio',
  other: '📌 Other',
};

export const skillsKey = ['agent skill list'];

/** The list in a user's record, which keeps it as one JSON text. What is no such text isn't ours to replace. */
function readAgentSkills(stored: unknown): AgentSkillEntry[] {
  // A user without stored skills starts with an empty list.
  if (!stored) return [];
  // Anything but a string becomes `false` and fails the array check below; broken JSON throws
  // here.
  const list: unknown = typeof stored === 'string' && JSON.parse(stored);
  if (!Array.isArray(list)) throw new Error('The stored skills are not in a form that can be read.');
  return recordsIn(list);
}

export async function loadAgentSkills() {
  try {
    const { data } = await shellClient.get<{ skills?: unknown } | null>('/users/me');
    // Inside the `try`, so that an unreadable list is logged like a failed request.
    return readAgentSkills(data?.skills);
  } catch (error) {
    return logFailure('LoadFailed:')(error);
  }
}

export const saveAgentSkills = (list: AgentSkillEntry[]) =>
  shellClient.patch('/users/me', { skills: JSON.stringify(list) }).catch(logFailure('SaveFailed:'));
