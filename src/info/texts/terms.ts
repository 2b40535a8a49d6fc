/*
 * Holds the terms of service as constant data, in pairs of English and Chinese. The duties that
 * come with an account are separate items, while the other sections are prose in paragraphs. The
 * text leans on its neighbors: it mentions the privacy page, the page on cookies and browser
 * storage, and the contact page in words, not through links or shared constants. If one of these
 * is renamed, no type error points to the sentences here.
 */
import type { InfoPageContent } from '../infoPage';

/**
 * Both versions of a passage have to state the same duties and limits, so edit them together. Some
 * sentences are narrow, and their limits must survive rewording. Stop only passes a request on: an
 * action that has already begun in the connected environment may run to its end. Three costs are
 * kept apart, namely the Kovalo balance, the model usage of the spaces and the charges of other
 * providers, so paying one settles none of the others. A payment in a test or sandbox environment
 * buys nothing. The rights of consumers are left untouched, both in general and for payments.
 */
export const terms: InfoPageContent = {
  title: ['Terms of service', '服务条款'],
  intro: [
    'How Kovalo’s personal AI services work, and what you are responsible for when you connect your own AI environment.',
    '这里说明 Kovalo 的个人 AI 服务如何运作，以及连接你自己的 AI 环境时，你需要承担哪些责任。',
  ],
  sections: [
    {
      title: ['Using Kovalo', '使用 Kovalo'],
      paragraphs: [
        [
          'These terms cover your account and the pages where you manage it, your AI spaces, the chat and the memory features. Please read them together with our privacy page and our page on cookies and browser storage. If you don’t accept them, please don’t use Kovalo. They don’t take away any rights that the law guarantees you.',
          '本条款适用于你的账户和管理中心、AI 空间、聊天以及记忆功能。请与隐私说明和“Cookie 与浏览器存储”页面一并阅读。如果不接受这些条款，请不要使用 Kovalo。法律赋予你的权利不受本条款影响。',
        ],
      ],
    },
    {
      title: ['Your account and connected environment', '账户与连接环境'],
      items: [
        [
          'Give accurate account details, and protect your password and your binding tokens. Don’t use another person’s account.',
          '请填写准确的账户信息，保护好密码和绑定 Token。不要使用他人的账户。',
        ],
        [
          'Connect only an AI environment that you are allowed to use. Its tools, permissions and model settings decide what your AI can do there.',
          '只连接你有权使用的 AI 环境。AI 在其中能做什么，取决于该环境的工具、权限和模型设置。',
        ],
        [
          'If somebody else may have seen a binding token, generate a new one in the settings of the space and update your plugin with it.',
          '如果绑定 Token 可能已经泄露，请在空间设置中重新生成，并更新插件的配置。',
        ],
      ],
    },
    {
      title: ['AI output, memory and execution', 'AI 输出、记忆与执行'],
      paragraphs: [
        [
          'The answers and memories of your AI can be incomplete or wrong. You decide what connected tools may do, and you are responsible for the permissions you give them.',
          'AI 的回答和记忆可能不完整，也可能有错。你决定所连接的工具可以做什么，并对你授予的权限负责。',
        ],
        [
          'When you press Stop, we pass your request on. An action that is already running in the connected environment may not stop at once.',
          '点击“停止”后，我们会转达你的请求，但在所连接的环境中已经开始的操作不一定会立即停下。',
        ],
      ],
    },
    {
      title: ['Your content and acceptable use', '你的内容与合理使用'],
      paragraphs: [
        [
          'You keep the rights to what you write and upload. We process it to provide the chat and the memory features. This includes sending context to the AI providers that are set up for your space and to the environment you have connected.',
          '你写下和上传的内容，权利仍归你所有。我们处理这些内容是为了提供聊天和记忆功能，其中包括把上下文发送给空间中配置的 AI 服务商，以及你所连接的环境。',
        ],
        [
          'Don’t use Kovalo to break the law, to harm or deceive people, to violate their rights, or to attack this or any other service. We may restrict access if Kovalo is abused or if there is a security incident.',
          '不得利用 Kovalo 从事违法活动、伤害或欺骗他人、侵犯他人权利，或攻击本服务及其他服务。出现滥用或安全事件时，我们可能会限制访问。',
        ],
      ],
    },
    {
      title: ['Plans, usage and payments', '套餐、用量与支付'],
      paragraphs: [
        [
          'Before you buy, check the price, the currency, what is included and whether the payment is real: a payment in a test or sandbox environment is not a purchase. Your Kovalo balance, the model usage of your spaces and the charges of other providers are separate. Past levels and scores of your account are no promise of money or services.',
          '购买前，请确认价格、币种、包含的额度，以及当前是否为真实支付：在测试或沙盒环境中付款不构成购买。Kovalo 余额、空间的模型用量和其他服务商收取的费用是相互独立的。账户以往的等级和分数，不构成对金钱或服务的承诺。',
        ],
        [
          'If there is a problem with a payment, or if you want to cancel or ask for a refund, write to us through the contact page and add the order reference. Your rights as a consumer are not affected.',
          '如果付款出现问题，或者需要取消、申请退款，请通过联系页面告诉我们，并提供订单号。你作为消费者的权利不受影响。',
        ],
      ],
    },
    {
      title: ['Availability, changes and questions', '服务可用性、变更与咨询'],
      paragraphs: [
        [
          'Connected environments, AI models and other providers may be unavailable at times, and they may change. Keep copies of important files. If you have questions, write to us through the contact page.',
          '所连接的环境、AI 模型和其他服务商可能暂时不可用，也可能发生变化。重要的文件请自行保留副本。如有疑问，请通过联系页面告诉我们。',
        ],
      ],
    },
  ],
};
