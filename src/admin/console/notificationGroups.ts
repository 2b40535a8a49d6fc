/*
 * Loads, edits and saves the notification settings as three independent forms over one address,
 * where the query parameters decide which group is meant. `useGroup` builds each form from its
 * defaults, and `useNotificationGroups` joins them into one object for the page. Loading states
 * are merged, while saving goes through the groups one after another and sorts the failures by
 * kind. The field lists are functions of the current values, because a secret's field depends on
 * whether one is already configured.
 */
import { isFromPlatform } from '../../core/api/errors';
import { logBreakdown } from '../../core/api/logFailure';
import type { Field } from '../../core/ui/controls/FieldTable';
import { adminClient } from '../kit/adminClient';
import { secretField } from '../kit/secretField';
import { useLoadedForm } from '../kit/useLoadedForm';

/** What the server keeps about notifications stands in three groups, each read and saved by itself. */

const defaultPort = 465;

/**
 * The defaults also give the type of the form. The port may be a string because a form field can
 * hold text; `withPort` makes it a number before sending.
 */
const emailDefaults = {
  smtp_host: '',
  smtp_port: defaultPort as number | string,
  smtp_secure: true,
  smtp_user: '',
  smtp_pass: '',
  smtp_pass_configured: false,
  smtp_from_name: 'Corvanta',
  email_verification_subject: '【Corvanta】邮箱验证码',
  email_notification_enabled: true,
};

export type NotificationEmailSettings = typeof emailDefaults;

const smsDefaults = {
  sms_provider: 'aliyun',
  sms_access_key: '',
  sms_secret_key: '',
  sms_secret_key_configured: false,
  sms_signature: '',
  sms_notification_enabled: false,
};

export type NotificationSmsSettings = typeof smsDefaults;

export type Channel = 'email' | 'sms';

/**
 * An event may be null or lack a way, so a reader has to handle both.
 */
export type NotificationEventChannels = Record<string, Partial<Record<Channel, boolean>> | null>;

/** The events that the page shows, each with its ways as long as the server names none. */
export const notificationEvents: [key: string, label: string, email: boolean, sms: boolean][] = [
  ['newTask', '新任务创建', true, false],
  ['taskAssigned', '任务分配', true, true],
  ['taskCompleted', '任务完成', true, true],
  ['kycApproved', 'KYC认证通过', true, true],
  ['kycRejected', 'KYC认证拒绝', true, true],
  ['withdrawalApproved', 'withdrawal通过', true, true],
  ['withdrawalRejected', 'withdrawal拒绝', true, true],
  ['newMessage', '新消息', true, false],
  ['systemNotice', '系统通知', true, false],
];

/**
 * Turns the rows into a record by key: the row of `newTask` becomes `newTask: { email: true, sms:
 * false }`.
 */
const eventDefaults: NotificationEventChannels = Object.fromEntries(
  notificationEvents.map(([key, , email, sms]) => [key, { email, sms }]),
);

/**
 * `email_notification_enabled` has no field in this list, though it is loaded and sent with the
 * other values.
 */
export const emailFields = (values: NotificationEmailSettings): Field<keyof NotificationEmailSettings>[] => [
  {
    name: 'smtp_host',
    label: 'SMTP 服务器地址',
    placeholder: 'smtp.qq.com',
    hint: '例如: smtp.qq.com, smtp.163.com',
  },
  {
    name: 'smtp_port',
    label: 'SMTP 端口',
    kind: 'number',
    placeholder: String(defaultPort),
    hint: 'QQ邮箱/SSL: 465, 其他: 587',
  },
  { name: 'smtp_user', label: 'SMTP 用户名', placeholder: 'notify@example.com' },
  secretField(
    {
      name: 'smtp_pass',
      label: 'SMTP 密码/授权码',
      placeholder: '填写密码或授权码',
      hint: 'QQ邮箱需要使用授权码，不是登录密码',
    },
    values.smtp_pass_configured,
  ),
  { name: 'smtp_from_name', label: '发件人名称', placeholder: 'Corvanta' },
  {
    name: 'email_verification_subject',
    label: '邮箱验证邮件标题',
    placeholder: '【Corvanta】邮箱验证码',
  },
  { name: 'smtp_secure', label: '使用 SSL/TSL 安全连接', kind: 'checkbox' },
];

