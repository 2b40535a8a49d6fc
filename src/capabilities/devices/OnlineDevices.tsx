/*
 * Lists the person's online devices and, under each, what the assistant may use there.
 * `OnlineDevices` reads them through `useDeviceNodes` and picks one of four views: the list, a
 * text for an empty list, a failure with a retry, or a loading line. `Device` then turns the rows
 * that `deviceOffers` computes into badges, so which rows exist is decided there and not here.
 */
import { Monitor, Smartphone } from 'lucide-react';
import { type Language, textIn } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge } from '../../core/ui/controls/Card';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { type DeviceNode, deviceOffers, isPhone, useDeviceNodes } from './deviceNodes';

/** The person's devices that are online now, with what the assistant may use on each. */
export function OnlineDevices({ language }: { language: Language }) {
  const t = textIn(language);
  // `data` is asked before `isError`, so a list that was read once stays on screen when a later
  // read fails. The failure shows only if there is nothing to show instead. An empty array is
  // still data and gets its own text, not the loading line.
  const { data, isError, refetch } = useDeviceNodes();
  return (
    <>
      <header>
        <h2>{t('Online Linked Devices', '当前在线联动设备')}</h2>
        <p className="mt-2 text-kv-muted">
          {t(
            'These devices are currently online. From chat on any device, ask Weni to search or organize authorized folders, use the built-in local browser, run local CLI agents, or manage your local calendar (sensitive changes always require your approval).',
            '以下设备当前在线。你可以在电脑、手机或网页聊天中直接指挥 Weni 联动操作：查找或整理授权文件、使用本机内置浏览器、调用本机代码助手，或管理本地日历（敏感操作均需你审批）。',
          )}
        </p>
      </header>
      {data ? (
        data.length > 0 ? (
          <ul className="divide-y divide-kv-hair">
            {drawEach(data, (device) => (
              <Device key={device.deviceId} device={device} language={language} />
            ))}
          </ul>
        ) : (
          <p>
            {t(
              'No desktop clients online right now. Open Kovalo on your computer to connect.',
              '当前暂无在线电脑客户端。在需要访问的电脑上打开 Kovalo 客户端即可自动上线。',
            )}
          </p>
        )
      ) : isError ? (
        <LoadFailure onRetry={refetch}>
          {t('Could not load your online devices.', '没能读取在线设备。')}
        </LoadFailure>
      ) : (
        <LoadingLine />
      )}
    </>
  );
}

function Device({ device, language }: { device: DeviceNode; language: Language }) {
  const t = textIn(language);
  // Goes by the `mobile_` prefix of the device type; a device without a type gets the monitor,
  // just as `deviceOffers` gives it a folder row.
  const Icon = isPhone(device) ? Smartphone : Monitor;
  // Each row's key is its English label, which stays the same when the language changes and occurs
  // at most once per device. A row without items falls back to its `none` text: a desktop without
  // folders shows "None yet", and a ready browser without known sites shows "Ready". Rows for CLI
  // agents have no such text, since they exist only when there is at least one agent.
  return (
    <li className="flex flex-col gap-3 py-4 first:pt-0 last:pb-0">
      <div className="flex items-center gap-3">
        <Icon aria-hidden="true" className="size-5 shrink-0 text-kv-body" />
        <h3 className="min-w-0 truncate">{device.deviceLabel}</h3>
        <Badge tone="ok" dot className="shrink-0">
          {t('Online', '在线')}
        </Badge>
      </div>
      <dl className="flex flex-col gap-2.5">
        {deviceOffers(device).map(({ label, items, none }) => (
          <div
            key={label[0]}
            className="gap-x-4 gap-y-1.5 max-sm:flex max-sm:flex-col sm:grid sm:grid-cols-[8rem_minmax(0,1fr)] sm:items-baseline"
          >
            <dt className="text-kv-muted">{t(...label)}</dt>
            <dd className="flex flex-wrap gap-1.5">
              {items.map((item, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: two folders may have the same name
                <Badge key={index}>{item}</Badge>
              ))}
              {items.length === 0 && none && t(...none)}
            </dd>
          </div>
        ))}
      </dl>
    </li>
  );
}
