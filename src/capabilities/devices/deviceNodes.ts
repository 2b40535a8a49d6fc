import { useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';
import { listOf, recordsIn } from '../../core/records';
import type { TextPair } from '../../core/session/texts';

/** A folder that the assistant may use. */
export interface AuthorizedFolder {
  id?: string;
  path: string;
  label?: string;
}

export const folderName = ({ label, path }: AuthorizedFolder) => label || path;

/** One of the person's own devices through which the assistant can act. */
export interface DeviceNode {
  deviceId: string;
  deviceLabel?: string;
  deviceType?: string;
  /** "browser.local", "calendar.local", and "local_agent:" with the id of each coding agent. */
  capabilities?: unknown;
  /** The sites that its browser knows. */
  browserDomains?: unknown;
  roots?: unknown;
}

async function loadDeviceNodes(): Promise<DeviceNode[]> {
  const { data } = await apiClient.get<{ devices?: unknown } | null>('/device-nodes');
  if (!data) throw new Error('The server sent no devices.');
  return recordsIn(data.devices);
}

/** The devices that are online now. */
export const useDeviceNodes = () => useQuery({ queryKey: ['device-nodes'], queryFn: loadDeviceNodes });

export const isPhone = ({ deviceType }: DeviceNode) => !!deviceType?.startsWith('mobile_');

interface DeviceOffer {
  label: TextPair;
  items: string[];
  /** What stands there without items. */
  none?: TextPair;
}

const textsIn = (value: unknown) => listOf(value).filter((item) => typeof item === 'string');

const agentPrefix = 'local_agent:';
const shownDomains = 4;
const ready: TextPair = ['Ready', '已就绪'];

/** What the assistant may use on a device. */
export function deviceOffers(device: DeviceNode): DeviceOffer[] {
  const capabilities = textsIn(device.capabilities);
  const domains = textsIn(device.browserDomains);
  const agents = capabilities.filter((name) => name.startsWith(agentPrefix));
  const more = domains.length - shownDomains;

  const offers: DeviceOffer[] = [];
  if (!isPhone(device)) {
    const items = recordsIn<AuthorizedFolder>(device.roots).map(folderName);
    offers.push({ label: ['Folders', '授权目录'], items, none: ['None yet', '暂未授权'] });
  }
  if (capabilities.includes('browser.local')) {
    const items = [...domains.slice(0, shownDomains), ...(more > 0 ? [`+${more}`] : [])];
    offers.push({ label: ['Local browser', '内置浏览器'], items, none: ready });
  }
  if (agents.length > 0) {
    const items = agents.map((name) => name.slice(agentPrefix.length));
    offers.push({ label: ['Local CLI', '本机代码助手'], items });
  }
  if (capabilities.includes('calendar.local')) {
    offers.push({ label: ['Local calendar', '本地日历'], items: [], none: ready });
  }
  return offers;
}
