import { serverTime } from '../../core/api/serverClock';
import type { TextPair } from '../../core/session/texts';
import {
  isCatalogSnapshotFresh,
  oncePerList,
  type RuntimeCatalogItem,
  type RuntimeCatalogSnapshot,
} from './snapshot';
import { TOOL_GROUP_LABELS, toolLabel } from './toolWords';

/** What the runtime needs for itself: never listed, never offered. */
const HIDDEN_SYSTEM_TOOLS = new Set(
  [
    'session_status suggest_task dismiss_task subagents agents_list agents_wait heartbeat_respond gateway secrets',
    'apply_patch process create_goal get_goal update_goal progress_card ask_user skill_workshop nodes computer',
    'mobile_ui screen dashboard terminal portal canvas show_widget',
    'kovalo_profile kovalo_icebreaker kovalo_skill_store kovalo_browser_handoff',
  ].flatMap((line) => line.split(' ')),
);

export const isHiddenSystemTool = (id: string) =>
  HIDDEN_SYSTEM_TOOLS.has(id) || /^(sessions|conversations_)/.test(id);

interface ToolGroup {
  id: string;
  /** Those of a purpose are listed at once; the others are many, and wait until somebody asks for them. */
  kind: 'purpose' | 'plugin' | 'email';
  label: TextPair;
}

/** The first that fits an id tells what the tool is for. */
const purposes: readonly [id: RegExp, purpose: keyof typeof TOOL_GROUP_LABELS][] = [
  [/^(read|write|edit|exec|code_execution)$/, 'files'],
  [/^(web_|x_search)/, 'web'],
  [/^browser$/, 'browser'],
  [/^memory_/, 'memory'],
  [/^(automations|cron)$/, 'schedule'],
  [/^(image_generate|video_generate|music_generate|tts)$/, 'media'],
  [/^view_image$/, 'vision'],
  [/^kovalo_return_file$/, 'returns'],
  [/^kovalo_goal$/, 'goals'],
  [/transfer|upload|download/, 'transfer'],
  [/meeting|call/, 'meetings'],
];

/** The runtime's own tools and the platform's come without a plug-in that would tell the user anything. */
const ownSources = ['core', 'openclaw-core', 'kovalo', 'plugin:kovalo', 'unknown', ''];

export function toolGroupOf({ id, source, pluginId }: RuntimeCatalogItem): ToolGroup {
  if (id.startsWith('kovalo_email_')) return { id: 'email', kind: 'email', label: TOOL_GROUP_LABELS.email };
  const plugin = pluginId ?? source.replace(/^plugin[:/]/, '');
  if (source === 'plugin' && pluginId === undefined)
    return { id: 'plugin:unknown', kind: 'plugin', label: ['Plugin tools', '插件工具'] };
  if (!ownSources.includes(source) && plugin !== 'plugin' && plugin !== 'kovalo') {
    const name = plugin.toLowerCase() === 'workboard' ? 'Workboard' : plugin;
    return { id: `plugin:${plugin}`, kind: 'plugin', label: [name, name] };
  }
  const purpose = purposes.find(([pattern]) => pattern.test(id))?.[1] ?? 'other';
  return { id: purpose, kind: 'purpose', label: TOOL_GROUP_LABELS[purpose] };
}

/** The tools that the user can pick, with their groups and the texts in which they are found. */
const listTools = oncePerList((items: readonly RuntimeCatalogItem[]) =>
  items
    .filter((item) => item.available && item.candidate && !item.reason && !isHiddenSystemTool(item.id))
    .map((item) => {
      const group = toolGroupOf(item);
      const { id, name, commandName, description, source } = item;
      const texts = [id, name, commandName, description, source, ...group.label, toolLabel(item, 'zh')];
      return { item, group, text: texts.join(' ').toLowerCase() };
    }),
);

export interface ListedToolGroup extends ToolGroup {
  items: RuntimeCatalogItem[];
}

/** The tools that can be used now, by what they are for or who brings them. */
export function groupAvailableTools(
  snapshot: RuntimeCatalogSnapshot | undefined,
  search = '',
  now = serverTime(),
) {
  const eligible = snapshot && isCatalogSnapshotFresh(snapshot, now) ? listTools(snapshot.items) : [];
  const wanted = search.trim().toLowerCase();
  const groups = new Map<string, ListedToolGroup>();
  for (const { item, group, text } of eligible) {
    if (!text.includes(wanted)) continue;
    const listed = groups.get(group.id) ?? { ...group, items: [] };
    groups.set(group.id, listed);
    listed.items.push(item);
  }
  return {
    groups: [...groups.values()],
    /** Searching hides nothing. */
    hiddenCount: (snapshot?.items.length ?? 0) - eligible.length,
  };
}
