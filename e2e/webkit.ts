import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import { expect, onTestFinished } from 'vitest';
import { findProgram } from './browsers';

async function freePort() {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

/**
 * Opens the engine of Safari on a hidden screen. Playwright drives it only in a build of its own: this speaks WebDriver,
 * as much of it as the tests need.
 */
export async function openWebKit(origin: string) {
  const screen = spawn(findProgram('screen') ?? '', ['-displayfd', '1'], {
    stdio: ['ignore', 'pipe', 'ignore'],
  });
  const [display] = await once(screen.stdout, 'data');
  const port = await freePort();
  const driver = spawn(findProgram('webkit') ?? '', [`--port=${port}`], {
    env: { ...process.env, DISPLAY: `:${String(display).trim()}` },
    stdio: 'ignore',
  });
  onTestFinished(() => {
    driver.kill();
    // The browser goes with its screen.
    screen.kill();
  });

  async function ask(method: string, path: string, body?: object) {
    const answer = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: JSON.stringify(body) });
    const { value } = await answer.json();
    if (!answer.ok) throw new Error(`${value.error}: ${value.message}`);
    return value;
  }
  await expect.poll(() => ask('GET', '/status').catch(() => undefined)).toBeTruthy();
  const { sessionId } = await ask('POST', '/session', { capabilities: {} });

  return {
    goto: (address: string) => ask('POST', `/session/${sessionId}/url`, { url: origin + address }),
    /** Runs a function in the page until it gives something. */
    until<Args extends string[]>(work: (...args: Args) => unknown, ...args: Args) {
      const script = `return Boolean((${work})(...arguments))`;
      const run = () => ask('POST', `/session/${sessionId}/execute/sync`, { script, args });
      return expect.poll(run, { message: args.join(), timeout: 30_000 }).toBe(true);
    },
  };
}
