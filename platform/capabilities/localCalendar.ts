/*
 * Reads, replaces and removes the one calendar device of the person who calls, through three
 * methods on one address. The map is keyed by the person's id and lives in memory.
 */
import type { Hono } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Desk } from './desk.ts';

interface Device {
  deviceId: string;
  deviceType: string;
  deviceLabel: string;
}

/** The one device of each person whose own calendar the assistant may use. Mira's phone is switched off. */
export function localCalendar(api: Hono, { platform }: Desk) {
  const phone = { deviceId: 'phone-1', deviceType: 'mobile_ios', deviceLabel: 'Mira’s phone', online: false };
  const devices = new Map<number, Device & { online: boolean }>([[1, phone]]);
  const address = '/device-nodes/local-calendar';

  api.get(address, (c) => done(c, { binding: devices.get(platform.me(c).id) ?? null }));

  api.put(address, async (c) => {
    const { id } = platform.me(c);
    const { deviceId, deviceType, deviceLabel } = await bodyOf<Device>(c);
    if (!deviceId || !deviceType || !deviceLabel) refuse(400, 'A device has an id, a type and a name.');
    // Replaces an earlier device. The fields are named one by one, so nothing else from the body
    // is kept.
    devices.set(id, { deviceId, deviceType, deviceLabel, online: true });
    return done(c, { binding: devices.get(id) });
  });

  api.delete(address, (c) => {
    // Removing a device that isn't there changes nothing and gets the same answer.
    devices.delete(platform.me(c).id);
    return done(c);
  });
}
