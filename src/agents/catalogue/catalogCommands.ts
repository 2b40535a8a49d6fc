import type { SlashItem } from '../../chat/model/slashCommands';
import {
  filterCatalogItems,
  isCommandName,
  type RuntimeCatalogItem,
  type RuntimeCatalogSnapshot,
} from './snapshot';
import { groupAvailableTools } from './toolGroups';
import { toolDescription, toolLabel } from './toolWords';

/** What the assistant can be asked to use; nothing where that isn't known for sure. */
interface Catalogs {
  skills: RuntimeCatalogSnapshot | undefined;
  tools: RuntimeCatalogSnapshot | undefined;
}

type Words = Omit<SlashItem, 'id' | 'command'>;

/** Puts the command in the place of what was typed for it. One with a name that nobody can type changes nothing. */
export function applyCatalogCommand(text: string, caret: number, command: string) {
  const [, name] = /^\/(?:skill|tool)(?: (.*))?$/.exec(command) ?? [];
  if (name !== undefined && !isCommandName(name)) return { text, caret };
  const start = `${command} `;
  const [typed = ''] = /\S*$/.exec(text.slice(0, caret)) ?? [];
  const [next = ''] = /^\S*/.exec(text.slice(caret)) ?? [];
  // Words that stood there before are no part of the name, unless somebody went back into a half-typed one.
  const isInName = typed !== '' && command.toLowerCase().includes((typed + next).toLowerCase());
  const rest = text.slice(caret + (isInName ? next.length : 0)).replace(/^[ \t]+/, '');
  return { text: start + rest, caret: start.length };
}

const entry = (id: string, command: string, words: Words): SlashItem => ({
  id: `openclaw-${id}`,
  command,
  insert: (text, caret) => applyCatalogCommand(text, caret, command),
  ...words,
});

const root = (kind: 'skill' | 'tool', labelEn: string, labelZh: string) =>
  entry(kind, `/${kind}`, {
    labelEn,
    labelZh,
    descriptionEn: 'Choose an enabled, currently available capability',
    descriptionZh: '选择已启用、当前可用的项目',
    capabilityRoot: true,
  });

const skillEntry = ({ id, commandName, name, description }: RuntimeCatalogItem) =>
  entry(`skill-${id}`, `/skill ${commandName}`, {
    ...{ labelEn: name, labelZh: name },
    ...{ descriptionEn: description, descriptionZh: description },
  });

const toolEntry = (tool: RuntimeCatalogItem) =>
  entry(`tool-${tool.id}`, `/tool ${tool.commandName}`, {
    labelEn: toolLabel(tool, 'en'),
    labelZh: toolLabel(tool, 'zh'),
    descriptionEn: tool.description,
    descriptionZh: toolDescription(tool, 'zh'),
  });

const wayBack = entry('tool-back', '/tool', {
  labelEn: 'Back to all tools',
  labelZh: '返回全部工具',
  descriptionEn: '',
  descriptionZh: '',
  capabilityGroup: null,
});

/** The tools by their purpose. Those of a plug-in, and those for mail, are one entry until it is chosen. */
function toolEntries(tools: RuntimeCatalogSnapshot, name: string, open: string | null, now: number) {
  const { groups } = groupAvailableTools(tools, name, now);
  if (open !== null)
    return [wayBack, ...groups.filter(({ id }) => id === open).flatMap(({ items }) => items.map(toolEntry))];
  return groups.flatMap(({ id, kind, label: [english, chinese], items }) =>
    kind === 'purpose'
      ? items.map(toolEntry)
      : entry(`group-${id}`, '/tool', {
          labelEn: `${english} (${items.length})`,
          labelZh: `${chinese}（${items.length}）`,
          descriptionEn: 'Expand tools',
          descriptionZh: '展开工具明细',
          capabilityGroup: id,
        }),
  );
}

/** The skills and tools that the "/" menu offers for what was typed. `open`: the group of tools that was chosen. */
export function catalogCommandSuggestions(
  query: string,
  { skills, tools }: Catalogs,
  now: number,
  open: string | null = null,
): readonly SlashItem[] {
  const text = query.replace(/^\//, '');
  const [, kind, name = ''] = /^(skill|tool)[ \t]+([\w.:-]*)$/.exec(text) ?? [];
  const skillsFor = (word: string) => filterCatalogItems(skills, word, { candidatesOnly: true, now });
  if (kind === 'skill') return skillsFor(name).map(skillEntry);
  if (kind === 'tool') return tools ? toolEntries(tools, name, open, now) : [];

  const begins = (word: string) => /^[a-z_]*$/i.test(text) && word.startsWith(text.toLowerCase());
  return [
    ...(begins('skill') && skillsFor('').length ? [root('skill', 'Native skills', '原生技能')] : []),
    ...(begins('tool') && groupAvailableTools(tools, '', now).groups.length
      ? [root('tool', 'Native tools', '原生工具')]
      : []),
  ];
}
