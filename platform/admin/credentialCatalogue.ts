/*
 * Answers one request with two fixed lists: the services that run and a description of each
 * credential. Nothing is measured or looked up; both lists are constants, and the handler only
 * adds ids, process details and start times. An entry says what a credential is for, where it is
 * kept and how it is renewed, but holds no value, and new entries must keep to that.
 */
import { done } from '../answers.ts';
import type { Feature } from '../context.ts';

/**
 * Each row is a name, a purpose and an uptime in seconds: 3 * 3600 + 412 is 11212, or 3:06:52.
 * Thanks to "as const" the rows stay tuples, so the third item is known to be a number when the
 * handler takes them apart.
 */
const services = [
  ['kovalo-api', '平台接口：登录、聊天、钱包和后台', 3 * 3600 + 412],
  ['kovalo-live', '实时消息和通知', 3 * 3600 + 398],
  ['kovalo-gateway', '为助手调用模型，并记录用量', 26 * 3600 + 77],
  ['kovalo-scheduler', '定时任务、到期提醒和每周总结', 26 * 3600 + 51],
] as const;

interface Credential {
  name: string;
  purpose: string;
  classification: string;
  state: string;
  authority: string;
  locations: string[];
  consumers: string[];
  /**
   * Has three states: true and false say whether it is set up, and null stands at entries where
   * there is nothing to set up, such as tokens issued for each use.
   */
  configured?: boolean | null;
  risk: string;
  reloadStrategy: string;
}

/**
 * The path alone, shared by the entries kept in that file; the file is not opened here.
 */
const environment = '/srv/kovalo/config/api.env';

/**
 * The order matters, because ids come from the position. A new entry belongs at the end: put in
 * the middle, it would shift the ids of all that follow.
 */
const credentials: Credential[] = [
  {
    name: 'JWT access / refresh 签名密钥',
    purpose: '签发和校验所有用户与管理员的会话',
    classification: '签名密钥',
    state: '2026-10-18 已核对，两把密钥互不相同',
    authority: '/srv/kovalo/config/signing-keys.json',
    locations: ['api/session/tokens.ts', 'api/admin/keyRotation.ts'],
    consumers: ['kovalo-api', 'kovalo-live'],
    configured: true,
    risk: 'critical',
    reloadStrategy: '只能通过“JWT 签名密钥”页面轮换；轮换后全部会话失效',
  },
  {
    name: '数据库密码',
    purpose: '连接主数据库',
    classification: '数据库凭据',
    state: '2026-10-18 已核对',
    authority: environment,
    locations: ['api/database/connection.ts'],
    consumers: ['kovalo-api', 'kovalo-live', 'kovalo-scheduler'],
    configured: true,
    risk: 'critical',
    reloadStrategy: '先在数据库中更换，再依次重启三个服务',
  },
  {
    name: '支付服务商 API Key',
    purpose: '创建充值订单并校验回调签名',
    classification: '第三方密钥',
    state: '2026-10-18 已核对',
    authority: environment,
    locations: ['api/payments/provider.ts', 'api/payments/webhook.ts'],
    consumers: ['kovalo-api'],
    configured: true,
    risk: 'high',
    reloadStrategy: '服务商允许新旧密钥并存 24 小时',
  },
  {
    name: '模型网关 Key',
    purpose: '助手调用模型，每个模型一把',
    classification: '第三方密钥',
    state: '2026-10-22 补充：支持多把 Key',
    authority: '后台 · 能力模型',
    locations: ['gateway/providers.ts'],
    consumers: ['kovalo-gateway'],
    configured: true,
    risk: 'high',
    reloadStrategy: '保存后立即生效，无需重启',
  },
  {
    name: 'SMTP 授权码',
    purpose: '发送验证码和通知邮件',
    classification: '第三方密钥',
    state: '2026-10-18 已核对',
    authority: '后台 · 通知设置',
    locations: ['api/notifications/mail.ts'],
    consumers: ['kovalo-api', 'kovalo-scheduler'],
    configured: true,
    risk: 'medium',
    reloadStrategy: '保存后立即生效，无需重启',
  },
  {
    name: '短信 Access Key Secret',
    purpose: '发送短信通知',
    classification: '第三方密钥',
    state: '短信通知未启用',
    authority: '后台 · 通知设置',
    locations: ['api/notifications/sms.ts'],
    consumers: ['kovalo-api'],
    configured: false,
    risk: 'medium',
    reloadStrategy: '保存后立即生效，无需重启',
  },
  {
    name: '浏览器接管令牌',
    purpose: '用户临时接管助手的浏览器',
    classification: '短期令牌',
    state: '2026-10-29 补充：每次接管单独签发，10 分钟后失效',
    authority: 'kovalo-api 内存',
    locations: ['api/browsers/takeovers.ts'],
    consumers: ['kovalo-api', 'kovalo-live'],
    configured: null,
    risk: 'low',
    reloadStrategy: '无需轮换',
  },
  {
    name: '源码中的示例密钥',
    purpose: '测试数据，不用于任何环境',
    classification: '硬编码审计',
    state: '2026-10-18 确认无真实密钥',
    authority: '源码仓库',
    locations: ['api/testing/samples.ts'],
    consumers: [],
    configured: null,
    risk: 'low',
    reloadStrategy: '无需轮换',
  },
];

/** What the platform runs and which credentials it depends on; their values stay where they are. */
export const credentialCatalogue: Feature = (api, platform) => {
  // The Swedish locale writes dates as 2026-01-31 08:53:08, and the fixed zone makes the result
  // independent of the server's own. At 12:00:00 in Shanghai, an uptime of 11212 seconds gives
  // 08:53:08 that day. As the uptimes are constants, the start times move along with the clock.
  const startedAt = (uptime: number) =>
    new Date(platform.now() - uptime * 1000).toLocaleString('sv-SE', { timeZone: 'Asia/Shanghai' });

  api.get('/admin/credential-overview', (c) => {
    // The permission is checked before anything is put together, as even these descriptions are
    // for operators with access to the settings.
    platform.operator(c, 'admin.settings.read');
    // Numbers follow the position: the services get pids 2140, 2157, 2174 and 2191, and the
    // credentials run from KV-001 to KV-008. The padding to three digits keeps the ids in order
    // when sorted as text, up to 999.
    return done(c, {
      services: services.map(([name, purpose, uptimeSeconds], index) => ({
        id: index + 1,
        name,
        purpose,
        status: 'online',
        server: 'kovalo-1',
        manager: 'PM2',
        pid: 2140 + index * 17,
        startedAt: startedAt(uptimeSeconds),
        uptimeSeconds,
      })),
      credentials: credentials.map((credential, index) => ({
        id: `KV-${String(index + 1).padStart(3, '0')}`,
        ...credential,
      })),
    });
  });
};
