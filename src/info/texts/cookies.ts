/*
 * Holds the text about cookies and browser storage, in pairs of English and Chinese. One passage
 * is computed: when the module loads, the host names from siteHosts are joined into the advice on
 * clearing data, so it follows the configured origins. The rest is fixed prose, and nothing here
 * compares it with what the browser really keeps.
 */
import type { InfoPageContent } from '../infoPage';
import { siteHosts } from '../siteHosts';

/**
 * With a chat origin configured, siteHosts has two entries, and the sentence names the platform
 * host, “and”, then the chat host. Without one, the join returns the platform host alone and no
 * joining word appears. The Chinese version joins the same list with its own word, so a further
 * host would reach both languages. Code that begins to keep something new in cookies, local
 * storage or session storage needs a matching change of this text, again in both languages.
 */
export const cookies: InfoPageContent = {
  title: ['Cookies & browser storage', 'Cookie 与浏览器存储'],
  intro: [
    'How Kovalo remembers your session and your preferences in this browser.',
    '这里说明 Kovalo 如何在此浏览器中记住你的会话和偏好。',
  ],
  sections: [
    {
      title: ['More than cookies', '不只是 Cookie'],
      paragraphs: [
        [
          'Besides cookies, browsers have local storage, which lasts until it is cleared, and session storage, which belongs to a single tab. Kovalo uses them to keep your session and your preferences. Your conversations and memories are not kept there but on the server.',
          '除了 Cookie，浏览器还有本地存储和会话存储：前者一直保留到被清除，后者只属于一个标签页。Kovalo 用它们保存会话信息和偏好。你的对话和记忆不在其中，而是保存在服务器上。',
        ],
      ],
    },
    {
      title: ['Session and preferences', '会话与偏好'],
      items: [
        [
          'Sign-in: access tokens and a copy of your account data keep you signed in. Cookies may also be used to renew your session.',
          '登录：访问 Token 和账户数据的缓存让你保持登录状态，也可能使用 Cookie 来延续会话。',
        ],
        [
          'Preferences: the language of your account is stored on the server, and your browser may keep a copy. The browser also remembers small things, such as notices you have closed and messages you have begun in a chat but not sent.',
          '偏好：账户语言保存在服务器上，浏览器中可能留有一份缓存。浏览器还会记住一些细节，例如你关闭过的提示，以及在聊天中写了还没发送的消息。',
        ],
        [
          'Chat: if the chat has a web address of its own, it receives your session through a connection that checks your sign-in. Signing in at one address doesn’t share your browser’s storage with every other address.',
          '聊天：如果聊天使用单独的网址，它会通过经过身份验证的连接取得你的会话。在一个网址登录，并不会让所有网址共用浏览器存储。',
        ],
      ],
    },
    {
      title: ['External services', '外部服务'],
      paragraphs: [
        [
          'The network provider in front of our site, payment pages and other outside services may set their own cookies or use their own storage. This doesn’t mean that advertising or analytics cookies are in use.',
          '网站前端的网络服务商、支付页面和其他外部服务，可能会设置自己的 Cookie 或使用自己的存储。这并不表示我们在使用广告或分析 Cookie。',
        ],
      ],
    },
    {
      title: ['Manage this browser', '管理此浏览器'],
      paragraphs: [
        [
          `On a shared device, sign out when you are done. In your browser’s settings you can see and clear the data of ${siteHosts.join(' and ')}. This may sign you out and remove preferences from this browser, but it deletes nothing on the server.`,
          `在与他人共用的设备上，用完请退出登录。你可以在浏览器设置中查看或清除 ${siteHosts.join(' 和 ')} 的网站数据。这可能会让你退出登录，并清除此浏览器中的偏好，但不会删除服务器上的任何内容。`,
        ],
        [
          'If you block the storage that sign-in needs, you may not be able to sign in or to use your session in the chat. For questions about your account data, see our privacy page or write to us through the contact page.',
          '如果禁用登录所需的存储，可能无法登录，也无法在聊天中使用你的会话。有关账户数据的问题，请查看隐私说明，或通过联系页面告诉我们。',
        ],
      ],
    },
  ],
};
