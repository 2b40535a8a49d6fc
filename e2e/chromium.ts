/*
 * Finds the path of a Chromium or Chrome program and returns it as a string. When the first lookup
 * fails and the process is root on Debian, it installs the package and looks again; without a
 * result it throws.
 */
import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];

function findChromium() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  // The folder counts before the name: `google-chrome` in the first PATH folder wins over
  // `chromium` in the second.
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(existsSync);
}

/** The browser of the tests: the one that is set or on the PATH; Debian's root gets it installed. */
export function chromiumPath(): string {
  const found = findChromium();
  if (found) return found;
  // `getuid` is missing on Windows, where the optional call keeps this check from throwing.
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    console.info('Installing Chromium for the browser tests…');
    const options = { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } } as const;
    execFileSync('apt-get', ['update'], options);
    execFileSync(
      'apt-get',
      ['install', '-y', '--no-install-recommends', 'chromium', 'fonts-noto-cjk'],
      options,
    );
    const installed = findChromium();
    if (installed) return installed;
  }
  throw new Error(
    'The browser tests need Chromium or Chrome: install it, or set CHROMIUM_PATH to its program.',
  );
}
