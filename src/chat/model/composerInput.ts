import type { TeamMember } from './records';
import type { SlashItem } from './slashCommands';

/** The list above the text box. `index`: the highlighted entry, -1 for none. */
export type ComposerMenu =
  | { kind: 'closed' }
  | { kind: 'slash'; query: string; index: number; group: string | null }
  | { kind: 'mention'; query: string; index: number };

export const CLOSED: ComposerMenu = { kind: 'closed' };

const SLASH_QUERY = /^\/(\S*|(?:skill|tool)[ \t]+[\w.:-]*|(?:记账|accounting)[ \t]+[^\r\n]*)$/i;

/** The list that a text opens: "/" in the private channel, "@" in groups. */
export function menuFor(beforeCaret: string, isPrivate: boolean, before: ComposerMenu): ComposerMenu {
  if (isPrivate) {
    const query = SLASH_QUERY.exec(beforeCaret)?.[1];
    if (query === undefined) return CLOSED;
    const group = before.kind === 'slash' && /^tool[ \t]/i.test(query) ? before.group : null;
    return { kind: 'slash', query, index: 0, group };
  }
  const at = beforeCaret.lastIndexOf('@');
  return at < 0 ? CLOSED : { kind: 'mention', query: beforeCaret.slice(at + 1), index: -1 };
}

export type KeyPress = { key: string; shiftKey: boolean; isComposing: boolean };

type KeyAction =
  /** The key does what it always does. */
  | { type: 'none' }
  /** The key does nothing. */
  | { type: 'swallow' }
  | { type: 'highlight'; index: number }
  | { type: 'close' }
  | { type: 'pick'; index: number }
  | { type: 'send' };

/** What a key does in the text box. `entries`: how many the open list shows. */
export function keyAction(
  { key, shiftKey, isComposing }: KeyPress,
  {
    menu,
    entries,
    isRunning,
    isTouch,
  }: { menu: ComposerMenu; entries: number; isRunning: boolean; isTouch: boolean },
): KeyAction {
  const isEnter = key === 'Enter' && !shiftKey;
  // Enter that confirms a candidate of an input method sends nothing; on touch devices it makes a new line.
  if (isComposing || (isTouch && key === 'Enter')) return { type: 'none' };
  if (menu.kind !== 'closed' && (menu.kind === 'slash' || entries > 0)) {
    const current = Math.min(menu.index, entries - 1);
    const step = (to: number): KeyAction => ({
      type: 'highlight',
      index: entries ? (to + entries) % entries : 0,
    });
    if (key === 'ArrowDown') return step(current + 1);
    if (key === 'ArrowUp') return step(current < 0 ? -1 : current - 1);
    if (key === 'Escape') return { type: 'close' };
    if (isEnter && current >= 0) return { type: 'pick', index: current };
    if (isEnter && menu.kind === 'slash') return { type: isRunning ? 'swallow' : 'send' };
  }
  return { type: isEnter ? 'send' : 'none' };
}

export type TextChange = { text: string; caret: number; menu: ComposerMenu };

/** Takes an entry of the "/" list. */
export function pickSlashCommand(
  text: string,
  caret: number,
  menu: ComposerMenu,
  item: SlashItem,
): TextChange {
  if (item.capabilityGroup !== undefined) {
    const query = menu.kind === 'slash' ? menu.query : '';
    return { text, caret, menu: { kind: 'slash', query, index: 0, group: item.capabilityGroup } };
  }
  const command = `${item.command} `;
  const changed = item.insert?.(text, caret) ?? { text: command, caret: command.length };
  const next: ComposerMenu = { kind: 'slash', query: command.slice(1), index: 0, group: null };
  return { ...changed, menu: item.capabilityRoot ? next : CLOSED };
}

export const mentionName = (member: TeamMember) => member.username || member.agentName || member.agentId;

const MAX_MENTIONS = 8;

export const filterMembers = (members: readonly TeamMember[], query: string) =>
  members.filter((m) => mentionName(m).toLowerCase().includes(query.toLowerCase())).slice(0, MAX_MENTIONS);

/** Puts a member's name in the place of the "@" before the caret and what follows it. */
export function insertMention(text: string, caret: number, member: TeamMember): TextChange {
  const at = text.lastIndexOf('@', caret - 1);
  if (at < 0 || caret === 0) return { text, caret, menu: CLOSED };
  const start = `${text.slice(0, at)}@${mentionName(member)} `;
  return { text: start + text.slice(caret), caret: start.length, menu: CLOSED };
}

/** Takes a text out again that was put "before" the others; none when it no longer stands there as it was. */
export function removeText(text: string, added: string): string | undefined {
  if (!added) return text;
  if (text === added) return '';
  const start = /\s$/.test(added) ? added : `${added}\n`;
  return text.startsWith(start) ? text.slice(start.length) : undefined;
}

/**
 * Puts a text into the box, "before" what it holds: with a line break unless the new text ends with white space, as a
 * command does.
 */
export function insertText(text: string, added: string, where: 'replace' | 'before'): string {
  if (where !== 'replace' && !added) return text;
  if (where === 'replace' || !text.trim()) return added;
  return /\s$/.test(added) ? added + text.trimStart() : `${added}\n${text}`;
}
