/*
 * Holds the privacy text as constant data, in pairs of English and Chinese. The sections follow
 * the information from what readers provide, through the systems that receive it, to purposes,
 * retention, protection and questions. Prose stands in paragraphs and the list of purposes in
 * items; in both, one element is one pair, so a passage can't be added in one language without
 * leaving a gap in the other. The text names no mail address but sends readers to the contact
 * page, so a new support address needs no edit here.
 */
import type { InfoPageContent } from '../infoPage';

/**
 * These statements describe what other code and the connected services do, and nothing here checks
 * them. A new kind of upload, another receiver of conversation context or a different retention
 * rule needs an edit in both languages. Two limits in the wording carry weight. Encryption is
 * stated for the connection between the browser and Kovalo, not for the way on to providers.
 * Deletion is stated for one copy at a time: a memory removed on Kovalo can remain as a file in
 * the OpenClaw environment. A shorter, more general sentence would promise more than this.
 */
export const privacy: InfoPageContent = {
  title: ['Your AI. Your information.', '你的 AI，你的信息'],
  intro: [
    'Which information the personal AI features use, and what part your connected environment plays.',
    '这里说明个人 AI 功能会使用哪些信息，以及你所连接的环境在其中起什么作用。',
  ],
  sections: [
    {
      title: ['Information you provide', '你提供的信息'],
      paragraphs: [
        [
          'We process what you give us: your account and profile details, your messages, images, voice messages and documents, the settings of your AI and the accounts you connect to it, and what you write to us when you need help. If you verify your identity or withdraw money, we also process your identity document and your payout account. Your conversations produce transcripts, text from documents, summaries and memories. We also keep records of payments and usage.',
          '我们会处理你提供的信息：账户和个人资料，消息、图片、语音和文档，AI 的设置和你为它连接的账户，以及你向我们求助时所写的内容。如果你进行身份认证或提现，还包括证件信息和收款账户。对话还会产生语音转写、从文档中提取的文字、摘要和记忆。此外，我们会保存支付和用量记录。',
        ],
      ],
    },
    {
      title: ['Where your conversation goes', '对话流向哪里'],
      paragraphs: [
        [
          'Kovalo keeps your account and your conversations. Our observer service processes attachments and memories. The OpenClaw environment of your space, whether it runs on an AI computer or on your own machine, receives the context it needs and returns replies and files. The model and media providers that are set up for the space receive the input for each operation.',
          'Kovalo 保存你的账户和对话，附件和记忆由我们的 Observer 服务处理。空间所绑定的 OpenClaw 环境，无论运行在 AI 电脑还是你自己的设备上，都会收到所需的上下文，并返回回复和文件。空间中配置的模型和媒体服务商，会收到每次操作所需的内容。',
        ],
        [
          'If you want to know in which region our website and the observer servers are hosted, ask us through the contact page. Your own environment and your providers may be elsewhere and follow their own rules. Don’t put passwords, keys or other credentials into messages or documents.',
          '如果想了解网站和 Observer 服务器所在的地区，请通过联系页面询问我们。你自己的环境和服务商可能位于其他地区，并适用各自的规则。请不要在消息或文档中放入密码、密钥等凭据。',
        ],
      ],
    },
    {
      title: ['Why information is processed', '处理信息的用途'],
      items: [
        [
          'To sign you in, connect your AI, and deliver messages, files and notifications.',
          '验证你的身份，连接你的 AI，传递消息、文件和通知。',
        ],
        [
          'To pick out useful context and find it again, process the documents of your knowledge base, and provide the memory features.',
          '提取和查找有用的上下文，处理知识库文档，提供记忆功能。',
        ],
        [
          'To measure usage, keep records of transactions, investigate failures and protect the service.',
          '统计用量，保存交易记录，排查故障，保护服务安全。',
        ],
      ],
    },
    {
      title: ['Controls and retention', '管理与保留'],
      paragraphs: [
        [
          'You can edit your profile, and you can manage the memories and documents of a space in its settings. For anything you can’t do there yourself, such as deleting your account or exporting other data, write to us through the contact page. Some data is kept for security, accounting or legal reasons.',
          '你可以编辑个人资料，也可以在空间设置中管理记忆和文档。页面上无法自行完成的事，例如删除账户或导出其他数据，请通过联系页面告诉我们。出于安全、财务或法律原因，部分数据会继续保留。',
        ],
        [
          'The memories on Kovalo and the files in your OpenClaw environment are separate copies. Deleting one doesn’t delete the other.',
          'Kovalo 上的记忆和 OpenClaw 环境中的文件是各自独立的副本，删除其中一份，另一份不会随之删除。',
        ],
      ],
    },
    {
      title: ['Security and browser storage', '安全与浏览器存储'],
      paragraphs: [
        [
          'You sign in to reach your account, and we check who may see what. The connection between your browser and Kovalo is encrypted. Elsewhere, protection depends on the connection and the provider. Protect your binding token like a password.',
          '访问账户需要登录，我们也会检查访问权限。浏览器与 Kovalo 之间的连接经过加密；在其他环节，保护程度取决于相应的连接和服务商。请像保护密码一样保护绑定 Token。',
        ],
        [
          'Sign-in data and preferences are kept in cookies and in your browser’s storage. Our page on cookies and browser storage tells you more.',
          '登录信息和偏好保存在 Cookie 和浏览器存储中，详情见“Cookie 与浏览器存储”页面。',
        ],
      ],
    },
    {
      title: ['Privacy questions', '隐私咨询'],
      paragraphs: [
        [
          'For questions and requests about your account or your privacy, write to us through the contact page. Never send passwords, binding tokens or model keys. When we change how we process information, we update this page.',
          '有关账户或隐私的问题和请求，请通过联系页面告诉我们。请勿发送密码、绑定 Token 或模型密钥。处理信息的方式有变化时，我们会更新本页面。',
        ],
      ],
    },
  ],
};
