import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const programs = {
  chromium: ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'],
  firefox: ['firefox-esr', 'firefox'],
  webkit: ['WebKitWebDriver'],
  screen: ['Xvfb'],
};
const debianPackages = ['chromium', 'fonts-noto-cjk', 'firefox-esr', 'webkit2gtk-driver', 'xvfb'];

/** Where a program is that the browser tests need: where it was set, else on the PATH. */
export function findProgram(name: keyof typeof programs): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const known = folders.flatMap((folder) => programs[name].map((program) => join(folder, program)));
  return process.env[`${name.toUpperCase()}_PATH`] || known.find(existsSync);
}

/** Debian's root gets all of them installed. Elsewhere Chromium is enough: the tests in other browsers are left out. */
export function provideBrowsers() {
  const names = Object.keys(programs) as (keyof typeof programs)[];
  if (!names.every(findProgram) && process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    console.info('Installing the browsers for the tests…');
    const options = { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } } as const;
    execFileSync('apt-get', ['update'], options);
    execFileSync('apt-get', ['install', '-y', '--no-install-recommends', ...debianPackages], options);
  }
  if (findProgram('chromium')) return;
  throw new Error(
    'The browser tests need Chromium or Chrome: install it, or set CHROMIUM_PATH to its program.',
  );
}
