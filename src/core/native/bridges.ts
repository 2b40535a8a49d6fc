/** What the shells offer on the window. Every member may be missing: then the feature is absent. */

export interface DeviceIdentity {
  ok?: boolean;
  deviceId?: string;
  deviceType?: string;
  deviceLabel?: string;
  hostname?: string;
  capabilities?: unknown[];
  roots?: unknown[];
  browserDomains?: unknown[];
}

export interface DeviceJob {
  jobId?: string;
  [field: string]: unknown;
}

/** How something went that a shell was asked for. */
export interface ShellAnswer {
  ok?: boolean;
  /** A code, or a text to show. */
  error?: string;
}

interface FoldersAnswer extends ShellAnswer {
  /** The person gave up. */
  canceled?: boolean;
  /** The folders that the assistant may use from now on. */
  folders?: unknown[];
}

/** The coding agents on this computer that the assistant may run. */
export interface LocalAgentsState extends ShellAnswer {
  enabled?: boolean;
  allowedAgents?: string[];
  activeRun?: { runId?: string; agentId?: string; cwd?: string; status?: string } | null;
  agents?: LocalAgent[];
}

export interface LocalAgent {
  id: string;
  label?: string;
  installed?: boolean;
  version?: string;
  path?: string;
  allowed?: boolean;
}

export interface DesktopBridge {
  platform?: string;
  secureStorage?: {
    get(key: string): Promise<string | null | undefined>;
    set(key: string, value: string): Promise<void>;
    remove(key: string): Promise<void>;
  };
  notify?(title: string, body: string, teamId: string): void;
  openExternal?(address: string): Promise<void>;
  deviceNode?: {
    getIdentity(): Promise<DeviceIdentity>;
    execJob(job: DeviceJob): Promise<ShellAnswer | undefined>;
    onTaskEvent?(handler: (event: Record<string, unknown>) => void): () => void;
    setLabel?(label: string): Promise<DeviceIdentity & ShellAnswer>;
    /** The person picks the folder in a dialog of the shell. */
    pickAndAddFolder?(): Promise<FoldersAnswer>;
    removeFolder?(idOrPath: string): Promise<FoldersAnswer>;
    getLocalAgents?(options: { forceDetect: boolean }): Promise<LocalAgentsState>;
    updateLocalAgents?(change: { enabled: boolean } | { allowedAgents: string[] }): Promise<LocalAgentsState>;
    cancelLocalAgent?(runId: string): Promise<ShellAnswer | undefined>;
    enableLocalCalendar?(): Promise<{ ok?: boolean; error?: string; message?: string }>;
    disableLocalCalendar?(): Promise<unknown>;
  };
}

interface MobileBridge {
  secureGet?(key: string): string | null | undefined;
  secureSet?(key: string, value: string): void;
  secureRemove?(key: string): void;
  notifyLocal?(title: string, body: string, teamId: string): void;
  openExternal?(address: string): void;
  getDeviceIdentity?(): string | DeviceIdentity;
  execDeviceJob?(job: string): unknown;
  /** Answers later through `window.__kovaloCalendarPermResolve`. */
  requestCalendarPermission?(): void;
  /** Answers later through `window.__onKovaloNativePhoto`. */
  capturePhoto?(): void;
}

type PermissionAnswer = 'granted' | 'denied' | 'prompt' | 'prompt-with-rationale';

interface PluginEvent {
  notification?: { extra?: { teamId?: unknown }; data?: { teamId?: unknown } };
  value?: string;
  error?: string;
}

/** The plug-ins of the mobile container. */
interface MobilePlugins {
  getPlatform?(): string;
  LocalNotifications?: {
    checkPermissions(): Promise<{ display: PermissionAnswer }>;
    requestPermissions(): Promise<{ display: PermissionAnswer }>;
    createChannel?(channel: Record<string, unknown>): Promise<void>;
    schedule(request: { notifications: Record<string, unknown>[] }): Promise<unknown>;
    addListener(event: 'localNotificationActionPerformed', handler: (event: PluginEvent) => void): unknown;
  };
  PushNotifications?: {
    checkPermissions(): Promise<{ receive: PermissionAnswer }>;
    requestPermissions(): Promise<{ receive: PermissionAnswer }>;
    register(): Promise<void>;
    addListener(
      event: 'registration' | 'registrationError' | 'pushNotificationActionPerformed',
      handler: (event: PluginEvent) => void,
    ): unknown;
  };
}

declare global {
  interface Window {
    kovaloDesktop?: DesktopBridge;
    KovaloNative?: MobileBridge;
    KovaloPlugins?: MobilePlugins;
    __KOVALO_NATIVE_APP__?: boolean;
    __onKovaloNativePhoto?: (base64: string, fileName: string) => void;
    __kovaloCalendarPermResolve?: (granted: boolean) => void;
  }
}
