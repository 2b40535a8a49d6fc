/*
 * Holds the text of the contact page, each passage in English and then in Chinese. The support
 * address comes from the config and is put into both versions once, when the module loads.
 */
import { supportAddress } from '../../config';
import type { InfoPageContent } from '../infoPage';

/**
 * The position within a pair is all that marks the language, so swapped strings would show readers
 * the wrong one.
 */
export const contact: InfoPageContent = {
  title: ['Let’s make your AI work better', '让你的 AI 用得更顺畅'],
  intro: [
    'Ask about your account, AI connection, memory or payment records. Share the issue, not your secrets.',
    '咨询账户、AI 连接、记忆或支付记录。描述问题即可，不要提供密钥。',
  ],
  sections: [
    {
      title: ['Contact by email', '通过邮件联系'],
      paragraphs: [
        [
          `Write to ${supportAddress}. Tell us which space it is about (with its team ID, if you know it), roughly when it happened, the error code, and the steps that reproduce the problem. For questions about a payment, add the order reference.`,
          `请写信到 ${supportAddress}，告诉我们是哪个空间（知道的话请附上群 ID）、大致时间、错误代码，以及重现问题的步骤。如果是支付问题，请附上订单号。`,
        ],
      ],
    },
    {
      title: ['Keep sensitive information private', '保护敏感信息'],
      paragraphs: [
        [
          'Don’t send passwords, binding tokens, API keys, private documents or complete configuration files. Hide sensitive details in screenshots and logs before you attach them.',
          '请勿发送密码、绑定 Token、API 密钥、私人文档或完整的配置文件。附上截图和日志之前，请先遮住其中的敏感信息。',
        ],
      ],
    },
  ],
};
