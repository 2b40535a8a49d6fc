/*
 * Describes a form about log level, log output, audit logs and error mail as plain data, and
 * leaves drawing it and holding its values to `DemoSettings`. The sections are a function of the
 * form's values, so two checkboxes there decide whether the field beside them can be edited.
 */
import { DemoSettings } from './DemoSettings';

/**
 * The keys must match the `name` of the fields below. `logLevel` and `logRotation` also have to
 * hold a value from `levels` and `rotations`, or the select would have no option for it.
 */
const defaults = {
  logLevel: 'info',
  enableFileLog: true,
  enableConsoleLog: true,
  logRetentionDays: 90,
  maxFileSize: 100,
  logRotation: 'daily',
  auditLogEnabled: true,
  auditLogRetentionDays: 365,
  errorAlertEnabled: false,
  errorAlertEmail: '',
};

const levels = [
  ['error', 'Error - 仅错误'],
  ['warn', 'Warning - 警告及以上'],
  ['info', 'Info - 信息及以上'],
  ['debug', 'Debug - 调试及以上'],
  ['trace', 'Trace - 全部'],
] as const;

const rotations = [
  ['hourly', '每小时'],
  ['daily', '每天'],
  ['weekly', '每周'],
  ['monthly', '每月'],
] as const;

/**
 * Spread into three number fields, which add their own `max`: 1 to 365 and 1 to 730 for days, but
 * also 1 to 1000 for megabytes.
 */
const days = { kind: 'number', required: true, min: 1 } as const;

export const LogSettings = () => (
  <DemoSettings
    title="日志配置"
    line="配置系统日志记录和审计设置"
    defaults={defaults}
    sections={({ auditLogEnabled, errorAlertEnabled }) => [
      [
        '日志级别',
        [{ name: 'logLevel', label: '日志级别', kind: 'select', options: levels, required: true }],
      ],
      [
        '日志输出',
        [
          { name: 'enableFileLog', label: '启用文件日志', kind: 'checkbox' },
          { name: 'enableConsoleLog', label: '启用控制台日志', kind: 'checkbox' },
          { name: 'logRetentionDays', label: '日志保留天数', ...days, max: 365 },
          { name: 'maxFileSize', label: '单个日志文件最大大小 (MB)', ...days, max: 1000 },
          { name: 'logRotation', label: '日志轮转策略', kind: 'select', options: rotations, required: true },
        ],
      ],
      [
        '审计日志',
        [
          { name: 'auditLogEnabled', label: '启用审计日志', kind: 'checkbox' },
          {
            name: 'auditLogRetentionDays',
            label: '审计日志保留天数',
            ...days,
            max: 730,
            disabled: !auditLogEnabled,
          },
        ],
      ],
      [
        '错误告警',
        [
          { name: 'errorAlertEnabled', label: '启用错误邮件告警', kind: 'checkbox' },
          {
            name: 'errorAlertEmail',
            label: '告警接收邮箱',
            kind: 'email',
            placeholder: 'alerts@example.com',
            required: true,
            disabled: !errorAlertEnabled,
          },
        ],
      ],
    ]}
  />
);
