import { Blob as NodeBlob, File as NodeFile } from 'node:buffer';
import { cleanup, configure } from '@testing-library/react';
import { afterAll, afterEach, beforeAll, beforeEach, expect, vi } from 'vitest';
import { queryClient } from '../core/api/queries';
import { session } from '../core/session/session';
import { guardPresses } from '../core/ui/controls/onePress';
import { confirmations } from '../core/ui/dialogs/ConfirmHost';
import { toasts } from '../core/ui/dialogs/toasts';
import { keepFocus } from '../core/ui/focus/focusKeeper';
import { platform, server, startPlatform } from './platform';

// A busy machine needs longer than the second that is allowed otherwise.
configure({ asyncUtilTimeout: 5000 });

// The uploads of jsdom's own forms arrive empty: requests use Node's.
const nodeForm = await new Response(new URLSearchParams('a=1')).formData();
const NodeForm = nodeForm.constructor as typeof FormData;
/** React makes one of a form that leads to another page; Node's takes no form. */
class EmptyForm extends NodeForm {
  // biome-ignore lint/complexity/noUselessConstructor: it drops what it is given
  constructor() {
    super();
  }
}
Object.assign(globalThis, { File: NodeFile, Blob: NodeBlob, FormData: EmptyForm });

// What jsdom leaves out.
window.scrollTo = () => {};
Element.prototype.scrollIntoView = () => {};
Element.prototype.checkVisibility ??= () => true;
Element.prototype.animate ??= () => ({}) as Animation;
window.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};
Object.assign(URL, { createObjectURL: () => 'blob:picture', revokeObjectURL: () => {} });
window.matchMedia ??= (media: string) =>
  ({ media, matches: false, addEventListener() {}, removeEventListener() {} }) as unknown as MediaQueryList;

// Live connections have tests of their own, against a real server.
vi.mock('../core/realtime/openSocket', () => ({
  openSocket: () => ({ on() {}, off() {}, emit() {}, disconnect() {}, connected: false }),
}));

guardPresses();

beforeAll(() => server.listen({ onUnhandledRequest: 'error' }));

beforeEach(() => {
  startPlatform();
  // Tests answer at once.
  confirmations.setState({ queue: [], readingMs: 0 });
});
beforeEach(keepFocus);

afterEach(() => {
  cleanup();
  queryClient.clear();
  toasts.setState({ items: [] });
  localStorage.clear();
  sessionStorage.clear();
  session.setState(session.getInitialState());
  expect(platform.unknown, 'requests that the platform does not know').toEqual([]);
});

afterAll(async () => {
  // Parts of the page that still load would find no window any more.
  await vi.dynamicImportSettled();
  server.close();
});
