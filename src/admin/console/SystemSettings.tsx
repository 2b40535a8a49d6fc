/*
 * Describes a form about site details, maintenance and region as data for `DemoSettings`, which
 * draws it and holds the values. The sections are computed from those values, so that the
 * maintenance text follows its checkbox.
 */
import { DemoSettings } from './DemoSettings';

/**
 * The keys are the fields' names. Currency and time zone start on an entry of the lists below and
 * must stay among them, or the selects would have no option for them.
 */
const defaults = {
  siteName: '',
  siteUrl: '',
  siteDescription: '',
  supportEmail: '',
  maintenanceMode: false,
  maintenanceMessage: '',
  defaultCurrency: 'CNY',
  timezone: 'Asia/Shanghai',
};

/**
 * Pairs of value and label; `as const` keeps them as fixed pairs of literals.
 */
const currencies = [
  ['CNY', 'CNY - 人民币'],
  ['USD', 'USD - 美元'],
  ['EUR', 'EUR - 欧元'],
  ['JPY', 'JPY - 日元'],
] as const;

/**
 * The value is the zone's IANA name. The offset is text in the label and takes no part in any
 * reckoning.
 */
const timezones = [
  ['Asia/Shanghai', 'Asia/Shanghai (UTC+8)'],
  ['UTC', 'UTC (UTC+0)'],
  ['America/New_York', 'America/New_York (UTC-5)'],
  ['Europe/London', 'Europe/London (UTC+0)'],
] as const;

/**
 * Maintenance is off in the defaults, so its text field starts disabled, and it isn't `required`,
 * so it may stay empty.
 */
export const SystemSettings = () => (
  <DemoSettings
    title="系统设置"
    line="配置系统基本参数和功能开关"
    defaults={defaults}
    sections={({ maintenanceMode }) => [
      [
        '基本信息',
        [
          { name: 'siteName', label: '网站名称', placeholder: 'Corvanta', required: true },
          {
            name: 'siteUrl',
            label: '网站 URL',
            kind: 'url',
            placeholder: 'https://www.example.com',
            required: true,
          },
          { name: 'siteDescription', label: '网站描述', kind: 'textarea', placeholder: '网站简介和描述' },
          {
            name: 'supportEmail',
            label: '支持邮箱',
            kind: 'email',
            placeholder: 'support@example.com',
            required: true,
          },
        ],
      ],
      [
        '维护模式',
        [
          {
            name: 'maintenanceMode',
            label: '启用维护模式',
            kind: 'checkbox',
            hint: '启用后，普通用户将无法访问系统',
          },
          {
            name: 'maintenanceMessage',
            label: '维护提示信息',
            kind: 'textarea',
            placeholder: '系统正在维护中，请稍后再试...',
            disabled: !maintenanceMode,
          },
        ],
      ],
      [
        '区域设置',
        [
          { name: 'defaultCurrency', label: '默认货币', kind: 'select', options: currencies },
          { name: 'timezone', label: '时区', kind: 'select', options: timezones },
        ],
      ],
    ]}
  />
);
