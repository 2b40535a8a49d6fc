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
    execJob(job: DeviceJob): Promise<unknown>;
    onTaskEvent?(handler: (event: Record<string, unknown>) => void): () => void;
  };
}

export interface MobileBridge {
  secureGet?(key: string): string | null | undefined;
  secureSet?(key: string, value: string): void;
  secureRemove?(key: string): void;
  notifyLocal?(title: string, body: string, teamId: string): void;
  openExternal?(address: string): void;
  getDeviceIdentity?(): string | DeviceIdentity;
  execDeviceJob?(job: string): unknown;
  /** Answers later through `window.__onKovaloNativePhoto`. */
  capturePhoto?(): void;
}

export type PermissionAnswer = 'granted' | 'denied' | 'prompt' | 'prompt-with-rationale';

interface PluginEvent {
  notification?: { extra?: { teamId?: unknown }; data?: { teamId?: unknown } };
  value?: string;
  error?: string;
}

/** The plug-ins of the mobile container. */
export interface MobilePlugins {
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
  }
}
