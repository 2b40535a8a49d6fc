import { fileURLToPath } from 'node:url';
import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { loadEnv } from 'vite';
import { defineConfig } from 'vitest/config';
import { chatFiles } from './build/chatFiles.ts';
import { contentPolicy } from './build/contentPolicy.ts';
import { problemIn } from './build/settings.ts';
import { sitemap } from './build/sitemap.ts';
import { standInPlatform } from './platform/vitePlugin.ts';

const novncLogging = fileURLToPath(
  new URL('node_modules/@novnc/novnc/core/util/logging.js', import.meta.url),
);

export default defineConfig(({ mode }) => {
  const env = loadEnv(mode, process.cwd(), 'VITE_');
  const problem = problemIn(env);
  if (problem) throw new Error(problem);
  return {
    // The VNC client keeps the switch of its log to itself.
    resolve: { alias: { 'novnc/logging': novncLogging } },
    build: {
      target: ['safari16.4', 'chrome111', 'edge111', 'firefox121'],
      license: { fileName: 'licenses.txt' },
      rolldownOptions: {
        output: {
          codeSplitting: {
            groups: [
              // What the first page needs is one file; the VNC client's way of loading would split it into forty.
              { name: 'start', tags: ['$initial'] },
              // What every page gets soon after its start: the clock, which requests set, and the keyboard's place.
              {
                name: 'soon',
                test: /core\/(api\/serverClock|ui\/focus\/(focusKeeper|focusStops|isWriting))|app\/(KeyboardPlace|useNewPage)/,
              },
              // What many screens share comes at once: the chat would ask for a hundred files. The sign-in needs none of it.
              { name: 'kit', test: /src\/core|lucide/, minShareCount: 3 },
            ],
          },
        },
      },
    },
    plugins: [
      react(),
      tailwindcss(),
      sitemap(env.VITE_PLATFORM_ORIGIN),
      standInPlatform(),
      chatFiles(),
      contentPolicy(env),
    ],
    test: {
      silent: 'passed-only',
      projects: [
        {
          extends: true,
          test: { name: 'rules', include: ['{src,platform,build}/**/*.test.ts'], environment: 'node' },
        },
        {
          extends: true,
          test: {
            name: 'screens',
            include: ['src/**/*.test.tsx'],
            environment: 'jsdom',
            // From version 25 on, Node.js has a `localStorage` of its own, which hides jsdom's.
            execArgv: process.allowedNodeEnvironmentFlags.has('--webstorage') ? ['--no-webstorage'] : [],
            setupFiles: ['src/testing/setup.ts'],
            testTimeout: 20_000,
            retry: 1,
          },
        },
        {
          extends: true,
          test: {
            name: 'browser',
            include: ['e2e/**/*.e2e.ts'],
            globalSetup: ['e2e/globalSetup.ts'],
            environment: 'node',
            testTimeout: 30_000,
            hookTimeout: 60_000,
            // A busy machine may be late once.
            retry: 2,
            expect: { poll: { timeout: 10_000 } },
          },
        },
      ],
    },
  };
});
