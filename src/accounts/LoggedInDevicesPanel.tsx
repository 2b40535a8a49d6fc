/*
 * Lists the sign-ins of an account and lets the user end one of them or all others at once. The
 * list lives in the query cache under keyOf(language): loadSessions fills it, and a successful
 * sign-out takes rows out of it through keep. Each Device runs its own request and reports back
 * through onError and onEnded, while the panel holds the one error text that the rows and the
 * button for all others share. When the server says that the ended session was the current one,
 * the list stays as it is and onSignedOutCurrent is called.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { Globe, Laptop, LogOut, RefreshCw, Smartphone } from 'lucide-react';
import { useState } from 'react';
import { DeviceNodePanel } from '../capabilities/devices/DeviceNodePanel';
import { apiClient } from '../core/api/clients';
import { path } from '../core/api/path';
import { apply, reload } from '../core/api/queries';
import { recordsIn } from '../core/records';
import { type Language, textIn } from '../core/session/texts';
import { drawEach } from '../core/ui/controls/Boundary';
import { Button } from '../core/ui/controls/Button';
import { Badge } from '../core/ui/controls/Card';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { Notice } from '../core/ui/controls/Notice';
import { useAction } from '../core/ui/controls/useAction';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { formatParts } from '../core/ui/texts/dates';

/**
 * Nothing checks this shape at run time, which is why Device puts platform through String() before
 * lowering its case. The optional fields get a substitute in the row when they are missing, except
 * ipAddress, which is left out.
 */
interface SignedInSession {
  id: string | number;
  platform?: string;
  deviceLabel?: string;
  isCurrent: boolean;
  lastUsedAt?: string | number;
  ipAddress?: string;
}

export interface LoggedInDevicesProps {
  language?: Language;
  /** The user has ended the sign-in of this very device. */
  onSignedOutCurrent?: () => void;
}

/**
 * The answer may lack data or sessions. recordsIn has to drop entries such as null, because the
 * panel reads isCurrent of every row while counting, outside drawEach.
 */
async function loadSessions(): Promise<SignedInSession[]> {
  const { data } = await apiClient.get<{ sessions?: SignedInSession[] } | undefined>('/auth/sessions');
  return recordsIn(data?.sessions);
}

/**
 * The language is part of the key, so each language has its own cache entry. Loading, reloading
 * and keep must use the same key, or a sign-out would change a list that is not on screen.
 */
const keyOf = (language: Language) => ['signed-in-devices', language];

/** The devices that are signed in to the account, each with a way out. */
export function LoggedInDevicesPanel({
  language = 'en',
  onSignedOutCurrent,
  embedded = false,
}: LoggedInDevicesProps & { embedded?: boolean }) {
  const t = textIn(language);
  const key = keyOf(language);
  // When a change of language switches the key, keepPreviousData leaves the old list on screen
  // until the new one has loaded.
  const {
    data: sessions,
    isFetching,
    isError,
  } = useQuery({ queryKey: key, queryFn: loadSessions, placeholderData: keepPreviousData });
  // Filters the cached list down to the rows for which stays holds. With no list in the cache the
  // optional chaining passes undefined on.
  const keep = (stays: (session: SignedInSession) => boolean) =>
    apply<SignedInSession[]>(key, (rows) => rows?.filter(stays));

  // One line tells what failed last, wherever it was.
  const [actionError, setActionError] = useState('');

  // After a success only rows with isCurrent set remain, so others falls to 0 and the button gives
  // way to the line about the only device.
  const endOthers = useAction(
    () => {
      // Clears an earlier failure, perhaps one from a row, before this attempt can report its own.
      setActionError('');
      return apiClient.act('/auth/sessions/revoke-others', {});
    },
    {
      failure: t('Failed to sign out other devices.', '退出其他设备失败，请稍后重试。'),
      report: setActionError,
      done: () => keep((session) => session.isCurrent),
    },
  );
  // Three sessions with one current give 2. The value is undefined until a list has arrived, which
  // hides the button just as 0 does; the line shown in its place also asks for sessions, so it
  // stays away during a first load and after a failed one.
  const others = sessions?.filter((session) => !session.isCurrent).length;

  // An action error takes precedence over the load failure, so the two never stand together. A
  // list that is missing or empty says it is loading while a fetch runs. After a failed first load
  // sessions is undefined and no fetch runs, so only the failure shows.
  return (
    <section
      className={mergeClasses('flex flex-col gap-5', !embedded && 'rounded-3xl border border-kv-line p-6')}
    >
      <DeviceNodePanel language={language} />
      <header>
        <div className="flex items-center justify-between gap-4">
          <h2>{t('Logged-in devices', '已登录设备')}</h2>
          <Button
            variant="outline"
            size="sm"
            title={t('Refresh', '刷新')}
            disabled={isFetching}
            onClick={() => {
              // Has to go first: an action error that still stood would hide the notice of a
              // reload that fails.
              setActionError('');
              void reload(key);
            }}
            className="shrink-0"
          >
            <RefreshCw aria-hidden="true" className={mergeClasses('size-4', isFetching && 'animate-spin')} />
            {t('Refresh', '刷新')}
          </Button>
        </div>
        <p className="mt-2 text-sm text-kv-muted">
          {t(
            'Devices currently signed in to your Kovalo account. Sign out any device individually without affecting your other devices.',
            '当前已登录您 Kovalo 账户的设备。可单独退出任意一台设备，不会影响其他已登录设备。',
          )}
        </p>
      </header>

      {actionError && <Notice>{actionError}</Notice>}
      {isError && !isFetching && !actionError && (
        <LoadFailure language={language} onRetry={() => reload(key)}>
          {t('Unable to load logged-in devices.', '暂时无法加载已登录设备列表。')}
        </LoadFailure>
      )}

      {sessions && sessions.length > 0 ? (
        <ul className="divide-y divide-kv-hair">
          {drawEach(sessions, (session) => (
            <Device
              key={session.id}
              session={session}
              language={language}
              onError={setActionError}
              onEnded={(ofThisDevice) =>
                ofThisDevice ? onSignedOutCurrent?.() : keep(({ id }) => id !== session.id)
              }
            />
          ))}
        </ul>
      ) : (
        (sessions || isFetching) && (
          <p className="rounded-2xl bg-kv-soft px-4 py-6 text-center text-sm text-kv-muted">
            {isFetching
              ? t('Loading devices...', '正在加载设备列表…')
              : t('No active device sessions found.', '暂无活跃设备会话。')}
          </p>
        )
      )}

      {others ? (
        <Button
          variant="danger-outline"
          disabled={endOthers.busy}
          loading={endOthers.busy}
          onClick={endOthers.run}
        >
          {endOthers.busy
            ? t('Signing out...', '正在退出…')
            : t(`Sign out all other devices (${others})`, `退出其他所有设备（${others}）`)}
        </Button>
      ) : (
        sessions && (
          <p className="text-center text-[13px] text-kv-muted">
            {t('Only this device is currently signed in.', '当前仅此设备处于登录状态。')}
          </p>
        )
      )}
    </section>
  );
}

