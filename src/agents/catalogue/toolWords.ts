/*
 * Holds the English and Chinese wording for tools and picks from it by language. Labels and
 * descriptions are looked up by tool id, with what the runtime reported as the fallback, so a tool
 * without an entry keeps its reported words. The group labels are read by toolGroups.ts, which
 * types its purposes by the keys of TOOL_GROUP_LABELS: renaming or removing a key that it uses no
 * longer compiles.
 */
import type { Language } from '../../core/session/texts';
import { type Labels, labelOf } from '../../core/ui/texts/labels';
import type { RuntimeCatalogItem } from './snapshot';

/** What tools are for. */
export const TOOL_GROUP_LABELS = {
  files: ['Files', '文件'],
  web: ['Web search and reading', '网页搜索与读取'],
  browser: ['Browser', '浏览器'],
  memory: ['Memory search', '记忆搜索'],
  schedule: ['Scheduled tasks', '定时任务'],
  media: ['Create images, video, music and speech', '生成图片、视频、音乐与语音'],
  vision: ['Understand images', '看图'],
  returns: ['Send files to you', '发文件给你'],
  goals: ['Goals', '目标'],
  transfer: ['File transfers', '文件传输'],
  meetings: ['Meetings', '会议'],
  other: ['Other tools', '其他工具'],
  email: ['Email', '邮箱'],
} as const;

/**
 * Keys are exact tool ids. The Chinese label is also part of the text that toolGroups.ts searches,
 * so rewording it changes what a search finds.
 */
const TOOL_LABELS: Labels = {
  read: ['Read files', '读取文件'],
  write: ['Write files', '写入文件'],
  edit: ['Edit files', '修改文件'],
  exec: ['Run a command', '执行命令'],
  web_search: ['Search the web', '搜索网页'],
  web_fetch: ['Read a webpage', '读取网页'],
  x_search: ['Search X', '搜索 X'],
  browser: ['Use the browser', '操作浏览器'],
  memory_search: ['Search memory', '搜索记忆'],
  memory_get: ['Read memory', '读取记忆'],
  automations: ['Schedule a task', '安排定时任务'],
  cron: ['Scheduled tasks', '定时任务'],
  image_generate: ['Create an image', '生成图片'],
  video_generate: ['Create a video', '生成视频'],
  music_generate: ['Create music', '生成音乐'],
  tts: ['Read aloud', '生成语音'],
  view_image: ['Understand an image', '看图'],
  kovalo_return_file: ['Send files to you', '发文件给你'],
  kovalo_goal: ['Manage goals', '目标'],
  kovalo_email_search: ['Search mail', '搜索邮件'],
  kovalo_email_read: ['Read mail', '读取邮件'],
  kovalo_email_send: ['Send or reply to mail', '发送或回复邮件'],
  kovalo_email_prepare_attachment: ['Prepare an email attachment', '准备邮件附件'],
  kovalo_email_folders: ['Mailbox folders', '邮箱文件夹'],
  kovalo_email_mark: ['Mark mail read or unread', '标记已读或未读'],
  kovalo_email_move: ['Move or archive mail', '移动或归档邮件'],
  kovalo_email_delete: ['Move mail to Trash', '将邮件移到已删除'],
  kovalo_email_open_link: ['Request to open a mail link', '申请打开邮件链接'],
  tavily_search: ['Search with Tavily', '使用 Tavily 搜索'],
  tavily_extract: ['Read pages with Tavily', '使用 Tavily 读取网页'],
};

/** The runtime describes its own tools in English only. */
const TOOL_DESCRIPTIONS_ZH: Record<string, string> = {
  read: '读取文件内容',
  write: '创建或覆盖文件',
  edit: '精确修改文件中的内容',
  apply_patch: '用补丁修改一个或多个文件',
  exec: '立即执行命令',
  process: '查看和管理后台运行的命令',
  code_execution: '在隔离环境中运行代码',
  secrets: '请求和管理仅可写入的凭据',
  web_search: '搜索网页',
  web_fetch: '读取网页正文',
  x_search: '搜索 X 上的帖子',
  memory_search: '搜索长期记忆',
  memory_get: '读取记忆中的指定内容',
  sessions: '查看和管理会话',
  sessions_list: '列出会话',
  sessions_history: '读取会话的历史消息',
  sessions_search: '搜索会话内容',
  conversations_list: '列出对话',
  conversations_send: '向对话发送消息',
  conversations_turn: '在对话中发言并等待回复',
  sessions_send: '向另一个会话发送消息',
  sessions_spawn: '创建临时隐藏子 Agent 或持久可见工作会话',
  github_identity_status: '查看 GitHub 身份的连接状态',
  github_publish: '将更改发布到 GitHub',
  agents_wait: '等待其他 Agent 完成工作',
  sessions_yield: '结束当前轮次，等待子 Agent 的结果',
  subagents: '查看和管理子 Agent',
  session_status: '查看当前会话的状态',
  suggest_task: '向你建议一项任务',
  dismiss_task: '撤回建议的任务',
  browser: '控制网页浏览器',
  screen: '查看和操作屏幕',
  dashboard: '更新仪表盘',
  terminal: '使用交互式终端',
  portal: '打开和管理门户页面',
  canvas: '在 Canvas 插件启用时控制节点 Canvas 界面',
  show_widget: '在对话中显示小组件',
  message: '通过已连接的渠道发送消息',
  heartbeat_respond: '回应定期检查',
  automations: '安排和管理定时任务',
  gateway: '查看和管理网关',
  nodes: '查看和控制已配对的设备',
  computer: '操作电脑桌面',
  mobile_ui: '操作手机界面',
  agents_list: '列出可用的 Agent',
  get_goal: '查看目标',
  create_goal: '创建目标',
  update_goal: '更新目标',
  progress_card: '显示进度卡片',
  ask_user: '向你提问',
  skill_workshop: '编写和改进技能',
  view_image: '查看并理解图片',
  image_generate: '生成或编辑图片',
  music_generate: '生成音乐',
  video_generate: '生成视频',
  tts: '将文字转换为语音',
};

export function toolLabel({ id, name }: RuntimeCatalogItem, language: Language = 'en') {
  // A reported name may be empty, but an id that passed validation can't be, so the id stands in:
  // a tool "foo_bar" with no entry and no name is labelled "foo_bar" in both languages.
  const [english, chinese] = labelOf(TOOL_LABELS, id, [name || id, name || id]).text;
  return language === 'zh' ? chinese : english;
}

/** Stands in the place of a description that the platform keeps back. */
const WITHHELD = '[content withheld]';

export function toolDescription({ id, source, description }: RuntimeCatalogItem, language: Language) {
  // The translations describe the runtime's own tools, so the source must be exactly "core": a
  // plug-in's tool that also has the id "read" keeps its own description. An empty or withheld
  // description is shown as reported, and no translation takes its place.
  const isOwn = source === 'core' && description !== '' && description !== WITHHELD;
  // Ids come from the server, and "constructor" is a valid one: without the own-property check,
  // the lookup would find the inherited function instead of text.
  const chinese = Object.hasOwn(TOOL_DESCRIPTIONS_ZH, id) ? TOOL_DESCRIPTIONS_ZH[id] : undefined;
  // Whichever condition fails, the reported description is returned: "exec" from "core" reads
  // 立即执行命令 in Chinese, and in English whatever the runtime wrote.
  return (language === 'zh' && isOwn && chinese) || description;
}
