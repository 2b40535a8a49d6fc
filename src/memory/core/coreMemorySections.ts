/*
 * Says where each thing stands in the core memory and how it is labelled, and reads it from there
 * as text. The sections are plain data; recordedIn takes one of them with the content and returns
 * just the entries that hold something, ready to be drawn. identityIn does the like for the
 * assistant itself, and isNothingRecorded builds on both to tell an empty memory. They all read
 * through textsIn, so a blank value counts as missing everywhere.
 */
import { BookOpen, Handshake, type LucideIcon, Target, UserRound } from 'lucide-react';
import { valueAt } from '../../chat/channel/coreMemory';
import { listOf, type Raw } from '../../core/records';
import type { TextPair } from '../../core/session/texts';

/** A value of the core memory, by its place there. */
type Entry = readonly [place: string, label: TextPair];

export interface CoreMemorySection {
  icon: LucideIcon;
  title: TextPair;
  hint: TextPair;
  fields?: readonly Entry[];
  lists: readonly Entry[];
}

/**
 * A constant because the section below, recordedIn and isNothingRecorded must mean the same place.
 */
const LANGUAGE = 'owner_profile.language_preference';

/**
 * Codes that are shown as words. Any other value, such as "French", is shown as it is in both
 * languages.
 */
const languages: Record<string, TextPair> = { zh: ['Chinese', '中文'], en: ['English', '英文'] };

/**
 * Drawn in this order, sections as well as entries. The viewer uses the English title as the React
 * key, so no two sections may share one.
 */
export const coreMemorySections: readonly CoreMemorySection[] = [
  {
    icon: UserRound,
    title: ['About you', '关于你'],
    hint: ['What your AI knows about you.', 'AI 了解到的关于你的信息。'],
    fields: [
      ['owner_profile.preferred_name', ['Owner Name', '你的姓名']],
      ['owner_profile.preferred_address', ['What to call them', '称呼']],
      ['owner_profile.pronouns', ['Pronouns', '人称代词']],
      ['owner_profile.timezone', ['Timezone', '时区']],
      [LANGUAGE, ['Language Preference', '语言偏好']],
      ['owner_profile.notes', ['Notes', '备注']],
    ],
    lists: [['owner_profile.communication_preferences', ['Communication Preferences', '沟通偏好']]],
  },
  {
    icon: Handshake,
    title: ['How we work together', '相处方式'],
    hint: ['Rules, boundaries and lessons your AI keeps.', 'AI 遵守的规则、边界和经验。'],
    lists: [
      ['collaboration_rules', ['Collaboration Rules', '协作规则']],
      ['boundaries', ['Boundaries & Non-negotiables', '边界与不可妥协事项']],
      ['corrections_and_lessons', ['Corrections & Lessons', '纠正与经验']],
    ],
  },
  {
    icon: Target,
    title: ['Goals & progress', '目标与进展'],
    hint: ['What you are working towards.', '你正在推进的事情。'],
    lists: [
      ['active_projects', ['Active Projects & Progress', '进行中的项目与进度']],
      ['current_priorities', ['Current Priorities', '当前优先事项']],
      ['long_term_goals', ['Long-term Goals', '长期目标']],
      ['standing_commitments', ['Standing Commitments', '持续承诺']],
    ],
  },
  {
    icon: BookOpen,
    title: ['Background', '背景'],
    hint: ['Habits, interests, people and terms that matter.', '习惯、兴趣、重要的人和术语。'],
    lists: [
      ['owner_habits', ['Owner Habits', '你的习惯']],
      ['owner_interests', ['Owner Interests', '你的兴趣']],
      ['important_relationships', ['Important Relationships & Roles', '重要关系与角色']],
      ['domain_terms', ['Key Terms & Context', '术语与背景']],
    ],
  },
];

/** The texts of a list, without the blank ones. What is no text reads as JSON. */
export const textsIn = (list: unknown) =>
  listOf(list)
    .filter((item) => item !== null && item !== undefined)
    .map((item) => (typeof item === 'object' ? JSON.stringify(item) : String(item)))
    .filter((text) => text.trim());

/** The text of a single value; empty where there is none. */
const textAt = (content: Raw, place: string) => {
  // A single value is treated as a list of one, so both follow the same rules: ["she", "her"]
  // gives "she, her", the number 0 gives "0", and null or blanks give an empty text.
  const value = valueAt(content, place);
  return textsIn(Array.isArray(value) ? value : [value]).join(', ');
};

/** What a section has to show, in its order. */
export function recordedIn({ fields = [], lists }: CoreMemorySection, content: Raw) {
  // In flatMap an empty array drops the entry and an array of one keeps it, so filtering and
  // mapping happen in one pass and the order stays.
  return {
    fields: fields.flatMap(([place, label]) => {
      const text = textAt(content, place);
      // Only the language is looked up, so that a note that reads "en" stays as it is.
      const known = place === LANGUAGE && Object.hasOwn(languages, text) ? languages[text] : undefined;
      // The pair holds the same text twice because the card passes each field through t, which
      // expects both languages.
      return text ? [{ place, label, text: known ?? ([text, text] as const) }] : [];
    }),
    lists: lists.flatMap(([place, label]) => {
      const texts = textsIn(valueAt(content, place));
      return texts.length ? [{ place, label, texts }] : [];
    }),
  };
}

/** Who the assistant is to its owner. */
export function identityIn(content: Raw) {
  // Gives an empty string for a missing value, never undefined. Callers can therefore test the
  // texts for truth, and filter(Boolean) drops the traits that are missing.
  const at = (name: string) => textAt(content, `agent_identity.${name}`);
  return {
    name: at('assistant_name'),
    emoji: at('emoji'),
    traits: [at('creature'), at('vibe')].filter(Boolean),
    title: at('persona_title'),
    summary: at('persona_summary'),
    rules: textsIn(valueAt(content, 'agent_identity.style_rules')),
  };
}

/** The assistant knows neither itself nor its owner yet; a language alone says nothing. */
export function isNothingRecorded(content: Raw): boolean {
  // A name or a trait is enough to count as recorded; the other parts of the identity are not
  // looked at.
  const { name, traits } = identityIn(content);
  if (name || traits.length) return false;
  return coreMemorySections.every((section) => {
    // With only "en" as the language, each section passes and the result is true; a time zone
    // beside it makes it false. Sections without fields pass on their lists alone, as every is
    // true for an empty array.
    const { fields, lists } = recordedIn(section, content);
    return lists.length === 0 && fields.every(({ place }) => place === LANGUAGE);
  });
}
