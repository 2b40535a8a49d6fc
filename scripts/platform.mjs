// Starts the stand-in platform as a server of its own: `npm run start:platform`. Vite reads its TypeScript, which
// Node.js 20 doesn't.
import { runnerImport } from 'vite';

await runnerImport('./platform/server.ts');