/**
 * The keys are in lower case because Device lowers the platform before the lookup. "iOS" becomes
 * "ios" and finds Smartphone; a missing platform becomes "undefined", finds nothing and gets
 * Globe.
 */
const icons: Record<string, typeof Globe> = {
  ios: Smartphone,
  android: Smartphone,
  windows: Laptop,
  macos: Laptop,
  linux: Laptop,
};

/**
 * A missing time, like 0 or an empty string, shows as a dash. If formatParts returns nothing
 * usable for a value, the raw value is shown.
 */
const lastActive = (value: SignedInSession['lastUsedAt'], language: Language) =>
  value
    ? formatParts(value, language, { month: 'short', day: 'numeric', hour: '2-digit', minute: '2-digit' }) ||
      String(value)
    : '—';

/**
 * A row keeps no error text itself: onError sets the panel's shared one, and an empty string
 * clears it. onEnded gets true only when the server named the ended session as the current one.
 */
interface DeviceProps {
  session: SignedInSession;
  language: Language;
  onError: (text: string) => void;
  onEnded: (ofThisDevice: boolean) => void;
}

/**
 * Each row has its own action, so a running request disables that row's button alone and several
 * devices can be signed out side by side.
 */
function Device({ session, language, onError, onEnded }: DeviceProps) {
  const t = textIn(language);
  const Icon = icons[String(session.platform).toLowerCase()] ?? Globe;
  const end = useAction(
    async () => {
      onError('');
      const address = path`/auth/sessions/${session.id}`;
      // The server's answer decides whether this was the current session, not the isCurrent that
      // the row was drawn from. An answer without data or without the field counts as false, and
      // the panel then takes the row out by its id.
      const { data } = await apiClient.delete<{ isCurrent?: boolean } | undefined>(address);
      // Also when the list has been closed: this very sign-in may be over.
      onEnded(data?.isCurrent === true);
    },
    { failure: t('Failed to sign out this device.', '退出该设备失败，请稍后重试。'), report: onError },
  );
  return (
    <li className="flex items-center gap-3 py-3.5">
      <span className="flex size-10 shrink-0 items-center justify-center rounded-xl border border-kv-line text-kv-body">
        <Icon aria-hidden="true" className="size-5" />
      </span>
      <div className="min-w-0 flex-1">
        <p className="flex flex-wrap items-center gap-x-2 gap-y-1 font-medium">
          <span className="break-words">{session.deviceLabel || t('Web Browser', '网页浏览器')}</span>
          {session.isCurrent && <Badge tone="ok">{t('Current device', '当前设备')}</Badge>}
        </p>
        <p className="mt-0.5 text-[13px] break-words text-kv-muted">
          {t('Last active: ', '最近活跃：')}
          {lastActive(session.lastUsedAt, language)}
          {session.ipAddress && ` · ${session.ipAddress}`}
        </p>
      </div>
      <Button variant="outline" size="sm" disabled={end.busy} onClick={end.run} className="shrink-0">
        <LogOut aria-hidden="true" className="size-4" />
        {t('Sign out', '退出')}
      </Button>
    </li>
  );
}
