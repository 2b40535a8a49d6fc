import { useQuery } from '@tanstack/react-query';
import { platformOrigin } from '../config';
import { platformHeader } from '../core/api/clients';
import { toNativeApiUrl } from '../core/native/clientPlatform';
import { isRecord } from '../core/records';

const folder = '/downloads/kovalo-channel-openclaw';

/** The plug-in that the install guide was written for. */
export const CHANNEL_PLUGIN_VERSION = '3.0.70-kovalo-r18';

/** The runtime that it needs at least. */
export const MINIMUM_RUNTIME_VERSION = '2026.5.28';

/** Always the latest release. */
export const CHANNEL_PLUGIN_URL = `${platformOrigin}${folder}/latest.zip`;

/** Unpacks it into a new folder, so that nothing is overwritten. */
export const PLUGIN_INSTALL_COMMAND = `mkdir -p ~/kovalo_install &&
cd "$(mktemp -d ~/kovalo_install/release-XXXXXX)" &&
curl -fL -o kovalo.zip "${CHANNEL_PLUGIN_URL}?v=${CHANNEL_PLUGIN_VERSION}" &&
unzip -q kovalo.zip`;

/** What the platform says of the latest release. */
export interface PluginReleasePointer {
  version: string;
  url: string;
  sha256: string;
  size: number;
  /** The version whose guide still holds for it. */
  guideVersion?: unknown;
}

const matches = (value: unknown, pattern: RegExp): value is string =>
  typeof value === 'string' && pattern.test(value);

/** A pointer with anything wrong in it is none. */
export function readReleasePointer(raw: unknown): PluginReleasePointer | undefined {
  if (!isRecord(raw)) return undefined;
  const { version, url, sha256, size, guideVersion } = raw;
  const isSound =
    matches(version, /^[A-Za-z0-9.-]+$/) &&
    url === `${folder}-v${version}.zip` &&
    matches(sha256, /^[0-9a-f]{64}$/) &&
    Number.isSafeInteger(size) &&
    Number(size) > 0;
  return isSound ? { version, url, sha256, size: Number(size), guideVersion } : undefined;
}

/** The pointer is a plain file outside of the API, and browsers would keep it. */
async function loadReleasePointer(signal: AbortSignal) {
  const answer = await fetch(toNativeApiUrl(`${folder}/latest.json`), {
    cache: 'no-store',
    headers: platformHeader,
    signal,
  });
  return (answer.ok && readReleasePointer(await answer.json())) || null;
}

/** The latest release of the plug-in, if the platform names one. */
export const usePluginRelease = () =>
  useQuery({ queryKey: ['plugin-release'], queryFn: ({ signal }) => loadReleasePointer(signal) }).data ??
  undefined;
