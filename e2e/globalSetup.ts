import { execFile } from 'node:child_process';
import { promisify } from 'node:util';
import { provideBrowsers } from './browsers';

/** The builds that the browser tests run: as shipped, with everything switched on, and for the web on two origins. */
export const builds = { shipped: 'dist', full: 'dist-full', web: 'dist-web' };

export type Build = keyof typeof builds;

const modes = { shipped: 'production', full: 'full', web: 'web' };

export default async function setup() {
  provideBrowsers();
  const run = promisify(execFile);
  const vite = 'node_modules/vite/bin/vite.js';
  const build = (name: Build) =>
    run(
      process.execPath,
      [vite, 'build', '--mode', modes[name], '--outDir', builds[name], '--logLevel', 'warn'],
      {
        env: { ...process.env, NODE_ENV: 'production', VITEST: '' },
      },
    );
  await Promise.all((Object.keys(builds) as Build[]).map(build));
}
