/*
 * Provides the help texts in two parts: a heading in the form that the info pages share, and the
 * questions as a list of their own. Each text is a pair, English first and Chinese second. The
 * parts are separate exports, so a page that takes only the heading gets a title and an
 * introduction but no answers.
 */
import type { TextPair } from '../../core/session/texts';
import type { InfoPageContent } from '../infoPage';

/**
 * The sections stay empty because the content is in helpQuestions, whose entries have a question
 * and an answer where a section has a title with paragraphs or items. Code that loops over these
 * sections gets nothing from them.
 */
export const help: InfoPageContent = {
  title: ['Help for your Personal AI', 'Personal AI 使用帮助'],
  intro: [
    'Answers about connecting, chatting, memory and account settings.',
    '连接、聊天、记忆和账户设置的常见问题。',
  ],
  sections: [],
};

/**
 * The written-out type matters: left to inference, each pair would become a plain string array,
 * and its two fixed positions would be lost. Some answers split by where the AI runs. For an AI
 * that is offline, the first sentences lead to Doctor on an AI computer, the next ones to the
 * gateway, the plugin and the credentials in the reader's own OpenClaw. Several facts also stand
 * in the guide and in the privacy text, such as the place of the Binding guide and the separate
 * copies of memories, so a change has to be made there as well.
 */
export const helpQuestions: readonly { question: TextPair; answer: TextPair }[] = [
  {
    question: ['Where do I start?', '从哪里开始？'],
    answer: [
      'Verify your email address first. Then open My Weni in your account, choose a version and create your AI. If you use your own OpenClaw, connect it next: the Binding guide is in the settings of the space, under Connection & plugin.',
      '先验证邮箱，然后打开管理中心的“我的 Weni”，选择版本，创建你的 AI。如果使用自己的 OpenClaw，接下来需要连接它：在空间设置的“连接与插件”里可以找到“绑定教程”。',
    ],
  },
  {
    question: ['What can I do if my AI is offline or doesn’t reply?', 'AI 离线或不回复，怎么办？'],
    answer: [
      'If it runs on an AI computer, open Doctor in the settings of the space to check the computer. If it runs in your own OpenClaw, check on that machine that the gateway is running, that the Kovalo channel plugin is enabled, and that the platform address, team ID, Token Gen and binding token are correct. An active binding doesn’t prove that your environment is online. Keep credentials out of screenshots.',
      '如果 AI 运行在 AI 电脑上，请在空间设置中打开“电脑体检 (Doctor)”进行检查。如果运行在你自己的 OpenClaw 中，请在那台设备上检查 Gateway 是否在运行、Kovalo 频道插件是否已启用，以及平台地址、群 ID、Token Gen 和绑定 Token 是否正确。绑定显示有效，并不代表你的环境在线。截图中不要露出任何凭据。',
    ],
  },
  {
    question: ['Does downloading the plugin install it?', '下载插件就等于安装好了吗？'],
    answer: [
      'No. Download and extract it, then run the installer as the Binding guide describes. The installer adds what the plugin needs to run and doesn’t upgrade the core of OpenClaw. Restart the gateway only when running work may be interrupted.',
      '不是。下载并解压后，还需要按“绑定教程”运行安装器。它会安装插件运行所需的依赖，不会升级 OpenClaw 核心。只有在正在进行的工作可以中断时，才重启 Gateway。',
    ],
  },
  {
    question: ['How do memories differ from messages?', '记忆和消息有什么区别？'],
    answer: [
      'Messages are what was written; memories are what your AI keeps from them. Not every message becomes a memory, and a memory can be wrong. The files in your OpenClaw environment and the memories on Kovalo are separate copies.',
      '消息是聊天的原文，记忆是 AI 从中留下的内容。并不是每条消息都会成为记忆，留下的内容也可能有错。OpenClaw 环境中的文件和 Kovalo 上的记忆是各自独立的副本。',
    ],
  },
  {
    question: ['Why is there no summary although my document is ready?', '文档已经就绪，为什么没有摘要？'],
    answer: [
      'Reading a document, indexing it and writing its summary are separate steps. If the AI model takes too long, the summary can fail, but the document is still there. Read the error message before you upload it again.',
      '解析文档、建立索引和生成摘要是三个独立的步骤。如果 AI 模型超时，摘要可能无法生成，但已解析的文档仍然保留。重新上传之前，请先查看错误信息。',
    ],
  },
  {
    question: ['What does changing the language affect?', '切换语言会影响什么？'],
    answer: [
      'The language of your account is carried over to the settings of your spaces. It doesn’t change your AI’s persona, its history or a task that is already running.',
      '账户语言会同步到空间设置。AI 的人格、历史记录和正在进行的任务都不会改变。',
    ],
  },
  {
    question: ['How do I upgrade the plugin or move it to another server?', '如何升级插件或更换服务器？'],
    answer: [
      'Pause the plugin, read the release notes, and back up the credentials, the cursor, the journals and the private state. For an ordinary upgrade, keep using your binding token while it is valid. Never delete the cursor in order to receive old messages again. An older installation may need the migration that the release notes describe.',
      '先暂停插件，阅读版本说明，并备份凭据、游标、日志记录和私有状态。普通升级时，继续使用仍然有效的绑定 Token。不要为了重新接收旧消息而删除游标。较旧的安装可能需要先按版本说明进行迁移。',
    ],
  },
  {
    question: ['What do wallet, level and credit score mean?', '钱包、等级和信用分是什么？'],
    answer: [
      'Your wallet shows your balance in US dollars and its history. Level and credit score belong to your account and are separate from the plans and model allowances of your AI spaces. Before you buy, check what is included and whether the payment is real or a test.',
      '钱包显示你的美元余额和记录。等级和信用分属于你的账户，与 AI 空间的套餐和模型额度是分开的。购买前，请确认包含的额度，以及当前是真实支付还是测试环境。',
    ],
  },
];
