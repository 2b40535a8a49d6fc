import type { FieldName } from '../kit/edits';
import { FormSection } from '../kit/FormSection';
import { type Channel, type NotificationEventChannels, notificationEvents } from './notificationGroups';

interface EventChannelsProps {
  values: NotificationEventChannels;
  onChange: (change: NotificationEventChannels, field: FieldName) => void;
  disabled: boolean;
}

const channels: [Channel, string][] = [
  ['email', '邮件'],
  ['sms', '短信'],
];

/** Which way the news of each event goes. */
export const EventChannels = ({ values, onChange, disabled }: EventChannelsProps) => (
  <FormSection title="通知事件配置">
    <p className="text-[13px] text-kv-muted">选择每种事件类型通过哪种渠道发送通知</p>
    <table className="max-w-xl text-sm">
      <thead className="text-[13px] text-kv-muted">
        <tr>
          <th className="pb-1 text-left font-medium">事件类型</th>
          {channels.map(([channel, name]) => (
            <th key={channel} className="w-20 pb-1 font-medium">
              {name}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {notificationEvents.map(([key, label]) => (
          <tr key={key} className="border-t border-kv-hair">
            <th className="text-left font-normal">{label}</th>
            {channels.map(([channel, name]) => (
              <td key={channel}>
                <label className="mx-auto flex size-11 items-center justify-center">
                  <input
                    type="checkbox"
                    aria-label={`${label} ${name}`}
                    disabled={disabled}
                    checked={values[key]?.[channel] ?? false}
                    onChange={({ target }) =>
                      onChange({ [key]: { ...values[key], [channel]: target.checked } }, { label })
                    }
                  />
                </label>
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  </FormSection>
);
