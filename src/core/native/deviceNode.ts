import './bridges';
import type { DeviceIdentity, DeviceJob } from './bridges';

interface DeviceNode {
  getIdentity(): Promise<DeviceIdentity>;
  execJob(job: DeviceJob): Promise<unknown>;
}

const parsed = (value: unknown) => (typeof value === 'string' ? JSON.parse(value) : value);

/** The device that this client runs on, where a shell lets the assistant use it. */
export function deviceNode(): DeviceNode | undefined {
  const desktop = window.kovaloDesktop?.deviceNode;
  if (desktop) return desktop;
  const mobile = window.KovaloNative;
  if (!mobile?.getDeviceIdentity) return undefined;
  return {
    getIdentity: async () => parsed(mobile.getDeviceIdentity?.()),
    execJob: async (job) => parsed(mobile.execDeviceJob?.(JSON.stringify(job))),
  };
}