export const smsFields = (values: NotificationSmsSettings): Field<keyof NotificationSmsSettings>[] => [
  {
    name: 'sms_provider',
    label: '短信服务提供商',
    kind: 'select',
    options: [
      ['aliyun', '阿里云短信'],
      ['tencent', '腾讯云短信'],
      ['huawei', '华为云短信'],
    ],
  },
  { name: 'sms_access_key', label: 'Access Key ID', placeholder: '阿里云 AccessKey ID' },
  secretField(
    { name: 'sms_secret_key', label: 'Access Key Secret', placeholder: '阿里云 AccessKey Secret' },
    values.sms_secret_key_configured,
  ),
  { name: 'sms_signature', label: '短信签名', placeholder: '您的公司或应用名称' },
  { name: 'sms_notification_enabled', label: '启用短信通知', kind: 'checkbox' },
];

const address = '/notification-settings';

interface GroupOptions<Values> {
  defaults: Values;
  /** Tells the groups apart: they share an address. */
  params?: object;
  /** The values as they are sent. */
  prepare?: (values: Values) => Values;
}

/**
 * The name goes into `place` and has to differ between the groups. The same `params` go with
 * reading and writing; if they differed, one group's values would be saved as another's.
 */
function useGroup<Values extends object>(name: string, { defaults, params, prepare }: GroupOptions<Values>) {
  return useLoadedForm({
    place: `${name} settings`,
    load: async () => {
      const stored = adminClient.get<Partial<Values>>(address, { params });
      return (await stored.catch(logBreakdown('加载设置失败:', isFromPlatform))).data;
    },
    defaults,
    send: (values: Values) =>
      adminClient
        .put(address, { settings: prepare ? prepare(values) : values }, { params })
        .catch(logBreakdown('保存设置失败:', isFromPlatform)),
  });
}

/**
 * Cuts the port to a whole number: '587.9' becomes 587. An empty field gives 0 and other text
 * gives NaN; both are falsy and fall back to 465.
 */
const withPort = (values: NotificationEmailSettings) => ({
  ...values,
  smtp_port: Math.trunc(Number(values.smtp_port)) || defaultPort,
});

/** The three groups as the page edits them. One that couldn't be loaded isn't saved. */
export function useNotificationGroups() {
  // Each call runs hooks, so the three stay unconditional and in this order. The order is also the
  // order of saving.
  const email = useGroup('mail', { defaults: emailDefaults, prepare: withPort });
  const sms = useGroup('SMS', { defaults: smsDefaults, params: { sms: 1 } });
  const events = useGroup('event', { defaults: eventDefaults, params: { events: 1 } });
  const groups = [email, sms, events];
  const broken = groups.filter((group) => group.isLoadingError);
  const found = groups.filter((group) => group.isFound);

  return {
    email,
    sms,
    events,
    /** A refused group doesn't hold up the next one; a lost answer does. Once everything is saved, the secrets leave. */
    async save() {
      // Keeps the first refusal until the loop is through, so that the groups after it still get
      // their turn.
      let refused: unknown;
      // A group that isn't ready is skipped; sending it could put defaults over what the server
      // holds. The rest are saved one at a time.
      for (const group of groups.filter(({ ready }) => ready)) {
        try {
          await group.save();
        } catch (error) {
          // Anything but an answer of the platform ends the loop at once, and the later groups
          // aren't sent. If mail was refused before and SMS then loses its answer, the caller gets
          // the SMS error.
          if (!isFromPlatform(error)) throw error;
          refused ??= error;
        }
      }
      // Thrown before the secrets are forgotten, so after a refusal the typed passwords are still
      // there for the next try.
      if (refused) throw refused;
      for (const group of groups) group.forgetSecrets();
    },
    /** For the `reloads` of a save. */
    keys: groups.map(({ key }) => key),
    opening: groups.some(({ opening }) => opening),
    ready: groups.some(({ ready }) => ready),
    isLoadingError: broken.length > 0,
    // Asks again just for the groups that failed, which leaves the others and what was typed into
    // them alone.
    refetch: () => Promise.all(broken.map(({ refetch }) => refetch())),
    isFound: found.length > 0,
    forgetFound: () => {
      for (const group of found) group.forgetFound();
    },
  };
}
