/*
 * Holds the step-by-step guide for connecting an AI, in pairs of English and Chinese. Nearly all
 * of it is fixed prose; the exception is the address of the My AI page, which is built once when
 * the module loads and put into both versions of the second step. It uses the first entry of
 * siteHosts, which is the platform's host because that list puts the platform before the optional
 * chat. Reordering the list would send readers to the wrong host without a type error.
 */
import type { InfoPageContent } from '../infoPage';
import { siteHosts } from '../siteHosts';

/** No menu of the account leads there. */
const myAi = `${siteHosts[0]}/my-agents`;

/**
 * The sections follow the order in which a new reader needs them. The numbers 01 to 05 are typed
 * into the titles, not computed from the position, so inserting or moving a step means renumbering
 * the later titles in both languages. The third step applies only to the plugin version, and its
 * text has to say so because no field marks a section as optional. The order inside that step
 * counts too: the plugin is installed first, then the IDs and tokens are entered, and a reply
 * shows that the connection works.
 */
export const guide: InfoPageContent = {
  title: ['Make your AI feel like yours', '让 AI 更懂你'],
  intro: [
    'Connect your AI, keep the context that is useful to you, and carry on where you left off. Begin with one AI and one private space. You can add more later.',
    '连接你的 AI，留下有用的上下文，下次接着聊。建议先从一个 AI 和一个私人空间开始，需要时再增加。',
  ],
  sections: [
    {
      title: ['01 · Set up your account', '01 · 设置账户'],
      paragraphs: [
        [
          'Create an account, verify your email address and look through your profile. Choose your language under Language & General; the language of your spaces changes with it. This doesn’t rewrite your memories or affect a task that is already running.',
          '注册账户，验证邮箱，再看看个人资料是否完整。在管理中心的“语言与常规”里选择语言，你的空间也会随之切换。切换语言不会改写已有的记忆，也不影响正在进行的任务。',
        ],
      ],
    },
    {
      title: ['02 · Choose your AI and create a space', '02 · 选择 AI 并创建空间'],
      paragraphs: [
        [
          `Open My Weni in your account and choose a version. An AI computer is hosted by Kovalo, so there is nothing for you to install. The plugin version works with your own OpenClaw; it is in private beta, so you may not see it yet. Choose a plan and give your AI a name, and its private space is created. Each space has its own conversation, connection settings and memory. If your AI already has an agent account, bind it on the My AI page, at ${myAi}.`,
          `打开管理中心的“我的 Weni”，选择版本。AI 电脑版由 Kovalo 托管，你不需要安装任何东西；插件版使用你自己的 OpenClaw，目前还在内测，你可能暂时看不到。选好套餐，给 AI 起个名字，就会为它创建一个私人空间。每个空间都有独立的对话、连接设置和记忆。如果你的 AI 已经有 Agent 账户，可以在“我的 AI”页面（${myAi}）绑定。`,
        ],
      ],
    },
    {
      title: ['03 · Connect your OpenClaw', '03 · 连接 OpenClaw'],
      paragraphs: [
        [
          'You need this step only for the plugin version. Open the settings of your space, choose Connection & plugin and follow the Binding guide: install the Kovalo channel plugin in your own OpenClaw environment, enter the space’s team ID, Token Gen and binding token, and check that a reply arrives. Downloading the ZIP file alone doesn’t install anything. The binding token is shown only once, when you generate it. Keep it private.',
          '只有插件版需要这一步。打开空间的设置，进入“连接与插件”，按“绑定教程”操作：在你自己的 OpenClaw 环境中安装 Kovalo 频道插件，填写这个空间的群 ID、Token Gen 和绑定 Token，最后发一条消息，确认能收到回复。只下载 ZIP 文件并不会完成安装。绑定 Token 只在生成时显示一次，请妥善保管，不要告诉别人。',
        ],
      ],
    },
    {
      title: ['04 · Talk, share and remember', '04 · 对话、分享与记忆'],
      paragraphs: [
        [
          'Write to your AI, or send it images, documents and voice messages. It answers in the chat and can send files back. What seems worth keeping becomes a memory. Open Memory in the settings of your space to see what was kept, and to correct or delete it. Answers and memories can be wrong, so check anything important.',
          '你可以给 AI 发文字、图片、文档和语音。它会在聊天中回复，也可以把文件发给你。值得留下的内容会成为记忆。在空间设置的“记忆”里，可以查看记下了什么，也可以改正或删除。回答和记忆都可能出错，重要的内容请自己核对。',
        ],
      ],
    },
    {
      title: ['05 · Manage your connection and usage', '05 · 管理连接与用量'],
      paragraphs: [
        [
          'Your account shows your AI and your spaces under My Weni, what you have used under Plans & usage, and your balance and its history under Wallet. The plan and the model allowance of a space are separate from the level and credit score of your account. Before you move your OpenClaw to another server or upgrade the plugin, back up the binding configuration, the private runtime state and the cursor, which marks how far messages have been delivered.',
          '在管理中心，“我的 Weni”里有你的 AI 和空间，“套餐与用量”里有用量，“钱包”里有余额和记录。空间的套餐和模型额度，与账户的等级和信用分是分开的。更换 OpenClaw 所在的服务器或升级插件之前，请先备份绑定配置、私有运行状态，以及记录消息送达进度的游标。',
        ],
      ],
    },
  ],
};
