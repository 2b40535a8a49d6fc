import type { InfoPageContent } from '../infoPage';

export const privacy: InfoPageContent = {
  title: ['Your AI. Your information.', '你的 AI，你的信息'],
  intro: [
    'Which information the personal AI features use, and what part the environment plays that you connect.',
    '这里说明个人 AI 功能会使用哪些信息，以及你所连接的环境在其中起什么作用。',
  ],
  sections: [
    {
      title: ['Information you provide', '你提供的信息'],
      paragraphs: [
        [
          'We process what you give us: your account and profile, your messages, images, voice messages and documents, the settings of your AI, and what you write to us for help. If you verify your identity or withdraw money, this includes your identity document and your payout account. Your conversations also produce transcripts, text read from documents, summaries and memories. In addition, we keep records of payments and usage.',
          '我们会处理你提供的信息：账户和个人资料，消息、图片、语音和文档，AI 的设置，以及你向我们求助时所写的内容。如果你进行身份认证或提现，还包括证件信息和收款账户。对话还会产生语音转写、文档文本、摘要和记忆。此外，我们会保存支付和用量记录。',
        ],
      ],
    },
    {
      title: ['Where your conversation goes', '对话流向哪里'],
      paragraphs: [
        [
          'Kovalo keeps your account and your conversations, and its observer service processes attachments and memories. The OpenClaw environment of your space, on an AI computer or on a machine of your own, receives the context that it needs and returns replies and files. The providers of AI models and media that are set up for the space receive what each operation needs.',
          'Kovalo 保存你的账户和对话，附件和记忆由 Kovalo 的 Observer 服务处理。空间所绑定的 OpenClaw 环境（运行在 AI 电脑或你自己的设备上）会收到所需的上下文，并返回回复或文件。空间中配置的模型和媒体服务商，会收到每次操作所需的内容。',
        ],
        [
          'If you want to know in which region our website and the observer servers are hosted, ask us through the contact page. Your own environment and your providers may be elsewhere, under rules of their own. Don’t put passwords, keys or other credentials into messages or documents.',
          '如果想了解网站和 Observer 服务器所在的地区，请通过联系页面询问我们。你自己的环境和服务商可能位于其他地区，并适用各自的规则。请不要在消息或文档中放入密码、密钥等凭据。',
        ],
      ],
    },
    {
      title: ['Why information is processed', '处理信息的用途'],
      items: [
        [
          'To sign you in, to connect your AI, and to deliver messages, files and notifications.',
          '验证你的身份，连接你的 AI，传递消息、文件和通知。',
        ],
        [
          'To find and look up useful context, to process the documents of your knowledge base, and to provide the memory features.',
          '提取和查找有用的上下文，处理知识库文档，提供记忆功能。',
        ],
        [
          'To measure usage, to keep records of transactions, to find out why something failed, and to protect the service.',
          '统计用量，保存交易记录，排查故障，保护服务安全。',
        ],
      ],
    },
    {
      title: ['Controls and retention', '管理与保留'],
      paragraphs: [
        [
          'You can edit your profile, and in the settings of a space you can look after its memories and documents. For what you can’t do there yourself, such as deleting your account or getting a copy of other data, write to us through the contact page. Some data is kept for security, for accounting or because the law asks for it.',
          '你可以编辑个人资料，也可以在空间设置中管理记忆和文档。页面上无法自行完成的事，例如删除账户或导出其他数据，请通过联系页面告诉我们。出于安全、财务或法律要求，部分数据会继续保留。',
        ],
        [
          'The memories on Kovalo and the files in your OpenClaw environment are separate copies. Removing one doesn’t remove the other.',
          'Kovalo 上的记忆和 OpenClaw 环境中的原生文件是各自独立的副本，删除其中一份，另一份不会随之删除。',
        ],
      ],
    },
    {
      title: ['Security and browser storage', '安全与浏览器存储'],
      paragraphs: [
        [
          'You sign in to your account, and we check who may see what. The connection between your browser and Kovalo is encrypted. How well information is protected elsewhere depends on that connection and that provider. Protect your binding token as you would a password.',
          '访问账户需要登录，我们也会检查访问权限。浏览器与 Kovalo 之间的连接经过加密；在其他环节，保护程度取决于相应的连接和服务商。请像保护密码一样保护绑定 Token。',
        ],
        [
          'Sign-in data and preferences are kept in cookies and in the storage of your browser. Our page on cookies and browser storage tells you more.',
          '登录信息和偏好保存在 Cookie 和浏览器存储中，详情见“Cookie 与浏览器存储”页面。',
        ],
      ],
    },
    {
      title: ['Privacy questions', '隐私咨询'],
      paragraphs: [
        [
          'For anything about your account or your privacy, write to us through the contact page. Never send passwords, binding tokens or model keys. When we change how we process information, we change this page, too.',
          '有关账户或隐私的请求，请通过联系页面告诉我们。请勿发送密码、绑定 Token 或模型密钥。处理信息的方式有变化时，我们会更新本页面。',
        ],
      ],
    },
  ],
};
