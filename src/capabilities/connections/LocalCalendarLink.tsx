/*
 * Renders the row for the local calendar: which device is linked, whether it is online, and the
 * buttons to link, switch or disconnect. One query yields both the binding and the id of this
 * device, and the rest is derived from the two on every render. Both buttons run through a single
 * action, which names the query's key for reloading.
 */
import { Laptop, Smartphone } from 'lucide-react';
import { reason } from '../../core/api/errors';
import { deviceNode } from '../../core/native/deviceNode';
import { textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { useAction } from '../../core/ui/controls/useAction';
import { type ConnectionProps, ConnectionRow } from './ConnectionRow';
import { linkThisDevice, localCalendarKey, unlinkDevice, useLocalCalendar } from './localCalendar';

/** The calendar of one of the owner's devices; a shell can link the one that it runs on. */
export function LocalCalendarLink({ language, ...row }: ConnectionProps) {
  const t = textIn(language);
  // Until the query has data both values are undefined, so the row looks unlinked. `isPending`
  // below keeps the connect button and the hint hidden during that time.
  const { data: { binding, thisDevice } = {}, isPending } = useLocalCalendar();
  const isLinked = !!binding?.deviceId;
  // `isLinked` has to come first: with no binding and no native shell both ids are undefined, and
  // comparing them alone would give true.
  const isHere = isLinked && binding.deviceId === thisDevice;
  const { deviceLabel = '', deviceType = '', online } = binding ?? {};

  // A refused switch question makes `linkThisDevice` return normally, so saying no there shows no
  // error.
  const { run, pending, error } = useAction(
    (change: 'link' | 'unlink') => (change === 'link' ? linkThisDevice(t) : unlinkDevice()),
    {
      // Linking throws errors with texts for the user, such as a denied permission, so its cause
      // is passed on beside a fallback text. Unlinking has one fixed text.
      failure: (cause, change) =>
        change === 'link'
          ? reason(cause, t('Failed to link local calendar.', '绑定失败，请重试。'))
          : t('Failed to disconnect.', '断开失败，请重试。'),
      reloads: [localCalendarKey],
    },
  );
  // Either change disables both buttons, while the spinner goes to the one whose argument is
  // pending.
  const button = (change: 'link' | 'unlink', text: string) => (
    <Button
      variant={change === 'link' ? 'outline' : 'ghost'}
      size="sm"
      disabled={!!pending}
      loading={pending?.[0] === change}
      onClick={() => run(change)}
    >
      {text}
    </Button>
  );

  // 'mobile_android' gives the phone; 'desktop_win' and an empty type give the laptop.
  const Device = deviceType.startsWith('mobile_') ? Smartphone : Laptop;
  const facts = isLinked ? (
    <>
      <span className="inline-flex min-w-0 items-center gap-1.5 text-kv-muted">
        <Device aria-hidden="true" className="size-4 shrink-0" />
        <span className="wrap-anywhere">
          {deviceLabel}
          {isHere && t(' (this device)', '（本机）')}
        </span>
      </span>
      <Badge tone={online ? 'ok' : 'neutral'}>
        {online ? t('Linked · Online', '已连接 · 在线') : t('Linked · Offline', '已连接 · 离线')}
      </Badge>
    </>
  ) : (
    <span className="text-[13px] text-kv-muted">{t('1 linked device at a time', '每次仅绑定 1 台设备')}</span>
  );
  // Without a native device node there is nothing here to link, yet a binding to another device
  // can still be disconnected.
  const canLink = !!deviceNode();
  return (
    <ConnectionRow
      {...row}
      language={language}
      dot={isLinked ? (online ? 'on' : 'off') : undefined}
      facts={facts}
      error={error}
    >
      {canLink && isLinked && !isHere && button('link', t('Switch to this device', '切换到此设备'))}
      {isLinked && button('unlink', t('Disconnect', '断开'))}
      {!isLinked &&
        !isPending &&
        (canLink ? (
          button('link', t('Connect this device', '连接本机日历'))
        ) : (
          <Badge>{t('Connect in App', '请在 App 中连接')}</Badge>
        ))}
    </ConnectionRow>
  );
}
