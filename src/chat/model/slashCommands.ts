import type { Language, TextPair } from '../../core/session/texts';

/** An entry of the menu that "/" opens. */
export type SlashItem = {
  id: string;
  /** What is put into the text, beginning with "/". */
  command: string;
  labelEn: string;
  labelZh: string;
  descriptionEn: string;
  descriptionZh: string;
  /** Changes the text in its own way; by default the command takes the place of the whole text. */
  insert?: (text: string, caret: number) => { text: string; caret: number };
  /** Leaves the text alone and lists a group of entries, or all of them again for null. */
  capabilityGroup?: string | null;
  /** The menu stays open on what belongs to this command. */
  capabilityRoot?: boolean;
};

/** Where entries come from: the commands below, and what the assistant can do. */
export type SlashSource = (query: string, group: string | null) => readonly SlashItem[];

type SlashCommand = SlashItem & {
  aliases: readonly string[];
  managedVmOnly: boolean;
  /** What to ask for when it stands alone, if it means nothing by itself. */
  lack?: TextPair;
};

const PRIVATE_AGENT_SLASH_COMMANDS: readonly SlashCommand[] = [
  {
    id: 'knowledge_base',
    command: '/knowledge_base',
    aliases: ['/knowledge-base'],
    labelEn: 'Knowledge Base',
    labelZh: '知识库',
    descriptionEn: 'Answer using the group knowledge base',
    descriptionZh: '仅根据群知识库回答',
    managedVmOnly: false,
    lack: ['Enter a question after the Knowledge Base command', '请在 Knowledge Base 命令后输入问题'],
  },
  {
    id: 'goal',
    command: '/goal',
    aliases: [],
    labelEn: 'Goal',
    labelZh: '目标',
    descriptionEn: 'Set or check a long-term goal: /goal your goal · /goal list · /goal pause name',
    descriptionZh: '设定或查看长期目标：/goal 目标内容 · /goal 列表 · /goal 暂停 名字',
    managedVmOnly: false,
  },
  {
    id: 'doctor',
    command: '/doctor',
    aliases: [],
    labelEn: 'Doctor',
    labelZh: '电脑体检',
    descriptionEn: 'Check & safely repair your AI Computer (never deletes data): /doctor · /doctor check',
    descriptionZh: '体检并安全修复 AI 电脑（不删记忆、文件或登录态）：/doctor · /doctor check',
    managedVmOnly: true,
  },
];

/** The commands that begin with the typed word, by command, alias or label. */
export function filterSlashCommands(
  text: string,
  language: Language,
  managedVm = false,
): readonly SlashItem[] {
  const word = text.trim().replace(/^\//, '').toLowerCase();
  return PRIVATE_AGENT_SLASH_COMMANDS.filter((item) => {
    const names = [
      item.command.slice(1),
      ...item.aliases.map((alias) => alias.slice(1)),
      labelIn(item, language),
    ];
    return (managedVm || !item.managedVmOnly) && names.some((name) => name.toLowerCase().startsWith(word));
  });
}

const labelIn = (item: SlashItem, language: Language) => (language === 'zh' ? item.labelZh : item.labelEn);

/** The menu may have lost these two while somebody was choosing. */
const capabilityLack: TextPair = [
  'Enter the name of a skill or tool after the command',
  '请在命令后输入技能或工具的名称',
];

/** What to ask for when a command stands alone that means nothing by itself. */
export const lackOf = (text: string): TextPair | undefined =>
  /^\/(skill|tool)$/.test(text.trim())
    ? capabilityLack
    : PRIVATE_AGENT_SLASH_COMMANDS.find(({ command, aliases }) => [command, ...aliases].includes(text.trim()))
        ?.lack;
