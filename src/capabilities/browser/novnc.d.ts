/** The parts of the VNC client that are used here. */
declare module '@novnc/novnc' {
  export default class RFB extends EventTarget {
    /**
     * Takes a socket that exists already, not an address.
     */
    constructor(target: HTMLElement, socket: WebSocket, options: { credentials: { password: string } });
    viewOnly: boolean;
    scaleViewport: boolean;
    clipViewport: boolean;
    dragViewport: boolean;
    focusOnClick: boolean;
    resizeSession: boolean;
    background: string;
    /**
     * Characters pass null as code, as in 0x61 for a; special keys pass both, as in 0xff0d with
     * 'Enter'.
     */
    sendKey(keysym: number, code: string | null): void;
    focus(): void;
    disconnect(): void;
  }
}

declare module 'novnc/logging' {
  export function initLogging(level: 'none' | 'error' | 'warn' | 'info' | 'debug'): void;
}
