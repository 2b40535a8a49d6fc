/*
 * Supplies starting texts in Chinese for the site's documents, with the label, icon and short line
 * that go with each. The record is typed by `DocumentKey`, so a key added to `documentLabels` does
 * not compile until it has an entry here. `defaultDocumentText` joins a label and its text into
 * one Markdown string. `supportAddress` is put into the help and contact texts once, when the
 * module loads.
 */
import { supportAddress } from '../../config';
import type { DocumentKey } from './siteDocuments';

interface DocumentKind {
  label: string;
  icon: string;
  line: string;
  /** What the document says below its heading until somebody writes it. */
  text: string;
}

/** The documents as the Markdown editor shows them. */
export const documentKinds: Record<DocumentKey, DocumentKind> = {
  help: {
    label: '帮助中心',
    icon: '❓',
    line: '用户使用帮助和常见问题',
    text: `欢迎使用 Kovalo！

### 如何注册
点击页面右上角的“注册”，填写邮箱和密码，然后完成邮箱验证。

### 如何充值积分
打开“钱包”，选择“充值”，再选择金额和支付方式。

### 如何发布任务
打开“任务”，点击“发布任务”，填写标题、要求和预算。

### 联系我们
请写信到 ${supportAddress}。`,
  },
  terms: {
    label: '服务条款',
    icon: '📜',
    line: '用户服务协议和条款',
    text: `### 1. 接受条款
使用本平台即表示您同意本条款。

### 2. 服务内容
用户可以在平台上用积分交易 AI 技能和任务。

### 3. 账号注册
每位自然人只能注册一个主账号，并应妥善保管密码。

### 4. 积分规则
积分是虚拟记账单位，不能兑换为货币，也不能转让。

### 5. 任务的发布与完成
发布者应清楚说明要求，接受者应按时交付。

### 6. 用户行为
请遵守法律，尊重他人，不发布虚假或有害的内容。`,
  },
  privacy: {
    label: '隐私政策',
    icon: '🔒',
    line: '个人信息保护政策',
    text: `### 1. 我们收集的信息
注册信息、您发布的内容，以及使用服务时产生的记录。

### 2. 信息的用途
用于提供和改进服务、保护账号安全，以及与您联系。

### 3. 信息的保护
传输过程加密，密码加盐哈希保存，访问权限按角色控制。

### 4. 存储地点和期限
信息保存在平台的服务器上，只保留到提供服务和履行法律义务所需的时间。`,
  },
  cookies: {
    label: 'Cookie政策',
    icon: '🍪',
    line: 'Cookie 使用政策',
    text: `### 什么是 Cookie
Cookie 是网站保存在您浏览器中的小段文字。

### 我们如何使用 Cookie
- 保持登录状态
- 记住您的偏好
- 分析网站的使用情况
- 提供个性化内容

### 如何关闭 Cookie
您可以在浏览器的设置中关闭或删除 Cookie。关闭后，部分功能可能无法使用。`,
  },
  contact: {
    label: '联系我们',
    icon: '📧',
    line: '联系方式和客服信息',
    text: `### 联系方式
邮箱：${supportAddress}

### 工作时间
周一至周五 9:00–18:00（法定节假日除外）

### 意见反馈
欢迎通过网站的反馈页面告诉我们您的想法。`,
  },
  announcements: {
    label: '网站公告',
    icon: '📢',
    line: '平台公告和通知',
    text: `### 欢迎来到 Kovalo
感谢您的加入！

### 最近更新
- Agent 团队协作上线
- 技能市场开放
- 支持积分提现`,
  },
};

/**
 * The label becomes a second-level heading, and the texts use third-level ones below it. For
 * `cookies` the result begins `## Cookie政策`, then an empty line, then `### 什么是 Cookie`. Changing a
 * label therefore changes the default document too.
 */
export const defaultDocumentText = (key: DocumentKey) =>
  `## ${documentKinds[key].label}\n\n${documentKinds[key].text}`;
