/*
 * Decides which settings a private channel offers and which component draws each of them. The
 * bodies are made once, when the module loads, but their code is fetched on demand. The table ties
 * categories to bodies and to kinds of channel, and `sectionsFor` filters it while keeping its
 * order. From the 20 entries a "computer" channel gets 19, a "developer" channel 18 and a "plugin"
 * channel 13.
 */
import type { ComponentType } from 'react';
import type { SettingsCategory } from '../../assistant/settings/SettingsDialog';
import type { ChannelContext } from '../../chat/model/channelContext';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { onDemand } from '../../core/ui/loading/onDemand';

/** A body is told which of its categories is open, and the part that was asked for. */
interface SettingsBodyProps {
  /**
   * A shared body needs this to know what to show: the memory body serves "memory", "knowledge"
   * and "chatlog".
   */
  category: string;
  focus: string | undefined;
}

/**
 * These objects must be made outside of rendering. A `Panel` created anew in each render would be
 * another component to React, which would then drop its state and mount it again.
 */
export interface SettingsBody {
  Panel: ComponentType<SettingsBodyProps>;
  /** It keeps what it holds while another category is open; else it exists only while it is seen. */
  stays: boolean;
}

/**
 * `sectionsFor` takes `kinds` out of what it returns and skips an entry without a body, so its
 * callers can rely on `body` being there.
 */
interface SettingsSection extends SettingsCategory {
  /** The channels that have it; without it, all of them. */
  kinds?: readonly ChannelContext['kind'][];
  /** Several categories may share a body. */
  body?: SettingsBody;
}

/**
 * One placeholder for all bodies while their code is on its way.
 */
const loading = () => <LoadingLine />;

/** A body is fetched when it is first shown. */
const body = <Name extends string>(
  load: () => Promise<Record<Name, ComponentType<SettingsBodyProps>>>,
  name: Name,
  stays = false,
): SettingsBody => ({ Panel: onDemand(load, name, { loading }), stays });

/**
 * The last argument is `stays`; left out, it is false and the body goes when another category
 * opens.
 */
const overview = body(() => import('../../assistant/settings/ChannelOverview'), 'ChannelOverview', true);
/**
 * Serves both "quota" and "accounts", which tell themselves apart by `category`.
 */
const capabilities = body(() => import('../../capabilities/ChannelCapabilities'), 'ChannelCapabilities');
const accounting = body(
  () => import('../../memory/ledgers/AccountingLedgersPanel'),
  'AccountingLedgersPanel',
  true,
);
const connection = body(() => import('../../assistant/settings/ConnectionSettings'), 'ConnectionSettings');
/**
 * Three categories hold this same object. Separate calls of `body` would give each a panel and a
 * state of its own.
 */
const memory = body(() => import('../../memory/ChannelMemory'), 'ChannelMemory', true);
const persona = body(() => import('../../assistant/persona/PersonaSettings'), 'PersonaSettings', true);
const reports = body(() => import('./ChannelReports'), 'ChannelReports', true);
const occupation = body(() => import('../../assistant/occupation/OccupationPanel'), 'OccupationPanel');
const general = body(() => import('../../assistant/settings/GeneralSettings'), 'GeneralSettings');
const approvals = body(() => import('../../assistant/approvals/GuardianSettings'), 'GuardianSettings');
const helpers = body(() => import('../../capabilities/helpers/ChannelHelpers'), 'ChannelHelpers');
const devices = body(() => import('../../assistant/settings/ChannelDevices'), 'ChannelDevices');
const doctor = body(() => import('../../assistant/doctor/DoctorPanel'), 'DoctorPanel');
const goals = body(() => import('../../assistant/goals/GoalsPanel'), 'GoalsPanel');
const schedule = body(() => import('../../assistant/schedules/ScheduleSection'), 'ScheduleSection');
const skills = body(() => import('../../agents/ChannelSkills'), 'ChannelSkills');
const tools = body(() => import('../../agents/catalogue/ToolsPanel'), 'ToolsPanel');

/**
 * `as const` keeps the literal types; a plain array would be a `string[]` and would not fit
 * `kinds`.
 */
const vmOnly = ['computer'] as const;
/**
 * A new kind of channel is missing from these lists until it is added, yet it gets every section
 * that names no kinds.
 */
const notPlugin = ['computer', 'developer'] as const;
/**
 * Used for "connection" alone, the one section that a "computer" channel lacks.
 */
const notComputer = ['developer', 'plugin'] as const;

/** The settings of all private channels, in their order. A category without a body can't be opened. */
export const settingsSections: readonly SettingsSection[] = [
  { id: 'overview', label: ['Overview', '概览'], body: overview },
  { id: 'quota', label: ['Capabilities & quota', '能力与额度'], kinds: notPlugin, body: capabilities },
  {
    id: 'connection',
    label: ['Connection & plugin', '连接与插件'],
    kinds: notComputer,
    body: connection,
  },
  { id: 'accounts', label: ['Connections & accounts', '连接与授权'], kinds: notPlugin, body: capabilities },
  { id: 'memory', label: ['Memory', '记忆'], body: memory },
  { id: 'goals', label: ['Goals', '目标'], body: goals },
  { id: 'knowledge', label: ['Knowledge base', '知识库'], body: memory },
  { id: 'persona', label: ['Persona', '人格'], body: persona },
  { id: 'occupation', label: ['Occupation', '职业'], kinds: notPlugin, body: occupation },
  { id: 'accounting', label: ['Accounting', '记账'], body: accounting },
  { id: 'skills', label: ['Skills', '技能'], body: skills },
  { id: 'tools', label: ['Tools', '工具'], body: tools },
  { id: 'chatlog', label: ['Chat history', '聊天记录'], body: memory },
  { id: 'reports', label: ['Reports', '报告'], body: reports },
  { id: 'general', label: ['Language & general', '语言与常规'], body: general },
  { id: 'devices', label: ['Multi-device', '多设备联动'], body: devices },
  { id: 'schedule', label: ['Scheduling', '定时'], kinds: notPlugin, body: schedule },
  { id: 'approvals', label: ['Approval mode', '审批模式'], kinds: notPlugin, body: approvals },
  { id: 'helpers', label: ['Helpers', '小弟'], kinds: vmOnly, body: helpers },
  { id: 'doctor', label: ['Doctor', '电脑体检 (Doctor)'], kinds: vmOnly, body: doctor },
];

/** The categories that a kind of channel has. */
export const sectionsFor = (kind: ChannelContext['kind']) =>
  settingsSections.flatMap(({ kinds, body, ...category }) =>
    body && (!kinds || kinds.includes(kind)) ? [{ ...category, body }] : [],
  );
