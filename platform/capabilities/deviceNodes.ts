/*
 * Lists the devices of the person who asks. Shells announce a device over the live socket, and the
 * entry stays in memory until that socket disconnects; the route filters these entries by owner
 * and puts the fixed samples in front for person 1.
 */
import type { Hono } from 'hono';
import { done } from '../answers.ts';
import type { Desk } from './desk.ts';

interface DeviceNode {
  deviceId: string;
  deviceType: string;
  deviceLabel: string;
  capabilities: string[];
  browserDomains: string[];
  roots: { id: string; path: string; label?: string }[];
}

/** Mira's computer and phone, which are always online. */
const samples: DeviceNode[] = [
  {
    deviceId: 'studio',
    deviceType: 'desktop_win',
    deviceLabel: 'Studio PC',
    capabilities: ['browser.local', 'calendar.local', 'local_agent:codex', 'local_agent:claude'],
    browserDomains: [
      'lamps.example',
      'bees.example',
      'trains.example',
      'papers.example',
      'paint.example',
      'maps.example',
    ],
    roots: [
      { id: 'r1', path: 'C:\\Users\\Mira\\Downloads', label: 'Downloads' },
      { id: 'r2', path: 'D:\\Lamps\\Sketches 2026' },
    ],
  },
  {
    deviceId: 'phone',
    deviceType: 'mobile_android',
    deviceLabel: 'Phone of Mira',
    capabilities: ['calendar.local'],
    browserDomains: [],
    roots: [],
  },
];

/** The devices through which assistants can act: the samples, and whatever shell has registered and is connected. */
export function deviceNodes(api: Hono, { platform }: Desk) {
  // Keyed by socket, not by device: one connection holds one device, and a device registered over
  // two connections is listed twice.
  const online = new Map<string, { ownerId: number; device: DeviceNode }>();

  platform.live.on<DeviceNode>('device:register', (socket, device) => {
    // Only the first registration of a socket adds the disconnect handler. Later ones replace the
    // entry without piling up handlers.
    if (!online.has(socket.id)) socket.once('disconnect', () => online.delete(socket.id));
    // The owner comes from the socket's own data, not from the message that describes the device.
    online.set(socket.id, { ownerId: socket.data.userId, device });
  });

  api.get('/device-nodes', (c) => {
    const { id } = platform.me(c);
    const registered = [...online.values()].filter(({ ownerId }) => ownerId === id);
    const devices = [...(id === 1 ? samples : []), ...registered.map(({ device }) => device)];
    return done(c, { devices });
  });
}
